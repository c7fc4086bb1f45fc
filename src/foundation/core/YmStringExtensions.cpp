#include "foundation/core/YmStringExtensions.h"

#include "engine/core/Words.h"
#include "foundation/core/Lists.h"

#include <regex>

std::vector<int> SplitToIntList(std::string_view value, char separator) {
    std::vector<int> numbers;
    for (std::string_view piece : Pieces(value, separator))
        if (auto number = ReadNumber(piece)) numbers.push_back(*number);
    return numbers;
}

std::string AddSpaces(const std::string& text) { return std::regex_replace(text, std::regex("([a-z]) ?([A-Z])"), "$1 $2"); }

std::string FindStringInsideBrackets(const std::string& text) {
    std::smatch match;
    return std::regex_search(text, match, std::regex(R"(\[([^)]*)\])")) ? match.str(1) : "";
}
