#include "game/match/StreakReward.h"

#include <fmt/format.h>

#include <algorithm>
#include <numeric>

#include "engine/data/Random.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/match/PersonalisedLevelTuningManager.h"
#include "game/match/PersonalizerConfigValue.h"
#include "game/match/StreakRewardManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"

COMPONENT(StreakReward);

Shared<StreakRewardProbability> StreakReward::Tuning() {
    const Ref<PersonalisedLevelTuningManager>& tuning = PersonalisedLevelTuningManager::Instance;
    const Shared<PersonalizerConfigValue> change = tuning ? tuning->GetNextLevelConfigChange() : nullptr;
    return change ? change->StreakRewardProbability : nullptr;
}

int StreakReward::GetPlusCardValueFromProbability(const List<float>& plusCardsProbabilities) {
    const float draw = Random::Between(0, std::accumulate(plusCardsProbabilities.begin(), plusCardsProbabilities.end(), 0.0f));
    float sum = 0;
    for (int i = 0; i < plusCardsProbabilities.Count(); i++)
        if (draw < (sum += plusCardsProbabilities[i])) return i + 1;
    return Random::Range(1, 4);
}

// Mostly one card
static int UsualCards() {
    const int draw = Random::Range(0, 20);
    return draw < 12 ? 1 : draw < 16 ? 3 : 2;
}

void StreakReward::SetPlusCardReward(int numberOfCards) {
    const List<std::string>& pictures = StreakRewardManager::Instance->ExtraCardSprites;
    Value = numberOfCards;
    Icon = pictures[std::clamp(numberOfCards, 1, pictures.Count()) - 1];
    if (Picture) Picture->SetSprite(Icon);
    if (Count) Count->SetText(fmt::format("+{}", numberOfCards));
}

void StreakReward::SetCoinReward(int coins) {
    Value = coins;
    if (Count) Count->SetText(std::to_string(coins));
}

void StreakReward::SetNewRewardData(int fixedValue) {
    const bool isRestored = fixedValue != -1;
    if (ID == ExtraCards) {
        const Shared<StreakRewardProbability> tuned = Tuning();
        SetPlusCardReward(isRestored ? fixedValue : tuned ? GetPlusCardValueFromProbability(tuned->PlusCards) : UsualCards());
    } else if (ID == Coins) {
        const FirebaseData::Economy& economy = *FirebaseData::StaticRemoteData::GetEconomyData();
        SetCoinReward(isRestored ? fixedValue : economy.GetValues(ServerDataConfig::CurrentLoadLevelIndex(), economy.xStreak));
    }
}
