/*
 * Turns the progress of the running live events into cards for the lock screen and picks one of
 * them. RunningEvents supplies the progress, and the table SupportedEvents pairs each event id
 * with a function that builds its card, or none if the event does not run. TryGetEligibleEventData
 * walks that table and compares how far the cards are. Slug and percentage are looked up by id and
 * build the card afresh on each call, so they follow the progress of that moment. The preferences
 * hold the permission last reported and the mark of an active card across runs.
 */
#include "game/device/LiveActivityManager.h"

#include <algorithm>

#include "engine/data/Preferences.h"
#include "engine/scene/Stage.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/LiveActivityConfig.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/monthlypass/MonthlyPassEventUserProgress.h"
#include "game/events/skydash/SkyDashEventUserProgress.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/LiveActivity.h"
#include "game/foundation/constants/Size.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/EventUserProgress.h"

COMPONENT(LiveActivityManager);

namespace {

namespace Kind = Constants::Event;
using namespace Constants::LiveActivity;
using LocalizationData::GetLocalizedString;
namespace Words = Constants::AnalyticsConstants;

constexpr auto IsActiveKey = "LiveActivity_IsActive", ActiveEventKey = "LiveActivity_ActiveEventId",
               PermissionKey = "LiveActivity_PermissionState";

// ---- The card of each event ----

struct EventCard {
    LiveActivityEventData data;
    // The player's level index must be at least this, so the event counts from that very level on.
    int unlockLevel = 0;
    bool hasGoal = false;  // something is still to be won
    // Puts "XL " before the title in Card() and a suffix behind the slug in GetEventAnalyticsSlug.
    bool isXL = false;

