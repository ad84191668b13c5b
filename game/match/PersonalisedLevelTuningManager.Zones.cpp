/*
 * Turns things the player did into short runs of levels with a changed talon, kept by level number
 * in the saved tuning record. An action goes into a queue, waits there until the experiment is
 * initialized, and is then checked against the experiment's config. If it qualifies and is not
 * cooling down, the change is written for the levels ahead. The lookups read the same map back for
 * the current level. Queue and flag live on the component, zones and cooldowns in the player's
 * record.
 */
#include "game/match/PersonalisedLevelTuningManager.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/PersonlisedLevelTunningVariableValue.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/match/PersonalizerLevelTuning.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/Made.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/Constants.h"

ENLIST(ServerConfig::OnReinstall, [] {
    // Without a manager the reinstall is dropped, not kept for later, as the queue is a member of
    // the manager.
    if (PersonalisedLevelTuningManager::Instance)
        PersonalisedLevelTuningManager::Instance->ZoneActionOccurred(ZoneAction::Reinstall);
});

using enum ZoneAction;

static PersonalizerLevelTuning& Record() { return *Made(ServerDataConfig::Data()->PersonalizedLevelTuningDetails); }

// ---- The zone that the level lies in ----

std::optional<float> PersonalisedLevelTuningManager::GetCurrentZoneValue() {
    const auto& zones = Record().LevelZones;
    const auto zone = zones.find(ServerDataConfig::CurrentLoadLevelIndex());
    // No entry and an entry of 0 are different answers: the first leaves the mood's talon in
    // force, the second replaces it with no change.
    return zone == zones.end() ? std::nullopt : std::optional(zone->second);
}

PersonalizerZone PersonalisedLevelTuningManager::GetCurrentZone() {
    const std::optional<float> change = GetCurrentZoneValue();
    // The sign of the stored change alone decides, so a stored 0 reads as Breeze.
    return !change ? PersonalizerZone::None : *change < 0 ? PersonalizerZone::Choke : PersonalizerZone::Breeze;
}

void PersonalisedLevelTuningManager::RemoveCompletedLevelsZoneDetails() {
    auto& zones = Record().LevelZones;
    // lower_bound finds the first key that is not below the current level, so that level's own
    // entry stays. At level 12, entries for 10 to 14 lose 10 and 11.
    zones.erase(zones.begin(), zones.lower_bound(ServerDataConfig::CurrentLoadLevelIndex()));
}

// ---- What opens one ----

void PersonalisedLevelTuningManager::OnWildRushStreakBreak() {
    constexpr int finalRank = 6;
    const int streak = ServerDataConfig::Player().LevelWinStreak;
    // A streak of 0 had nothing to break. 1 to 5 count as lost before the final rank, 6 and more
    // as lost on it.
    if (streak >= 1) ZoneActionOccurred(streak >= finalRank ? WildRushLostOnFinalRank : WildRushLosBeforeFinalRank);
}

void PersonalisedLevelTuningManager::ZoneActionOccurred(ZoneAction action, std::optional<int> value) {
    _zoneActionQueue.Add({action, value});
    if (_isPersonalisedLevelTunningExperimentInitialized) ProcessQueue();
}

void PersonalisedLevelTuningManager::OnPersonalisedLevelTunningExperimentInitialized() {
    // Once set it stays set, so from here on an action is handled within the call that reports it.
    _isPersonalisedLevelTunningExperimentInitialized = true;
    RemoveCompletedLevelsZoneDetails();
    ProcessQueue();
}

void PersonalisedLevelTuningManager::ProcessQueue() {
    // The queue is swapped for an empty one before the loop, so an action added meanwhile cannot
    // disturb the iteration. Each call gets one try: an action that is turned down does not come
    // back.
    for (const ZoneActionCall& call : std::exchange(_zoneActionQueue, {})) ProcessZoneAction(call.Action, call.Value);
}

