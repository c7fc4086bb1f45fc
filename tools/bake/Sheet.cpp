/*
 * Puts pictures on one PNG sheet, in rows with their names below, to be looked at together. All
 * places are worked out first, because the surface needs its height before anything is painted.
 * The pixels come from the cached files, so the pictures must have been drawn before.
 */
#include "Sheet.h"

#include <cairo.h>
#include <fmt/format.h>

#include <algorithm>
#include <iostream>

void DrawSheet(const std::vector<DrawnPicture>& pictures, std::vector<std::string> words) {
    if (words.empty()) throw std::runtime_error("--look WORD… FILE.png");
    // The last word is the file to write. With no others left, every picture is shown.
    std::string file = words.back();
    words.pop_back();

    constexpr int Width = 1800, Gap = 12, Label = 16;
    struct Place {
        const DrawnPicture* picture;
        int x, y;
    };
    std::vector<Place> places;
    int x = Gap, y = Gap, row = 0;
    for (const DrawnPicture& p : pictures) {
        auto named = [&](const std::string& word) { return p.key.find(word) != p.key.npos; };
        if (!words.empty() && std::ranges::none_of(words, named)) continue;
        // Narrow pictures still get 110 pixels, to leave room for the name.
        int width = std::max(p.width, 110);
        // The first check keeps a picture wider than the sheet from leaving an empty row before
        // it.
        if (x > Gap && x + width + Gap > Width) x = Gap, y += row + Label + Gap, row = 0;
        places.push_back({&p, x, y});
        x += width + Gap;
        row = std::max(row, p.height);
    }

    cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, Width, y + row + Label + Gap);
    cairo_t* cairo = cairo_create(surface);
    cairo_set_source_rgb(cairo, 0.55, 0.75, 0.72);
    cairo_paint(cairo);
    cairo_set_font_size(cairo, 11);
    for (auto& [picture, left, top] : places) {
        Pixels pixels{picture->width, picture->height, UnpackPixels(ReadFile(picture->file), picture->width, picture->height)};
        cairo_surface_t* image = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, pixels.width, pixels.height);
        for (int py = 0; py < pixels.height; ++py)
            for (int px = 0; px < pixels.width; ++px) {
                const uint8_t* from = pixels.At(px, py);
                uint8_t* to = cairo_image_surface_get_data(image) + py * cairo_image_surface_get_stride(image) + px * 4;
                // Cairo wants blue first and colours multiplied by alpha: 200 at alpha 128 becomes
                // 100.
                for (int c = 0; c < 3; ++c) to[2 - c] = uint8_t(from[c] * from[3] / 255);
                to[3] = from[3];
            }
        cairo_surface_mark_dirty(image);
        cairo_set_source_surface(cairo, image, left, top);
        cairo_paint(cairo);
        cairo_surface_destroy(image);
        cairo_set_source_rgb(cairo, 0.15, 0.05, 0.1);
        cairo_move_to(cairo, left, top + pixels.height + 12);
        cairo_show_text(cairo, fs::path(picture->key).filename().c_str());
    }
    cairo_destroy(cairo);
    cairo_surface_write_to_png(surface, file.c_str());
    cairo_surface_destroy(surface);
    std::cout << fmt::format("{} pictures on {}\n", places.size(), file);
}
