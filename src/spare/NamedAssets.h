#pragma once
#include "engine/pictures/Picture.h"
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Template.h"

#include <cctype>

// Assets that a popup's template lists, to be found by the name of their file, in any letter case.
template <class T>
class NamedAssets : public Component {
public:
    std::vector<Ref<T>> m_Assets;

    void Describe(Fields& f) override { f("assets", &m_Assets); }

protected:
    T* Named(std::string_view name) const { // the first; none when there is none
        auto lower = [](unsigned char letter) { return std::tolower(letter); };
        for (const Ref<T>& asset : m_Assets) {
            std::string_view file = asset ? std::string_view(asset->Key()) : "";
            file.remove_prefix(file.rfind('/') + 1);
            if (asset && std::ranges::equal(file.substr(0, file.find('.')), name, {}, lower, lower)) return asset.Get();
        }
        return nullptr;
    }
};

class Ym_Popup_PrefabAssets final : public NamedAssets<Template> {
    COMPONENT(Ym_Popup_PrefabAssets)
public:
    Template* GetPrefabByName(std::string_view name) const { return Named(name); }
};

class Ym_Popup_SpriteAssets final : public NamedAssets<Picture> {
    COMPONENT(Ym_Popup_SpriteAssets)
public:
    Picture* GetSpriteByName(std::string_view name) const { return Named(name); }
};
