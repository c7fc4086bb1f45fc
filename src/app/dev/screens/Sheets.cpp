/*
 * Writes screens as single pictures and gathers them on sheets. Shoot saves the current screen in
 * full and keeps a small copy in memory. Write then builds a scene of its own for every nine
 * copies, draws it with the engine and saves the result. It wipes the running scene, so it belongs
 * after the last Shoot.
 */
#include "app/dev/screens/Sheets.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/frame/Frame.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/Image.h"
#include "engine/pictures/Picture.h"
#include "engine/text/Text.h"

#include <fmt/format.h>

namespace {

constexpr int Side = 3, ShotWidth = 660; // so many across and down, each so wide
constexpr glm::vec2 Margin{6, 30};       // the name stands in it

void Save(const Pixels& picture, const std::filesystem::path& file) {
    // Thrown from Shoot during a tour, this ends that tour, and Walk in ScreenCommands.cpp prints
    // it.
    if (!picture.WritePng(file)) throw std::runtime_error("can't write " + file.string());
}

Node* Place(Node* sheet, glm::vec2 centre, glm::vec2 size) {
    Node* node = Node::New("part", sheet);
    // Callers count y downwards from the sheet's top left corner; the minus sign turns it for the
    // rect, which counts upwards.
    node->SetRect({.anchorMin{0, 1}, .anchorMax{0, 1}, .position{centre.x, -centre.y}, .extra{size}});
    return node;
}

} // namespace

void Sheets::Shoot(const std::string& name) {
    std::filesystem::create_directories(m_Folder);
    Save(Screen::Shoot(), m_Folder / (name + ".png"));
    // The factor brings any screen to the same width: 1320 across gives 0.5.
    m_Shots.push_back({name, Screen::Shoot(float(ShotWidth) / Screen::Size().x)});
}

void Sheets::Write() const {
    for (std::size_t first = 0; first < m_Shots.size(); first += Side * Side) {
        // The first shot sets the cell for all. At 660x300 a cell is 666x330 and the sheet
        // 1998x990.
        const glm::vec2 shot = m_Shots[0].small.size, cell = shot + Margin;
        ResetEngine();
        Screen::SetSize(cell * float(Side));
        Node::New("camera")->Add<Camera>()->m_Background = *Colour::Parse("#303038");
        Node* sheet = Node::New("sheet", Node::New("canvas")->Add<Canvas>()->GetNode());
        sheet->SetRect({.extra{Screen::Size()}});
        Frame::Step();
        // Needs the step above, which lays out the canvas whose size is read here.
        sheet->SetScale(sheet->Parent()->Size().x / sheet->Size().x); // a pixel for each unit
        for (std::size_t i = 0; i < Side * Side && first + i < m_Shots.size(); ++i) {
            // The middle of the cell's top edge. i / Side drops the remainder to give the row: i =
            // 4 is column 1, row 1, so 1.5 cells across and 1 down.
            const glm::vec2 top = cell * glm::vec2(i % Side + 0.5f, i / Side);
            const Shot& one = m_Shots[first + i];
            Place(sheet, top + glm::vec2(0, Margin.y + shot.y / 2), shot)->Add<Image>()->m_Picture = Picture::Make(one.small);
            Text* name = Place(sheet, top + glm::vec2(0, Margin.y / 2), {shot.x, Margin.y})->Add<Text>();
            name->m_Font = Font::Make({});
            name->m_Style.size = 18;
            name->SetText(one.name);
        }
        Frame::Step();
        // Numbers start at 1: first = 9 gives sheet-02.png.
        Save(Screen::Shoot(), m_Folder / fmt::format("sheet-{:02}.png", first / (Side * Side) + 1));
    }
}
