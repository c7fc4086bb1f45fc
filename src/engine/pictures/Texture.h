#pragma once
#include "engine/frame/Task.h"
#include "engine/pictures/Pixels.h"

#include <cstdint>

struct SDL_Texture;

// Pixels as the renderer has them: a baked page, or what code drew. They are sent when first drawn. When too much is
// there at once, those that weren't drawn for the longest time go, and come back by themselves.
class Texture final : public Object {
public:
    static Ref<Texture> Page(int number); // of the baked content, one for all pictures on it
    static Ref<Texture> Make(Pixels pixels);
    ~Texture() override;

    glm::ivec2 Size() const { return m_Size; }
    void SetPixels(Pixels pixels);
    void SetPart(const Pixels& part, glm::ivec2 corner); // from its upper left corner on
    Task<> Load();                                       // a page's pixels, beside the main thread
    SDL_Texture* Use(bool grey);                         // none when it can't be had

    static void DropOldest(); // once a frame: what is too much

private:
    struct Sent {
        SDL_Texture* texture = nullptr;
        std::int64_t frame = 0; // when it was last drawn
    };
    int m_Page = -1;
    glm::ivec2 m_Size{0};
    Pixels m_Pixels; // of a page: only until they are sent
    Sent m_Plain, m_Grey;
    bool m_Damaged = false, m_Loading = false;
    Completion<> m_Loaded;

    Texture();
    void Drop(Sent& sent);
    void Send(Sent& sent, const Pixels& pixels);
};
