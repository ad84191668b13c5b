#include "game/ads/w2e/RecoveryGranters.h"

#include "game/ads/W2ERecoveryRecord.h"
#include "game/ads/w2e/W2ERecoveryCoinGranterView.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/PlayOnOffer.h"
#include "game/events/movienight/MovieNightEventController.h"
#include "game/events/movienight/MovieNightTrack.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Rewards.h"
#include "game/meta/lives/LivesFeature.h"
#include "game/meta/spin/SpinWheel.h"
#include "game/meta/spin/SpinWheelConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/Payment.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/pluscards/AddedCards.h"

namespace RecoveryGranters {

using Constants::Rewards::COINS;

static Task<Shown> Nothing() { co_return Shown::ToItsEnd; }

// ---- Coins ----

static Task<Shown> ShowCoins(Payment paid) {
    co_await W2ERecoveryCoinGranterView::Show(std::move(paid));
    co_return Shown::ToItsEnd;
}

static Task<Shown> GrantCoins(int amount) {
    using Constants::AnalyticsEvents::AD_REWARD_GRANTED;
    Payment paid = Pay({{COINS, amount}});
    VezavOrerezAnalytics::LogEconomyWithEocFallback(
        AD_REWARD_GRANTED, COINS, Constants::AnalyticsConstants::Economy::EARN,
        {.kingdom = AD_REWARD_GRANTED, .value = amount, .value2 = float(amount), .totalValue = ServerDataConfig::TotalCoins()});
    return ShowCoins(std::move(paid));
}

// ---- Lives ----

static Task<Shown> ShowLives(int amount) {
    if (const Ref<LivesFeature> lives = LivesFeature::Instance)
        co_await lives->Run(ProcessConfig::IsDashboardSceneActive() ? lives->LivesToHUDBezierAnimation(amount)
                                                                    : lives->RefillLivesAnim());
    co_return Shown::ToItsEnd;
}

static Task<Shown> GrantLives(int amount) {
    LivesFeature::IncrementLives(amount);
    return ShowLives(amount);
}

// ---- A spin ----

// A wheel that doesn't open leaves the prize waiting in the record, as after any spin that was cut short.
static Task<Shown> TurnWheel(FirebaseData::Slots prize) {
    const Ref<SpinWheelConfig> wheel = SpinWheelConfig::Instance;
    wheel->OnSpinButtonClick(false);
    if (!wheel->IsSpinOn) co_return Shown::ToItsEnd;
    co_await Seconds(0.5);
    if (SpinWheel::Instance) SpinWheel::Instance->StartSpinWheelWithResult(prize);
    co_return Shown::OnItsOwnScreen;
}

static Task<Shown> GrantSpin(const W2ERecoveryRewardItem& reward, bool turnsWheel) {
    using FirebaseData::SpecialPowers;
    const FirebaseData::Slots prize{.IndexName = std::to_string(reward.SlotIndex),
                                    .ID = ByName<SpecialPowers>(reward.SlotId).value_or(SpecialPowers::Coins),
                                    .Amount = reward.Amount};
    if (!turnsWheel) {
        Pay({Reward::Of(prize.ID, prize.Amount)});
        return Nothing();
    }
    SpinWheel::KeepPending(prize);
    return TurnWheel(SpinWheelConfig::Instance->RestoreSlot(reward.SlotIndex, prize));
}

// ---- Three more cards: they belong to the level, not to the record ----

static Task<Shown> AddThreeCards() {
    if (PlayOnOffer::Instance)
        PlayOnOffer::Instance->AddExtraCards();
    else
        AddedCards::Instance->AddCards(3);
    co_return Shown::ToItsEnd;
}

// ---- A pack of the movie night ----

static Task<Shown> ShowPack(Shared<MovieNightPack> pack, Payment paid) {
    const Ref<MovieNightEventController> event = MovieNightEventController::Instance;
    co_return event&& co_await event->ShowRecoveredPack(*pack, paid) ? Shown::OnItsOwnScreen : Shown::ToItsEnd;
}

static Task<Shown> GrantPack(const Shared<MovieNightPack>& pack) {
    if (!pack) return Nothing();
    return ShowPack(pack, MovieNightTrack::Claim(*pack));
}

// ---- Any of them ----

static std::string TagOf(W2ERecoveryRewardType type) {
    return (type == W2ERecoveryRewardType::Coins ? "W2ERecoveryCoinGranterView" : NameOf(type) + "RecoveryGranter") +
           ".GrantReward";
}

static Task<Shown> Guarded(Task<Shown> show, W2ERecoveryRewardType type) try { co_return co_await std::move(show); } catch (...) {
    AnalyticsSDK::LogException(TagOf(type));
    co_return Shown::ToItsEnd;
}

static Task<Shown> Grant(const W2ERecoveryRewardItem& reward, bool isShown) {
    switch (reward.Type) {
        case W2ERecoveryRewardType::Coins: return GrantCoins(reward.Amount);
        case W2ERecoveryRewardType::Lives: return GrantLives(reward.Amount);
        case W2ERecoveryRewardType::Spin: return GrantSpin(reward, isShown && SpinWheelConfig::Instance);
        case W2ERecoveryRewardType::PlusThreeCards: return AddThreeCards();
        case W2ERecoveryRewardType::MovieNight: return GrantPack(reward.MovieNightPack);
    }
    return Nothing();
}

Task<Shown> GrantReward(const W2ERecoveryRewardItem& reward) try {
    return Guarded(Grant(reward, true), reward.Type);
} catch (...) {
    AnalyticsSDK::LogException(TagOf(reward.Type));
    return Nothing();
}

void GrantWithoutShow(const W2ERecoveryRewardItem& reward) try { std::ignore = Grant(reward, false); } catch (...) {
    AnalyticsSDK::LogException(TagOf(reward.Type));
}

}
