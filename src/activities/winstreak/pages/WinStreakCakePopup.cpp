#include "activities/frame/EventCompletePopup.h"
#include "activities/winstreak/pages/WinStreakPage.h"
#include "engine/core/Format.h"
#include "foundation/scene/YmAnimatorExt.h"
#include "guides/overlay/Ym_Guide.h"
#include "ui/dialogs/TouchBlock.h"
#include "ui/words/TextId.h"
#include "ui/words/YmUILangText.h"

namespace {

const AssetKey completion("Assets/Kitchen/Act_WinStreakCake/map/Prefab/popup_cakecomplete.prefab");
const AssetKey cakePicture("Assets/Kitchen/Act_WinStreakCake/map/Sprite/dp_cake_{0}.png", "0,1,2,3,4,5,6");
const AssetKey layerPicture("Assets/Kitchen/Act_WinStreakCake/map/Sprite/layer_{0}.png", "1,2,3,4,5,6");
const TextId StartStacking{9303111}, KeepStacking{9303112};

// The cake, with a layer for each reached gift, and the bar of the first phase that has a gift to open.
class WinStreakCakePopup final : public WinStreakPage {
    DIALOG(WinStreakCakePopup, "Assets/Kitchen/Act_WinStreakCake/map/Prefab/WinStreakCake.prefab")
public:
    static constexpr StreakType Type = StreakType::叠蛋糕;
    WinStreakCakePopup() : WinStreakPage(Type) {}

private:
    int m_Phase = 0; // on the bar
    Child<Animator> _cakeAnimator{this, "Bg/content/win"}, _barRefreshAnimator{this, "Bg/content/bar"};
    Child<Image> m_Cake{this, "Bg/content/win/cake"}, m_Layer{this, "Bg/content/win/layer"};
    Child<GiftBar> _progress{this, "Bg/content/bar"};
    Child<YmUILangText> _descriptionText{this, "Bg/content/Text"}, m_PhaseText{this, "Bg/content/phase/Text"};
    Child<Text> m_Wins{this, "Bg/content/bar/wins/Text"};

    static void SetPicture(Image* image, const AssetKey& key, int layers) { SetSprite(image, *Format(key, layers)); }
    WinStreakDataManager::Rows Rows() const { return m_Streak.GetPhaseActivityData(m_Phase); }
    int RowsBefore(Row row) const {
        const auto all = m_Streak.GetActivityData();
        return int(std::ranges::find(all, row) - all.begin());
    }

    void UpdateView() override {
        m_Phase = m_Streak.GetRewardUnObtainedLowestPhase();
        const int wins = m_Streak.WinsOfPhase(m_Phase);
        _descriptionText->OnSetLanCfgId(wins ? KeepStacking : StartStacking);
        m_PhaseText->OnSetText(m_Phase);
        m_Wins->SetText(std::to_string(wins));
        ShowBoxes();
        _progress->SetPercent(m_Streak.m_Percent);
        _progress->m_OnTap = [this](int step) { ShowGiftTips(_progress->Box(step), Rows()[step]->Gift()); };
        Row due = m_Streak.Due(); // whose layer is still to fall
        SetPicture(m_Cake, cakePicture, due ? RowsBefore(due) : m_Streak.GetCurrentActivityLevel(m_Phase));
    }
    void ShowBoxes() override {
        std::vector<GiftBar::Step> steps;
        for (Row row : Rows()) steps.push_back(StepOf(row, row->level));
        _progress->SetSteps(steps);
    }

    void OnGiftBooked(Row) override { Ym_Guide::Hide(false, true); }

    Task<> Present() override {
        while (Row due = co_await ShowProgress()) {
            const int step = RowsBefore(due) - RowsBefore(Rows().front());
            if (!co_await OpenGift(due, *_progress, step, Sound::Like)) co_return;
            if (m_Complete) break;
        }
        if (m_Complete) co_await EventCompletePopup::Show(completion);
    }

    // The bar moves, and the layer of the gift that is due falls. Gives that gift, while the page is open.
    Task<Row> ShowProgress() {
        if (!IsOpen()) co_return nullptr;
        const Row due = m_Streak.Due();
        std::optional<TouchBlock> block;
        if (due) block.emplace();
        const int phase = m_Streak.GetRewardUnObtainedLowestPhase(); // damage may have led back to the first
        if (phase > m_Phase || (phase > 1 && m_Streak.m_BarIsOld)) co_await RefreshBar();
        if (!IsOpen()) co_return nullptr;

        const float percent = _progress->PercentAt(m_Streak.WinsOfPhase(m_Phase));
        m_Streak.m_Percent = percent;
        co_await _progress->GrowTo(percent, 0.5f);
        if (due && IsOpen()) co_await DropLayer(RowsBefore(due) + 1);
        co_return IsOpen() ? due : nullptr;
    }

    // The second phase takes the place of the first, with an empty bar.
    Task<> RefreshBar() {
        m_Streak.m_Percent = 0;
        m_Streak.m_BarIsOld = false;
        if (!co_await YmAnimatorExt::PlayAsync(*_barRefreshAnimator, "refresh_out")) co_return;
        UpdateView();
        YmKitchenSoundsManager::Play(Sound::Notice);
        co_await YmAnimatorExt::PlayAsync(*_barRefreshAnimator, "refresh_in");
    }

    Task<> DropLayer(int layer) {
        constexpr float UntilItLands = 0.35f;
        SetPicture(m_Layer, layerPicture, layer);
        YmKitchenSoundsManager::PlayDelay(Sound::GoalLands, UntilItLands);
        if (!co_await YmAnimatorExt::PlayAsync(*_cakeAnimator, "layer_falls")) co_return;
        SetPicture(m_Cake, cakePicture, layer);
        if (co_await Pause(0.3f)) m_Layer->SetPicture(nullptr);
    }
};

const PopupEntry::Register<WinStreakPage::Entry<WinStreakCakePopup>> cake;

} // namespace
