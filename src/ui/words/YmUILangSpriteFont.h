#pragma once
#include "engine/scene/Component.h"
#include "engine/text/Font.h"

struct YmUILanSpriteFontData {
    std::string lan; // "jp"
    Ref<Font> font;
    void Describe(Fields& f);
};

// Gives the Text of its node a font of its own in some languages.
class YmUILangSpriteFont final : public Component {
    COMPONENT(YmUILangSpriteFont)
public:
    Ref<Font> m_DefaultSpriteFont; // in all others
    std::vector<YmUILanSpriteFontData> m_LanSpriteFontList;

    void OnUpdateLanguageFont();
    void UpdateSpriteFont(Font* font);
    static void OnRefreshAllYmUILanSpriteFont(); // of the scene, inactive ones too

    void Describe(Fields& f) override;
    void Start() override { OnUpdateLanguageFont(); }
};
