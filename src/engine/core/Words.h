#pragma once
#include <string_view>
#include <vector>

// The words of a text, between blanks and commas.
inline std::vector<std::string_view> Words(std::string_view text) {
    constexpr std::string_view gaps = " ,\t\r\n";
    std::vector<std::string_view> words;
    for (std::size_t first; (first = text.find_first_not_of(gaps)) != text.npos; text.remove_prefix(words.back().size())) {
        text.remove_prefix(first);
        words.push_back(text.substr(0, text.find_first_of(gaps)));
    }
    return words;
}
