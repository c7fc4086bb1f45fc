#pragma once
#include "Files.h"

#include <map>
#include <string>

// What stands behind the question mark of a reference: "hamburger?keep=14-16,20-21&mood=happy".
struct Reference {
    explicit Reference(std::string_view text);
    std::string name;
    std::map<std::string, std::string> options;
};

// The icon set, one file that takes a second to read. It is split once for each of its versions.
class Icons {
public:
    Icons(const fs::path& package, const fs::path& cache);

    // The icon as a picture source of its own. Options:
    //   keep=20-22,24  only these of its layers; drop=… all others
    //   mood=happy     another face for a head: happy, smile, wait, angry
    std::string Find(const Reference& reference) const; // throws std::runtime_error

private:
    fs::path m_Folder;
};
