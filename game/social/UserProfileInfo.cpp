#include "game/social/UserProfileInfo.h"

#include "game/foundation/GameClock.h"

bool PremiumCollectionData::IsExpired() const {
    const auto end = DateTime::Parse(Expiry, "yyyy-MM-dd HH:mm:ss");
    return !end || GameClock::Now().Ticks() > end->Ticks();
}
