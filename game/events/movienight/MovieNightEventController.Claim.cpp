#include "game/events/movienight/MovieNightEventController.h"

#include "engine/content/Strings.h"
#include "engine/motion/Animator.h"
#include "game/ads/AdManager.h"
#include "game/ads/RewardedAd.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/notices/HomeNotices.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/movienight/MovieNightEvent.h"
#include "game/events/movienight/MovieNightEventUserProgress.h"
#include "game/events/movienight/MovieNightGrandPrizeRewardScreen.h"
#include "game/events/movienight/MovieNightPopupMapper.h"
#include "game/events/movienight/MovieNightPopupPack.h"
#include "game/events/movienight/MovieNightTrack.h"
#include "game/events/stamps/StampCollectionRewardController.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/NetworkData.h"
#include "game/rewards/RewardController.h"
#include "game/rewards/TapPrompt.h"
#include "game/screens/ProcessConfig.h"

using LocalizationData::GetLocalizedString;
namespace Words = Constants::AnalyticsConstants;

bool MovieNightEventController::IsNext(const MovieNightPack& pack) const {
    return event_ && pack.MilestoneOrder == Night().Progress().CurrentRewardOrder;
}

// ---- The advert ----

void MovieNightEventController::WatchAdForRewardClick(const MovieNightPack& pack) try {
    if (ProcessConfig::IsBusy()) return;
    if (!AdManager::IsRewardedEnable()) return OpenNoAdPopup(pack);
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::UI_ACTION,
        {.kingdom = Words::Home::MOVIE_NIGHT, .phylum = Words::Home::WATCH_VIDEO, .value = pack.MilestoneOrder});
    Run(AddRewardsFromAd(pack));
} catch (...) {
    AnalyticsSDK::LogException("WatchAdForRewardClick");
}

Task<> MovieNightEventController::AddRewardsFromAd(MovieNightPack pack) {
    const auto claimLate = [pack] {
        if (Instance && Instance->event_ && !Instance->IsNext(pack)) return;  // a second advert has opened it meanwhile
        Payment paid = MovieNightTrack::Claim(pack);
        if (Instance) Instance->ShowClaim(pack, std::move(paid));
    };
    Payment paid;
    const RewardedAd::Offer offer{
        .Placement = AdPlacement::MovieNight,
        .Reward = {{.Type = W2ERecoveryRewardType::MovieNight, .MovieNightPack = MakeShared<MovieNightPack>(pack)}},
        .Tag = "MovieNightPopupPack.AddRewardsFromAd",
        .Delay = 0.1,
        .OnEarned = [&] { paid = MovieNightTrack::Claim(pack); },
        .OnEarnedLate = claimLate};
    if (co_await RewardedAd::Watch(offer)) ShowClaim(pack, std::move(paid));
}

// Both of its buttons lead back to the cinema.
void MovieNightEventController::OpenNoAdPopup(const MovieNightPack& pack) {
    OnCloseButtonClick();
    RewardedAd::LogUnfilled();
    const auto leave = [](std::function<void()> then) {
        if (!ProcessConfig::IsBusy()) HomeNotices::CloseNotice(HomeNotices::Instance->NoAds, std::move(then));
    };
    const auto close = [leave] { leave([] { Instance->OpenMovieNightPopup(); }); };
    const auto tryAgain = [leave, pack] {
        AnalyticsSDK::NoInternetButtonClick(Words::NO_ADS, Words::TRY_AGAIN);
        leave([pack] { Instance->Run(Instance->TryAgain(pack)); });
    };
    if (NetworkData::IsInternetConnection())
        HomeNotices::Instance->ExceptionRaiseNoAds(tryAgain, close, Strings::Find("popup/no_ads_header"),
                                                   Strings::Find("popup/no_ads_available"),
                                                   Strings::Find("popup/no_ads_try_later"));
    else
        HomeNotices::Instance->ExceptionRaiseNoAds(tryAgain, close, GetLocalizedString(Localize::POPUP_NETWORK_NO_ADS), "",
                                                   GetLocalizedString(Localize::POPUP_NETWORK_NO_ADS_INFO));
}

