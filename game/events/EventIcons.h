#pragma once

#include <algorithm>
#include <string_view>
#include <utility>
#include <vector>

#include "game/foundation/Enlist.h"
#include "game/foundation/constants/Events.h"

// The icons of the live events on the home screen. Whenever it opens, each event shows or hides its own and starts the player's
// run; it says so in its own folder:
//   ENLIST(EventIcons, {Constants::Event::SkyDash::Id, SetUpIcon<SkyDashEventController>, "SkyDashEventController is failed"});
struct EventIcon {
    std::string_view Id;
    void (*SetUp)();
    const char* Failure;  // as it is reported; the others go on
};

// The jigsaw comes first, since others give its pieces, and then they go by their ids.
struct EventIconList : std::vector<EventIcon> {
    void Add(const EventIcon& icon) {
        const auto order = [](const EventIcon& one) { return std::pair(one.Id != Constants::Event::JigsawPuzzle::Id, one.Id); };
        insert(std::ranges::upper_bound(*this, order(icon), {}, order), icon);
    }
};
inline EventIconList EventIcons;

template <class Controller>
void SetUpIcon() {
    if (Controller::Instance) Controller::Instance->SetEventUI();
}
