#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/match/Unrest.h"

class Card;
class Particles;
class StreakChest;
class StreakReward;
struct StreakRewardProbability;

// Gives the reward of a full streak meter: coins for the wallet, or cards for the talon. The next one waits beside it.
class StreakRewardManager : public Component {
public:
    static inline Ref<StreakRewardManager> Instance;

    void LevelStart();  // the level scene calls it, before an interrupted level is taken up

    // ---- Is a reward on its way? ----

    Unrest::Phase IsStreakAnimRunning{"IsStreakAnimRunning", Unrest::Judgement | Unrest::Release | Unrest::Undo | Unrest::Blast};
    static inline Unrest::Kind IsRewardOnItsWay{"IsRewardOnItsWay", Unrest::Buttons};  // a wild card, or what was in a chest
    Unrest::Phase IsStreakCoinAnimRunning{"IsStreakCoinAnimRunning", Unrest::Judgement | Unrest::Undo | Unrest::Blast};
    Setting<bool> IsExtraCardRewardEnable{"IsExtraCardRewardEnable"};
    bool IsNewStreakStarted = false;  // a run goes on
    bool isStreakAnimRunning() const { return IsStreakAnimRunning || IsExtraCardRewardEnable || IsStreakCoinAnimRunning; }

    // ---- The rewards ----

    Ref<SceneObject> Rewards_Parent = Maybe("Rewards_Parent");
    Setting<List<std::string>> Rewards{"Reward",
                                       {"Hud/StreakReward/Coins", "Hud/StreakReward/ExtraCards", "Hud/StreakReward/WildCard"}};
    Setting<std::string> ChestBox{"ChestBox", "Hud/StreakReward/Chest"};
    Setting<std::string> ChestScreen{"ChestScreen", "Hud/StreakChest"};
    Setting<List<std::string>> ExtraCardSprites{"ExtraCardSprite",
                                                {"level/reward_cards_1", "level/reward_cards_2", "level/reward_cards_3"}};
    Setting<bool> SpawnChestBoxReward{"SpawnChestBoxReward"};  // the next new one is a chest
    Ref<SceneObject> Current_Reward;                           // a StreakReward, given for the next full meter
    Ref<SceneObject> Next_Reward;
    List<Ref<SceneObject>> RewardQueue;  // set aside by an undo, the last comes back first

    // `action` is the rest of the move: coins come after it, cards before.
    void Reward(std::function<void()> action);
    void SetCurrentReward();  // the next one moves up
    void GetNewReward();
    void AddNextRewardInQueue();  // an undo gives the current one back

    // ---- Their flights: StreakRewardManager.Flights.cpp ----

    Ref<SceneObject> Reward_Coins_Parent = Maybe("Reward_Coins_Parent");
    Setting<std::string> StreakRewardCoinTemplate{"StreakRewardCoinTemplate", "Hud/StreakRewardCoin"};
    Ref<SceneObject> CoinTarget = Maybe("Wallet");
    List<Ref<SceneObject>> StreakRewardCoins;  // used again and again
    Ref<Particles> CoinBlast_PS = Maybe("CoinBlast_PS");

    Task<> RevertStreakRewardFromWallet(int amountOfCoins, std::function<void()> OnAnimationComplete);
    // Lands one card on its place in the talon.
    Task<> CompleteSequenceRoutine(float waitTime, float animtime, int cardIndex, Ref<Card> card,
                                   std::function<void()> action = nullptr);

    void Update_StreakDot(bool isActive);
    void NotifyTrainRaceStreakCompleted();
    void LogStreakCompleteRewardGranted(const std::string& rewardName, int quantity);
    void LogStreakRewardCardsAdded(int quantity);
    void LogStreakCoinEconomy(int coinsEarned);

private:
    void OnCreate() override { Instance = this; }
    void OnDestroy() override;

    void SetNextReward();
    int ChooseKind();
    Ref<SceneObject> NewReward(int kind);
    static int GetRewardIndexFromProbability(const StreakRewardProbability& streakRewardProbability);

    Task<> Grant(Ref<StreakReward> reward);
    Task<bool> HasRunningRewardEnded();
    Task<> Deliver(Task<> reward);
    void FinishMove();
    void Coins_Reward(int coins);
    void Card_Rewards(int value);

    Task<> AddCards(int value, List<int> extra_Cards_Indexes);
    Task<> WildCards_Reward();
    Task<> PutIntoTalon(Ref<Card> card, int place, std::function<void()> dress);
    Task<> LandCard(Ref<Card> card, int place, std::function<void()> landed);
    Task<> FinishCards(std::shared_ptr<bool> areAllOnTheWay);
    Task<> FinishWildCard(Ref<Card> card);
    Task<> ReleaseTalon();
    Task<> CoinReward_Anim(int coins);
    Task<> AddStreakRewardToWallet(int amountOfCoins, int coinVlaue, std::function<void()> OnAnimationComplete);

    // specials/chest/
    Task<> GiveChest();
    Task<> ChestBoxReward(Ref<StreakChest> chest, int coinValue);
    Task<> Chest_WildCardReward(Vector3 from);

    std::function<void()> StoreRewardAction;  // the rest of the move that filled the meter
};
