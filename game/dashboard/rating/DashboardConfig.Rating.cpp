#include "game/dashboard/DashboardConfig.h"

#include "engine/data/Preferences.h"
#include "engine/motion/Tween.h"
#include "engine/outside/Browser.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Limits.h"
#include "game/foundation/constants/Server.h"
#include "game/meta/gifts/LapserGiftV2Helper.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/playerdata/remoteconfig/RateUsData.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/screens/InputLock.h"
#include "game/screens/PopupManager.h"
#include "game/screens/Popups.h"
#include "game/screens/StackManager.h"
#include "game/specials/boosters/ZovoraziBoosters.h"

// The game asks once for stars. Many lead to the store's page, few to the feedback form, and all to a thank-you.

COMPONENT(DashboardConfig, OnRatingStarClicked, OnRateNow, OnRatingPopupClosed);

namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;
using Id = PopupManager::PopupId;

class RatingPopupBinder : public Component {
public:
    Ref<SceneObject> RatingStarsStars = InScene("Stars");
};
COMPONENT(RatingPopupBinder);

class RateUsThankYouBinder : public Component {
public:
    Ref<SceneObject> RateUsThankYouConfetti = InScene("Confetti");
};
COMPONENT(RateUsThankYouBinder);

static FirebaseData::RateUsData Thresholds() {
    const auto& remote = FirebaseConfig::Instance->FirebaseStaticData->RateUsData;
    return remote ? *remote : FirebaseData::RateUsData();
}

static void LogStoreRedirect(const char* outcome) {
    AnalyticsSDK::LogActivityEvent(Events::GOOGLE_PLAY_RATING, {.kingdom = outcome});
}

static void OpenStorePage() {
    Browser::Open(Constants::URL::APP_STORE());
    LogStoreRedirect(Words::Home::REDIRECTED);
}

// The player may have closed it already.
static void CloseRating() {
    const Ref<SceneObject> rating = DashboardUI::Instance->Rating;
    StackManager& screens = *StackManager::Instance;
    if (rating && screens.PeekScreen() == rating) screens.CloseTop();
    AudioManager::Instance->OnButtonClick();
}

// ---- Asking ----

static bool IsRatingDue() {
    const bool wasAsked =
        Preferences::GetInt(StaticData::RatingPopupViewInLevel) != 0 || Preferences::GetInt(StaticData::RatingClosed) != 0;
    const bool isFarEnough = ServerDataConfig::CurrentLevelIndex() >= FirebaseData::ConstantData()->RatingPopupUnlockLevel &&
                             ServerDataConfig::LastLevelWonIndex() >= Constants::DefaultValue::FirstBonusLevel;
    return !LapserGiftV2Helper::ShouldSuppressPopup(PopupName::RATING_POPUP) && isFarEnough && !wasAsked &&
           !ZovoraziBoosters::IsAnyBoosterTimerOn();
}

ENLIST(PopupCatalogue, {PopupName::RATING_POPUP, IsRatingDue, [] { DashboardConfig::Instance->OnRateNowButtonClick(); }});
ENLIST(DashboardAutoOpen::TurnGoesOn, [] { return DashboardConfig::Instance && DashboardConfig::Instance->stars > 0; });

void DashboardConfig::OnRateNowButtonClick() {
    Preferences::SetInt(StaticData::RatingPopupViewInLevel, 1);
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    if (const Ref<Button> background = Extends::GetBackgroundButton()) background->Tap.Clear();
    PopupManager::Instance->OpenLazyPopup(Id::Rating, nullptr, [quiet = InputLock()] {
        if (const Ref<SceneObject> rating = DashboardUI::Instance->Rating)
            AnalyticsSDK::LogUIViewedEvent(*rating, {.analyticsClass = Words::AUTO,
                                                     .value2 = float(DashboardAutoOpen::GetPopupScore(PopupName::RATING_POPUP))});
    });
}

// ---- Without stars ----

void DashboardConfig::OnRateNow() {
    if (stars > 0 || StackManager::Instance->PeekScreen() != DashboardUI::Instance->Rating) return;
    CloseRating();
    OpenStorePage();
    Preferences::SetInt(StaticData::RatingClosed, 1);
}

void DashboardConfig::OnRatingPopupClosed() { LogStoreRedirect(Words::Home::CLOSED); }

// ---- With stars ----

static void EnableStars(const SceneObject& ratingStars, int stars) {
    for (int i = 0; i < ratingStars.ChildCount(); i++) ratingStars.Child(i)->Find("Button")->SetActive(i < stars);
}

void DashboardConfig::OnRatingStarClicked(int starCount) {
    const Ref<SceneObject> rating = DashboardUI::Instance->Rating;
    if (stars > 0 || StackManager::Instance->PeekScreen() != rating) return;
    stars = starCount;
    AnalyticsSDK::LogActivityEvent(
        Events::UI_ACTION,
        {.kingdom = Extensions::GetCurrentScreenName(*rating), .phylum = Words::Home::RATE_US, .value = starCount});
    EnableStars(*rating->Get<RatingPopupBinder>()->RatingStarsStars, stars);
    Run(DelayedActionForOnRatingStarClicked());
}

static void FadeOverlayAway() {
    const Ref<Image> overlay = DashboardUI::Instance->Overlays;
    const Color dim = overlay->Color();
    Stop(overlay);
    ColorTo(overlay, ServerConfig::Instance->PopupClose, 0.4, Ease(Ease::InBack).With(1)).RealTime().Then([overlay, dim] {
        overlay->Object().SetActive(false);
        overlay->SetColor(dim);
    });
}

Task<> DashboardConfig::DelayedActionForOnRatingStarClicked() {
    co_await Seconds(0.5);
    CloseRating();
    Preferences::SetInt(StaticData::RatingClosed, 1);
    const bool isHigh = stars >= Thresholds().upperRatingThreshold;
    if (!isHigh && stars <= Thresholds().lowerRatingThreshold) {
        PopupManager::Instance->OpenLazyPopup(Id::ShareFeedback, nullptr, [this] {
            if (const Ref<SceneObject> form = DashboardUI::Instance->ShareFeedback)
                AnalyticsSDK::LogUIViewedEvent(*form);
            else
                stars = 0;
        });
        co_return;
    }
    FadeOverlayAway();
    if (isHigh) {
        OpenStorePage();
        co_await Seconds(1);
    }
    co_await ShowRateUsThankYouAnimation();
}

void DashboardConfig::ShowRateUsThankYou() { Run(ShowRateUsThankYouAnimation()); }

Task<> DashboardConfig::ShowRateUsThankYouAnimation() {
    const Ref<PopupManager> popups = PopupManager::Instance;
    Ref<SceneObject> thanks = DashboardUI::Instance->RateUsThankYou;
    if (!thanks && popups) thanks = popups->InstantiateLazyPopup(Id::RateUsThankYou);
    if (thanks) {
        thanks->Get<RateUsThankYouBinder>()->RateUsThankYouConfetti->SetActive(stars >= Thresholds().upperRatingThreshold);
        thanks->SetActive(true);
        co_await Seconds(4);
        if (popups) popups->DestroyLazyPopup(thanks);
    }
    stars = 0;
}
