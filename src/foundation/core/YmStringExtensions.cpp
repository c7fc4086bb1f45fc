#include "foundation/core/YmStringExtensions.h"

#include "foundation/core/Lists.h"

#include <regex>

std::vector<int> SplitToIntList(std::string_view value, char separator) {
    std::vector<int> numbers;
    for (size_t begin = 0, end; begin < value.size(); begin = end + 1) {
        end = std::min(value.find(separator, begin), value.size());
        if (auto number = ReadNumber(value.substr(begin, end - begin))) numbers.push_back(*number);
    }
    return numbers;
}

std::string AddSpaces(const std::string& text) { return std::regex_replace(text, std::regex("([a-z]) ?([A-Z])"), "$1 $2"); }

std::string FindStringInsideBrackets(const std::string& text) {
    std::smatch match;
    return std::regex_search(text, match, std::regex(R"(\[([^)]*)\])")) ? match.str(1) : "";
}
