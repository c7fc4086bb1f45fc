#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// What stands on the command line: "--size 1920x1080 tests/plays/list.play".
struct Arguments {
    std::vector<std::pair<std::string, std::string>> options; // in order; a switch has an empty value
    std::vector<std::string> rest;

    bool Has(std::string_view name) const; // "--headless"
    std::string Get(std::string_view name, std::string_view fallback = "") const;
    int Number(std::string_view name, int fallback) const;
};

// A thing that the program can do or an option that it knows. Each room registers its own where they are defined:
//     static const Command check({"--check", "[level]", "tests all content", [](const Arguments& a) { return ...; }});
struct Command {
    std::string_view name;  // "--check"
    std::string_view value; // "FILE", "[level]" when it may be missing, "" for a switch
    std::string_view help;
    int (*run)(const Arguments&) = nullptr; // what the program does instead of starting the game; none for a plain option

    Command(std::string_view name, std::string_view value, std::string_view help, int (*run)(const Arguments&) = nullptr);
    static const std::vector<const Command*>& All();
    static std::optional<Arguments> Parse(int count, char** words); // none, and a line on the error stream, for an unknown option
    static const Command* Chosen(const Arguments& arguments);
    static std::string Help();
};
