#include "game/specials/boosters/FreePeriod.h"

#include "engine/data/Preferences.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/rewards/TimedPeriod.h"

const FreePeriod& FreePeriod::Of(Boosters kind) {
    namespace Keys = Constants::PlayerPrefsKeys::BOOSTERS;
    using Config = FirebaseData::Constants;
    using Flags = ServerDataConfig::ConstantUpdatedData;
    static const FreePeriod dice{Boosters::Dice,
                                 &Config::DiceInfinitePowerTimerIndex,
                                 &Config::DiceInfinitePowerTime,
                                 Keys::HAS_USER_SEEN_DICE_BOOSTER_POPUP,
                                 &Flags::hasUserSeenDiceBoosterPopup,
                                 Keys::HAS_USER_PLAYED_DICE_BOOSTER_WITH_TIMER,
                                 PopupName::INFINITE_DICE_REWARD};
    static const FreePeriod slicer{Boosters::Crumpled,
                                   &Config::SlicerInfinitePowerTimerIndex,
                                   &Config::SlicerInfinitePowerTime,
                                   Keys::HAS_USER_SEEN_REMOVE_CARDS_BOOSTER_POPUP,
                                   &Flags::hasUserSeenRemoveCardsBoosterPopup,
                                   Keys::HAS_USER_PLAYED_REMOVE_CARDS_BOOSTER_WITH_TIMER,
                                   PopupName::INFINITE_SLICER_REWARD};
    return kind == Boosters::Dice ? dice : slicer;
}

int FreePeriod::Seconds() const { return (*FirebaseData::ConstantData()).*PowerTime; }

void FreePeriod::Claim() const {
    Preferences::SetInt(SeenKey, 1);
    ServerDataConfig::Player().*SeenFlag = true;
    Booster::Of(Kind).Period.Grant(Seconds());
    ServerConfig::Instance->SaveLocalData();
}

void FreePeriod::Check() const {
    const TimedPeriod& period = Booster::Of(Kind).Period;
    const int level = (*FirebaseData::ConstantData()).*TimerIndex;
    const bool isReached = level != -1 && ServerDataConfig::CurrentLevelIndex() >= level;
    const bool isOwed = isReached && Preferences::GetInt(SeenKey) == 1 && Preferences::GetInt(PlayedKey) != 1;
    if (isOwed && period.Duration() < 1)
        period.Grant(Seconds());
    else
        period.Resume();
}
