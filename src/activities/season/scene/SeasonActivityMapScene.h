#pragma once
#include "activities/frame/EventTimer.h"
#include "activities/scenes/map/EventMapScene.h"
#include "activities/season/decoration/KitchenDecorationItem.h"
#include "activities/season/scene/SeasonProgress.h"

// The restaurant of the season's theme: its gift boxes, its ranking, the way into its levels, and where it has spots, their
// fixes and the photo of it all.
class SeasonActivityMapScene final : public EventMapScene {
    COMPONENT(SeasonActivityMapScene)
public:
    SeasonActivityMapScene() : EventMapScene(LevelType::Season, "SeasonActivity") {}

    std::optional<std::string> GenerateSceneSnaoShot(); // the file, if it could be written

private:
    std::string m_Theme;
    std::vector<Ref<KitchenDecorationItem>> _decorationItems;
    bool m_Fixing = false;
    bool NeedAutoPopLevel = true; // not behind a fix

    Child<Node> UINode{this, "UI"}, m_Map{this, "Scene/Map"}, _roleContainer{this, "Scene/Map/roleContainer", MayMiss};
    Child<Node> _decorationContainer{this, "Scene/Map/decoration/container", MayMiss}, _fixParticle{this, "Scene/Map/particle", MayMiss};
    Child<SeasonProgress> _progress{this, "UI/content/pannel"};
    Child<Node> _guideNode{this, "UI/content/pannel/guideNode"}, m_ButtonTips{this, "UI/content/btnQ"};
    Child<Node> _btnPlay{this, "UI/content/btn_play"}, _btnPlayInfinite{this, "UI/content/btn_play_infinite"};
    Child<Text> _levelText{this, "UI/content/btn_play/Text"}, _rankingText{this, "UI/content/btn_ranking/Text"};
    Child<Node> _rankingNode{this, "UI/content/btn_ranking"}, _btnPhoto{this, "UI/content/btn_photo", MayMiss};
    Child<EventTimer> m_RankingTime{this, "UI/content/btn_ranking/time_bg"};
    Child<Image> _photoMask{this, "UI/content/photomask", MayMiss};
    Tap m_OnPlay{this, {"UI/content/btn_play", "UI/content/btn_play_infinite"}, &SeasonActivityMapScene::OnPlayClicked};
    Tap m_OnRanking{this, "UI/content/btn_ranking", &SeasonActivityMapScene::OnRankingClicked};
    Tap m_OnPhoto{this, "UI/content/btn_photo", &SeasonActivityMapScene::OnPhotoBtnClicked, {.mayMiss = true}};

    Task<> Prepare() override;
    Task<> Arrive() override;
    CurrencyType BarShows() const override;
    std::string_view GiftsOf() const override { return m_Theme; }

    void UpdateView() override;
    void UpdateRankingUI();
    void UpdateRoleStatus();
    Task<bool> UpdateViewAndCheckAward(); // the cursor moves on, and the boxes that it has passed open. True: the last one did
    Task<> CheckAward();
    Task<> CheckAwardComplete(); // what comes after the boxes: popups, rules, and then a lesson or
    Task<> CheckRankingStatus(); // the ranking or the next level
    Task<> ShowLesson();
    Task<> OnRankingClicked();
    void GiftBoxClickCallback(int box);
    void OnPlayClicked() { GoToNextLevel("SeasonActivityMapScene"); }

    // SeasonActivityMapScene_Decoration.cpp
    Task<> InitDecoration();
    void UpdateFixNodes(int unseenStars = 0);
    KitchenDecorationItem* NextSpot() const; // that of the first green sign, else of the first
    bool CanFix() const;
    Task<> TurnSigns(); // those that the last win has paid for go green before the player's eyes
    Task<> OnFixEvent(Ref<KitchenDecorationItem> item, const DecorationConfig& cfg);
    Task<> Sparkle(glm::vec2 place);
    Task<> OnPhotoBtnClicked();
};
