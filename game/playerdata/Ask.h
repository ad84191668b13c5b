#pragma once

#include <string>

#include "engine/data/Shared.h"
#include "game/foundation/Enlist.h"

struct VezavOrerezEvent;
namespace FirebaseData {
struct TalonKarmaData;
}

// What the player's record, the remote config and the experiments have to ask the features.
namespace Ask {

inline Query<bool> IsLevelBeingRestored;
inline Query<int, int> RewardMultiplierOfLevel;
inline Query<Shared<FirebaseData::TalonKarmaData>> TunedTalonKarma;  // absent where the remote config holds
inline Query<bool> IsDaviPuzzleLevel;
inline Query<bool> HasEventManager;
inline Query<bool, const std::string&> IsEventRunning;
inline Query<Shared<VezavOrerezEvent>> RunningLeague;
inline Query<bool> IsJigsawPuzzleDownloaded;

inline Reasons<> AreAdsInitialized;
inline Reasons<> IsRewardedAdReady;
inline Reasons<> AreRewardedAdsExhausted;
inline Reasons<> IsVozudOfferRunning;

}
