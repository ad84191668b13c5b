#include "game/match/StreakRewardManager.h"

#include <algorithm>
#include <numeric>

#include "engine/content/Templates.h"
#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/device/AudioManager.h"
#include "game/events/EventManager.h"
#include "game/events/trainrace/TrainRaceEvent.h"
#include "game/events/trainrace/TrainRaceFeedback.h"
#include "game/events/trainrace/TrainRaceLogic.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Layers.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/hud/StreakMeter.h"
#include "game/hud/Wallet.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/StreakReward.h"
#include "game/match/StreakRewardProbability.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/train/TrainLevel.h"
#include "game/specials/undo/UndoManager.h"

namespace Words = Constants::AnalyticsConstants;

COMPONENT(StreakRewardManager);

static const Unrest::Kind extraCards{"IsExtraCardRewardEnable",
                                     Unrest::Judgement | Unrest::Release | Unrest::Undo | Unrest::Blast,
                                     [] { return StreakRewardManager::Instance->IsExtraCardRewardEnable.Get(); }};

// ---- Which rewards there are ----

void StreakRewardManager::LevelStart() {
    SetNextReward();
    SpawnChestBoxReward = false;
    SetCurrentReward();
    StreakMeter::Instance->streakRewardImage->SetSprite(Current_Reward->Get<StreakReward>()->Icon);
}

void StreakRewardManager::OnDestroy() {
    if (Instance.Get() == this) Instance = nullptr;
    for (const Ref<SceneObject>& reward : {Current_Reward, Next_Reward})
        if (reward) SceneObject::Destroy(reward);
}

int StreakRewardManager::GetRewardIndexFromProbability(const StreakRewardProbability& weights) {
    const float cards = std::accumulate(weights.PlusCards.begin(), weights.PlusCards.end(), 0.0f);
    const float draw = Random::Between(0, weights.Coins + cards + weights.Wild);
    if (draw < weights.Coins) return StreakReward::Coins;
    return draw < weights.Coins + cards ? StreakReward::ExtraCards : StreakReward::WildCard;
}

int StreakRewardManager::ChooseKind() {
    int kind = StreakReward::Coins;
    if (const Shared<StreakRewardProbability> tuned = StreakReward::Tuning()) {
        kind = GetRewardIndexFromProbability(*tuned);
    } else {
        switch (Random::Range(0, 5)) {
            case 1: kind = StreakReward::ExtraCards; break;
            case 3: kind = StreakReward::WildCard; break;
            case 4:
                kind = Random::Range(0, 3);
                SpawnChestBoxReward = false;
                break;
        }
    }
    // Early levels and bonus levels pay coins only.
    const bool isOnlyCoins = ServerDataConfig::CurrentLoadLevelIndex() < 11 || GameManager::Instance->IsBonusLevel;
    return isOnlyCoins ? int(StreakReward::Coins) : kind;
}

// A level that was interrupted still has the reward that was on its meter.
static Shared<GameStateData> Interrupted() {
    const bool isResuming = Preferences::GetInt(Constants::PlayerPrefsKeys::GAME_STATE_SAVE_SUCCESS) == 1;
    return isResuming ? GameStateManager::GetData() : nullptr;
}

Ref<SceneObject> StreakRewardManager::NewReward(int kind) {
    const Shared<GameStateData> saved = Interrupted();
    if (saved) kind = std::clamp(saved->Streak.RewardType, int(StreakReward::Coins), int(StreakReward::Chest));
    const bool isChest = std::exchange(SpawnChestBoxReward.Get(), false) || kind == StreakReward::Chest;
    const std::string& made = isChest ? ChestBox.Get() : Rewards.Get()[kind];
    const Ref<SceneObject> reward = Templates::Make(made, Rewards_Parent);
    const Ref<StreakReward> data = reward->Get<StreakReward>();
    data->SetNewRewardData(saved ? saved->Streak.RewardQuantity : -1);
    return reward;
}

