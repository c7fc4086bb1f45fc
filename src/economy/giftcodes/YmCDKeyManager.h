#pragma once
#include "economy/services/GiftCodes.h"
#include "engine/core/Subscription.h"
#include "engine/frame/Task.h"
#include "foundation/core/YmSingleton.h"

struct CodeGift;

// Has the server look at a gift code, and books what it is worth together with the mark that it is used.
class YmCDKeyManager final : public GiftCodes, public YmSingleton<YmCDKeyManager> {
public:
    YmCDKeyManager();

    void AskForCode() override;
    void VerifyCDKey(const std::string& cdKey);
    static bool AnyRedeemed(); // the server gives none a second time

private:
    Subscription m_Waiting;

    void OnUseCDKEYSucceed(const std::string& message);
    void HandleCDKeyFailed(const std::string& message);
    void OnUseCDKeyFailed(int errorCode);
    static Task<> Redeem(std::string cdKey, CodeGift gift);
};
