/*
 * Holds the decoded payloads of the experiments, one global slot for each payload class, and the
 * helpers that read them. Loaders put a payload into Held; features take it through Get,
 * IfApplicable or IfEnabled, which first try the copy on the device if the slot is empty. A null
 * result means that there is no payload or that it isn't meant to be used, and ValueOr turns that
 * into a default. Since payload classes are only declared here, this header stays cheap to
 * include.
 */
#pragma once

#include "engine/data/Shared.h"

// A declaration is enough to hold a Shared pointer. Code that looks inside a payload, or asks for
// its switch, must include that payload's own header.
struct D0OptimisationVariableValue;
struct DailyBonusExperimentValue;
struct DailyBonusV2VariableValue;
struct DaviDailyPuzzleVariableValue;
struct DevoreVariableValue;
struct DummyExperimentVariableValue;
struct EventForeshadowVariableValue;
struct ExploratoryPausesValue;
struct FailOfferVariableValue;
struct GameStoreValue;
struct IosNotifPromptTimingVariableValue;
struct JigsawPuzzleInstanceVariableValue;
struct LapserGiftV2VariableValue;
struct LevelsExperimentVariableValue;
struct LiveActivityVariableValue;
struct LivesVariableValue;
struct NewUserFlowImprovementVariableValue;
struct NewUserGrantVariableValue;
struct NoAdsPopupTriggerVariableValue;
struct NoAdsToggleVariableValue;
struct NoBuyInEconomyValue;
struct NudgeToSaveVariableValue;
struct PersonlisedLevelTunningV3ConfigVariableValue;
struct PersonlisedLevelTunningVariableValue;
struct ProjectShildValue;
struct RetryOptimisationVariableValue;
struct StampCollectionInstanceVariableValue;
struct StampRewardConfigVariableValue;
struct StarterPackVariableValue;
struct TableAlgoDifficultyVariableValue;
struct TimedNoAdsOfferVariableValue;
struct TimedVozudOfferVariableValue;
struct VozudChallengeConfigVariableValue;
struct VozudChallengeV3VariableValue;
struct W2ECappingVariableValue;
struct W2EContinuationVariableValue;
struct W2ERecoveryVariableValue;
struct WildRushVariableValue;
struct XLEventsConfigVariableValue;
struct ZuziruzUzazuEarlyLevelVariableValue;

namespace ExperimentHelper {

// Payloads name their switch in several ways, and some have none.
template <class Payload>
bool IsSwitchedOn(const Payload& payload) {
    // The first name that the class has decides: with both IsEnabled and EnableNoAdsToggle, only
    // IsEnabled is read. The class must be complete where this is used. For one that is merely
    // declared no test can succeed, and the answer would be true whatever the switch says.
    if constexpr (requires { payload.IsEnabled; })
        return payload.IsEnabled;
    else if constexpr (requires { payload.isEnabled; })
        return payload.isEnabled;
    else if constexpr (requires { payload.EnableNoAdsToggle; })
        return payload.EnableNoAdsToggle;
    else if constexpr (requires { payload.EnableLiveActivity; })
        return payload.EnableLiveActivity;
    else
        return true;
}

// The place of one experiment's payload. Its row in Loaders.cpp says what fills it.
struct SlotBase {
    // Starts as true, so a payload counts as applicable until something says otherwise. Only
    // IfApplicable looks at it; Get and IfEnabled hand out the payload regardless.
    bool ShouldApply = true;  // false: the payload is not meant for this player's version of the game

    // Takes the payload of the copy on the device, if there is one. Throws when that can't be read.
    void ReadCache();
    // The same, where an unreadable copy counts as none. It is reported under the tag, or only logged without one.
    void TryReadCache(const char* tag = nullptr);
};

// Adds the typed pointer to SlotBase, so that code which handles slots of every class can work
// with the base alone.
template <class Payload>
struct Slot : SlotBase {
    // Null until a loader or the copy on the device fills it. PayloadOf keeps a reference to this
    // very member, so a slot must stay where it is.
    Shared<Payload> Held;

