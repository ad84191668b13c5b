/*
 * Runs through the event icons' places and decides for each whether its teaser, its event's own
 * icon or nothing is to be seen. Reveal handles the first group in a fixed order, then the jigsaw
 * and the stamp collection, which have start levels and seen flags of their own. Tease and
 * TeaseLater do the work for one teaser and pause only on its first showing. The remaining methods
 * show and hide whole places as the header comes and goes, without changing the teasers.
 */
#include "game/dashboard/teasers/EventTeasers.h"

#include "game/dashboard/teasers/EventTeaser.h"
#include "game/events/EventManager.h"
#include "game/events/skydash/SkyDashEventController.h"
#include "game/events/vezavorerez/VezavOrerezButtonController.h"
#include "game/events/vezavorerez/VezavOrerezEventController.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/Events.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/remoteconfig/Constants.h"

namespace Kind = Constants::Event;
using ServerDataConfig::CurrentLevelIndex, ServerDataConfig::Player;

COMPONENT(EventTeasers);

// A reference to the instance itself, so it follows the manager when that is created or replaced
// later.
static const Ref<EventManager>& events = EventManager::Instance;

static bool IsWheelUnlocked() { return CurrentLevelIndex() >= FirebaseData::ConstantData()->SpinUnlockedIndex; }

static bool IsForeshadowed(const std::string& eventId) {
    // The level must still be below the unlock level and the event must be running: with an unlock
    // level of 30, a player at 29 sees the teaser and one at 30 doesn't.
    return events && CurrentLevelIndex() < events->GetEventUnlockLevel(eventId) && events->IsEventActiveAsPerTimer(eventId);
}

static bool TakesPartIn(const std::string& eventId) {
    const auto& progress = Player().UserEventProgressList;
    return progress && progress->GetDetailsForEvent(eventId);
}

// ---- The teasers ----

Task<> EventTeasers::Reveal() {
    const bool areOn = ExperimentHelper::IsEventForeshadowApplicable();
    // Below the start level, or with teasers switched off, the wheel is the only one looked at,
    // and its place shows only once it is unlocked.
    if (areOn && CurrentLevelIndex() >= ExperimentHelper::EventForeshadowUnlockLevel())
        co_await RevealFirstEvents();
    else
        spinwheelEFS->ShowPlace(IsWheelUnlocked());
    // The two that follow ask the manager for their start levels, so they can't go on without it.
    if (!areOn || !events) co_return;
    co_await TeaseLater(jigsawPuzzleEFS, Kind::JigsawPuzzle::Id, events->GetJigsawEventForeshadowUnlockLevel(),
                        &ServerDataConfig::ConstantUpdatedData::hasUserSeenJigsawPuzzleEFS);
    co_await TeaseLater(stampCollectionEFS, Kind::StampCollection::Id, events->GetStampCollectionEventForeshadowUnlockLevel(),
                        &ServerDataConfig::ConstantUpdatedData::hasUserSeenStampCollectionEFS);
}

Task<> EventTeasers::RevealFirstEvents() {
    // These three places open at once, before the pauses begin; the leaderboard and Sky Dash may
    // be closed again below if they have nothing to show.
    leaderboardEFS->ShowPlace(true);
    skyDashEFS->ShowPlace(true);
    spinwheelEFS->ShowPlace(true);
    co_await Tease(spinwheelEFS, EventTeaser::Spin, 0.1);
    if (!co_await Tease(zerirarCastleEFS, Kind::ZerirarCastle::Id, 0.3)) ShowZerirarCastleIfPlayed();

    // If the first challenge isn't foreshadowed, the second is merely a candidate: Tease checks it
    // again. When neither fits, the place stays only for a challenge that exists.
    if (!co_await Tease(leaderboardEFS,
                        IsForeshadowed(Kind::VozudChallenge::Id) ? Kind::VozudChallenge::Id : Kind::VozudChallengeV2::Id, 0.2))
        leaderboardEFS->ShowPlace(events && events->GetVozudChallengeEvent());

    if (!co_await Tease(skyDashEFS, Kind::SkyDash::Id, 0.3)) {
        const auto& dash = SkyDashEventController::Instance;
        // A missing controller counts as rewards still unclaimed, so an existing event keeps its
        // place.
        skyDashEFS->ShowPlace(events && events->GetSkyDashEvent() && !(dash && dash->AreAllRewardsClaimed()));
    }
    // The results of these three are ignored: a teaser that isn't due is hidden and its place left
    // as it was.
    co_await Tease(zuziruzUzazuEFS, Kind::ZuziruzUzazuV3::Id, 0.2);
    co_await Tease(monthlyPassEFS, Kind::MonthlyPass::Id, 0.3);
    co_await Tease(trainRaceEFS, Kind::TrainRace::Id, 0.3);
    // Set only at the end, because Tease and the icons' animation read it along the way. Set
    // earlier, it would cut the first showing short.
    Player().hasUserSeenEFS = true;
}

