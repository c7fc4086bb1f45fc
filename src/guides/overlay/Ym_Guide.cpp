#include "guides/overlay/Ym_Guide.h"

#include "engine/core/Log.h"
#include "engine/frame/Time.h"
#include "engine/scene/Template.h"
#include "foundation/core/YmDebug.h"
#include "level/control/Ym_FightManager.h"

namespace {

const AssetKey overlay("Assets/Kitchen/UI_Pub/Guide/ym_guide.prefab"), places("Assets/Kitchen/CD/Assets/GuideData.asset");
constexpr float PixelsPerUnit = 100;

float Dimming(const CD2_1_Guide& row) {
    using enum Enum_CD2_1_Guide_b;
    return row.b_enum == 背景暗_深 ? 0.65f : row.b_enum == 背景暗_浅 ? 0.5f : 0;
}

} // namespace

Task<> Ym_Guide::Load() {
    Ref<Template> prefab = co_await Assets::Load<Template>(overlay);
    if (Instance()) co_return;
    Node* node = prefab->Instantiate();
    node->SetName("ym_guide");
    node->SetKept(true);
    Ym_Guide& guide = *(Instances::Of<Ref<Ym_Guide>>() = node->Get<Ym_Guide>());
    guide.Bind(*node);
    guide.m_GuideData.LoadJsonFromString(Assets::ReadText(places, ".json"), places);
    node->SetActive(false);
}

Ym_Guide* Ym_Guide::Instance() { return Instances::Of<Ref<Ym_Guide>>().Get(); }
bool Ym_Guide::Active() { return Instance() && Instance()->m_GuideStatus != Ym_GuideStatus::Hide; }

// ---------------------------------------------------------------- a tutorial

bool Ym_Guide::ShowSync(Ref<Ym_GuideCore> step, Completion<bool> followed, Node* owner) {
    Ym_Guide* guide = Instance();
    if (!guide) {
        followed.Set(false);
        return false;
    }
    guide->m_Waiting.push_back(followed);
    if (Active()) return false;
    guide->m_GuideStatus = Ym_GuideStatus::InitShow;
    guide->m_CurrentGuide = std::move(step);
    guide->m_Scene = Node::New("lesson", owner);
    guide->GetNode()->SetActive(true);
    guide->m_BlockButton->SetActive(true);
    guide->m_Tutorial = guide->StartRoutine(guide->Run());
    return true;
}

Task<> Ym_Guide::Run() {
    bool followed = false;
    try {
        while (true) {
            Ref<Ym_GuideCore> step = m_CurrentGuide;
            co_await Prepare(*step);
            followed = step->DoNext;
            if (!followed) followed = co_await AwaitEnd(*step);
            m_GuideStatus = Ym_GuideStatus::Hiding;
            step->Save();
            m_Marks->Hide();
            m_Background->SetActive(false);
            co_await m_CharacterObj->Leave();
            followed &= bool(m_Scene);
            Ref<Ym_GuideCore> next = followed ? step->Next() : nullptr;
            if (!next) break;
            step->OnNext();
            m_CurrentGuide = next;
        }
    } catch (const std::exception& error) {
        const std::string name = m_CurrentGuide->Name();
        if (m_Scene && m_CurrentGuide->Overtaken()) {
            Log::Info("tutorial {} comes again with its page", name);
        } else {
            YmDebug::LogError("新手引导异常中断{}:{} {}", m_CurrentGuide->m_GuideData ? "" : "[没有引导配置数据]", name, error.what());
            m_CurrentGuide->Save();
        }
        followed = false;
    }
    Close(followed);
}

Task<> Ym_Guide::Prepare(Ym_GuideCore& step) {
    m_GuideStatus = Ym_GuideStatus::ShowAni;
    if (step.m_GuideData) m_Marks->SetBackgroundAlpha(Dimming(*step.m_GuideData));
    co_await NextFrame();
    if (!step.m_GuideData) throw std::runtime_error("找不到引导配置数据:" + step.Name());
    co_await step.OnShow();
    if (step.DoNext) co_return;
    for (float unseenFor = 0; Watch(step, unseenFor), unseenFor > 0;) co_await NextFrame();

    const CD2_1_Guide& row = *step.m_GuideData;
    m_Marks->ShowTarget(step.m_GuideCfgs, step.m_Wanted == GuideTouch::Double);
    if (row.text > 0) m_CharacterObj->ShowCharacter(row.text, row.fa_enum, PlaceOfCook(step));
    m_Background->SetActive(true);
    m_EnableTouchTick = 0;
    m_Reaction = Reaction::None;
    m_GuideStatus = Ym_GuideStatus::Show;
}