    // Before the loaders have run, the copy on the device answers.
    Shared<Payload> Get(const char* tag = nullptr) {
        // While the slot is empty, each call tries the copy again. The result may still be null
        // afterwards.
        if (!Held) TryReadCache(tag);
        return Held;
    }
    // Get runs first, so a payload that it brings in is already in Held when the rest is
    // evaluated. It passes no tag, so an unreadable copy is only logged.
    Shared<Payload> IfApplicable() { return Get() && ShouldApply ? Held : nullptr; }
    // The null test comes before the switch is read, so an empty slot gives null as a switched-off
    // one does.
    Shared<Payload> IfEnabled(const char* tag = nullptr) { return Get(tag) && IsSwitchedOn(*Held) ? Held : nullptr; }
};

// A member of a payload that may be absent.
template <class Payload, class Record, class Member, class Otherwise = Member>
Otherwise ValueOr(const Shared<Payload>& payload, Member Record::* member, Otherwise otherwise = {}) {
    // Record is deduced apart from Payload, so a member inherited from a base class works too.
    // Without a third argument an absent payload gives the member type's empty value, such as 0
    // for an int. With one, its type becomes the result's: a float member of 1.5 and a default of
    // the int 2 give 1.
    return payload ? Otherwise((*payload).*member) : otherwise;
}

// Being inline, each of these is one object shared by all source files that include the header. A
// new slot needs a row in Loaders.cpp before any loader fills it.
inline Slot<ProjectShildValue> _projectShildValue;
inline Slot<DailyBonusExperimentValue> _dailyBonusValue;
inline Slot<ExploratoryPausesValue> _exploratoryPausesValue;
// Two experiments fill this slot, NoBuyInEconomy and NoBuyInEconomyV2; it holds whichever was
// taken last.
inline Slot<NoBuyInEconomyValue> _noBuyInEconomyValue;
inline Slot<GameStoreValue> _gameStoreValue;
inline Slot<PersonlisedLevelTunningVariableValue> _personlisedLevelTunningValue;
inline Slot<PersonlisedLevelTunningV3ConfigVariableValue> _personlisedLevelTunningV3ConfigValue;
inline Slot<StampRewardConfigVariableValue> _stampRewardConfigValue;
inline Slot<EventForeshadowVariableValue> _eventForeshadowValue;
inline Slot<DummyExperimentVariableValue> _dummyExperimentValue;
inline Slot<D0OptimisationVariableValue> _d0OptimisationValue;
inline Slot<TimedNoAdsOfferVariableValue> _timedNoAdsOfferValue;
inline Slot<NoAdsPopupTriggerVariableValue> _noAdsPopupTriggerValue;
inline Slot<TimedVozudOfferVariableValue> _timedVozudOfferValue;
inline Slot<DaviDailyPuzzleVariableValue> _daviDailyPuzzleValue;
inline Slot<StarterPackVariableValue> _starterPackValue;
inline Slot<WildRushVariableValue> _wildRushValue;
inline Slot<RetryOptimisationVariableValue> _retryOptimisationValue;
inline Slot<TableAlgoDifficultyVariableValue> _tableAlgoDifficultyValue;
inline Slot<NewUserFlowImprovementVariableValue> _newUserFlowImprovementVariableValue;
inline Slot<ZuziruzUzazuEarlyLevelVariableValue> _zuziruzUzazuEarlyLevelVariableValue;
inline Slot<NudgeToSaveVariableValue> _nudgeToSaveValue;
inline Slot<DailyBonusV2VariableValue> _dailyBonusV2Value;
inline Slot<VozudChallengeConfigVariableValue> _vozudChallengeConfigValue;
inline Slot<XLEventsConfigVariableValue> _xlEventsConfigValue;
inline Slot<JigsawPuzzleInstanceVariableValue> _jigsawPuzzleInstanceValue;
inline Slot<StampCollectionInstanceVariableValue> _stampCollectionInstanceValue;
inline Slot<W2ECappingVariableValue> _w2eCappingValue;
inline Slot<NoAdsToggleVariableValue> _noAdsToggleValue;
inline Slot<LapserGiftV2VariableValue> _lapserGiftV2Value;
inline Slot<W2ERecoveryVariableValue> _w2eRecoveryValue;
inline Slot<W2EContinuationVariableValue> _w2eContinuationValue;
inline Slot<LevelsExperimentVariableValue> _levelsExperimentValue;
inline Slot<DevoreVariableValue> _devoreValue;
inline Slot<FailOfferVariableValue> _failOfferValue;
inline Slot<VozudChallengeV3VariableValue> _vozudChallengeV3Value;
inline Slot<NewUserGrantVariableValue> _newUserGrantValue;
inline Slot<LivesVariableValue> _livesValue;
inline Slot<IosNotifPromptTimingVariableValue> _iosNotifPromptTimingValue;
inline Slot<LiveActivityVariableValue> _liveActivityValue;

}
