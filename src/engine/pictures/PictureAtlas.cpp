#include "engine/pictures/PictureAtlas.h"

#include "engine/files/Json.h"

namespace {
struct AtlasText {
    std::vector<std::string> pictures;
    void Describe(Fields& f) { f("pictures", &pictures); }
};
} // namespace

Ref<PictureAtlas> PictureAtlas::Read(const std::string& key) {
    AtlasText text;
    if (!ReadJsonText(text, Assets::ReadText(key, Ending), key)) throw std::runtime_error("its text is damaged");
    Ref<PictureAtlas> atlas(new PictureAtlas);
    atlas->m_Keys = std::move(text.pictures);
    return atlas;
}

Task<> PictureAtlas::Prepare() {
    std::vector<Task<Ref<Picture>>> loading; // side by side: one after the other, each would take a frame
    for (auto& key : m_Keys) loading.push_back(Assets::Load<Picture>(key));
    for (auto& picture : loading) m_Pictures.push_back(co_await picture);
}

std::string_view PictureAtlas::NameOf(const Picture& picture) {
    std::string_view name = picture.Key();
    name = name.substr(name.rfind('/') + 1);
    return name.substr(0, name.find('.'));
}

Picture* PictureAtlas::Get(std::string_view name) const {
    for (auto& picture : m_Pictures)
        if (NameOf(*picture) == name) return picture.Get();
    return nullptr;
}
