#pragma once
#include <fmt/format.h>

#include <functional>
#include <string_view>

// The engine's log: a line an entry. Tests and plays listen in, so that no error goes by unseen.
class Log {
public:
    enum class Level { Info, Warning, Error };
    using Listener = std::function<void(Level, std::string_view)>;

    template <class... Args>
    static void Info(fmt::format_string<Args...> text, Args&&... args) {
        Write(Level::Info, fmt::format(text, std::forward<Args>(args)...));
    }
    template <class... Args>
    static void Warning(fmt::format_string<Args...> text, Args&&... args) {
        Write(Level::Warning, fmt::format(text, std::forward<Args>(args)...));
    }
    template <class... Args>
    static void Error(fmt::format_string<Args...> text, Args&&... args) {
        Write(Level::Error, fmt::format(text, std::forward<Args>(args)...));
    }

    static void Write(Level level, std::string_view text);
    static void PrintFrom(Level level);   // the terminal gets nothing below it; listeners get all
    static int Listen(Listener listener); // gives a number for Unlisten
    static void Unlisten(int number);
};
