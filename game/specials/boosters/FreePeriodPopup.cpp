#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardTutorial.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/rewards/RewardController.h"
#include "game/rewards/TimedPeriod.h"
#include "game/screens/StackManager.h"
#include "game/specials/boosters/FreePeriod.h"

namespace Words = Constants::AnalyticsConstants;

// Gives the first timed period of a booster. A tap anywhere claims it, and the booster flies into the play button.
class FreePeriodPopup : public Component {
public:
    static inline Ref<FreePeriodPopup> Instance;

    Setting<Boosters> Kind{"Boosters"};
    Setting<std::string> ClaimAnimation{"ClaimAnimation"};
    Ref<SceneObject> UnlockRewardObject = InScene("UnlockRewardObject");
    Ref<Text> CongratsPopupTimerUIText = InScene("CongratsPopupTimerUIText");

    Task<> OnClaim();

private:
    void OnEnable() override;

    bool isClaimed_ = false;
};
COMPONENT(FreePeriodPopup, OnClaim);

ENLIST(DashboardAutoOpen::TurnGoesOn, [] { return bool(FreePeriodPopup::Instance); });
ENLIST(StackManager::BackKeyHolds, [] { return bool(FreePeriodPopup::Instance); });

void FreePeriodPopup::OnEnable() {
    Instance = this;
    const FreePeriod& gift = FreePeriod::Of(Kind);
    CongratsPopupTimerUIText->SetText(Extensions::FormatTimeSpan(TimeSpan::FromSeconds(gift.Seconds())));
    AnalyticsSDK::LogUIViewedEvent(CongratsPopupTimerUIText->Object(),
                                   {.phylum = Booster::Of(Kind).Name,
                                    .analyticsClass = Words::AUTO,
                                    .order = std::to_string(ServerDataConfig::CurrentLevelIndex()),
                                    .value2 = DashboardAutoOpen::GetPopupScore(gift.Popup)});
}

Task<> FreePeriodPopup::OnClaim() {
    if (std::exchange(isClaimed_, true)) co_return;
    const FreePeriod& gift = FreePeriod::Of(Kind);
    const Booster& booster = Booster::Of(Kind);
    gift.Claim();
    const int seconds = Kind == Boosters::Dice ? booster.Period.Duration() : gift.Seconds();
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::BOOSTER_START,
        {.kingdom = booster.Name, .phylum = Words::TIMED, .order = ServerDataConfig::LevelIndexForAnalytics(), .value = seconds});

    Get<Animator>()->Play(ClaimAnimation.Get());
    AudioManager::Instance->OnButtonClick();
    const Ref<DashboardTutorial>& home = DashboardTutorial::Instance;
    const Ref<SceneObject> target = home && home->PlayButton ? home->PlayButton : UnlockRewardObject;
    ScaleTo(UnlockRewardObject, 0, 0.15).After(0.5);
    co_await MoveTo(UnlockRewardObject, InWorld(target->WorldPosition()), 0.6, Ease::InBack);
    AudioManager::Instance->Play_ScoreItemSetUpClip();
    RewardController::LevelButtonBlastEfxAnimation();
    SceneObject::Destroy(Object());
}
