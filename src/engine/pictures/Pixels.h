#pragma once
#include <glm/vec2.hpp>

#include <cstdint>
#include <filesystem>
#include <vector>

// An image in memory: RGBA, straight alpha, row by row from the top.
struct Pixels {
    glm::ivec2 size{0};
    std::vector<std::uint8_t> rgba;

    Pixels() = default;
    explicit Pixels(glm::ivec2 size) : size(size), rgba(std::size_t(size.x) * size.y * 4) {}
    std::uint8_t* At(int x, int y) { return &rgba[(std::size_t(y) * size.x + x) * 4]; }
    const std::uint8_t* At(int x, int y) const { return &rgba[(std::size_t(y) * size.x + x) * 4]; }
    Pixels Cut(glm::ivec2 from, glm::ivec2 size) const; // from the upper left corner; beyond the edge it is clear

    void Soften(int radius); // every pixel becomes the mean of those around it

    bool WritePng(const std::filesystem::path& file) const;   // beside it first, then renamed; false, and a log line, when it fails
    static Pixels ReadPng(const std::filesystem::path& file); // empty when missing or damaged
};
