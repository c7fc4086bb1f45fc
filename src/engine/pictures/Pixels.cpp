#include "engine/pictures/Pixels.h"

#include "engine/core/Log.h"
#include "engine/files/Files.h"

#include <png.h>
#include <algorithm>

Pixels Pixels::Cut(glm::ivec2 from, glm::ivec2 cut) const {
    Pixels part(glm::max(cut, 0));
    for (int y = 0; y < part.size.y; ++y)
        for (int x = 0; x < part.size.x; ++x) {
            glm::ivec2 at = from + glm::ivec2(x, y);
            if (at.x >= 0 && at.y >= 0 && at.x < size.x && at.y < size.y) std::copy_n(At(at.x, at.y), 4, part.At(x, y));
        }
    return part;
}

void Pixels::Soften(int radius) {
    auto pass = [&](int lines, int length, std::size_t line, std::size_t step) { // sums that move along each line
        std::vector<int> before(length);
        for (int i = 0; i < lines; ++i)
            for (int channel = 0; channel < 4; ++channel) {
                std::uint8_t* start = &rgba[i * line + channel];
                for (int k = 0; k < length; ++k) before[k] = start[k * step];
                auto at = [&](int k) { return before[std::clamp(k, 0, length - 1)]; };
                int sum = 0, width = 2 * radius + 1;
                for (int k = -radius; k <= radius; ++k) sum += at(k);
                for (int k = 0; k < length; ++k) {
                    start[k * step] = std::uint8_t(sum / width);
                    sum += at(k + radius + 1) - at(k - radius);
                }
            }
    };
    if (rgba.empty()) return;
    pass(size.y, size.x, std::size_t(size.x) * 4, 4);
    pass(size.x, size.y, 4, std::size_t(size.x) * 4);
}

bool Pixels::WritePng(const std::filesystem::path& file) const {
    auto fail = [&](std::string_view why) {
        Log::Error("can't write the picture {}: {}", file.string(), why);
        return false;
    };
    if (size.x <= 0 || size.y <= 0) return fail("it is empty");
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = size.x, image.height = size.y, image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST; // a player waits for their photo
    png_alloc_size_t length = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string packed(length, '\0');
    if (!png_image_write_to_memory(&image, packed.data(), &length, 0, rgba.data(), 0, nullptr)) return fail(image.message);
    packed.resize(length);
    return Files::Replace(file, packed);
}

Pixels Pixels::ReadPng(const std::filesystem::path& file) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_file(&image, file.c_str())) return {};
    image.format = PNG_FORMAT_RGBA;
    Pixels pixels(glm::ivec2(image.width, image.height));
    if (!png_image_finish_read(&image, nullptr, pixels.rgba.data(), 0, nullptr)) return {};
    return pixels;
}
