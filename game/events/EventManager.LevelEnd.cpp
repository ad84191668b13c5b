#include <algorithm>
#include <vector>

#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/dashboard/rewards/BalloonBasketRewards.h"
#include "game/events/EventAnalytics.h"
#include "game/events/EventManager.h"
#include "game/events/HandOff.h"
#include "game/events/IEvent.h"
#include "game/events/stamps/StampRewardConfigVariableValue.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/RoutineSet.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Rewards.h"
#include "game/foundation/constants/Time.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgress.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/LevelManipulation.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/rewards/Payment.h"
#include "game/rewards/RewardKind.h"
#include "game/screens/ProcessConfig.h"

using ServerDataConfig::LevelEndProgressData;
namespace Kind = Constants::Event;

namespace {

// The top bar plays first and alone, then the others side by side. A kind that isn't listed plays last.
constexpr std::string_view TopBar = Kind::ZuziruzUzazuV3::Id;
constexpr std::string_view Others[] = {Kind::MonthlyPass::Id, Kind::VozudChallengeV2::Id, Kind::SkyDash::Id,
                                       Kind::JigsawPuzzle::Id, Kind::TrainRace::Id};

std::vector<std::string_view> AllOthers() {
    std::vector<std::string_view> ids(std::begin(Others), std::end(Others));
    for (const HandOff::Part& part : HandOff::Events.parts)
        if (part.Id != TopBar && !std::ranges::count(Others, part.Id)) ids.push_back(part.Id);
    return ids;
}

Shared<LevelEndProgressData>& LevelEnd() { return ServerDataConfig::Player().LevelEndProgressData; }

const HandOff::Part* PartOf(std::string_view id) {
    const auto part = std::ranges::find(HandOff::Events.parts, id, &HandOff::Part::Id);
    return part == HandOff::Events.parts.end() ? nullptr : &*part;
}

Task<> Play(std::vector<std::string_view> ids) {
    RoutineSet set(EventManager::Instance);
    for (const std::string_view id : ids)
        if (const HandOff::Part* part = PartOf(id); part && part->IsOnScreen()) set.Add(part->ShowEventProgressOnGameStart());
    co_await set.Start(Constants::Time::DELAY_BETWEEN_DOOBERS);
}

Task<> ShowEventProgressOnGameStartRoutine() {
    while (DashboardUI::Instance && !DashboardUI::Instance->AreDashboardEventsLoaded) co_await NextFrame();
    co_await Play({TopBar});
    co_await Play(AllOthers());
    EventManager::Instance->ResetLevelProgressData();
    ServerConfig::Instance->SaveLocalData();
    if (const Ref<DashboardAutoOpen>& queue = DashboardAutoOpen::Instance;
        queue && queue->GetEventStatus() != EventStatus::RUNNING)
        ProcessConfig::Instance->ShouldAnimateButton = true;
}

void RememberArrival() {
    if (!EventManager::Instance) return;
    EventManager::Instance->copyEventUserProgressList = EventManager::AllProgress().DeepCopy();
    EventManager::Instance->copyLevelEndProgressData =
        LevelEnd() ? MakeShared<LevelEndProgressData>(FromJson<LevelEndProgressData>(ToJson(*LevelEnd()))) : nullptr;
}

void Skip(std::string_view id) {
    if (const HandOff::Part* part = PartOf(id); part && part->SkipEventProgressOnGameStart) part->SkipEventProgressOnGameStart();
}

void SkipTheRest() {
    if (!EventManager::Instance) return;
    PayUnclaimedBasket();
    EventManager::Instance->eventRoutine.Stop();
    Skip(TopBar);
    std::ranges::for_each(AllOthers(), Skip);
    EventManager::Instance->ResetLevelProgressData();
}

}

ENLIST(PopupCatalogue, {PopupName::CHECK_EVENT_PROGRESS, [] { return bool(LevelEnd()); },
                        [] { EventManager::Instance->ShowEventProgressOnGameStart(); }});
ENLIST(DashboardAutoOpen::TurnGoesOn, [] { return EventManager::Instance && EventManager::Instance->eventRoutine; });
ENLIST(DashboardAutoOpen::OnVisitBegins, RememberArrival);
ENLIST(DashboardAutoOpen::OnVisitEnds, SkipTheRest);

void EventManager::SaveGameEndProgressForSaveState(const UserLevelPlayData& deeds) {
    Preferences::SetText(Constants::PlayerPrefsKeys::GAME_END_PROGRESS_FOR_SAVE_STATE, ToJson(deeds));
}

