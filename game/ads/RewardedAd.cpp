#include "game/ads/RewardedAd.h"

#include "game/ads/AdManager.h"
#include "game/ads/w2e/RecoveryGranters.h"
#include "game/ads/w2e/W2EAdCappingBadge.h"
#include "game/ads/w2e/W2EAdCappingManager.h"
#include "game/ads/w2e/W2EContinuationHandler.h"
#include "game/ads/w2e/W2ERecoveryManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/playerdata/NetworkData.h"
#include "game/screens/InputLock.h"
#include "game/screens/ProcessConfig.h"

namespace RewardedAd {

namespace {

// A network may tell of the reward only after it has closed the ad: so many seconds are waited for that.
constexpr double LateReward = 0.5;

std::optional<Offer> unpaid;  // of the last ad, until its reward comes

Task<> WhenNotBusy(std::function<void()> action) {
    co_await Until([] { return !ProcessConfig::IsBusy(); });
    action();
}

// One showing: holds the input lock and listens to the ad manager for as long as it lives.
class Showing : public Referable {
public:
    static inline bool IsUnderWay = false;
    bool IsEarned = false, IsClosed = false, HasFailed = false;

    explicit Showing(const Offer& offer) : offer_(offer) {}

    void Begin() {
        unpaid = offer_;
        if (offer_.Reward) CreateRecord();
        AdManager::OnUserEarnedRewardEvent.Add(this, &Showing::Earn);
        AdManager::OnAdClosedEvent.Add(this, [this] { IsClosed = true; });
        AdManager::OnRewardedAdFailed.Add(this, [this] { HasFailed = true; });
        AdManager::ShowRewarded(offer_.Placement);
    }

private:
    // Without the record, the ad is shown all the same.
    void CreateRecord() const try { W2ERecoveryManager::CreateRecord(offer_.Placement, {*offer_.Reward}); } catch (...) {
        AnalyticsSDK::LogException(offer_.Tag + ".W2ERecoveryCreateRecord");
    }

    void Earn() try {
        IsEarned = true;
        unpaid.reset();
        quiet_.End();  // the feature may need a game that isn't busy
        if (offer_.OnEarned) offer_.OnEarned();
    } catch (...) {
        AnalyticsSDK::LogException(offer_.Tag + ".OnEarned");
    }

    const Offer& offer_;
    const Hold underWay_{IsUnderWay};
    InputLock quiet_;
};

}

bool IsCapped(AdPlacement placement) {
    return W2EAdCappingManager::Instance && !W2EAdCappingManager::Instance->TryWatchCappedAd(placement);
}

bool IsReadyOrLoad(const Ref<W2EAdCappingBadge>& button) {
    if (AdManager::IsRewardedEnable()) return true;
    AdManager::LoadRewarded("");
    if (!button) return false;
    button->ContinuationHandler->OnAdLoadingStateChanged(true);
    if (!NetworkData::IsOnline()) button->ContinuationHandler->ShowNoInternetToast();
    return false;
}

void LogUnfilled() {
    const std::string unit = AdManager::GetLastUsedRewardedAdUnit();
    AdAnalyticsLogger::LogUserAdRequestedEvent(unit);
    AdAnalyticsLogger::LogUserAdUnfilledEvent(unit);
}

Task<bool> Watch(Offer offer) {
    if (Showing::IsUnderWay) co_return false;
    Showing showing(offer);
    if (offer.Delay > 0) co_await Seconds(offer.Delay);
    showing.Begin();
    co_await Until([&] { return showing.IsClosed || showing.HasFailed; });
    if (!showing.IsEarned && !showing.HasFailed) co_await Within(LateReward, Until([&] { return showing.IsEarned; }));
    co_return showing.IsEarned;
}

void PayIfLate() {
    const std::optional<Offer> offer = std::exchange(unpaid, std::nullopt);
    if (!offer) return;
    if (offer->OnEarnedLate)
        AdManager::Instance->Run(WhenNotBusy(offer->OnEarnedLate));
    else if (offer->Reward)
        RecoveryGranters::GrantWithoutShow(*offer->Reward);
}

}
