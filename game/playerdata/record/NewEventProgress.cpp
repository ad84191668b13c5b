#include "game/playerdata/record/NewEventProgress.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventVersionDetails.h"
#include "game/foundation/DateTimeUtils.h"
#include "game/foundation/constants/Size.h"
#include "game/playerdata/Ask.h"
#include "game/playerdata/Made.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/AllEventProgress.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"

namespace FirebaseData {

EventUserProgressCollection& Slots() { return *Made(ServerDataConfig::Player().UserEventProgressList); }

namespace {

List<List<int>> CoveredPieces(const List<List<int>>& requirements) {
    int width = requirements.empty() ? 0 : requirements[0].Count();
    for (const List<int>& row : requirements)
        if (row.Count() != width) width = 0;
    if (width == 0) {
        AnalyticsSDK::LogException(std::invalid_argument("Invalid pieceRequirements (null, empty, or jagged)."),
                                   "FirebaseData.GetEventUserProgressForJigsawPuzzle");
        return {};
    }
    return List<List<int>>(requirements.size(), List<int>(static_cast<size_t>(width), 0));
}

}

Shared<BaseEventUserProgress> GetEventUserProgress(const EventVersionDetails& event) {
    return FoundOrNew<BaseEventUserProgress>(event, [](BaseEventUserProgress& progress) { progress.EventInstanceId = 0; });
}

Shared<EventUserProgress> GetEventUserProgressForZuziruzUzazu(const EventVersionDetails& event) {
    auto& slot = Slots().ZuziruzUzazu;
    if (slot && !slot->Id.empty()) return slot;
    auto progress = Identified<EventUserProgress>(event);
    progress->EventInstanceId = 0;
    progress->JoinLevel = ServerDataConfig::CurrentLevelIndex();
    if (!event.id.empty()) slot = progress;
    return progress;
}

Shared<VozudChallengeEventUserProgress> GetVozudChallengeEventUserProgress(const EventVersionDetails& event) {
    return FoundOrNew<VozudChallengeEventUserProgress>(event);
}

Shared<VezavOrerezEventUserProgress> GetVezavOrerezEventUserProgress(const EventVersionDetails& event) try {
    return FoundOrNew<VezavOrerezEventUserProgress>(event);
} catch (...) {
    AnalyticsSDK::LogException("FirebaseData.GetVezavOrerezEventUserProgress");
    return nullptr;
}

Shared<TrainRaceEventUserProgress> GetTrainRaceEventUserProgress(const EventVersionDetails& event) try {
    return FoundOrNew<TrainRaceEventUserProgress>(event);
} catch (...) {
    AnalyticsSDK::LogException("FirebaseData.GetTrainRaceEventUserProgress");
    return nullptr;
}

Shared<MonthlyPassEventUserProgress> GetEventUserProgressForMonthlyPass(const EventVersionDetails& event, int rewardsCount) {
    return FoundOrNew<MonthlyPassEventUserProgress>(event, [&](MonthlyPassEventUserProgress& progress) {
        progress.SetEndTime(DateTimeUtils::LastTimestampOfCurrentMonth());
        progress.FreeRewardsStatus.resize(static_cast<size_t>(rewardsCount), MilestoneRewardStatus::UNACHIEVED);
        progress.VIPRewardsStatus = progress.FreeRewardsStatus;
    });
}

Shared<SkyDashEventUserProgress> GetEventUserProgressForSkyDash(const EventVersionDetails& event, int rewardsCount) {
    return FoundOrNew<SkyDashEventUserProgress>(event, [&](SkyDashEventUserProgress& progress) {
        progress.MilestoneRewardsStatus.resize(static_cast<size_t>(rewardsCount), MilestoneRewardStatus::UNACHIEVED);
        progress.JoinLevel = ServerDataConfig::CurrentLevelIndex();
    });
}

Shared<JigsawPuzzleEventUserProgress> GetEventUserProgressForJigsawPuzzle(const EventVersionDetails& event, int /*rewardsCount*/,
                                                                          const List<List<int>>& pieceRequirements) try {
    return FoundOrNew<JigsawPuzzleEventUserProgress>(event, [&](JigsawPuzzleEventUserProgress& progress) {
        progress.CurrentPuzzleProgress = CoveredPieces(pieceRequirements);
        progress.IsPuzzleDownloaded = Ask::IsJigsawPuzzleDownloaded();
        if (const auto& early = Slots().JigsawPuzzle) progress.AvailablePuzzleTokens = early->AvailablePuzzleTokens;
    });
} catch (...) {
    AnalyticsSDK::LogException("GetEventUserProgressForJigsawPuzzle");
    return nullptr;
}

Shared<EndlessTreasuresEventUserProgress> GetEventUserProgressForEndlessTreasures(const EventVersionDetails& event) {
    return FoundOrNew<EndlessTreasuresEventUserProgress>(event);
}

Shared<MovieNightEventUserProgress> GetEventUserProgressForMovieNight(const EventVersionDetails& event) {
    return FoundOrNew<MovieNightEventUserProgress>(event);
}

Shared<ZerirarCastleEventUserProgress> GetEventUserProgressForZerirarCastle(const EventVersionDetails& event) {
    return FoundOrNew<ZerirarCastleEventUserProgress>(event, [](ZerirarCastleEventUserProgress& progress) {
        progress.CurrentEventRemainingParticipantsCount = ::Constants::Size::ZERIRAR_CASTLE_PARTICIPANTS;
    });
}

Shared<StampCollectionEventUserProgress> GetEventUserProgressForStampCollection(const EventVersionDetails& event) try {
    return FoundOrNew<StampCollectionEventUserProgress>(event, [](StampCollectionEventUserProgress& album) {
        if (const auto& left = Slots().StampCollection) album.RewardEnvelopeDetailsList = left->RewardEnvelopeDetailsList;
    });
} catch (...) {
    AnalyticsSDK::LogException("GetEventUserProgressForStampCollection");
    return nullptr;
}

}
