#include "levelflow/widgets/Ym_Com_LevelProp.h"

#include "level/control/Ym_FightManager.h"
#include "level/display/GoalIcons.h"
#include "level/display/Ym_PopSprites.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/words/TextId.h"

namespace {
using Condition = Enum_CF2_1_lc;
using Target = Enum_CF2_1_t;

const std::map<Enum_CF2_1_m, TextId> ModeTips{{Enum_CF2_1_m::顾客模式, TextId{9301100}}, {Enum_CF2_1_m::时间模式, TextId{9301101}}};
const std::map<Target, TextId> TargetTips{
    {Target::获得一定点赞, TextId{9301102}}, {Target::上一定的菜品, TextId{9301103}}, {Target::获得一定金币, TextId{9301104}}};
const std::map<Condition, TextId> ConditionTips{{Condition::垃圾, TextId{9301105}},          {Condition::生气, TextId{9301106}},
                                                {Condition::烤糊, TextId{9301107}},          {Condition::生气_垃圾, TextId{9301108}},
                                                {Condition::烤糊_垃圾, TextId{9301109}},     {Condition::生气_烤糊, TextId{9301110}},
                                                {Condition::生气_烤糊_垃圾, TextId{9301111}}};
const std::map<Condition, TextId> Captions{
    {Condition::生气, TextId{9602005}}, {Condition::烤糊, TextId{9602006}}, {Condition::垃圾, TextId{9602007}}};
const TextId NoSlips{9602008};

template <class Key>
int Look(const std::map<Key, TextId>& texts, Key key, int otherwise = 0) {
    auto found = texts.find(key);
    return found == texts.end() ? otherwise : int(found->second);
}
} // namespace

int Ym_Com_LevelProp::TipOf(Enum_CF2_1_m mode) { return Look(ModeTips, mode); }
int Ym_Com_LevelProp::TipOf(Target target) { return Look(TargetTips, target); }
int Ym_Com_LevelProp::TipOf(Condition condition) { return Look(ConditionTips, condition); }

void Ym_Com_LevelProp::Init(Popup_LevelTips& tips) {
    Bind(*GetNode());
    m_TipsAni = &tips;
}

void Ym_Com_LevelProp::OnUpdateUI(const CF2_1& row, Picture* coin, const Ym_PopSprites& sprites) {
    m_LevelConfig = &row;
    auto sprite = [&](std::string_view name) { return name.empty() ? nullptr : sprites.GetSpriteByName(name); };
    m_ModeIcon->SetPicture(sprite(GetModeIconName(row.m_enum)));
    m_ModeText->SetText(std::to_string(row.m1_Real));
    m_TargetIcon->SetPicture(row.t_enum == Target::获得一定金币 ? coin : sprite(GetTargetIconName(row.t_enum)));
    m_TargetText->SetText(std::to_string(row.t1_Real));
    std::string_view forbidden = GetConditionIconName(row.lc_enum_Real);
    m_LimitObject->SetActive(!forbidden.empty());
    m_LimitIcon->SetPicture(sprite(forbidden));
    m_LimitText->OnSetLanCfgId(Look(Captions, row.lc_enum_Real, NoSlips));
}

void Ym_Com_LevelProp::Explain(const Image& icon, int text) {
    if (text) m_TipsAni->Show(*icon.GetNode(), text);
}

void Ym_Com_LevelProp_Lose::OnUpdateUI(const CF2_1& row, Picture* coin) {
    constexpr std::string_view Red = "#fe2423ff", Brown = "#ac602fff";
    Bind(*GetNode());
    const Ym_FightManager& controller = Ym_FightManager::Instance();
    if (const Ym_FightDataManager* level = controller.FightData()) {
        int reached = level->m_CurrentTargetValue;
        m_TargetText->SetText(
            fmt::format("<color={}>{}</color><color={}>/{}</color>", reached < row.t1_Real ? Red : Brown, reached, Brown, row.t1_Real));
    } else m_TargetText->SetText(fmt::format("<color={}>{}</color>", Brown, row.t1_Real));
    if (row.t_enum == Target::获得一定金币) m_TargetIcon->SetPicture(coin);
    else YmGameResManager::SetSprite(*m_TargetIcon, GetGoalIconAddress(GetTargetIconName(row.t_enum)));

    std::string_view forbidden = GetConditionIconName(row.lc_enum_Real);
    m_LimitObject->SetActive(!forbidden.empty());
    if (!forbidden.empty()) YmGameResManager::SetSprite(*m_LimitIcon, GetGoalIconAddress(forbidden));
    m_x->SetActive(controller.LoseConditionType != Condition::无);
}
