#pragma once
#include "engine/core/Format.h"
#include "engine/scene/Component.h"

class Text;

// Gives the Text of its node the words of an id, in the language of the player:
//     <Text/> <YmUILangText id="9100004"/>
// What was set last holds: an id, arguments for its text, or words of one's own.
class YmUILangText final : public Component {
    COMPONENT(YmUILangText)
public:
    int LanCfgId() const { return m_LanCfgId; }
    void OnSetLanCfgId(int id); // 0: it keeps what it shows
    void SetText(std::string_view words);
    template <class... Args>
    void OnSetText(const Args&... args) {
        OnSetText(std::vector<FormatArgument>{ToFormatArgument(args)...});
    } // for {0}, {1} …
    void OnSetText(std::vector<FormatArgument> args);
    void RefreshText();
    static void OnRefreshAllYmUILanText(); // of the scene, inactive ones too

    void Describe(Fields& f) override;
    void Awake() override { RefreshText(); }

private:
    int m_LanCfgId = 0;
    bool m_Own = false; // shows words of its own
    std::vector<FormatArgument> text_args;
};
