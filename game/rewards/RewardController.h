#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/events/EventRewardCollectionType.h"
#include "game/playerdata/remoteconfig/AreaRewards.h"
#include "game/rewards/Payment.h"

namespace FirebaseData {
struct AreaRewardData;
struct CrateUnlockReward;
struct Slots;
}

// Hands out rewards: puts them into the player's record and shows how they get there. Features pay with `Pay` (Payment.h) and
// show with Shows.h. Every operation works in any scene; the object itself is the sky in which rewards fly, above all popups.
class RewardController : public Component {
public:
    static Ref<RewardController> OfScene();  // made when the scene first needs it

    // ---- Into the record: RewardController.Grants.cpp. These don't save, so they belong into the mark of a Pay. ----

    static void Grant(const Reward& reward);  // and no counter hears of it
    static void AddRewardToUserAccount(const std::string& RewardName, int RewardQuantity);
    static void AddRewardToUserAccount(const Milestone& milestone);         // a chest gives what is in it
    static void AddRewardToUserAccount(const List<Milestone>& milestones);  // chests stay shut
    static void AddCoinsToUserAccount(int quantity);                        // no counter hears of it

    // Pays what a purchase or an ad has left in the record, and clears the marks that say so.
    static Payment AddRewards(const List<FirebaseData::AreaRewards>& rewards);

    // ---- What analytics hear, after the grant ----

    struct RewardClaimedEventLogValues {
        std::string currency_name;  // empty for what has no balance
        int transaction_value = 0, coin_value_of_txn = 0, totalAmount = 0;
    };
    static RewardClaimedEventLogValues GetTransactionDetails(const std::string& RewardName, int RewardQuantity);
    static void LogEarnEvent(const std::string& RewardName, int RewardQuantity, const std::string& EventKingdom,
                             const std::string& EventName);
    static void LogEconomyRewardGrant(int MilestoneOrder, EventRewardCollectionType MilestoneRewardType,
                                      const std::string& Phylum, const std::string& Name, int Quantity,
                                      const std::string& EventStartTimeInUTCString, bool IsAutoGrant);
    static std::string GetMilestoneRewardType(EventRewardCollectionType type);
    static int GetLastLevelWonIndex();
    static int GetLastLevelWonAttemptCount();

    // ---- The treasure box: RewardController.TreasureBox.cpp. Each pays at once and then shows the box. ----

    // Over at once when the area was paid before. What follows is the castle's.
    static Running PlayAreaComplete(bool IsAutoCollectEnable, FirebaseData::AreaRewardData area);
    static inline bool IsAreaCompleteAnimation = false;  // no popup opens by itself meanwhile
    static Running OnLevelLoseAdWatchReward(bool IsAutoCollectEnable, const List<FirebaseData::AreaRewards>& RewardData);
    static Running PurchaseComplete(bool IsAutoCollectEnable, const List<FirebaseData::AreaRewards>& RewardData);
    static inline Event<> SavedEvents;         // once, when a box other than an area's has closed
    static inline bool IsSavedEvents = false;  // the store then goes back to its first page
    static inline Event<> OnStoreMustRestart;
    // Over the crate's own popup, which collects with TapToContinue
    static Running ShowCrateRewards(const List<FirebaseData::CrateUnlockReward>& rewards, const std::function<void()>& mark);
    static void TapToContinue();

    // ---- The reward of a won level: RewardController.LevelReward.cpp ----

    // It waits in the record, from the win's own save until it is paid. The preferences "levelRewardCoins",
    // "IsStarCollected" and "num_of_trophy_collected" follow the record.
    static void SetRewardCoins(int coins);
    static void SetStarWaiting();
    static bool IsStarWaiting();
    static void SetTrophiesWaiting(int trophies);  // those of the challenge wait by themselves, until it counts them
    static int TrophiesWaiting();
    static Payment PayLevelReward();
    static void GrantPendingReward();         // without a show, where no home screen is on the way
    static constexpr int CoinsOfAWallet = 6;  // that fly out of it
    // The star, or the league's shields, and the coins of the wallet fly to the header; `action` runs when the former lands:
    // game/dashboard/rewards/RewardController.Star.cpp
    static Running CollectStar(std::function<void()> action);
    static Running CollectShield(std::function<void()> action, int count);
    static void SkipLevelRewardAnimation();  // the home screen is left
    static int StarsOnTheirWay();            // for the counter: in the record, but not landed

    // After a lost level the coins of its wallet fly to the counter: game/attempt/RewardController.LostLevel.cpp
    static void ShowWalletRewards(std::function<void()> action);
    static void LogLevelLoseEconomy(int coins);

    // ---- The prize of a spin: game/meta/spin/RewardController.Spin.cpp. It waits in the record until it is paid. ----
    static void SaveSpinSlots(FirebaseData::SpecialPowers id, int amount);
    static void GiveSpinWheelReward(FirebaseData::SpecialPowers id, int amount);  // shows and pays it; then the wheel opens again
    static Payment AddSpinPowers();                                               // and the next kind of spin begins
    static bool IsSpinRewardNeedToRestore();
    static void RestorSpinRewards();
    static const List<FirebaseData::Slots>& SpinStoreSlotData();  // the prizes drawn for this kind of spin
    static void SaveSpinData(List<FirebaseData::Slots> slots);
    static bool IsSpinDataFound();
    // ---- Coins at home: game/dashboard/rewards/RewardController.Bursts.cpp ----

    static Task<> CreditCoinAnimation(Payment paid, Ref<SceneObject> from);  // over when the first has landed
    // Pays what the dog has dug up.
    static Running HarvestRewardCollect(const std::function<void()>& mark, Ref<SceneObject> from = nullptr);

    // ---- When something lands: RewardController.cpp ----

    static void PunchScaleAnimForRewardCollect(Ref<SceneObject> counter);
    static void PunchScaleAnimForRewardCollectWithScalePreserve(Ref<SceneObject> counter);
    static void LevelButtonBlastEfxAnimation();
    static void LevelButtonBlastExplosion();                 // its sparks alone
    static void Sparkle(const char* effect, Vector3 place);  // a template of Rewards/Effects/, which ends by itself

    static void SetEvent(std::function<void()> action, float seconds);  // real ones; not when the scene has gone by then
};
