#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "game/dashboard/autoopen/PopupName.h"

// A popup that may open by itself on the home screen.
struct AutoOpenPopupEvent {
    std::function<bool()> rule;            // whether it is due; asked when the player arrives, well before its turn
    std::function<void()> implementation;  // opens it
    int score = 0;
    PopupName popupName{};
    bool isPopupEvent = false;  // it counts toward the number of popups that one visit may bring
};

// All such popups. Catalogue.cpp says how they rank; a feature says in its own folder when its popup is due and how it opens:
//   ENLIST(PopupCatalogue, {PopupName::DAILY_BONUS, IsDailyBonusDue, OpenDailyBonus});
class AutoOpenCatalogue {
public:
    struct Entry {
        PopupName popupName;
        std::function<bool()> rule;
        std::function<void()> implementation;
        std::function<std::optional<int>()> score = nullptr;  // in place of the configured one, if it gives any
    };
    static bool NeverDue() { return false; }  // the rule of one that only a feature puts into the queue, by its name

    void Add(Entry entry) { entries_.push_back(std::move(entry)); }
    // The most urgent first.
    std::vector<AutoOpenPopupEvent> Build(const std::function<int(PopupName)>& configuredScore) const;

private:
    std::vector<Entry> entries_;
};
inline AutoOpenCatalogue PopupCatalogue;
