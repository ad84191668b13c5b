#include "game/dashboard/levelstart/NextLevel.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/playerdata/remoteconfig/LevelManipulation.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"

namespace NextLevel {

bool IsBonus() {
    const auto& levels = FirebaseConfig::Instance->FirebaseStaticData->LevelManipulationData->LevelDifficulty;
    return levels->IsBonusLevel(ServerDataConfig::CurrentLoadLevelIndex());
}

int CoinsForAd() { return FirebaseData::GetLevelCostData(ServerDataConfig::CurrentLoadLevelIndex()).RewardAds; }

void LogTap(const std::string& screen, const char* button) {
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::UI_ACTION,
        AnalyticsSDK::BeforeAttempt(
            {.kingdom = screen, .phylum = button, .value3 = Constants::AnalyticsConstants::BUTTON_CLICK}));
}

}
