#include "engine/pictures/Texture.h"

#include "engine/core/Log.h"
#include "engine/draw/Window.h"
#include "engine/files/Baked.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/pictures/Colour.h"

#include <SDL.h>
#include <algorithm>

namespace {

constexpr std::int64_t MostBytes = 100 << 20;

std::vector<Texture*>& All() {
    static std::vector<Texture*> all;
    return all;
}

Pixels ReadPage(int number) { // from any thread
    const BakedPage& page = Baked::Index().pages[number];
    Pixels pixels;
    pixels.size = {page.width, page.height};
    pixels.rgba = LoadPage(Baked::Folder(), page);
    return pixels;
}

Pixels Grey(Pixels pixels) {
    for (std::size_t i = 0; i < pixels.rgba.size(); i += 4) {
        std::uint8_t* p = &pixels.rgba[i];
        int light = 77 * p[0] + 107 * p[1] + 26 * p[2]; // as Colour::Grey does it
        int red = light + 41 * 255, green = light - 5 * p[0] + 38 * 255, blue = light + 10 * p[2] + 43 * 255;
        p[0] = std::uint8_t(std::min(red >> 8, 255));
        p[1] = std::uint8_t(std::min(green >> 8, 255));
        p[2] = std::uint8_t(std::min(blue >> 8, 255));
    }
    return pixels;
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
    texture->m_Size = {Baked::Index().pages[number].width, Baked::Index().pages[number].height};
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
    Drop(m_Grey);
    if (!fits) Drop(m_Plain);
    if (m_Plain.texture) SDL_UpdateTexture(m_Plain.texture, nullptr, m_Pixels.rgba.data(), m_Size.x * 4);
}

void Texture::SetPart(const Pixels& part, glm::ivec2 corner) {
    for (int y = 0; y < part.size.y; ++y) std::copy_n(part.At(0, y), part.size.x * 4, m_Pixels.At(corner.x, corner.y + y));
    Drop(m_Grey);
    SDL_Rect rect{corner.x, corner.y, part.size.x, part.size.y};
    if (m_Plain.texture) SDL_UpdateTexture(m_Plain.texture, &rect, part.rgba.data(), part.size.x * 4);
}

Task<> Texture::Load() {
    if (m_Page < 0 || m_Plain.texture || !m_Pixels.rgba.empty() || !Window::GetRenderer()) co_return;
    if (Time::Stepped()) co_return; // no frame is waited for, and few are drawn: a page is read when it is used
    if (!std::exchange(m_Loading, true)) {
        m_Loaded = {};
        Pixels pixels = co_await InBackground([page = m_Page] { return ReadPage(page); });
        m_Loading = false;
        if (!m_Plain.texture) m_Pixels = std::move(pixels), m_Plain.frame = Frame::Number();
        m_Loaded.Set();
    } else {
        co_await m_Loaded;
    }
}

SDL_Texture* Texture::Use(bool grey) {
    Sent& sent = grey ? m_Grey : m_Plain;
    sent.frame = Frame::Number();
    if (sent.texture || m_Damaged) return sent.texture;
    if (m_Page >= 0 && m_Pixels.rgba.empty()) m_Pixels = ReadPage(m_Page);
    if (m_Pixels.rgba.empty()) {
        m_Damaged = true;
        if (m_Page >= 0) Log::Error("the baked page {} is missing or damaged", Baked::Index().pages[m_Page].file);
        return nullptr;
    }
    if (grey) Send(sent, Grey(m_Pixels));
    else Send(sent, m_Pixels);
    if (m_Page >= 0) m_Pixels = {};
    return sent.texture;
}

void Texture::Send(Sent& sent, const Pixels& pixels) {
    SDL_Renderer* renderer = Window::GetRenderer();
    sent.texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, m_Size.x, m_Size.y);
    if (!sent.texture) {
        m_Damaged = true;
        Log::Error("no texture of {} x {}: {}", m_Size.x, m_Size.y, SDL_GetError());
        return;
    }
    SDL_SetTextureScaleMode(sent.texture, SDL_ScaleModeLinear);
    SDL_UpdateTexture(sent.texture, nullptr, pixels.rgba.data(), m_Size.x * 4);
}

void Texture::Drop(Sent& sent) {
    SDL_Texture* texture = std::exchange(sent.texture, nullptr);
    if (texture && Window::GetRenderer()) SDL_DestroyTexture(texture);
}

void Texture::DropOldest() {
    struct Old {
        Texture* texture;
        Sent* sent;
        std::int64_t bytes;
    };
    std::vector<Old> list;
    std::int64_t total = 0;
    for (Texture* texture : All())
        for (Sent* sent : {&texture->m_Plain, &texture->m_Grey})
            if (sent->texture || (sent == &texture->m_Plain && texture->m_Page >= 0 && !texture->m_Pixels.rgba.empty())) { // or read ahead
                list.push_back({texture, sent, std::int64_t(texture->m_Size.x) * texture->m_Size.y * 4});
                total += list.back().bytes;
            }
    if (total <= MostBytes) return;
    std::ranges::sort(list, {}, [](auto& old) { return old.sent->frame; });
    for (auto& old : list) {
        if (total <= MostBytes || old.sent->frame >= Frame::Number()) break;
        old.texture->Drop(*old.sent);
        if (old.texture->m_Page >= 0) old.texture->m_Pixels = {};
        total -= old.bytes;
    }
}