// A failure ends this action only. It is logged here, and the loop in ProcessQueue goes on with
// the next.
void PersonalisedLevelTuningManager::ProcessZoneAction(ZoneAction action, std::optional<int> value) try {
    const auto tuning = ExperimentHelper::GetPersonlisedLevelTunningData();
    // With a minimum of 20, level 20 is still turned down and 21 is the first to pass.
    if (!tuning || ServerDataConfig::CurrentLoadLevelIndex() <= FirebaseData::ConstantData()->MinimumLevelsForPersonalizedTuning)
        return;

    Actions& done = Record().Actions;
    const BreezeActions& easier = tuning->ActionValue.BreezeActionZone;
    const ActionConfigData& fullWallet = tuning->ActionValue.ChokeActionZone.CoinWalletThresholdReached;
    const auto breeze = [&](ActionDetails& details, const ActionConfigData& config) {
        HandleZoneAction(details, config, Zone::Breeze, action);
    };
    // A call without a value never gets here, because an empty optional compares below any number.
    const auto reaches = [&](const ActionConfigData& config) { return config.Value && value >= config.Value; };
    switch (action) {
        case FirstSessionOfTheDay: return breeze(done.fsd, easier.FirstSessionOfTheDay);
        case Reinstall: return breeze(done.ri, easier.Reinstall);
        case WildRushLostOnFinalRank: return breeze(done.wrlf, easier.WildRushLostOnFinalRank);
        case WildRushLosBeforeFinalRank: return breeze(done.wrlm, easier.WildRushLosBeforeFinalRank);
        case IAPPurchase: return breeze(done.iap, easier.IAPPurchase);
        case LaunchedAfter:
            if (reaches(easier.LaunchedAfter)) breeze(done.lu, easier.LaunchedAfter);
            return;
        case WildRushIsComplete:
            // This one must match exactly: with a configured 5, a 6 does nothing.
            if (value == easier.WildRushIsComplete.Value) breeze(done.wr, easier.WildRushIsComplete);
            return;
        case CoinWalletThresholdReached:
            if (reaches(fullWallet) && !ServerDataConfig::IsAPaidUser())
                HandleZoneAction(done.cwt, fullWallet, Zone::Choke, action);
            return;
    }
} catch (...) {
    AnalyticsSDK::LogException("PersonalisedLevelTuningManager.ZoneActionOccurred");
}

static float TalonChangeOf(Zone zone, bool isFirst, int level) {
    // The pointer is not checked here; ProcessZoneAction has already returned if there is no
    // tuning data.
    const ZoneValue& zones = ExperimentHelper::GetPersonlisedLevelTunningData()->ZoneValue;
    const ZoneDetails& details = zone == Zone::Breeze ? zones.BreezeZone : zones.ChokeZone;
    const auto& ranges = (isFirst ? details.FirstZoneAction : details.LaterZoneAction).TcByRange;
    const TcByRangeEntry* range = ranges.Find([level](const TcByRangeEntry& entry) { return IsLevelInRanges(entry.Lr, level); });
    return range ? range->Tc : 0;
}

// The record goes out with the next save.
void PersonalisedLevelTuningManager::HandleZoneAction(ActionDetails& details, const ActionConfigData& config, Zone zone,
                                                      ZoneAction action) {
    // For these three the zone starts one level after the current index, for the others on it.
    const bool endsLevel =
        action == WildRushIsComplete || action == WildRushLostOnFinalRank || action == WildRushLosBeforeFinalRank;
    const int level = ServerDataConfig::CurrentLoadLevelIndex() + (endsLevel ? 1 : 0);
    // Read before Count goes up, since the change, the length and the event all depend on it.
    const bool isFirst = details.Count == 0;
    const float change = TalonChangeOf(zone, isFirst, level);
    const bool isSkipped = level <= details.CooldownCompleteLevel;
    if (!isSkipped) {
        const int length = isFirst ? config.FirstZoneValue : config.LaterZoneValue;
        // Entries of an earlier action are overwritten, so the latest one wins. From level 10 with
        // a length of 3 this fills 10, 11 and 12.
        for (int ahead = 0; ahead < length; ahead++) Record().LevelZones[level + ahead] = change;
        details.Count++;
        // The last level on which the same action is skipped. Level 10 with a cooldown of 5 gives
        // 14, so it can work again at 15. Other actions have cooldowns of their own.
        details.CooldownCompleteLevel = level + config.Cooldown - 1;
    }
    // Skipped actions are reported too, with value 1 and the change that they would have brought.
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::ZONE, {.kingdom = Constants::AnalyticsConstants::TRIGGERED,
                                                                      .phylum = NameOf(zone),
                                                                      .analyticsClass = isFirst ? "first" : "later",
                                                                      .order = NameOf(action),
                                                                      .value = isSkipped ? 1 : 0,
                                                                      .value2 = change});
}
