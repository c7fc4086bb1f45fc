/*
 * Draws SVG with librsvg and cairo and gives back pixels with straight alpha, together with the
 * steps that halve them, fill their transparent rim and write them as PNG. Rasterize and Draw call
 * each other: the pictures inside a drawing are made first and saved in the folder, where librsvg
 * finds them as files. Cairo's colours are multiplied by alpha; Rasterize undoes that, and the
 * other functions here rely on it.
 */
#include "Raster.h"

#include <cairo.h>
#include <fmt/format.h>
#include <librsvg/rsvg.h>
#include <png.h>

#include <algorithm>
#include <cmath>
#include <cstring>

using Surface = std::unique_ptr<cairo_surface_t, void (*)(cairo_surface_t*)>;

static Surface Draw(const Drawing& drawing, int width, int height, const fs::path& folder) {
    // An inner picture whose file exists is taken as it is.
    for (const Drawing::Inner& image : drawing.images)
        if (!fs::exists(folder / image.file)) WritePng(folder / image.file, Rasterize(*image.drawing, image.width, image.height, folder));

    GError* error = nullptr;
    // The stream reads the drawing's own text without a copy, so the text has to last until the
    // handle is loaded.
    GInputStream* stream = g_memory_input_stream_new_from_data(drawing.svg.data(), gssize(drawing.svg.size()), nullptr);
    // This file isn't read; it gives relative image names a folder to start from.
    GFile* base = g_file_new_for_path((folder / "drawing.svg").c_str()); // its images lie beside it
    RsvgHandle* handle = rsvg_handle_new_from_stream_sync(stream, base, RSVG_HANDLE_FLAG_UNLIMITED, nullptr, &error);
    g_object_unref(stream);
    g_object_unref(base);

    Surface surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy);
    if (handle) {
        cairo_t* cairo = cairo_create(surface.get());
        // Each direction has its own factor, because width and height were rounded separately.
        // From here on, units are those of the drawing.
        cairo_scale(cairo, width / drawing.FullWidth(), height / drawing.FullHeight());
        RsvgRectangle place{0, 0, drawing.FullWidth(), drawing.FullHeight()};
        rsvg_handle_render_document(handle, cairo, &place, &error);
        cairo_destroy(cairo);
        g_object_unref(handle);
    }
    // Loading and rendering report through the same error; its text is copied before it is freed.
    if (error) {
        std::string what = error->message;
        g_error_free(error);
        throw std::runtime_error(what);
    }
    // Cairo may hold back drawing, and the pixels are read directly afterwards.
    cairo_surface_flush(surface.get());
    return surface;
}

Pixels Rasterize(const Drawing& drawing, int width, int height, const fs::path& folder) {
    Surface large = Draw(drawing, width * Oversampling, height * Oversampling, folder);
    const uint8_t* data = cairo_image_surface_get_data(large.get());
    size_t stride = size_t(cairo_image_surface_get_stride(large.get()));

    Pixels out{width, height, std::vector<uint8_t>(size_t(width) * size_t(height) * 4)};
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            unsigned sum[4] = {}; // blue, green, red, alpha; colours are already multiplied by alpha
            // Walks the block of samples behind one pixel: with 2 by 2, i = 3 is its second row
            // and second column.
            for (int i = 0; i < Oversampling * Oversampling; ++i) {
                const uint8_t* p =
                    data + size_t(y * Oversampling + i / Oversampling) * stride + size_t(x * Oversampling + i % Oversampling) * 4;
                for (int c = 0; c < 4; ++c) sum[c] += p[c];
            }
            uint8_t* p = out.At(x, y);
            // Divides by the summed alpha and swaps blue and red. One opaque red sample of four
            // gives sums of 255 and 255, so red stays 255 while alpha becomes 64.
            for (int c = 0; c < 3; ++c) p[c] = sum[3] ? uint8_t(std::min(255u, (sum[2 - c] * 255 + sum[3] / 2) / sum[3])) : 0;
            p[3] = uint8_t((sum[3] + Oversampling * Oversampling / 2) / (Oversampling * Oversampling));
        }
    return out;
}

