#include "foundation/core/YmStringExtensions.h"

#include "foundation/core/Lists.h"

#include <regex>

std::vector<std::string_view> SplitToPieces(std::string_view text, char separator) {
    std::vector<std::string_view> pieces;
    for (size_t end; (end = text.find(separator)) != text.npos; text.remove_prefix(end + 1)) pieces.push_back(text.substr(0, end));
    pieces.push_back(text);
    return pieces;
}

std::vector<int> SplitToIntList(std::string_view value, char separator) {
    std::vector<int> numbers;
    for (std::string_view piece : SplitToPieces(value, separator))
        if (auto number = ReadNumber(piece)) numbers.push_back(*number);
    return numbers;
}

std::string AddSpaces(const std::string& text) { return std::regex_replace(text, std::regex("([a-z]) ?([A-Z])"), "$1 $2"); }

std::string FindStringInsideBrackets(const std::string& text) {
    std::smatch match;
    return std::regex_search(text, match, std::regex(R"(\[([^)]*)\])")) ? match.str(1) : "";
}
