#include "engine/draw/WindowPlace.h"

#include <algorithm>
#include <cmath>

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"

WindowPlace WindowPlace::Read(const std::filesystem::path& file) try {
    const auto text = Files::Read(file.string());
    return text ? FromJson<WindowPlace>(Json::Parse(*text)) : WindowPlace();
} catch (const std::exception& error) {
    Log::Info("How the window was left can't be read: {}", error.what());
    return {};
}

void WindowPlace::Write(const std::filesystem::path& file) const try {
    Files::Write(file.string(), ToJson(*this));
} catch (const std::exception& error) {
    Log::Info("How the window was left can't be kept: {}", error.what());
}

Rect WindowPlace::In(const Rect& room) const {
    const float firstHeight = std::max(900.0f, room.height * 3 / 5);  // nobody could read small texts on a very fine display
    const bool isFirst = width <= 0 || height <= 0;
    const Vector2 wanted = isFirst ? Vector2{firstHeight * 16 / 9, firstHeight} : Vector2{float(width), float(height)};
    // KDE takes a window for half maximized that is with its frame as wide or as high as the display, and brings it back much
    // smaller from the full screen. With large letters a frame takes up to 61.
    constexpr float frame = 64;
    const float wide = std::max(1.0f, room.width - frame), high = std::max(1.0f, room.height - frame);
    const float share = std::min({1.0f, wide / wanted.x, high / wanted.y});
    const Vector2 size{std::floor(wanted.x * share), std::floor(wanted.y * share)};
    return {room.x + std::floor((room.width - size.x) / 2), room.y + std::floor((high - size.y) / 2), size.x, size.y};
}
