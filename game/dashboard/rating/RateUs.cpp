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
#include "game/screens/Closing.h"
#include "game/screens/InputLock.h"
#include "game/screens/PopupManager.h"
#include "game/screens/Popups.h"
#include "game/screens/StackManager.h"
#include "game/specials/boosters/ZovoraziBoosters.h"

namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;
using Id = PopupManager::PopupId;

// The game asks once for stars. Many lead to the store's page, few to the feedback form, and all to a thank-you.
class RateUs : public Component {
public:
    static inline Ref<RateUs> Instance;

    int stars = 0;  // from the first star that is tapped until the thank-you has gone

    void OnRateNowButtonClick();
    void OnRateNow();
    void OnRatingPopupClosed();
    void OnRatingStarClicked(int starCount);
    void ShowRateUsThankYou();

private:
    void OnCreate() override { Instance = this; }

    Task<> DelayedActionForOnRatingStarClicked();
    Task<> ShowRateUsThankYouAnimation();
};
COMPONENT(RateUs, OnRateNow, OnRatingPopupClosed, OnRatingStarClicked);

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

static Running OpenStorePage() {
    LogStoreRedirect(Words::Home::REDIRECTED);
    return Browser::Open(Constants::URL::APP_STORE());
}

// The player may have closed it already.
static void CloseRating() {
    const Ref<SceneObject> rating = PopupManager::Find(Id::Rating);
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

ENLIST(PopupCatalogue, {PopupName::RATING_POPUP, IsRatingDue, [] { RateUs::Instance->OnRateNowButtonClick(); }});
ENLIST(DashboardAutoOpen::TurnGoesOn, [] { return RateUs::Instance && RateUs::Instance->stars > 0; });

void RateUs::OnRateNowButtonClick() {
    Preferences::SetInt(StaticData::RatingPopupViewInLevel, 1);
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    if (const Ref<Button> background = Extends::GetBackgroundButton()) background->Tap.Clear();
    PopupManager::Instance->OpenLazyPopup(Id::Rating, nullptr, [quiet = InputLock()] {
        if (const Ref<SceneObject> rating = PopupManager::Find(Id::Rating))
            AnalyticsSDK::LogUIViewedEvent(*rating, {.analyticsClass = Words::AUTO,
                                                     .value2 = float(DashboardAutoOpen::GetPopupScore(PopupName::RATING_POPUP))});
    });
}

// ---- Without stars ----

static void Leave(const Ref<SceneObject>& rating) {
    Preferences::SetInt("IsRatingDisableOnThisLevel", 1);
    if (!rating->IsActiveInScene()) return;
    Closing::ClickAndCloseSound();
    Extends::ClosePopup(rating);
}
ENLIST(Closing::Ways, {"RatingUs", Closing::Always, Leave});

void RateUs::OnRateNow() {
    if (stars > 0 || StackManager::Instance->PeekScreen() != PopupManager::Find(Id::Rating)) return;
    CloseRating();
    OpenStorePage();
    Preferences::SetInt(StaticData::RatingClosed, 1);
}

void RateUs::OnRatingPopupClosed() { LogStoreRedirect(Words::Home::CLOSED); }

// ---- With stars ----

static void EnableStars(const SceneObject& ratingStars, int stars) {
    for (int i = 0; i < ratingStars.ChildCount(); i++) ratingStars.Child(i)->Find("Button")->SetActive(i < stars);
}

void RateUs::OnRatingStarClicked(int starCount) {
    const Ref<SceneObject> rating = PopupManager::Find(Id::Rating);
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

Task<> RateUs::DelayedActionForOnRatingStarClicked() {
    co_await Seconds(0.5);
    CloseRating();
    Preferences::SetInt(StaticData::RatingClosed, 1);
    const bool isHigh = stars >= Thresholds().upperRatingThreshold;
    if (!isHigh && stars <= Thresholds().lowerRatingThreshold) {
        PopupManager::Instance->OpenLazyPopup(Id::ShareFeedback, nullptr, [this] {
            if (const Ref<SceneObject> form = PopupManager::Find(Id::ShareFeedback))
                AnalyticsSDK::LogUIViewedEvent(*form);
            else
                stars = 0;
        });
        co_return;
    }
    FadeOverlayAway();
    if (isHigh) {
        co_await OpenStorePage();
        co_await Seconds(1);
    }
    co_await ShowRateUsThankYouAnimation();
}

void RateUs::ShowRateUsThankYou() { Run(ShowRateUsThankYouAnimation()); }

static void LeaveFeedback(const Ref<SceneObject>& form) {
    Closing::ClickAndCloseSound();
    Extends::ClosePopup(form, Closing::Call<&RateUs::ShowRateUsThankYou>);
}
ENLIST(Closing::Ways, {"Feedback", Closing::WhenShown, LeaveFeedback});

Task<> RateUs::ShowRateUsThankYouAnimation() {
    const Ref<PopupManager> popups = PopupManager::Instance;
    Ref<SceneObject> thanks = PopupManager::Find(Id::RateUsThankYou);
    if (!thanks && popups) thanks = popups->InstantiateLazyPopup(Id::RateUsThankYou);
    if (thanks) {
        thanks->Get<RateUsThankYouBinder>()->RateUsThankYouConfetti->SetActive(stars >= Thresholds().upperRatingThreshold);
        thanks->SetActive(true);
        co_await Seconds(4);
        if (popups) popups->DestroyLazyPopup(thanks);
    }
    stars = 0;
}
