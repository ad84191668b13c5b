#pragma once

#include <fmt/core.h>

#include <functional>
#include <string_view>

// The engine's log: `Log::Warn("No sprite {}", path)`.
namespace Log {

enum class Level { Info, Warn, Error };

void Write(Level level, std::string_view text);
void WriteFormatted(Level level, fmt::string_view format, fmt::format_args arguments);

template <class... T>
void Info(fmt::format_string<T...> format, T&&... arguments) {
    WriteFormatted(Level::Info, format, fmt::make_format_args(arguments...));
}
template <class... T>
void Warn(fmt::format_string<T...> format, T&&... arguments) {
    WriteFormatted(Level::Warn, format, fmt::make_format_args(arguments...));
}
template <class... T>
void Error(fmt::format_string<T...> format, T&&... arguments) {
    WriteFormatted(Level::Error, format, fmt::make_format_args(arguments...));
}

// From now on all goes to this file, and only warnings and errors to the terminal as well.
void KeepIn(std::string_view file);

// Is told every line as well, on the thread that writes it; an empty one ends it.
void Listen(std::function<void(Level, std::string_view)> listener);

}
