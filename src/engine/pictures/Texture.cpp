#include "engine/pictures/Texture.h"

#include "engine/core/Log.h"
#include "engine/draw/Window.h"
#include "engine/files/Baked.h"
#include "engine/frame/Task.h"
#include "engine/frame/Time.h"

#include <malloc.h>
#include <SDL.h>
#include <unistd.h>
#include <algorithm>
#include <fstream>

namespace {

constexpr std::int64_t LeastBytes = 64 << 20, MostBytes = 100 << 20; // of all textures
constexpr std::int64_t ProcessBytes = 236 << 20;
constexpr std::size_t UsualBytes = 8 << 20; // of a page; only a few are larger
constexpr std::int64_t BytesBetweenTrims = 16 << 20;

std::int64_t turn = 0; // counts what is drawn: frames and shots

std::vector<Texture*>& All() {
    static std::vector<Texture*> all;
    return all;
}

// Textures are only a cache: they take what the rest of the game leaves, so that the process keeps its size as that grows.
std::int64_t Budget() {
    std::int64_t mapped = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> mapped >> resident;
    const std::int64_t rest = resident * sysconf(_SC_PAGESIZE) - Texture::BytesSent();
    return std::clamp(ProcessBytes - rest, LeastBytes, MostBytes);
}

// Room for pixels on their way to the renderer.
struct Passing {
    std::vector<std::uint8_t> larger;
    std::span<std::uint8_t> rgba;

    explicit Passing(std::size_t bytes) : larger(bytes > UsualBytes ? bytes : 0) {
        static std::vector<std::uint8_t> usual(UsualBytes); // kept: fresh memory costs many times what filling it does
        rgba = {bytes > UsualBytes ? larger.data() : usual.data(), bytes};
    }
};

// White, so that it doesn't darken the edges of what lies beside it.
void MakeClear(std::span<std::uint8_t> rgba) {
    for (std::size_t i = 0; i < rgba.size(); ++i) rgba[i] = i % 4 == 3 ? 0 : 255;
}

void MakeGrey(std::span<std::uint8_t> rgba) {
    for (std::size_t i = 0; i < rgba.size(); i += 4) {
        std::uint8_t* p = &rgba[i];
        int light = 77 * p[0] + 107 * p[1] + 26 * p[2]; // as Colour::Grey does it
        int red = light + 41 * 255, green = light - 5 * p[0] + 38 * 255, blue = light + 10 * p[2] + 43 * 255;
        p[0] = std::uint8_t(std::min(red >> 8, 255));
        p[1] = std::uint8_t(std::min(green >> 8, 255));
        p[2] = std::uint8_t(std::min(blue >> 8, 255));
    }
}

} // namespace

Texture::Texture() { All().push_back(this); }

Texture::~Texture() {
    Drop(m_Plain);
    Drop(m_Grey);
    std::erase(All(), this);
}

Ref<Texture> Texture::Page(int number) {
    for (Texture* texture : All())
        if (texture->m_Page == number) return Ref<Texture>(texture);
    Ref<Texture> texture(new Texture);
    texture->m_Page = number;
    const BakedPage& page = Baked::Index().pages[number];
    texture->m_Size = {page.width, page.height};
    // Read once ahead, the system has it at hand when it is drawn, and we needn't hold what may never be.
    if (Window::Shown() && !Time::Stepped()) InBackground([&page] { ReadPacked(Baked::Folder(), page); }).Forget();
    return texture;
}

Ref<Texture> Texture::Make(Pixels pixels) {
    Ref<Texture> texture(new Texture);
    texture->SetPixels(std::move(pixels));
    return texture;
}

void Texture::SetPixels(Pixels pixels) {
    bool fits = pixels.size == m_Size;
    m_Size = pixels.size;
    m_Pixels = std::move(pixels);
    m_Opaque = std::int64_t(m_Pixels.rgba.size()) == Bytes();
    for (std::size_t i = 3; m_Opaque && i < m_Pixels.rgba.size(); i += 4) m_Opaque = m_Pixels.rgba[i] == 255;
    Drop(m_Grey);
    if (!fits) Drop(m_Plain);
    if (m_Plain.texture) SDL_UpdateTexture(m_Plain.texture, nullptr, m_Pixels.rgba.data(), m_Size.x * 4);
}

