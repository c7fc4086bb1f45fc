#include "economy/icons/FloatItem.h"

#include "economy/calendar/PopupConstructor.h"
#include "economy/icons/FloatPanel.h"
#include "engine/scene/Scene.h"
#include "platform/clock/YmTimeSystem.h"
#include "ui/ScreenLessons.h"

static constexpr AnimatorId ID_ANI_SHOW = "Show", ANI_ID_COLLECT_SHOW = "ShowCollection";

void FloatItem::AssignNodes() {
    if (std::exchange(_bIsAssigned, true)) return;
    Bind(*GetNode());
    _animator = GetNode()->Get<Animator>();
}

void FloatItem::UpdateItem(PopupDataConfig& config) {
    AssignNodes();
    _config = &config;
    m_OnRefresh = config.Entry().OnRefreshIcon().Add(WhileAlive(*this, [this] { UpdateItemView(); }));
    config.BeginWhenShown();
    if (auto left = config.IsCountDownProduct() ? config.GetLeftCountDownTime() : 0; left >= 1) OpenCountdown(left);
    else if (_timeRoot) _timeRoot->SetActive(false);
    UpdateItemView();
}

void FloatItem::UpdateItemView() {
    IconDot dot = _config->Entry().RedDot(*_config);
    if (redDot) redDot->SetActive(dot.shown);
    if (m_DotText) m_DotText->SetText(dot.number > 0 ? std::to_string(dot.number) : "!");
    if (!m_Discount) return;
    const float discount = _config->Entry().Discount(*_config);
    m_Discount->GetNode()->Parent()->SetActive(discount > 0);
    m_Discount->SetDiscount(discount);
}

void FloatItem::OnButtonClicked() {
    if (_config) PopupConstructor::ShowPackPopup(*_config, false).Forget();
}

void FloatItem::SetShown(bool shown) {
    if (_animator && _animator->HasParameter(ID_ANI_SHOW)) _animator->SetBool(ID_ANI_SHOW, shown);
}

// ---------------------------------------------------------------- its pill

void FloatItem::OpenCountdown(std::int64_t seconds) {
    CloseCountdown();
    if (_timeRoot) _timeRoot->SetActive(true);
    auto step = [this](std::int64_t left) {
        Ref<FloatItem> kept(this);
        OnTimerUpdate();
        if (_itemCountDownText) _itemCountDownText->SetText(YmTimeSystem::TimeSpanFormat(left));
    };
    _timerId = YmTimeSystem::Instance().OpenCountdown(seconds, PopupEntry::RebuildIcons, step, this);
}

void FloatItem::CloseCountdown() {
    if (auto* clock = Service<YmTimeSystem>::Get(); clock && _timerId) clock->CloseCountdown(std::exchange(_timerId, 0));
}

void FloatItem::ShowCaption(Caption caption) {
    if (_timeRoot) _timeRoot->SetActive(caption != Caption::Time || _timerId);
    if (_itemCountDownText) _itemCountDownText->GetNode()->SetActive(caption == Caption::Time);
    if (_startText) _startText->SetActive(caption == Caption::Start);
    if (_finishText) _finishText->SetActive(caption == Caption::Finish);
}

// ---------------------------------------------------------------- collecting

Task<> FloatItem::ShowCollection(std::string count) {
    if (!Running() || !_animator || !_animator->HasParameter(ANI_ID_COLLECT_SHOW)) co_return;
    if (_collectCount) _collectCount->SetText(count);
    _animator->SetTrigger(ANI_ID_COLLECT_SHOW);
    co_await _animator->End("little_icon");
}

Task<> FloatItem::CheckCollectionAnimation() {
    const int count = _config ? _config->Entry().TakeCollectCount(*_config) : 0;
    if (count > 0) co_await ShowCollection(fmt::format("+{}", count));
}

Task<> FloatItem::CheckCollectionAnimations() {
    std::vector<std::pair<Ref<FloatItem>, Task<>>> all;
    for (FloatItem* icon : Scene::FindAll<FloatItem>()) all.emplace_back(icon, icon->CheckCollectionAnimation());
    auto over = [&] { return std::ranges::all_of(all, [](auto& one) { return !one.first || one.second.Done(); }); };
    if (!over()) co_await Until(over);
}

// ---------------------------------------------------------------- its lesson

bool FloatItem::NeedGuide() { return m_GuideStep && ScreenLessons::Due(m_GuideUntil ? m_GuideUntil : m_GuideStep); }

Task<> FloatItem::ShowGuide() {
    auto* lessons = Service<ScreenLessons>::Get();
    if (!lessons || !m_GuideStep || !_config) co_return;
    auto* panel = GetNode()->FindUp<FloatPanel>();
    ScrollView::Reveal(*GetNode());
    std::shared_ptr<void> kept = panel ? panel->KeepIcons() : nullptr; // the lesson would lose what it points at
    const bool followed = co_await lessons->Show(m_GuideStep, {GetNode()});
    kept.reset();
    if (FloatItem* icon = Of(*_config); icon && followed) icon->OnButtonClicked(); // it may have been rebuilt meanwhile
}

FloatItem* FloatItem::Of(const PopupDataConfig& row) {
    auto icons = Scene::FindAll<FloatItem>();
    auto found = std::ranges::find(icons, &row, &FloatItem::_config);
    return found == icons.end() ? nullptr : *found;
}

FloatItem* FloatItem::FirstThatNeedsGuide() {
    auto icons = Scene::FindAll<FloatItem>();
    auto found = std::ranges::find_if(icons, &FloatItem::NeedGuide);
    return found == icons.end() ? nullptr : *found;
}
