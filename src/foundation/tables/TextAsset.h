#pragma once
#include "engine/files/Asset.h"

// A text that is loaded by its key: a table, a language, a document.
class TextAsset final : public Asset {
public:
    static constexpr std::string_view ClassName = "Text";
    static Ref<TextAsset> Read(const std::string& key);
    static Task<Ref<TextAsset>> Load(std::string key); // none, and a line in the log, when it can't be loaded

    const std::string& Text() const { return m_Text; }

private:
    std::string m_Text;
};
