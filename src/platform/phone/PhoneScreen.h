#pragma once
#include "foundation/tables/YmAsyncLoader.h"
#include "ui/dialogs/Bound.h"

// Something of the phone's own that lies over the game: an ad, the store's sheet. The game pauses below it, and gets neither
// touches nor the back key. Its template is the kit's <phone-screen>.
class PhoneScreen : public Component, public Bound {
public:
    template <class T>
    static Task<Ref<T>> Open(std::string key) { // none when there is no such template
        Ref<Template> look = co_await YmAsyncLoader::LoadAssetAsync<Template>(std::move(key));
        co_return Ref<T>(look ? look->Instantiate(Parent())->template Get<T>() : nullptr);
    }
    virtual void Cancel() = 0; // the back key
    void Close();

    void Awake() override;
    void OnDestroy() override { m_Cover.End(); }

private:
    Subscription m_Cover;

    static Node* Parent();
};
