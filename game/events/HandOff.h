#pragma once

#include <string_view>
#include <vector>

#include "engine/time/Task.h"

// How the result of a won level reaches the events on the home screen. An event says in its own folder how it takes part:
//   ENLIST(HandOff::Events, {Constants::Event::SkyDash::Id, HasController, ShowProgress, SkipProgress});
namespace HandOff {

struct Part {
    std::string_view Id;
    bool (*IsOnScreen)();
    Task<> (*ShowEventProgressOnGameStart)();
    // The home screen closes: takes in what has not been taken yet, without a show. Its controller may be gone already.
    void (*SkipEventProgressOnGameStart)() = nullptr;
};

struct AllParts {
    void Add(const Part& part) { parts.push_back(part); }
    std::vector<Part> parts;
};
inline AllParts Events;

}