Pixels Pixels::Half() const {
    // Odd sizes round up: 5 becomes 3, and the last column reads column 4 twice through the clamp
    // below.
    Pixels out{(width + 1) / 2, (height + 1) / 2, {}};
    out.rgba.resize(size_t(out.width) * size_t(out.height) * 4);
    for (int y = 0; y < out.height; ++y)
        for (int x = 0; x < out.width; ++x) {
            unsigned sum[3] = {}, alpha = 0;
            for (int i = 0; i < 4; ++i) {
                const uint8_t* p = At(std::min(2 * x + i % 2, width - 1), std::min(2 * y + i / 2, height - 1));
                // Weighted by alpha, so that transparent pixels lend no colour to the edge.
                for (int c = 0; c < 3; ++c) sum[c] += p[c] * unsigned(p[3]);
                alpha += p[3];
            }
            uint8_t* p = out.At(x, y);
            for (int c = 0; c < 3; ++c) p[c] = alpha ? uint8_t((sum[c] + alpha / 2) / alpha) : 0;
            p[3] = uint8_t((alpha + 2) / 4);
        }
    return out;
}

void SpreadEdges(Pixels& pixels) {
    constexpr int Faint = 8; // below this alpha a pixel's own colour is too coarse to trust
    // 0 is unknown, 1 a pixel with its own colour, and 2 to 4 one filled in by pass 1 to 3.
    std::vector<uint8_t> known(size_t(pixels.width) * size_t(pixels.height));
    auto knownAt = [&](int x, int y) -> uint8_t& { return known[size_t(y) * size_t(pixels.width) + size_t(x)]; };
    for (size_t i = 0; i < known.size(); ++i) {
        known[i] = pixels.rgba[4 * i + 3] >= Faint;
        // Clears the colour but keeps the alpha, which this function doesn't change anywhere.
        if (!known[i]) std::memset(&pixels.rgba[4 * i], 0, 3);
    }
    // Each pass reaches one pixel further; beyond three pixels the colour stays black.
    for (uint8_t pass = 1; pass <= 3; ++pass)
        for (int y = 0; y < pixels.height; ++y)
            for (int x = 0; x < pixels.width; ++x) {
                if (knownAt(x, y)) continue;
                unsigned sum[3] = {}, count = 0;
                for (int ny = std::max(0, y - 1); ny <= std::min(pixels.height - 1, y + 1); ++ny)
                    for (int nx = std::max(0, x - 1); nx <= std::min(pixels.width - 1, x + 1); ++nx) {
                        // A pixel filled in this pass holds pass + 1 and is skipped, so the result
                        // doesn't lean towards the direction of the loops.
                        if (!knownAt(nx, ny) || knownAt(nx, ny) > pass) continue; // only what earlier passes knew
                        const uint8_t* p = pixels.At(nx, ny);
                        for (int c = 0; c < 3; ++c) sum[c] += p[c];
                        ++count;
                    }
                if (!count) continue;
                for (int c = 0; c < 3; ++c) pixels.At(x, y)[c] = uint8_t(sum[c] / count);
                knownAt(x, y) = uint8_t(pass + 1);
            }
}

void WritePng(const fs::path& file, const Pixels& pixels) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(pixels.width);
    image.height = png_uint_32(pixels.height);
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;
    // An upper bound; the call puts the true size in its place, and the text is cut to it.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string bytes(size, '\0');
    // A row stride of 0 means rows without gaps, as Pixels keeps them.
    if (!png_image_write_to_memory(&image, bytes.data(), &size, 0, pixels.rgba.data(), 0, nullptr))
        throw std::runtime_error(fmt::format("{}: {}", file.string(), image.message));
    bytes.resize(size);
    WriteFile(file, bytes);
}