Task<> MovieNightEventController::TryAgain(MovieNightPack pack) {
    if (!AdManager::IsRewardedEnable()) AdManager::LoadRewarded("");
    if (co_await Open()) WatchAdForRewardClick(pack);
}

// ---- What the player sees of it ----

Task<bool> MovieNightEventController::ShowRecoveredPack(MovieNightPack pack, Payment paid) {
    const bool isOfThisTrack = event_ && pack.MilestoneOrder == Night().Progress().CurrentRewardOrder - 1;
    if (!isOfThisTrack || !co_await Open(pack.MilestoneOrder)) co_return false;
    ShowClaim(pack, std::move(paid));
    co_return true;
}

void MovieNightEventController::ShowClaim(const MovieNightPack& pack, Payment paid) {
    if (!IsPopupShown()) return;  // the player may have closed it between the reward and the word that the ad has gone
    ShowTickets(Night().Progress().CollectedTickets - pack.TicketCount);
    claim_ = Run(ClaimAnimSeqence(pack.MilestoneOrder, std::move(paid)));
}

Task<> MovieNightEventController::ClaimAnimSeqence(int order, Payment paid) try {
    constexpr int slots = MovieNightPopupMapper::WindowSlots;
    const int behind = Night().MilestoneCount - order, slot = std::max(slots - 1 - behind, 0);
    {
        const Hold collecting(IsRewardCollectionAnimPlaying);
        const Ref<MovieNightPopupPack> frame = View().PopupPacks[slot];
        const Running ticket = Run(FlyTicket(slot));
        co_await frame->PlayRewardCollectionAnim();
        co_await ticket;
        paid.LandAll();
        if (frame->Pack.DoesPackHaveEnvelopeReward()) co_await StampCollectionRewardController::ShowRewardAndWait();
    }
    const Hold shuffling(IsShuffleAnimStillPlaying);
    if (behind >= slots) co_await PlayShuffle();
    PopulatePackData(Night().Progress().CurrentRewardOrder, true);
} catch (...) {
    AnalyticsSDK::LogException("MovieNightPopupPack.ClaimAnimSeqence");
}

Task<> MovieNightEventController::FlyTicket(int slot) {
    const Hold flying(IsTicketCollectionAnimPlaying);
    const MovieNightPopupMapper& view = View();
    view.TicketLandEffect->SetActive(false);
    co_await view.PopupPacks[slot]->TicketBezierMovement(view.GrandPrizeTicket);
    RewardController::PunchScaleAnimForRewardCollect(view.GrandPrizeTicket);
    view.TicketLandEffect->SetActive(true);
    AudioManager::Instance->PlayProgressFill();
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    ShowTickets(Night().Progress().CollectedTickets);
}

// ---- The grand prize ----

Task<> MovieNightEventController::GrandPrizeAwardingAction() {
    const List<Reward> prize = Night().GrandPrize();
    try {
        const RewardShowTime time;
        MovieNightTrack::LogGrandPrizeReached(Night());
        ToggleEventIconVisibilty(false);
        View().GrandPrizeLightsAnimator->Play(Constants::ANIMATIONS::GRANDPRIZE_LIGHTS_ON, 0);
        AudioManager::Instance->PlayTrumpetSound();
        co_await Seconds(1.1);
        ClosePopup();

        const Payment paid = MovieNightTrack::ClaimGrandPrize(Night());
        if (Night().Progress().HasUserWonEvent)
            ResetEvent();
        else
            IsCooldownTimerRunning = true;
        co_await MovieNightGrandPrizeRewardScreen::Show(paid);
    } catch (...) {
        AnalyticsSDK::LogException("MovieNightGrandPrizeRewardScreen.PostGrandPrizeAwardingAction");
    }
    co_await StampCollectionRewardController::OpenEnvelopesAmong(prize);
}
