#include "engine/draw/WindowPlace.h"

#include <algorithm>
#include <cmath>

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"

WindowPlace WindowPlace::Read(const std::filesystem::path& file) try {
    const auto text = Files::Read(file.string());
    WindowPlace place = text ? FromJson<WindowPlace>(Json::Parse(*text)) : WindowPlace();
    return place.width > 0 && place.height > 0 ? place : WindowPlace();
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
    constexpr float titleBar = 40;
    const float high = std::max(1.0f, room.height - titleBar);
    const float share = std::min({1.0f, room.width / float(width), high / float(height)});
    const Vector2 size{std::floor(float(width) * share), std::floor(float(height) * share)};
    return {room.x + std::floor((room.width - size.x) / 2), room.y + std::floor((high - size.y) / 2), size.x, size.y};
}
