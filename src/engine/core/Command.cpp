#include "engine/core/Command.h"

#include <fmt/format.h>
#include <algorithm>
#include <charconv>

namespace {
std::vector<const Command*>& Commands() {
    static std::vector<const Command*> commands;
    return commands;
}
} // namespace

bool Arguments::Has(std::string_view name) const {
    return std::ranges::any_of(options, [&](auto& option) { return option.first == name; });
}
std::string Arguments::Get(std::string_view name, std::string_view fallback) const {
    for (auto& [option, value] : options)
        if (option == name) return value;
    return std::string(fallback);
}
int Arguments::Number(std::string_view name, int fallback) const {
    std::string text = Get(name);
    int number = fallback;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

Command::Command(std::string_view name, std::string_view value, std::string_view help, int (*run)(const Arguments&))
    : name(name), value(value), help(help), run(run) {
    Commands().push_back(this);
}

const std::vector<const Command*>& Command::All() { return Commands(); }

std::optional<Arguments> Command::Parse(int count, char** words) {
    Arguments arguments;
    for (int i = 1; i < count; ++i) {
        std::string word = words[i];
        if (!word.starts_with("--")) {
            arguments.rest.push_back(word);
            continue;
        }
        auto command = std::ranges::find(Commands(), word, [](auto* command) { return command->name; });
        if (command == Commands().end()) {
            fmt::print(stderr, "no option {}; --help lists them\n", word);
            return std::nullopt;
        }
        bool has = i + 1 < count && *words[i + 1] && !std::string_view(words[i + 1]).starts_with("--");
        bool may = (*command)->value.starts_with('['), must = !may && !(*command)->value.empty();
        if (must && !has) {
            fmt::print(stderr, "{} needs {}\n", word, (*command)->value);
            return std::nullopt;
        }
        arguments.options.emplace_back(word, has && (must || may) ? words[++i] : "");
    }
    return arguments;
}

const Command* Command::Chosen(const Arguments& arguments) {
    for (auto* command : Commands())
        if (command->run && arguments.Has(command->name)) return command;
    return nullptr;
}

std::string Command::Help() {
    auto sorted = Commands();
    std::ranges::sort(sorted, {}, &Command::name);
    std::string text;
    for (auto* command : sorted) text += fmt::format("  {:<28} {}\n", fmt::format("{} {}", command->name, command->value), command->help);
    return text;
}