    // A requirement of 0 would divide by zero, so it counts as no progress. With 3 of 12 the
    // result is 0.25.
    float Completion() const {
        return data.RequiredProgress == 0 ? 0 : float(data.CurrentProgress) / float(data.RequiredProgress);
    }
};
using MaybeCard = std::optional<EventCard>;

// Two rows of the table share this builder, but only one progress record exists. Comparing the ids
// gives the card to the row whose kind is running; without it the same progress would appear under
// both ids.
MaybeCard BuildZuziruzUzazuData(const LiveActivityEvents& events, const std::string& id) {
    const auto& event = events.ProgressBar;
    if (!event.Progress || event.Id != id) return {};
    return EventCard{{GetLocalizedString(Localize::ZUZIRUZ_UZAZU_TITLE), event.Progress->MilestoneRequirementAchieved,
                      event.MilestoneRequirement, RewardIcon::ZuziruzUzazu, EventIcon::ZuziruzUzazu, CompactIcon::ZuziruzUzazu,
                      TitleColor::ZuziruzUzazu},
                     event.UnlockLevel,
                     !event.Progress->IsEventCompleted};
}

MaybeCard BuildSkyDashData(const LiveActivityEvents& events, const std::string&) {
    const auto& event = events.SkyDash;
    if (!event.Progress) return {};
    const bool isXL = event.Progress->IsXLVersionRunning;
    return EventCard{{GetLocalizedString(Localize::SKY_DASH_TITLE), event.Progress->CurrentMilestoneRequirementAchieved,
                      event.MilestoneRequirement, isXL ? RewardIcon::SkyDashXL : RewardIcon::SkyDash,
                      isXL ? EventIcon::SkyDashXL : EventIcon::SkyDash, CompactIcon::SkyDash, TitleColor::SkyDash},
                     event.UnlockLevel,
                     !event.Progress->HasCollectedAllRewards,
                     isXL};
}

MaybeCard BuildMonthlyPassData(const LiveActivityEvents& events, const std::string&) {
    const auto& event = events.MonthlyPass;
    if (!event.Progress) return {};
    const MonthlyPassEventUserProgress& progress = *event.Progress;
    // Once all milestones are done, the card changes over to the bonus bank: both the progress and
    // the requirement must come from the same side, or the fraction would mix two scales. The goal
    // then remains open until the coins collected reach the bank's limit.
    const bool isXL = progress.IsXLVersionRunning, isAtBank = event.HasUserCompletedAllMilestones;
    return EventCard{
        {event.HeaderTitle, isAtBank ? progress.GemsRequirementAchievedForBonusBank : progress.MilestoneRequirementAchieved,
         isAtBank ? event.BonusBankRequirement : event.MilestoneRequirement,
         isXL ? RewardIcon::MonthlyPassXL : RewardIcon::MonthlyPass, isXL ? EventIcon::MonthlyPassXL : EventIcon::MonthlyPass,
         CompactIcon::MonthlyPass, TitleColor::MonthlyPass},
        event.UnlockLevel,
        !isAtBank || progress.TotalCoinsCollectedInBonusBank < event.BonusBankMaxLimit,
        isXL};
}

// The tokens that are left when the cheapest pieces are paid, and the price of the next; 1 of 1 when all can be paid.
std::pair<int, int> TokensForNextPiece(const List<List<int>>& requirements, const JigsawPuzzleEventUserProgress& progress) {
    // With 10 tokens and open pieces at 6, 3 and 4, the sorted prices are 3, 4, 6. Paying 3 and 4
    // leaves 3 tokens, which is too few for 6, so the result is 3 of 6.
    std::vector<int> prices;
    for (int row = 0; row < std::min(requirements.Count(), progress.CurrentPuzzleProgress.Count()); ++row) {
        const List<int>& placed = progress.CurrentPuzzleProgress[row];
        // The inner loop uses one index for both lists, so a row whose lengths differ is left out
        // rather than read past its end. The outer loop likewise stops at the shorter of the two.
        if (placed.Count() != requirements[row].Count()) continue;
        for (int piece = 0; piece < placed.Count(); ++piece)
            if (placed[piece] == 0) prices.push_back(std::max(0, requirements[row][piece]));
    }
    // The loop below stops at the first price it can't pay. Only in ascending order does that mean
    // that no other open piece is affordable either.
    std::ranges::sort(prices);
    int tokens = std::max(0, progress.AvailablePuzzleTokens);
    for (const int price : prices) {
        if (price > tokens) return {tokens, price};
        tokens -= price;
    }
    // This makes the completion 1, so a player who can pay for every open piece ranks as being at
    // the goal. It is also the result when no piece is open; hasGoal then decides whether the card
    // may be shown.
    return {1, 1};
}

MaybeCard BuildJigsawData(const LiveActivityEvents& events, const std::string&) {
    const auto& event = events.Jigsaw;
    if (!event.Progress) return {};
    const bool isXL = event.Progress->IsXLVersionRunning;
    const auto [tokens, price] = TokensForNextPiece(event.PieceRequirements, *event.Progress);
    return EventCard{
        {GetLocalizedString(Localize::JIGSAW_PUZZLE_TITLE), tokens, price,
         isXL ? RewardIcon::JigsawPuzzleXL : RewardIcon::JigsawPuzzle, isXL ? EventIcon::JigsawPuzzleXL : EventIcon::JigsawPuzzle,
         CompactIcon::JigsawPuzzle, TitleColor::JigsawPuzzle},
        event.UnlockLevel,
        !event.Progress->HasCollectedAllPuzzels,
        isXL};
}

MaybeCard BuildZerirarCastleData(const LiveActivityEvents& events, const std::string&) {
    const auto& event = events.ZerirarCastle;
    if (!event.Progress) return {};
    // The goal counts as closed while the cooldown timer runs as well as after a win, so the event
    // drops out of the choice although it still has progress and a card.
    return EventCard{{GetLocalizedString(Localize::ZERIRAR_CASTLE_TITLE), event.Progress->CurrentPlatform,
                      Constants::Size::ZERIRAR_CASTLE_LEVELS_TO_WIN, RewardIcon::ZerirarCastle, EventIcon::ZerirarCastle,
                      CompactIcon::ZerirarCastle, TitleColor::ZerirarCastle},
                     event.UnlockLevel,
                     !event.Progress->HasUserWonEvent && !event.Progress->IsCooldownTimerRunning()};
}

// One row of the table. The same id serves for the lookup, for the cooldown and as the argument of
// the builder, while the tag names the builder in an exception report.
struct Supported {
    std::string_view id;
    const char* slug;
    MaybeCard (*build)(const LiveActivityEvents&, const std::string& id);
    const char* tag;