void EventManager::CheckForProgressOnGameEnd() {
    const auto result = MakeShared<LevelEndProgressData>();
    for (const Shared<IEvent>& event : CurrentRunningEvents) result->ActiveEventIdsAtLevelEnd.Add(event->Id);
    if (const auto& run = AllProgress().ZuziruzUzazu) {
        const Shared<IEvent> topBar = run->IsEventTimeOver() ? GetProgressBarEvent() : nullptr;
        // The cards count in the run in which the level was won, although it begins only at home.
        result->TopBarEventEndTimeAtLevelEnd = topBar ? topBar->EndInUtc() : run->EventEndTimeInUTCString;
    }
    result->LevelDifficultyMultiplier =
        LevelDifficultyIndicator::GetLevelDifficultyMultyRewardMultiplier(ServerDataConfig::CurrentLoadLevelIndex());
    result->LevelPlayData = BoardManager::Instance->LevelPlayData->Clone();
    LevelEnd() = result;
}

void EventManager::ShowEventProgressOnGameStart() { eventRoutine = Run(ShowEventProgressOnGameStartRoutine()); }

void EventManager::ResetLevelEndProgressData() {
    LevelEnd() = nullptr;
    copyLevelEndProgressData = nullptr;
}

void EventManager::ResetLevelProgressData() {
    ResetLevelEndProgressData();
    copyEventUserProgressList = nullptr;
}

// ---- Red cards ----

int EventManager::GetMilestoneRequirementCurrency(UserLevelPlayData& levelPlayData, const std::string& currency) {
    if (currency != Constants::MilestoneRequirement::RED_CARDS) return 0;
    const int redCards = levelPlayData.NumberOfRedCardsInAchieved();  // notes what lies above the cap
    return redCards - levelPlayData.RedCardDifferenceAfterSB;
}

void EventManager::UseMilestoneRequirementCurrency(UserLevelPlayData& levelPlayData, const std::string& currency,
                                                   int usedQuantity) {
    if (currency != Constants::MilestoneRequirement::RED_CARDS) return;
    BoardData& cards = levelPlayData.BoardData;
    const int hearts = std::min(usedQuantity, cards.NumberOfHeartCards);
    cards.NumberOfHeartCards -= hearts;
    cards.NumberOfDiamondCards -= usedQuantity - hearts;
}

// ---- What a hard level may give besides ----

int EventManager::GetRewardCurrentCount(const std::string& rewardName) { return RewardKind::Of(rewardName).Balance(); }

void EventManager::CheckAndAddHardLevelEnvelopeReward() {
    if (!IsEventRunning(Kind::StampCollection::Id)) return;
    const int level = ServerDataConfig::LastLevelWonIndex();
    const auto& levels = FirebaseConfig::Instance->FirebaseStaticData->LevelManipulationData->LevelDifficulty;
    const bool isHard = levels->IsHardLevel(level);
    if (!isHard && !levels->IsSuperHardLevel(level)) return;

    const auto report = [](const std::string& what) {
        AnalyticsSDK::LogException(std::runtime_error(what), "EventManager.CheckAndAddHardLevelEnvelopeReward");
    };
    const auto odds = ExperimentHelper::GetStampRewardConfigVariableValue();
    if (!odds) return report("StampRewardConfigVariableValue is null, skipping hard level envelope reward");
    const Shared<LevelEnvelopeConfig> drop = isHard ? odds->HardLevelConfig : odds->SuperHardLevelConfig;
    if (!drop)
        return report(std::string("LevelEnvelopeConfig is null for ") + (isHard ? "hard" : "super hard") +
                      " level, skipping envelope reward");
    if (drop->FirstWinOnly && ServerDataConfig::LastLevelWonAttemptsCount() != 1) return;

    // A win has one draw, whatever comes of it.
    const auto markDrawn = [] {
        if (LevelEnd() && LevelEnd()->LevelPlayData) LevelEnd()->LevelPlayData->HasGivenEnvelopeRewardOnLevelWin = true;
    };
    if (!Random::Chance(drop->EnvelopeDropProbability)) {
        markDrawn();
        return ServerConfig::Instance->SaveLocalData();
    }
    Pay({{drop->EnvelopeReward, 1}}, markDrawn);
    EventAnalytics::LogRewardClaimedEconomyForLevels(
        isHard ? "hard" : "super_hard",
        {.rewardName = drop->EnvelopeReward, .rewardCount = 1, .totalCount = GetRewardCurrentCount(drop->EnvelopeReward)});
}
