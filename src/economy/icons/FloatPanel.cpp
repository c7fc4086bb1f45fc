#include "economy/icons/FloatPanel.h"

#include "economy/calendar/PopupManager.h"
#include "economy/icons/FloatItem.h"
#include "engine/draw/Afterimage.h"
#include "engine/layout/Image.h"
#include "engine/scene/Scene.h"
#include "foundation/core/YmDebug.h"
#include "foundation/core/YmEventDispatcher.h"
#include "foundation/scene/YmGameObject.h"
#include "foundation/tables/Enum_CD0_GConfig.h"
#include "foundation/tables/YmAsyncLoader.h"
#include "ui/widgets/FadeIn.h"

#include <set>

static constexpr AnimatorId Shown = "Show";
static constexpr int EntriesChanged = int(Enum_CD0_GConfig_event::更新地图悬窗数据);

void FloatPanel::Awake() {
    Bind(*GetNode());
    _rootAniamtor = GetNode()->Get<Animator>();
    Own(_scrollRect->m_OnMoved.Add([this](glm::vec2 position) { OnScrollRectValueChanged(position); }));
    UpdateScroll();
    YmEventDispatcher::Instance().AddEventAction(EntriesChanged, this, &FloatPanel::OnDataChanged);
}

void FloatPanel::LateUpdate() {
    if (!m_Margin) return;
    float scale = std::clamp((GetNode()->Parent()->Size().y - m_Margin) / GetNode()->Size().y, 0.5f, 1.f);
    if (scale != GetNode()->Scale().y) GetNode()->SetScale(scale);
}

void FloatPanel::RemoveEventAction() { YmEventDispatcher::Instance().RemoveEventAction(EntriesChanged, this, &FloatPanel::OnDataChanged); }

// ---------------------------------------------------------------- coming and going

void FloatPanel::Show() {
    if (!_rootAniamtor) GetNode()->SetActive(true);
    if (_scrollRect && !std::exchange(_bIsDataInitialized, true)) Build().Forget();
    Slide(true);
}

void FloatPanel::Hide() {
    if (!_rootAniamtor) GetNode()->SetActive(false);
    Slide(false);
}

void FloatPanel::Slide(bool in) {
    if (!_rootAniamtor || _rootAniamtor->GetBool(Shown) == in) return;
    _rootAniamtor->SetBool(Shown, in);
    for (auto& icon : _items)
        if (icon) in ? icon->ShowAnimation() : icon->HideAnimation();
}

// ---------------------------------------------------------------- building

void FloatPanel::OnDataChanged(int) {
    if (Running()) Build().Forget();
}

Task<> FloatPanel::AllBuilt() {
    auto built = [] { return std::ranges::none_of(Scene::FindAll<FloatPanel>(), &FloatPanel::m_Building); };
    if (!built()) co_await Until(built);
}

std::shared_ptr<void> FloatPanel::KeepIcons() {
    std::shared_ptr<void> kept = m_Kept.expired() ? std::make_shared<bool>() : m_Kept.lock();
    m_Kept = kept;
    return kept;
}

// Those that won't come again fade. Gives the names of all.
static std::set<std::string> ClearIcons(Node& content, const std::vector<PopupDataConfig*>& coming) {
    std::set<std::string> names;
    for (auto& icon : content.Children()) {
        names.insert(icon->Name());
        if (!std::ranges::count(coming, icon->Name(), &PopupDataConfig::resourceName)) Afterimage::Leave(*icon, Afterimage::Way::Fades);
    }
    YmGameObjectExtensions::RemoveChildren(content);
    return names;
}

// All templates first, so that the panel changes in one step. What is asked for meanwhile gets one more build.
Task<> FloatPanel::Build() {
    m_BuildAgain = true;
    if (std::exchange(m_Building, true)) co_return;
    while (Alive() && std::exchange(m_BuildAgain, false)) {
        auto rows = PopupManager::Instance().GetAvailableFloatConfig(_position);
        std::ranges::stable_sort(rows, {}, &PopupColumns::FloatPriority);
        std::vector<Task<Ref<Template>>> loading;
        for (PopupDataConfig* row : rows) {
            std::string key;
            Safely(row->resourceName, [&] { key = row->GetFloatResourcePath(); });
            loading.push_back(YmAsyncLoader::LoadAssetAsync<Template>(std::move(key)));
        }
        std::vector<Ref<Template>> templates;
        for (auto& one : loading) templates.push_back(co_await one);
        while (Alive() && !m_Kept.expired()) {
            m_BuildAgain = true; // one of the rows may end meanwhile
            co_await NextFrame();
        }
        if (!Alive()) break;

        const std::set<std::string> stood = ClearIcons(*_scrollRect->m_Content, rows);
        _items.clear();
        for (std::size_t i = 0; i < rows.size(); ++i)
            if (templates[i]) AddIcon(*rows[i], *templates[i]);
        for (auto& icon : _items)
            if (icon && !stood.contains(icon->GetNode()->Name())) FadeIn(*icon->GetNode());
        UpdateScroll();
        if (m_BuildAgain) co_await NextFrame();
    }
    m_Building = false;
}

void FloatPanel::AddIcon(PopupDataConfig& row, Template& made) {
    Ref<Node> node = made.Instantiate(_scrollRect->m_Content.Get());
    node->SetName(row.resourceName);
    Ref<FloatItem> icon = node->Get<FloatItem>();
    if (!icon) YmDebug::LogError("没有找到悬窗对应脚本------>{}", row.resourceName);
    bool stands = icon && Safely(row.resourceName, [&] {
                      icon->UpdateItem(row);
                      if (icon && icon->ComesFirst()) node->SetSiblingIndex(0);
                  });
    if (stands) _items.push_back(icon);
    else node->Destroy();
}

// ---------------------------------------------------------------- scrolling

void FloatPanel::UpdateScroll() {
    ScrollView& view = *_scrollRect;
    Layout::Now(*view.GetNode());
    glm::vec2 more = view.m_Content->Size() - view.m_Viewport->Size();
    view.m_Vertical = Vertical() && more.y > 0;
    view.m_Horizontal = !Vertical() && more.x > 0;
    view.StopMovement();
    view.SetOffset({0, 0});                                                                                  // the first icons are seen
    if (auto* ground = view.GetNode()->Get<Image>()) ground->m_Touch = view.m_Vertical || view.m_Horizontal; // else the map gets the finger
    OnScrollRectValueChanged(view.NormalisedPosition());
}

void FloatPanel::OnScrollRectValueChanged(glm::vec2 position) {
    constexpr float Near = 0.01f;
    bool scrolls = _scrollRect->m_Vertical || _scrollRect->m_Horizontal;
    float place = Vertical() ? position.y : position.x;
    if (_arrowMin) _arrowMin->SetActive(scrolls && place < 1 - Near);
    if (_arrowMax) _arrowMax->SetActive(scrolls && place > Near);
}
