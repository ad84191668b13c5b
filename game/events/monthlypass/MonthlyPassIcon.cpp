#include "game/events/monthlypass/MonthlyPassIcon.h"

#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/monthlypass/MonthlyPassThemeManager.h"
#include "game/events/monthlypass/MonthlyPassThemeSO.h"
#include "game/events/monthlypass/MonthlyPassThemeUIManager.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Layers.h"
#include "game/rewards/DooberIcon.h"
#include "game/screens/Animating.h"
#include "game/widgets/HomeIcon.h"

namespace Animations = Constants::ANIMATIONS;

COMPONENT(MonthlyPassIcon);

void MonthlyPassIcon::OnCreate() {
    Doobers->OnFeedback.Add(this, [] { AudioManager::Instance->PlayDooberPoppingSound(); });
}

// Its place is switched off under the store, after which the animator begins anew.
void MonthlyPassIcon::OnEnable() { Run(RestoreState()); }

Task<> MonthlyPassIcon::RestoreState() {
    co_await EndOfFrame();
    UpdateEventIconState(true);
}

void MonthlyPassIcon::Show(Shared<MonthlyPassEvent> pass) {
    pass_ = pass;
    Object().SetActive(true);
    Object().Parent()->SetActive(true);
    EventIconGem->SetActive(true);
    EventIconVault->SetActive(false);
    GreenBG->SetActive(false);
    GreenLightBeam->SetActive(true);
    SetTheme();
    UpdateEventUI(true);
    ShowDashboardVault();
}

void MonthlyPassIcon::SetTheme() {
    if (!pass_) return;
    const MonthlyPassThemeSO& theme = *MonthlyPassThemeManager::CurrentThemeSO();
    const bool isXL = pass_->MonthlyPassProgress()->IsXLVersionRunning;
    MonthlyPassThemeUIManager::ApplyTheme(Object(), theme, isXL);
    if (!EventIconVault->IsActive()) {
        IconHolder->SetSprite(theme.IconHolder);
        IconHolderBase->SetSprite(theme.IconHolderBase);
    }
    for (int slot = 1; slot < Doobers->DooberParent->ChildCount(); slot++)
        Doobers->DooberParent->Child(slot)->GetBelow<Image>()->SetSprite(theme.GemImage);
    EventTimerText->SetColor(isXL ? *Color::Parse(Constants::Colors::xlEventIconTextColor) : Color::White);
    Doobers->IsXLVersionRunning = isXL;
}

void MonthlyPassIcon::Hide() {
    pass_ = nullptr;
    Object().SetActive(false);
    Object().Parent()->SetActive(false);
}

void MonthlyPassIcon::UpdateEventUI(bool shouldCheckForLevelData) {
    UpdateEventIconState(shouldCheckForLevelData);
    UpdateEventIconProgress(false);
    UpdateEventIconBadge();
}

// ---- The gem ----

void MonthlyPassIcon::PlayGem(bool isOpen) {
    const bool isXL = Doobers->IsXLVersionRunning;
    GemAnimator->Play(isOpen ? (isXL ? Animations::HUD_ICON_XL_TO_GREEN : Animations::HUD_ICON_TO_GREEN)
                             : (isXL ? Animations::HUD_ICON_XL_COLOR_IDLE : Animations::HUD_ICON_IDLE));
}

void MonthlyPassIcon::UpdateEventIconState(bool shouldCheckForLevelData) try {
    if (!pass_) return;
    const bool awaitsGems = shouldCheckForLevelData && MonthlyPassRules::HasLevelFor(*pass_);
    PlayGem(!awaitsGems && pass_->MonthlyPassProgress()->ShouldShowOpenIconState());
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassController.UpdateEventIconState");
}

bool MonthlyPassIcon::HasSeenAllProgress() const {
    return pass_->MonthlyPassProgress()->LastViewedTotalCoinsCollectedInBonusBank >= pass_->BonusBankMaxLimit();
}