void StreakRewardManager::SetNextReward() {
    const int kind = ChooseKind();
    if (RewardQueue.empty()) {
        Next_Reward = NewReward(kind);
    } else {
        Next_Reward = RewardQueue.back();
        RewardQueue.pop_back();
    }
    Next_Reward->SetActive(true);
    Next_Reward->SetPosition({100, -1, 0});
    Next_Reward->SetScale(0);
    ScaleTo(Next_Reward, 1, 0.25, Ease::OutSine);
}

void StreakRewardManager::SetCurrentReward() {
    Current_Reward = Next_Reward;
    const StreakReward& reward = *Current_Reward->Get<StreakReward>();
    GameStateManager::SetStreakReward(reward.ID, reward.Value);
    ScaleTo(Current_Reward, 1.2f, 0.25, Ease::OutSine);
    MoveTo(Current_Reward, {0, 0}, 0.25);
    SetNextReward();
}

void StreakRewardManager::GetNewReward() {
    if (Current_Reward) SceneObject::Destroy(Current_Reward);
    SetCurrentReward();
}

void StreakRewardManager::AddNextRewardInQueue() {
    if (!Current_Reward && LevelMapData::Instance->map.data->IsRopeLevel) SetCurrentReward();
    RewardQueue.Add(Next_Reward);
    MoveTo(Next_Reward, {200, Keep}, 0.25);
    ScaleTo(Next_Reward, 0, 0.25);
    Next_Reward = Current_Reward;
    if (!Next_Reward) return;
    MoveTo(Next_Reward, InParent({100, 0, 0}), 0.25);
    ScaleTo(Next_Reward, 1, 0.25);
}

// ---- The meter is full ----

void StreakRewardManager::Reward(std::function<void()> action) {
    FinishMove();  // that of a reward still on its way
    StoreRewardAction = std::move(action);
    AudioManager::Instance->Play_StreakRewardClip();
    Update_StreakDot(true);
    Run(Grant(Current_Reward->Get<StreakReward>()));
}

void StreakRewardManager::FinishMove() {
    if (auto action = std::exchange(StoreRewardAction, nullptr)) action();
}

Task<> StreakRewardManager::Grant(Ref<StreakReward> reward) {
    const int value = reward->Value;
    // A level that is left from now on has the next one on its meter.
    const StreakReward& next = *Next_Reward->Get<StreakReward>();
    GameStateManager::SetStreakReward(next.ID, next.Value);
    switch (reward->ID) {
        case StreakReward::Coins:
            FinishMove();
            if (IsStreakAnimRunning && !co_await HasRunningRewardEnded()) break;
            IsStreakAnimRunning = true;
            Coins_Reward(value);
            LogStreakCompleteRewardGranted(Words::Rewards::COINS, value);
            break;
        case StreakReward::ExtraCards:
        case StreakReward::WildCard: {
            // A reward that meets another is lost, but the move goes on.
            if (IsStreakAnimRunning) {
                FinishMove();
                break;
            }
            BoardManager::Instance->Is_Card_Draw = true;
            IsStreakAnimRunning = true;
            const bool isWild = reward->ID == StreakReward::WildCard;
            if (isWild)
                Run(Deliver(WildCards_Reward()));
            else
                Card_Rewards(value);
            LogStreakCompleteRewardGranted(isWild ? Words::Rewards::WILD_CARD : Words::Rewards::CARDS, isWild ? 1 : value);
            break;
        }
        case StreakReward::Chest:
            LogStreakCompleteRewardGranted(Words::Rewards::CHEST, 1);
            NotifyTrainRaceStreakCompleted();
            IsStreakAnimRunning = true;
            Run(Deliver(GiveChest()));
            break;
    }
    StreakMeter::Instance->ClearStreakCard();
}