Task<bool> Ym_Guide::AwaitEnd(Ym_GuideCore& step) {
    const bool waits = step.m_GuideData->c_enum == Ym_GuideCore::Mode::等待完成后自动下一个引导;
    for (float shownFor = 0, unseenFor = 0; m_Reaction == Reaction::None; shownFor += Time::Delta()) {
        co_await NextFrame();
        Watch(step, unseenFor);
        m_EnableTouchTick = m_CharacterObj->IsEntering() ? 0 : m_EnableTouchTick + Time::Delta();
        if (waits && shownFor > 0.1f && step.Completed()) co_return true;
        if (!waits || shownFor < LongestWait) continue;
        Log::Info("tutorial {} has waited in vain", step.Name());
        co_return false;
    }
    co_return m_Reaction == Reaction::Advance;
}

// Nobody could follow a step whose target isn't there.
void Ym_Guide::Watch(const Ym_GuideCore& step, float& unseenFor) const {
    if (!m_Scene) throw std::runtime_error("its scene is gone");
    if (step.m_GuideCfgs.empty()) return;
    const Node* target = step.m_GuideCfgs[0].m_GObject.Get();
    unseenFor = m_Marks->SeenAt(target) ? 0 : unseenFor + Time::UnscaledDelta();
    if (!target) throw std::runtime_error("找不到引导目标节点");
    if (unseenFor > LongestLoss) throw std::runtime_error(target->Path() + " can't be seen");
}

glm::vec2 Ym_Guide::PlaceOfCook(const Ym_GuideCore& step) const {
    if (step.m_Place) return *step.m_Place * PixelsPerUnit;
    const YmGuideScript_Data* place = m_GuideData.GetData(step.m_GuideType);
    if (!place) return {};
    const Node* from = place->m_PosAbsolute || step.m_GuideCfgs.empty() ? nullptr : step.m_GuideCfgs[0].m_GObject.Get();
    return m_Marks->SeenAt(from).value_or(glm::vec2(0)) + glm::vec2(place->x, place->y) * PixelsPerUnit;
}

// ---------------------------------------------------------------- its end

void Ym_Guide::Hide(bool all, bool clearHighlight) {
    if (!Active() || !(all || Instance()->CurrentGuide())) return;
    Ym_Guide& guide = *Instance();
    if (clearHighlight) guide.m_Marks->ClearHighlight();
    if (!all) { // no step would follow to take the blocker down, so the tutorial ends with this one
        guide.m_Reaction = Reaction::Close;
        return;
    }
    guide.m_Tutorial.Stop();
    if (guide.CurrentGuide()) guide.m_CurrentGuide->Save();
    guide.Close(false);
}

// The last step acts, and the callers hear of it, when the game is free again. They may start the next tutorial.
void Ym_Guide::Close(bool followed) {
    Ref<Ym_GuideCore> last = std::exchange(m_CurrentGuide, nullptr);
    std::vector<Completion<bool>> waiting = std::exchange(m_Waiting, {});
    m_GuideStatus = Ym_GuideStatus::Hide;
    if (m_Scene) m_Scene->Destroy();
    m_Marks->Hide();
    m_Marks->SetBackgroundAlpha(0);
    m_CharacterObj->Hide();
    m_Background->SetActive(false);
    m_BlockButton->SetActive(false);
    Ym_FightManager::Instance().OnGuideTriggerContinue();

    if (followed) Safely("after a tutorial", [&] { last->OnNext(); });
    for (auto& one : waiting) one.Set(std::exchange(followed, false));
}

void Ym_Guide::Update() {
    if (Active() || m_Marks->IsDimmed()) return;
    m_Marks->ClearHighlight();
    GetNode()->SetActive(false);
}
