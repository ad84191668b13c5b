#include "game/playerdata/record/ServerData.h"

#include "engine/data/Json.h"
#include "game/ads/W2ERecoveryDailyData.h"
#include "game/ads/W2ERecoveryRecord.h"
#include "game/experiments/StorePack.h"
#include "game/match/PersonalizerLevelResult.h"
#include "game/match/PersonalizerLevelTuning.h"
#include "game/playerdata/record/AdvertismentData.h"
#include "game/playerdata/record/AllEventProgress.h"
#include "game/playerdata/record/AppInfo.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/DailyBonus.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/playerdata/record/EngagementWinTracking.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/FailOfferUserState.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/playerdata/record/JigsawThemeProgress.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/SpinData.h"
#include "game/playerdata/record/StarterPackData.h"
#include "game/playerdata/record/UserProfile.h"
#include "game/playerdata/record/VozudChallengeProgress.h"
#include "game/playerdata/record/VozudChallengeV3Progress.h"
#include "game/playerdata/record/W2EAdCappingData.h"
#include "game/playerdata/record/XLEventUserProgressCollection.h"
#include "game/social/LoginUserInfo.h"
#include "game/social/UserProfileInfo.h"

ServerDataConfig::ServerData::ServerData()
    : StarterPackData(MakeShared<ServerDataConfig::StarterPackData>()),
      PersonalizedLevelTuningDetails(MakeShared<PersonalizerLevelTuning>()),
      LoginUserInfo(MakeShared<::LoginUserInfo>()) {}

template <>
const ValueType& TypeOf<ServerDataConfig::ServerData>() {
    using Type = ValueTypeOf<ServerDataConfig::ServerData>;
    static constexpr ValueType type{&Type::Write, &Type::Read};
    return type;
}