// A reward that fails on its way must not keep the player from going on.
Task<> StreakRewardManager::Deliver(Task<> reward) {
    try {
        co_await std::move(reward);
        co_return;
    } catch (...) {
        AnalyticsSDK::LogException("StreakRewardManager.Deliver");
    }
    IsStreakAnimRunning = IsStreakCoinAnimRunning = false;
    BoardManager::Instance->EnablePlaying();
    FinishMove();
}

// Coins wait for a running reward only as long as a new run is under way.
Task<bool> StreakRewardManager::HasRunningRewardEnded() {
    const auto mustWait = [this] { return IsStreakAnimRunning && IsNewStreakStarted; };
    co_await LevelEvents::WaitWhile(mustWait, 1, [](const std::string& waited) {
        LevelEvents::LogTrouble("AddFireCard", "streak animation running", waited, 1, "True");
    });
    co_return !IsStreakAnimRunning;
}

void StreakRewardManager::Coins_Reward(int coins) {
    if (IsStreakCoinAnimRunning) return;
    IsStreakCoinAnimRunning = true;
    UndoManager::Instance->Push_CoinReward(coins);
    NotifyTrainRaceStreakCompleted();
    Wallet::Instance->Get<Canvas>()->SetLayer(Constants::Layers::UI);
    Wallet::Instance->Await(coins);
    Run(Deliver(CoinReward_Anim(coins)));
}

void StreakRewardManager::Card_Rewards(int value) {
    List<int> cards;
    for (int i = 0; i < value; i++) cards.Add(BoardManager::Instance->GenerateCardIndexValue());
    ZovoraziPlusCards::HideIfShown();
    Run(Deliver(AddCards(value, cards)));
}

void StreakRewardManager::Update_StreakDot(bool isActive) {
    for (const Ref<SceneObject>& dot : StreakMeter::Instance->Streak_Imgs) dot->Child(1)->SetActive(isActive);
}

void StreakRewardManager::NotifyTrainRaceStreakCompleted() try {
    const auto race = EventManager::Instance ? EventManager::Instance->GetTrainRaceEvent() : nullptr;
    if (!race || !race->IsEnabled) return;
    TrainRaceLogic::OnStreakCompleted(1, StreakMeter::Instance ? StreakMeter::Instance->Streak_Total : 0);
    TrainRaceFeedback::PlayTicketEarned();
} catch (...) {
    AnalyticsSDK::LogException("StreakRewardManager.NotifyTrainRaceStreakCompleted");
}

// ---- Analytics ----

static std::string StreakCodeForLog() {
    return TrainLevel::TrainStationForLog(StreakMeter::Instance->GetStreakCode().value_or(""));
}

void StreakRewardManager::LogStreakCompleteRewardGranted(const std::string& rewardName, int quantity) {
    LevelEvents::LogAction(Words::Game::STREAK, {.phylum = Words::Game::REWARD_GENERATED,
                                                 .analyticsClass = rewardName,
                                                 .value = quantity,
                                                 .value2 = float(StreakMeter::Streak_Reward_At),
                                                 .value3 = StreakCodeForLog()});
}

void StreakRewardManager::LogStreakRewardCardsAdded(int quantity) {
    LevelEvents::LogAction(Words::Game::STREAK,
                           {.phylum = Words::Game::ADD_CARD, .value = quantity, .value3 = TrainLevel::TrainStationForLog("")});
}

void StreakRewardManager::LogStreakCoinEconomy(int coinsEarned) {
    VezavOrerezAnalytics::LogEconomyWithEocFallback(Constants::AnalyticsEvents::GAME_MOVE, Words::Rewards::CLUTCH,
                                                    Words::Economy::EARN,
                                                    AnalyticsSDK::InLevel({.kingdom = Words::Game::STREAK,
                                                                           .phylum = Words::Game::COMPLETE,
                                                                           .value = coinsEarned,
                                                                           .value2 = float(coinsEarned),
                                                                           .value3 = StreakCodeForLog(),
                                                                           .totalValue = Wallet::Instance->walletValue}));
}
