#pragma once
#include "engine/layout/Image.h"
#include "engine/text/Text.h"
#include "foundation/tables/Enum_CD0_GConfig.h"
#include "ui/dialogs/Bound.h"
#include "ui/widgets/BalanceBar.h"

#define PROPS_ITEM_TYPES(X) X(Default, 0) X(CurrencyItem, 1) X(Avatar, 2) X(GoldenTicket, 4) X(DailyTask, 5)
NAMED_ENUM(PropsItemType, PROPS_ITEM_TYPES)
#define NUMBER_ALIGNMENTS(X) X(Right, 0) X(Bottom, 1)
NAMED_ENUM(NumberAlignment, NUMBER_ALIGNMENTS)

// One reward: a picture and how much of it. It can send its picture flying to where the reward is kept.
class PropsItem : public Component, public Bound {
    COMPONENT(PropsItem)
public:
    PropsItemType m_ItemType = PropsItemType::Default;
    bool IsTimePros() const { return _isTimePros; }
    bool IsPropsReward() const { return _rewardType == CurrencyType::NONE; }

    // Each may be called on a cell that was never shown; the last one counts.
    Task<> UpdateItem(int propsID, int count);
    Task<> UpdateCurrencyItem(CurrencyType type, int count, bool needSign = false);
    Task<> UpdateAvatar(int avatarId); // from 9001 on a frame
    Task<> UpdateGoldenTicketItem(std::string sprite, int count);
    Task<> UpdateDailyTaskScoreItem(std::string sprite, int count);
    Task<> UpdateChallengeExp(int count);
    void UpdateCoinIcon(int worldId); // only in a cell of coins
    void UpdateItemCount(int count);  // never as a time
    void SetIconSize(float width, float height);
    void HideCountText();
    static std::string IconOf(int item);
    static std::string GetTimeString(int seconds); // "2d 5h", "1h2m5s"

    virtual void AssignNodes();
    // Ends 0.3 s after it has landed, whatever became of cell and bar.
    Task<> ShowCollectAnimation(float aniNodeScale = 1, bool inActiceSelf = false);
    virtual std::string ToString() const; // for logs

    void Describe(Fields& f) override;
    void Awake() override { AssignNodes(); }

protected:
    int _propsID = 0, _propsCount = 0, _avatarId = 0;
    CurrencyType _rewardType = CurrencyType::NONE; // none: an item
    Child<Image> _propsIcon{this, "icon"};
    Child<Text> _propsCountText{this, "num", MayMiss};
    Child<Node> _infiniteFlag{this, "icon/time_flag/infinite", MayMiss}, _timelimitFlag{this, "icon/time_flag/timelimit", MayMiss};

    void ShowFlags(bool infinite, bool limited);
    void ShowCount(const std::string& count);
    Task<bool> ShowPicture(std::string key); // false when the cell has got another reward meanwhile

private:
    NumberAlignment _numberAlignment = NumberAlignment::Bottom;
    bool _bIsAssigned = false, _isTimePros = false;
    int m_Filling = 0; // a picture that comes late never replaces a newer one
};
