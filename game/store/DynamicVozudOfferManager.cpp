#include "game/store/DynamicVozudOfferManager.h"

#include "game/playerdata/Ask.h"

ENLIST(Ask::IsVozudOfferRunning,
       [] { return DynamicVozudOfferManager::Instance && DynamicVozudOfferManager::Instance->IsOfferRunning(); });
