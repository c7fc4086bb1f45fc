#pragma once
#include "engine/pictures/Pixels.h"

#include <string>

// Pictures of screens in a folder: each as NAME.png, and nine with their names on each sheet-NN.png.
class Sheets {
public:
    explicit Sheets(std::filesystem::path folder) : m_Folder(std::move(folder)) {}
    void Shoot(const std::string& name); // what is on the screen now
    void Write() const;                  // the sheets, which takes the engine for itself

private:
    struct Shot {
        std::string name;
        Pixels small;
    };
    std::filesystem::path m_Folder;
    std::vector<Shot> m_Shots;
};
