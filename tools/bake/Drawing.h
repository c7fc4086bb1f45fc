#pragma once
#include "Icons.h"

#include <array>
#include <memory>
#include <string>
#include <vector>

// What the SVG library can draw: one text, and the pictures that it shows inside.
struct Drawing {
    std::string svg;
    double width = 0, height = 0; // design pixels
    std::array<float, 4> bleed{}, slices{};

    double FullWidth() const { return width + bleed[0] + bleed[2]; }
    double FullHeight() const { return height + bleed[1] + bleed[3]; }

    struct Inner;
    std::vector<Inner> images; // shown as files that are named after their hash
};

struct Drawing::Inner {
    std::string file;
    std::shared_ptr<const Drawing> drawing;
    int width = 0, height = 0;
};

// Turns the game's picture sources into plain SVG. A source may hold
//   <use href="emoji:hamburger?keep=20-22" x y width height/>   an icon of the set; for its options see Icons.h
//   <use href="#coin" …/>, fill="url(#gold)", filter="url(#puff)"  whatever the kit (content/kit/kit.svg) defines
//   <use href="part:button?c=green" x y width height/>          a stretchable part of the kit, drawn to measure
//   <image href="picture:map.svg" …/>                           another source, beside this one or in the kit's folder
// <svg data-with="sheet.svg"> lends it the symbols and parts of that source too. On the root, data-slices="36 0 36 0"
// names the borders that don't stretch (left, top, right, bottom), and data-bleed="2 0 2 10" how much of what lies outside
// the view box belongs to the picture all the same, such as a shadow.
class Drawings {
public:
    Drawings(fs::path kitFolder, const Icons& icons);
    ~Drawings();

    Drawing FromSource(const fs::path& file) const;

    // One line of a pictures.txt:  name  source  size  words…
    //   source  hamburger?keep=20-22 · #coin · part:button?c=green · sheet.svg#griddle?level=2 (an element or part there with data-box="x y
    //   w h") size    96 or 220x84 words   raw, burnt, tasty, off, shine … (filters of the kit), slices=36,0,36,0, bleed=2,0,2,10, pad=8 (a
    //   margin inside)
    Drawing FromLine(const fs::path& file, int line, const std::vector<std::string>& words) const;

private:
    struct Sheet;
    class Composer;
    const Sheet& Load(const fs::path& file) const;
    fs::path Beside(const fs::path& file, const std::string& name) const; // or in the kit

    fs::path m_KitFolder;
    const Icons& m_Icons;
    struct Loaded;
    std::unique_ptr<Loaded> m_Loaded;
};
