// The scene's spots, their fixes, and the photo.
#include "activities/season/scene/SeasonActivityMapScene.h"
#include "activities/season/SeasonActivityDataManager.h"
#include "economy/bar/CurrencyBar.h"
#include "economy/flights/YmIconAnimationHelper.h"
#include "engine/core/Log.h"
#include "engine/particles/Particles.h"
#include "foundation/saves/YmGameUserData.h"
#include "foundation/scene/YmSnapShotUtil.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/dialogs/TouchBlock.h"
#include "ui/messages/FloatTips.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/words/TextId.h"

static const TextId PhotoSaved{9130007}, PhotoNotSaved{9130008};
constexpr int SpotFixedSound = 7212;
constexpr float RestingHeight = -0.35f; // of the camera: no spot lies behind the panel of boxes

// The first fix on offer that so many stars pay for.
static const DecorationConfig* FixFor(int stars) {
    for (const DecorationConfig* fix : DecorationManager::Instance().GetCurrentAvailableDecorations(Season().Theme().name))
        if (fix->costStar <= stars) return fix;
    return nullptr;
}

Task<> SeasonActivityMapScene::InitDecoration() {
    Log::Info("InitDecoration Start");
    if (!DecorationManager::ActivitySceneCanBeDecorated(m_Theme)) co_return;
    m_Camera->GetNode()->SetWorldPosition(m_Camera->Clamp({0, RestingHeight}));
    std::vector<Task<>> loading;
    for (auto* item : GetNode()->FindAllIn<KitchenDecorationItem>(Search::All)) {
        item->OnFixEvent = [this](KitchenDecorationItem& spot, const DecorationConfig& cfg) { StartRoutine(OnFixEvent(&spot, cfg)); };
        _decorationItems.emplace_back(item);
        loading.push_back(item->Init(m_Theme));
    }
    Log::Info("InitDecoration End");
    for (Task<>& spot : loading) co_await spot;
    if (!Alive()) co_return;
    UpdateFixNodes(Season().NewStars);
    if (auto* spot = NextSpot()) m_Camera->LookAt(spot->Sign());
}

void SeasonActivityMapScene::UpdateFixNodes(int unseenStars) {
    const auto offered = DecorationManager::Instance().GetCurrentAvailableDecorations(m_Theme);
    for (auto& item : _decorationItems) item->UpdateFixNode(offered, unseenStars);
}

bool SeasonActivityMapScene::CanFix() const { return FixFor(Season().GetCurrentUserStar()); }

KitchenDecorationItem* SeasonActivityMapScene::NextSpot() const {
    const DecorationConfig* fix = FixFor(CanFix() ? Season().GetCurrentUserStar() : INT_MAX);
    for (auto& item : _decorationItems)
        if (fix && item->DecorationTypeID() == fix->decorateTypeID) return item.Get();
    return nullptr;
}

Task<> SeasonActivityMapScene::TurnSigns() {
    constexpr float Before = 0.4f, After = 0.7f; // seconds
    const bool news = CanFix() && !FixFor(Season().GetCurrentUserStar() - Season().NewStars);
    Season().NewStars = 0;
    if (!news) co_return UpdateFixNodes();
    TouchBlock block;
    co_await Seconds(Before);
    UpdateFixNodes();
    YmKitchenSoundsManager::Play(Sound::Notice);
    co_await Seconds(After);
}

// Booked first; all that follows only shows it.
Task<> SeasonActivityMapScene::OnFixEvent(Ref<KitchenDecorationItem> item, const DecorationConfig& cfg) {
    if (m_Fixing || !Season().Fix(cfg)) co_return;
    StopArrival();
    m_Fixing = true;
    {
        TouchBlock block;
        if (auto* bar = CurrencyBar::Instance()) bar->ForceUpdate();
        item->HideFixNode();
        Task<> star = YmIconAnimationHelper::ShowStarFlyAnimation(YmIconAnimationHelper::SeenAt(item->Sign()), UINode.Get());
        co_await item->ZoomToFit(*m_Camera);
        co_await (cfg.IsDefault() ? item->Clean() : item->ChangeDecoration(cfg.id));
        UpdateRoleStatus();
        co_await star;
        co_await Sparkle(item->GetFixNodePosition());
        co_await m_Camera->TravelTo({m_Camera->GetNode()->WorldPosition().x, RestingHeight}, 0.3f, Ease::InOutSine);
    }
    UpdateFixNodes();
    const bool finished = co_await UpdateViewAndCheckAward();
    m_Fixing = NeedAutoPopLevel = false;
    if (!finished && Season().Row()) Run([this] { return CheckAwardComplete(); }); // once it is over, the other stars can still be spent
}

Task<> SeasonActivityMapScene::Sparkle(glm::vec2 place) {
    YmKitchenSoundsManager::Play(SpotFixedSound);
    if (!_fixParticle || !_decorationContainer) co_return;
    Ref<Node> effect = Copy(*_fixParticle, _decorationContainer.Get());
    effect->SetWorldPosition(place);
    effect->SetActive(true);
    const Ref<Particles> sparks(effect->FindIn<Particles>());
    co_await Until([&] { return !sparks || sparks->loop || !sparks->isPlaying(); });
    effect->Destroy();
}

// ---------------------------------------------------------------- the photo

std::optional<std::string> SeasonActivityMapScene::GenerateSceneSnaoShot() {
    const std::string path = YmGameUserData::gamePersistentDataPath() / fmt::format("snapShot_{}.png", m_Theme);
    return YmSnapShotUtil::SnapShotToFile(*m_Camera->CachedCamera(), *m_Map, path) ? std::optional(path) : std::nullopt;
}

static Task<> TellWhetherSaved(std::optional<std::string> photo) {
    const bool saved = photo && (co_await YmBaseSDKManager::Instance().saveToAlbum(*photo)).success;
    FloatTips::ShowTips(saved ? PhotoSaved() : PhotoNotSaved());
}

Task<> SeasonActivityMapScene::OnPhotoBtnClicked() {
    constexpr float FlashSeconds = 1;
    if (_photoMask && _photoMask->GetNode()->ActiveSelf()) co_return;
    YmKitchenSoundsManager::Play(Sound::Camera);
    TellWhetherSaved(GenerateSceneSnaoShot()).Forget();
    if (!_photoMask) co_return;
    Node& flash = *_photoMask->GetNode();
    _photoMask->m_Colour.a = 1;
    flash.SetActive(true);
    if (co_await Tween::Alpha(flash, 0, FlashSeconds, Ease::InOutSine)) flash.SetActive(false);
}