void MonthlyPassIcon::ShowDashboardVault() {
    if (!pass_ || !pass_->IsBonusBankFull()) return;
    EventIconVault->SetActive(true);
    EventIconGem->SetActive(false);
    IconHolder->SetSprite(IconBase);
    IconHolderBase->SetSprite(IconBaseHolder);
    GreenBG->SetActive(!HasSeenAllProgress());
    GreenLightBeam->SetActive(false);
    if (HasSeenAllProgress() && pass_->MonthlyPassProgress()->HasPurchasedPass)
        EventIconVault->Get<Animator>()->Play("Vault_Icon_Idle_static");
}

// ---- The ring and the badge ----

// From empty to full takes a second.
void MonthlyPassIcon::FillRing(float fill, bool shouldAnimate) {
    Button->SetProgress(fill, shouldAnimate ? std::abs(fill - RingFill->Amount()) : 0);
}

void MonthlyPassIcon::UpdateEventIconProgress(bool shouldAnimate) try {
    if (!pass_) return;
    const MonthlyPassEventUserProgress& run = *pass_->MonthlyPassProgress();
    const auto [gems, needed] = run.HasUserCompletedAllMilestones()
                                    ? std::pair(run.GemsRequirementAchievedForBonusBank, pass_->BonusBank().MilestoneRequirement)
                                    : std::pair(run.MilestoneRequirementAchieved, pass_->CurrentMilestone().MilestoneRequirement);
    FillRing(std::clamp(static_cast<float>(gems) / static_cast<float>(std::max(1, needed)), 0.0f, 1.0f), shouldAnimate);
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassEventController.UpdateEventIconProgress");
}

void MonthlyPassIcon::UpdateEventIconBadge() try {
    constexpr int bankStepsForOne = 5;
    if (!pass_) return;
    const MonthlyPassEventUserProgress& run = *pass_->MonthlyPassProgress();
    const int unseenBankSteps = std::max(0, run.CurrentBonusBankMilestoneOrder - run.LastViewedBonusBankMilestoneProgress);
    const int waiting = run.GetNumberOfPendingRewardsToBeClaimed() + unseenBankSteps / bankStepsForOne;
    Button->SetBadgeCount(run.HasPendingEnvelopeRewards ? 0 : waiting);
    EventIconBadgeWithExclamation->SetActive(run.HasPendingEnvelopeRewards);
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassController.UpdateEventIconBadge");
}

// ---- After a won level ----

Task<> MonthlyPassIcon::GemDooberAnim(int gemCount, bool areDoubled) {
    const Animating busy;
    GemAnimator->Play(Animations::MP_GEM_IDLE_STATIC);
    co_await Doobers->Fly(gemCount, areDoubled);
}

Task<> MonthlyPassIcon::ShowGems(MonthlyPassRules::GemProgress progress) {
    if (!pass_) co_await Within(1, Until([this] { return bool(pass_); }));  // its theme may still be loading
    if (!pass_) co_return;
    const Running flight = Run(GemDooberAnim(progress.Gems, progress.AreDoubled));
    co_await Seconds(2);
    for (int step = 0; step < progress.Milestones.Count(); step++) {
        if (step > 0) {
            FillRing(0, false);
            co_await Seconds(0.5);
        }
        FillRing(1, true);
        co_await Seconds(1);
        AudioManager::Instance->PlayMilestoneAcheiveSound();
    }
    const bool isStepDone = !progress.Milestones.empty() || !progress.BankSteps.empty();
    if (progress.Milestones.empty()) {
        isStepDone ? FillRing(1, true) : UpdateEventIconProgress(true);
        co_await Seconds(0.5);
    }
    co_await flight;
    UpdateEventIconState(false);
    UpdateEventIconBadge();
    if (isStepDone) PlayGem(true);
    ShowDashboardVault();
}
