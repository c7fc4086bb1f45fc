#pragma once
#include "engine/pictures/Picture.h"

#include <string_view>
#include <vector>

// Pictures that belong together, found by name. Its text lists their keys: {"pictures": ["Assets/Kitchen/X/gold.png"]}
class PictureAtlas final : public Asset {
public:
    static constexpr std::string_view ClassName = "PictureAtlas", Ending = ".json";
    static Ref<PictureAtlas> Read(const std::string& key);
    Task<> Prepare() override;

    Picture* Get(std::string_view name) const; // "gold"; none when it has no such picture
    static std::string_view NameOf(const Picture& picture);

private:
    std::vector<std::string> m_Keys;
    std::vector<Ref<Picture>> m_Pictures;
};
