#pragma once

#include <span>
#include <string>

#include "engine/scene/Event.h"
#include "game/foundation/Enlist.h"

namespace ServerDataConfig {
struct Harvest;
}

// A while in which something is free or doubled. Its start and its length stand in the player's record and nowhere else, so it
// runs on over scene changes and restarts, by the game's clock. What the player can't use yet, a booster of a later level, waits
// in the record and begins with that.
//   TimedPeriod::Lives.Grant(1800);
class TimedPeriod {
public:
    static const TimedPeriod Dice, Slicer, Windmill, DoubleRewards, Lives, NoAds;
    static std::span<const TimedPeriod* const> All();

    static inline Event<const TimedPeriod&> Resumed;  // it began, grew longer, or was found running
    static inline Event<const TimedPeriod&> Ended;

    // While a feature says so, double rewards and the time without ads wait in the record as well.
    static inline Reasons<> HasNothingToDouble, HasNoAdsToSpare;

    // Begins it, or makes the running one longer. Saving the record is up to the caller.
    void Grant(int seconds) const;
    // Takes up what the record says: seconds without a start begin now, and a period that is over ends.
    void Resume() const;
    void EndIfOver() const;

    bool IsOn() const;  // until somebody ends it, even when its time is over
    bool IsOver() const;
    int Duration() const;
    int Elapsed() const;  // below 0 while the clock stands before its start
    int SecondsLeft() const;
    int SecondsShown() const;  // without those of a reward that hasn't landed yet
    bool IsShown() const;

    bool operator==(const TimedPeriod& other) const { return this == &other; }

private:
    using Harvest = ServerDataConfig::Harvest;
    struct Rules {
        std::string Harvest::* start;
        int Harvest::* duration;
        const char* startKey;  // a preference with a copy of the start
        void (*ending)(const TimedPeriod&) = nullptr;
        void (*resuming)(const TimedPeriod&) = nullptr;
        bool (*applies)() = nullptr;
        const Reasons<>* waiting = nullptr;  // why it may not begin yet; one that has begun runs on
    };
    explicit constexpr TimedPeriod(Rules rules) : rules_(rules) {}
    TimedPeriod(const TimedPeriod&) = delete;

    bool Applies() const { return !rules_.applies || rules_.applies(); }
    bool HasToWait() const;

    Rules rules_;
};
