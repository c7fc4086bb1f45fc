#include "levelflow/widgets/Ym_Com_PopupBackground.h"

#include "engine/scene/Fields.h"

struct Ym_Com_PopupBackgroundColorConfig {
    struct Hsv {
        float hue, saturation, value; // degrees, per cent
    };
    const char *bgcolor1, *bgcolor2, *bgcolor3, *bgcolor4, *btnclose;
    Hsv title, limit;
};

namespace {
enum Scheme { Normal, Hard, Pink };
constexpr Ym_Com_PopupBackgroundColorConfig Colors[] = {
    {"#fff2da", "#f8dca8", "#d9a45e", "#834712", "#AC6220", {0, 50, 50}, {0, 50, 50}},
    {"#f8e1ff", "#cd7fff", "#a75be7", "#742ab3", "#FFFFFF", {237, 39, 45}, {248, 50, 50}},
    {"#ffebf3", "#ff7f9d", "#e05888", "#b63160", "#FFFFFF", {306, 35, 52}, {329, 50, 50}},
};

void OnChangeColorHex(Image& image, const char* hex) { image.m_Colour = Colour::Parse(hex).value_or(image.m_Colour); }

void OnChangeColorHSV(Image& image, Ym_Com_PopupBackgroundColorConfig::Hsv hsv) {
    auto channel = [&](float turn) {
        float sector = std::fmod(turn + hsv.hue / 60, 6.f);
        return hsv.value / 100 * (1 - hsv.saturation / 100 * std::clamp(std::min(sector, 4 - sector), 0.f, 1.f));
    };
    image.m_Colour = {channel(5), channel(3), channel(1), 1};
}
} // namespace

void Ym_Com_PopupBackground::Describe(Fields& f) {
    f("ribbon", &m_Ribbon), f("ribbons", &m_Ribbons), f("well", &m_Well);
    f("title", &m_title_bg), f("limits", &m_limits_bg), f("close", &m_pre_bg);
}

void Ym_Com_PopupBackground::OnUpdateUI(const CF2_1& row, LevelType type) {
    Bind(*GetNode());
    bool hard = type == LevelType::MainLine && row.IsHard();
    Scheme scheme = type == LevelType::Pink ? Pink : hard ? Hard : Normal;
    OnChangeColor(Colors[scheme]);
    m_Ribbon->m_Picture = m_Ribbons.at(scheme);
    m_Well->SetActive(scheme == Normal);
    for (Node* layer : {GetNode(), m_title_bg->GetNode(), m_limits_bg->GetNode()}) layer->SetActive(scheme != Normal);
}

void Ym_Com_PopupBackground::OnChangeColor(const Ym_Com_PopupBackgroundColorConfig& scheme) {
    OnChangeColorHex(*m_bg_image_1, scheme.bgcolor1);
    OnChangeColorHex(*m_bg_image_2, scheme.bgcolor2);
    OnChangeColorHex(*m_bg_image_3, scheme.bgcolor3);
    OnChangeColorHex(*m_bg_image_4, scheme.bgcolor4);
    OnChangeColorHex(*m_bg_image_tag, scheme.bgcolor2);
    OnChangeColorHex(*m_pre_bg, scheme.btnclose);
    OnChangeColorHSV(*m_title_bg, scheme.title);
    OnChangeColorHSV(*m_limits_bg, scheme.limit);
}