// Shows or hides one, and tells which. A player who sees them for the first time gets a moment for each.
Task<bool> EventTeasers::Tease(Ref<EventTeaser> teaser, std::string eventId, double pause) {
    // The wheel is judged by level alone, the events by level and timer.
    if (eventId == EventTeaser::Spin ? IsWheelUnlocked() : !IsForeshadowed(eventId)) {
        teaser->DisableEventForeshadow();
        co_return false;
    }
    teaser->ShowPlace(true);
    teaser->EnableEventForeshadow(eventId);
    // On a first showing with all seven due, the pauses add up to 1.7 seconds; later there are
    // none.
    if (!ServerDataConfig::HasUserSeenEFS()) co_await Seconds(pause);
    co_return true;
}

// One that comes by itself, from a level of its own.
Task<> EventTeasers::TeaseLater(Ref<EventTeaser> teaser, std::string eventId, int fromLevel, SeenFlag hasSeen) {
    // With a start level of 10 and an unlock level of 15, the teaser shows from 10 to 14.
    if (!IsForeshadowed(eventId) || CurrentLevelIndex() < fromLevel) co_return teaser->DisableEventForeshadow();
    teaser->ShowPlace(true);
    teaser->EnableEventForeshadow(eventId);
    if (!(Player().*hasSeen)) co_await Seconds(0.3);
    // Set after the icon has started and the pause is over, since both depend on the old value.
    Player().*hasSeen = true;
}

// ---- The places, while the header fades ----

void EventTeasers::ShowZerirarCastleIfPlayed() {
    // Taking part isn't enough: without an active icon the place would open empty.
    if (TakesPartIn(Kind::ZerirarCastle::Id) && zerirarCastleEFS->IsEventIconShown()) zerirarCastleEFS->ShowPlace(true);
}

void EventTeasers::EnableEventIconParentsIfApplicable() {
    ShowZerirarCastleIfPlayed();
    // Either reason will do: an icon of an event being played, or a teaser on show.
    if ((TakesPartIn(Kind::MonthlyPass::Id) && monthlyPassEFS->IsEventIconShown()) || monthlyPassEFS->IsShown())
        monthlyPassEFS->ShowPlace(true);
    if (TakesPartIn(Kind::SkyDash::Id) && skyDashEFS->IsEventIconShown()) skyDashEFS->ShowPlace(true);
    if (TakesPartIn(Kind::JigsawPuzzle::Id) && jigsawPuzzleEFS->IsEventIconShown()) jigsawPuzzleEFS->ShowPlace(true);
    // Unlike the others, this one doesn't ask whether the player takes part.
    if (stampCollectionEFS->IsEventIconShown() || stampCollectionEFS->IsShown()) stampCollectionEFS->ShowPlace(true);
    if (const auto& league = VezavOrerezEventController::Instance; league && league->EventIconButton())
        league->EventIconButton()->ShowParticle();
}

void EventTeasers::HideEventIconParents() {
    // This place goes whenever the event's icon is there. The four below also need their teaser to
    // be hidden, so a visible teaser keeps its place.
    if (zerirarCastleEFS->IsEventIconShown()) zerirarCastleEFS->ShowPlace(false);
    for (const Ref<EventTeaser>& teaser : {monthlyPassEFS, skyDashEFS, jigsawPuzzleEFS, stampCollectionEFS})
        if (teaser->IsEventIconShown() && !teaser->IsShown()) teaser->ShowPlace(false);
}

Task<> EventTeasers::HideKlEventButton() {
    // Held as a copy, since the wait below may last many frames and the condition needs the
    // controller throughout.
    const Ref<VezavOrerezEventController> league = VezavOrerezEventController::Instance;
    if (!league) co_return;
    // The button may come later than the controller; this waits until it exists.
    co_await Until([league] { return bool(league->EventIconButton()); });
    league->EventIconButton()->HideParticle();
}
