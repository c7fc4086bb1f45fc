#include "guides/overlay/Ym_GuideCore.h"

#include "userdata/player/GUserGuideData.h"

static constexpr int EnoughCalmTaps = 6; // in place of a double tap: nobody is held whose taps stay slow

Ym_GuideCore::Ym_GuideCore(int guideType, Node* page) : m_GuideType(guideType), m_GuideData(RowOf(guideType)), m_Page(page) {}

const CD2_1_Guide* Ym_GuideCore::RowOf(int guideType) {
    return CD2_1_Guide_Helper::Instance().GetCD10_GuideById(Enum_CD2_1_Guide_gt(guideType));
}

std::string Ym_GuideCore::Name() const { return std::string(TextOf(Enum_CD2_1_Guide_gt(m_GuideType))); }

Ym_GuideCore::Reaction Ym_GuideCore::React(GuideTouch touch) {
    const Mode mode = m_GuideData->c_enum;
    const bool beside = touch == GuideTouch::Background, tap = beside || touch == GuideTouch::Tap;
    if (!tap) return touch == m_Wanted ? Reaction::Advance : Reaction::None;
    if (mode == Mode::点击任意位置继续引导) return Reaction::Advance;
    if (mode == Mode::点击引导区继续引导_任意位置关闭引导) return beside ? Reaction::Close : Reaction::Advance;
    if (!beside && m_Wanted == GuideTouch::Double && ++m_CalmTaps == EnoughCalmTaps) return Reaction::Advance;
    if (mode == Mode::等待完成后自动下一个引导 || m_Wanted != GuideTouch::Tap) return Reaction::None;
    return !beside || mode == Mode::暂停游戏等待点击任意位置 ? Reaction::Advance : Reaction::None;
}

void Ym_GuideCore::Save() const {
    if (!m_GuideData || m_GuideData->s != 1) return;
    const int id = m_GuideData->si > 0 ? m_GuideData->si : m_GuideType;
    if (id < 1) return;
    GUserGuideData::Instance().SetCurrentGuideId(id);
    GUserGuideData::Instance().SetGuideComplete(id, GUserGuideState::Complete);
}
