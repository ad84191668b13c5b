#include "game/events/royalchallenge/GroupGrowth.h"

#include <cmath>

#include "game/events/royalchallenge/Challenge.h"
#include "game/foundation/Extends.h"

using namespace Challenge;
using Controller = VozudChallengeEventController;

namespace GroupGrowth {

namespace {

bool HasGroup() {
    const Controller::Roster roster = Controller::HeldRoster();
    return roster && !roster->slug.empty();
}

bool IsInRunningGroup(const Shared<IEventUserProgress>& progress) {
    return progress && !progress->IsEventTimeOver() && HasGroup();
}
int Room() { return Config().MaxSize - Controller::HeldRoster()->users.Count(); }

int PenaltySlots() {
    const int64_t lastSeen = Preferences::GetInt(LAST_ONLINE_TROPHY, TotalTrophies());
    return TotalTrophies() >= lastSeen * Config().OfflineUpdateThreshold ? Config().OfflineExpandSpotPenalty : 0;
}

int Bound(float factor, const List<int>& offsets) {
    const int trophies = TotalTrophies();
    if (offsets[0] > offsets[1]) throw std::invalid_argument("The limits of an expansion band cross");
    return std::clamp(int(std::ceil(factor * float(trophies))), trophies + offsets[0], trophies + offsets[1]);
}

}

// ---- The start ----

int GetStartPosition() { return Extends::GetProbableValue(Config().StartPosChances); }

List<int> GetStartBands() {
    List<int> band;
    for (const float offset : Config().StartBand) band.Add(int(offset + float(Controller::GetCurrentTrophies())));
    return band;
}

List<int> GetLevelBucketRange(const List<int>& boundaries, int level) {
    if (boundaries.Count() < 2) {
        ReportFault("GetLevelBucketRange", "levelBucketRange < 2");
        return {level, level + 25};
    }
    for (int i = 0; i + 1 < boundaries.Count(); i++)
        if (level > boundaries[i] && level <= boundaries[i + 1]) return {boundaries[i] + 1, boundaries[i + 1]};
    ReportFault("GetLevelBucketRange", "current level out of level bucket range");
    return {boundaries[boundaries.Count() - 2] + 1, boundaries.back()};
}

// ---- Growing ----

bool IsExpandTriggered() {
    auto chances = Config().ExpandTriggerChances;
    chances.RemoveWhere([](const auto& chance) { return chance.CurrentPosition() != Controller::HeldRoster()->currentPosition; });
    return Extends::GetProbableValue(chances) != 0;
}

bool CanExpand(const IEvent& event, const Shared<IEventUserProgress>& progress) {
    if (!IsInRunningGroup(progress) || Room() <= 0 || !IsExpandTriggered()) return false;
    const DateTime now = EventClock::UtcNow();
    const bool hasCooledDown = Preferences::GetText(PREVIOUS_EXPANSION_TIME).empty() ||
                               ReadTimestamp(PREVIOUS_EXPANSION_TIME, event).AddMinutes(Config().ExpandCd) < now;
    return hasCooledDown && (event.GetEventEndTime().ToUtc() - now).TotalMinutes() > Config().ExpandEnd;
}

int OfflinePenalty(const Shared<IEventUserProgress>& progress) {
    return IsInRunningGroup(progress) && !State().IsCompleted ? std::max(0, std::min(PenaltySlots(), Room())) : 0;
}

int GetNumberOfExpansionSlots() {
    return std::min(PenaltySlots() + Extends::GetProbableValue(Config().ExpandSlotsChances), Room());
}

List<int> GetExpandBands() {
    return {Bound(Config().ExpandBand[0], Config().MinBandAbs), Bound(Config().ExpandBand[1], Config().MaxBandAbs)};
}

List<int> GetValidRanks() {
    List<int> ranks;
    for (const auto& chance : Config().ExpandTriggerChances) ranks.Add(chance.CurrentPosition());
    return ranks;
}

bool CanFetch(const IEvent& event) {
    if (State().Slug.empty()) return false;
    return !HasGroup() || ReadTimestamp(PREVIOUS_FETCH_TIME, event).AddMinutes(Config().BgUpdateFreq) < EventClock::UtcNow();
}

}
