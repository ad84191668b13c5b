#include "game/rewards/RewardController.h"

#include "engine/content/Templates.h"
#include "engine/data/Random.h"
#include "engine/motion/Tween.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/NewUserFlowImprovementVariableValue.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/meta/Prize.h"
#include "game/meta/spin/SpinWheelConfig.h"
#include "game/meta/spin/SpinWheelTimeHandle.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/SpinData.h"
#include "game/rewards/Payment.h"
#include "game/rewards/RewardCell.h"
#include "game/rewards/Shows.h"
#include "game/screens/Animating.h"
#include "game/screens/InputLock.h"

using FirebaseData::SpecialPowers;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

static ServerDataConfig::SpinData& Spin() { return *ServerDataConfig::Data()->SpinData; }

// ---- The prizes of the current kind of spin, for as long as the app runs ----

static List<FirebaseData::Slots> drawnSlots;

const List<FirebaseData::Slots>& RewardController::SpinStoreSlotData() { return drawnSlots; }
void RewardController::SaveSpinData(List<FirebaseData::Slots> slots) { drawnSlots = std::move(slots); }
bool RewardController::IsSpinDataFound() { return !drawnSlots.empty(); }

// ---- The prize that is owed ----

void RewardController::SaveSpinSlots(SpecialPowers id, int amount) {
    Spin().IsSpinPurchaseButNotAdded = true;
    Spin().SpinRewards = MakeShared<ServerDataConfig::SpinRewardDetails>(id, amount);
    ServerConfig::Instance->SaveLocalData();
}

bool RewardController::IsSpinRewardNeedToRestore() { return Spin().IsSpinPurchaseButNotAdded; }

void RewardController::RestorSpinRewards() {
    if (IsSpinRewardNeedToRestore()) GiveSpinWheelReward(Spin().SpinRewards->Powers, Spin().SpinRewards->Amounts);
}

ENLIST(PopupCatalogue, {PopupName::RESTORE_SPIN, RewardController::IsSpinRewardNeedToRestore, [] {
                            if (RewardController::IsSpinRewardNeedToRestore()) RewardController::RestorSpinRewards();
                        }});

// ---- Paying it ----

static void LogSpinRewardEconomy(SpinIndex kind, Prize prize) try {
    const auto properties = [&](AnalyticsSDK::Text kingdom, AnalyticsSDK::Text phylum) {
        return EventProperties{
            .kingdom = kingdom, .phylum = phylum, .value = prize.Amount, .value2 = prize.Coins(), .totalValue = prize.Balance()};
    };
    const std::string currency = prize.Currency();
    switch (kind) {
        case SpinIndex::Free:
            return AnalyticsSDK::LogEconomyEvent(Events::REWARD_GRANTED, currency, Words::Economy::EARN,
                                                 properties(Words::Home::SPIN, Words::Spin::FREE));
        case SpinIndex::FreeWithAds:
            return VezavOrerezAnalytics::LogEconomyWithEocFallback(Events::AD_REWARD_GRANTED, currency, Words::Economy::EARN,
                                                                   properties(Words::Spin::AD_SPIN, {}));
        case SpinIndex::Premium:
            return AnalyticsSDK::LogEconomyEvent(Events::REWARD_GRANTED, currency, Words::Economy::EARN, properties({}, {}));
    }
} catch (...) {
    const std::string spin = kind == SpinIndex::Free ? "Free" : kind == SpinIndex::FreeWithAds ? "Ad" : "Premium";
    AnalyticsSDK::LogException("RewardController.Log" + spin + "SpinRewardEconomy");
}

// Always what the record says is owed, so that a prize that is restored takes the same way as a fresh one.
Payment RewardController::AddSpinPowers() {
    if (!IsSpinRewardNeedToRestore()) return {};
    const Prize prize{Spin().SpinRewards->Powers, Spin().SpinRewards->Amounts};
    const SpinIndex kind = Spin().SpinIndex;
    const Payment paid = Pay(prize.IsPaid() ? List<Reward>{Reward::Of(prize.Id, prize.Amount)} : List<Reward>{}, [kind] {
        Spin().IsSpinPurchaseButNotAdded = false;
        SaveSpinData({});
        if (kind == SpinIndex::Free)
            SpinWheelTimeHandle::Instance->OnResetFreeSpinTime();
        else
            ServerDataConfig::SetSpinIndex(SpinIndex::Premium);
    });
    SpinWheelTimeHandle::OnTimeUpdate(SpinWheelTimeHandle::Countdown());  // the icon offers the next spin at once
    LogSpinRewardEconomy(kind, prize);
    return paid;
}

// ---- Showing it ----

static Task<> ShowPrize(Reward prize) {
    const Animating busy;
    const Ref<SceneObject> screen = Templates::Make("Spin/Reward", RewardController::OfScene());
    const Ref<RewardCell> cell = screen->GetBelow<RewardCell>();
    cell->Init(prize.Name, prize.Quantity);
    AudioManager::Instance->Play_RewardClip();
    ScaleTo(cell, 1.5f, 0.5).From(0.5f);
    co_await Jump(cell, {50, 50}, 120, 1, 0.5);

    const Payment paid = RewardController::AddSpinPowers();
    Running flight;
    if (RewardHelper::IsRewardTypeCoin(prize.Name)) {
        ScaleTo(cell, 0, 0.25);
        co_await Seconds(0.125);
        flight = ShowCoins(paid, {.From = cell, .Count = Random::Range(5, 10)});
    } else {
        flight = AnimateInventoryRewardsToHUD(paid, cell, prize.Name);
        co_await Seconds(0.1);
    }
    screen->SetActive(false);
    co_await flight;
    SceneObject::Destroy(screen);
}

// An experiment spares a player who didn't ask for the wheel the offer of another spin, when an ad is in it.
static bool IsReopeningSuppressed(SpinIndex kindBefore) {
    const auto flow = ExperimentHelper::GetNewUserFlowImprovementVariableValue();
    const bool isAboutAnAd = kindBefore == SpinIndex::FreeWithAds || Spin().SpinIndex == SpinIndex::FreeWithAds;
    const bool cameByItself = DashboardAutoOpen::IsAnyCurrent({PopupName::SPIN_WHEEL_FTUE, PopupName::W2E_RECOVERY});
    return flow && flow->ShouldSuppressAdSpinAutoPopup && isAboutAnAd && cameByItself;
}

static Task<> ShowRewardsAnimation(SpecialPowers id, int amount) {
    const SpinIndex kind = Spin().SpinIndex;
    try {
        const InputLock quiet;
        if (Prize{id, amount}.IsPaid()) co_await ShowPrize(Reward::Of(id, amount));
    } catch (...) {
        AnalyticsSDK::LogException("RewardController.ShowRewardsAnimation");
    }
    RewardController::AddSpinPowers();  // unless the show has
    if (!IsReopeningSuppressed(kind)) SpinWheelConfig::Instance->OnSpinButtonClick(false);
}

void RewardController::GiveSpinWheelReward(SpecialPowers id, int amount) {
    static Running showing;
    if (showing) return;
    if (Spin().SpinIndex == SpinIndex::Premium)
        AnalyticsSDK::LogActivityEvent(Events::REWARD_GRANTED, {.kingdom = Words::Spin::PREMIUM_SPIN});
    showing = SpinWheelConfig::Instance->Run(ShowRewardsAnimation(id, amount));
}