void Texture::SetPart(const Pixels& part, glm::ivec2 corner) {
    m_InParts = true, m_Opaque = false;
    SDL_Rect rect{corner.x, corner.y, part.size.x, part.size.y};
    if (m_Plain.texture) return void(SDL_UpdateTexture(m_Plain.texture, &rect, part.rgba.data(), part.size.x * 4));
    // Only the rows that are used so far: touching a whole page of fresh memory would take most of a frame.
    const std::size_t held = m_Pixels.rgba.size(), needed = std::size_t(corner.y + part.size.y) * m_Size.x * 4;
    m_Pixels.rgba.reserve(Bytes());
    m_Pixels.rgba.resize(std::max(held, needed));
    MakeClear(std::span(m_Pixels.rgba).subspan(held));
    for (int y = 0; y < part.size.y; ++y) std::copy_n(part.At(0, y), part.size.x * 4, m_Pixels.At(corner.x, corner.y + y));
}

void Texture::Want(bool grey) { (grey ? m_Grey : m_Plain).turn = turn; }

void Texture::MakeRoom() {
    std::vector<std::pair<Texture*, Sent*>> spare;
    std::int64_t total = 0;
    for (Texture* texture : All())
        for (Sent* sent : {&texture->m_Plain, &texture->m_Grey}) {
            if (sent->texture || sent->turn == turn) total += texture->Bytes();
            if (sent->texture && sent->turn != turn && !texture->m_InParts) spare.emplace_back(texture, sent);
        }
    ++turn;
    if (total == BytesSent()) return; // nothing new comes
    const std::int64_t budget = Budget();
    static std::int64_t dropped = 0;
    std::ranges::sort(spare, {}, [](auto& one) { return one.second->turn; });
    for (auto [texture, sent] : spare) {
        if (total <= budget) break;
        texture->Drop(*sent);
        total -= texture->Bytes(), dropped += texture->Bytes();
    }
    if (dropped >= BytesBetweenTrims) malloc_trim(0), dropped = 0; // on software GL the small ones leave holes in the heap
}

SDL_Texture* Texture::Use(bool grey) {
    Sent& sent = grey ? m_Grey : m_Plain;
    if (sent.texture || m_Damaged) return sent.texture;
    if (m_Page >= 0) {
        SendPage(grey);
    } else {
        const Passing own(Bytes());
        MakeClear({std::ranges::copy(m_Pixels.rgba, own.rgba.begin()).out, own.rgba.end()});
        if (m_InParts) m_Pixels.rgba = std::vector<std::uint8_t>();
        Send(own.rgba, grey);
    }
    return sent.texture;
}

std::int64_t Texture::BytesSent() {
    std::int64_t bytes = 0;
    for (Texture* texture : All()) bytes += texture->Bytes() * (bool(texture->m_Plain.texture) + bool(texture->m_Grey.texture));
    return bytes;
}

void Texture::SendPage(bool grey) {
    const Passing unpacked(Bytes());
    const BakedPage& page = Baked::Index().pages[m_Page];
    m_Damaged = !UnpackPixels(ReadPacked(Baked::Folder(), page), unpacked.rgba);
    if (m_Damaged) Log::Error("the baked page {} is missing or damaged", page.file);
    else Send(unpacked.rgba, grey);
}

void Texture::Send(std::span<std::uint8_t> rgba, bool grey) {
    if (rgba.empty()) return;
    SDL_Texture*& texture = (grey ? m_Grey : m_Plain).texture;
    texture = SDL_CreateTexture(Window::GetRenderer(), SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, m_Size.x, m_Size.y);
    if (!texture) {
        m_Damaged = true;
        Log::Error("no texture of {} x {}: {}", m_Size.x, m_Size.y, SDL_GetError());
        return;
    }
    if (grey) MakeGrey(rgba);
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    SDL_UpdateTexture(texture, nullptr, rgba.data(), m_Size.x * 4);
}

void Texture::Drop(Sent& sent) {
    SDL_Texture* texture = std::exchange(sent.texture, nullptr);
    if (texture && Window::GetRenderer()) SDL_DestroyTexture(texture);
}
