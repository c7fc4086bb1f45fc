#pragma once
#include "engine/core/Object.h"
#include "engine/pictures/Pixels.h"

#include <cstdint>
#include <span>

struct SDL_Texture;

// Pixels as the renderer has them: a baked page, or what code drew. They are sent when first drawn. When too much would be
// there at once, those that weren't drawn for the longest time go first, and come back by themselves.
class Texture final : public Object {
public:
    static Ref<Texture> Page(int number);    // of the baked content, one for all pictures on it
    static Ref<Texture> Make(Pixels pixels); // the rows that it lacks are clear
    ~Texture() override;

    glm::ivec2 Size() const { return m_Size; }
    bool Opaque() const { return m_Opaque; } // known only of what code drew as a whole
    void SetPixels(Pixels pixels);
    void SetPart(const Pixels& part, glm::ivec2 corner); // from its upper left corner on; such a one is never drawn grey

    // A frame's steps, in this order: the old ones must have gone before the new ones come.
    void Want(bool grey);
    static void MakeRoom();
    SDL_Texture* Use(bool grey); // none when it can't be had

    static std::int64_t BytesSent(); // by all of them

private:
    struct Sent {
        SDL_Texture* texture = nullptr;
        std::int64_t turn = -1; // in which it was last wanted
    };
    int m_Page = -1;
    glm::ivec2 m_Size{0};
    Pixels m_Pixels; // that code drew
    Sent m_Plain, m_Grey;
    bool m_Damaged = false;
    bool m_Opaque = false;
    bool m_InParts = false; // once it is sent, the renderer has the only copy

    Texture();
    std::int64_t Bytes() const { return std::int64_t(m_Size.x) * m_Size.y * 4; }
    void Drop(Sent& sent);
    void SendPage(bool grey);
    void Send(std::span<std::uint8_t> rgba, bool grey);
};