    // An exception while one card is built is reported and counts as no card, so the remaining
    // events can still be considered. The title gets its "XL " here, once for all builders.
    MaybeCard Card() const try {
        MaybeCard card = build(LiveActivityManager::RunningEvents(), std::string(id));
        if (card && card->isXL) card->data.EventName.insert(0, "XL ");
        return card;
    } catch (...) {
        AnalyticsSDK::LogException(tag);
        return {};
    }
};

// Of two that are equally far, the earlier one is shown.
constexpr Supported SupportedEvents[] = {
    {Kind::ZerirarCastle::Id, Words::ZERIRAR_CASTLE, BuildZerirarCastleData, "LiveActivityManager.BuildZerirarCastleData"},
    {Kind::JigsawPuzzle::Id, Words::JIGSAW_PUZZLE, BuildJigsawData, "LiveActivityManager.BuildJigsawData"},
    {Kind::ZuziruzUzazuV3::Id, Words::ZUZIRUZ_UZAZU, BuildZuziruzUzazuData, "LiveActivityManager.BuildZuziruzUzazuData"},
    {Kind::ZuziruzUzazu::Id, Words::ZUZIRUZ_UZAZU, BuildZuziruzUzazuData, "LiveActivityManager.BuildZuziruzUzazuData"},
    {Kind::SkyDash::Id, Words::SKY_DASH, BuildSkyDashData, "LiveActivityManager.BuildSkyDashData"},
    {Kind::MonthlyPass::Id, Words::GRAND_BALL, BuildMonthlyPassData, "LiveActivityManager.BuildMonthlyPassData"},
};

// Returns a pointer into the static table, so it stays valid for the whole run; null means that
// the id has no row.
const Supported* Find(std::string_view id) {
    const auto found = std::ranges::find(SupportedEvents, id, &Supported::id);
    return found == std::end(SupportedEvents) ? nullptr : found;
}

void Report(const char* kingdom, const std::string& what, std::optional<float> completion = {}) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::LIVE_ACTIVITY,
                                   {.kingdom = kingdom, .value2 = completion, .value3 = what});
}

}

// ---- Choosing ----

std::optional<LiveActivityEventData> LiveActivityManager::TryGetEligibleEventData(std::string& eventId) const try {
    // Cleared first, so that an empty result from the loops below does not leave the caller with
    // the id of an earlier call.
    eventId.clear();
    // The first pass skips events that are still cooling down. The second looks at all of them and
    // is reached only if the first found no card, so a cooldown delays an event but does not leave
    // the screen without one.
    for (const bool mindsCooldown : {true, false}) {
        MaybeCard best;
        for (const Supported& event : SupportedEvents) {
            if (mindsCooldown && !LiveActivityConfig::IsCooldownElapsedForEvent(std::string(event.id))) continue;
            const MaybeCard card = event.Card();
            const bool isEligible = card && card->hasGoal && ServerDataConfig::CurrentLevelIndex() >= card->unlockLevel;
            // The comparison must be "<=": at 0.5 against 0.5 the later event is skipped, which
            // keeps the order of the table as the tie-break. With "<" the last of the equals would
            // win.
            if (!isEligible || (best && card->Completion() <= best->Completion())) continue;
            best = card;
            eventId = event.id;
        }
        if (best) return best->data;
    }
    return {};
} catch (...) {
    AnalyticsSDK::LogException("LiveActivityManager.TryGetEligibleEventData");
    return {};
}

// The card is built only to learn whether the XL version runs. A supported event that is not
// running still gets its plain slug.
std::string LiveActivityManager::GetEventAnalyticsSlug(const std::string& eventId) const {
    const Supported* event = Find(eventId);
    if (!event) return "";
    const MaybeCard card = event->Card();
    return std::string(event->slug) + (card && card->isXL ? Words::XL_SUFFIX : "");
}

float LiveActivityManager::GetEventCompletionPercentage(const std::string& eventId) const {
    const Supported* event = Find(eventId);
    const MaybeCard card = event ? event->Card() : std::nullopt;
    return card ? card->Completion() : 0;
}

// ---- Reports ----

void LiveActivityManager::TrackRequested(const std::string& slug, float completion) const {
    Report(Words::REQUESTED, slug, completion);
}
void LiveActivityManager::TrackCreated(const std::string& slug) const { Report(Words::CREATED, slug); }

// Only a state that differs from the stored one is reported, so this can be called as often as the
// permission is looked up. The new state is stored before the report goes out.
void LiveActivityManager::TrackPermissionIfChanged(bool enabled) const {
    const std::string state = enabled ? Words::ALLOWED : Words::DENIED;
    if (state == Preferences::GetText(PermissionKey)) return;
    Preferences::SetText(PermissionKey, state);
    Report(Words::PERMISSION, state);
}

// ---- Its life ----

LiveActivityManager& LiveActivityManager::Instance() {
    if (!_instance) SceneObject::Create("LiveActivityManager")->Add<LiveActivityManager>();
    return *_instance;
}

// A second component destroys its own object and leaves the first in place. The first moves under
// Stage::Kept().
void LiveActivityManager::OnCreate() {
    if (_instance) return SceneObject::Destroy(Object());
    _instance = *this;
    Object().SetParent(Stage::Kept());
    OnAppForegrounded();  // the last run may have ended with a card up
}

// Does nothing unless a card is marked as active. The mark and the event id are cleared together
// and saved at once, so that a later run does not find one without the other.
void LiveActivityManager::OnAppForegrounded() {
    if (Preferences::GetInt(IsActiveKey) != 1) return;
    Preferences::SetInt(IsActiveKey, 0);
    Preferences::SetText(ActiveEventKey, "");
    Preferences::Save();
}
