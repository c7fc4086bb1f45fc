#pragma once
#include <string_view>
#include <vector>

// Without the blanks around it.
inline std::string_view Trim(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n";
    const std::size_t first = text.find_first_not_of(blanks);
    return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

// What lies between the marks, empty pieces too.
inline std::vector<std::string_view> Pieces(std::string_view text, char mark) {
    std::vector<std::string_view> pieces;
    for (std::size_t end; (end = text.find(mark)) != text.npos; text.remove_prefix(end + 1)) pieces.push_back(text.substr(0, end));
    pieces.push_back(text);
    return pieces;
}

// The words of a text, between blanks and commas.
inline std::vector<std::string_view> Words(std::string_view text, std::string_view gaps = " ,\t\r\n") {
    std::vector<std::string_view> words;
    for (std::size_t first; (first = text.find_first_not_of(gaps)) != text.npos; text.remove_prefix(words.back().size())) {
        text.remove_prefix(first);
        words.push_back(text.substr(0, text.find_first_of(gaps)));
    }
    return words;
}
