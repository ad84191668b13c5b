#include "game/ads/AdManager.h"

#include "game/playerdata/Ask.h"

ENLIST(Ask::AreAdsInitialized, AdManager::IsInitalized);
ENLIST(Ask::IsRewardedAdReady, AdManager::IsRewardedEnable);
ENLIST(Ask::AreRewardedAdsExhausted, AdManager::IsRewardedAdExhausted);
