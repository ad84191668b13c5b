/*
 * Draws the vault in two stages: first as the player last saw it, then moving to what the record
 * holds now. Show() must come first, since it sets the pass_ that the drawing and the tap read.
 * AnimateBonusBankProgress() starts from the same LastViewed fields that Show() drew, plays the
 * steps completed since, and then brings the fields up to date, so that the next Show() begins
 * where the animation ended.
 */
#include "game/events/monthlypass/MonthlyPassPopupBonusBankView.h"

#include <fmt/format.h>

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/monthlypass/MonthlyPassEventController.h"
#include "game/events/monthlypass/MonthlyPassRules.h"
#include "game/events/monthlypass/MonthlyPassThemeManager.h"
#include "game/events/monthlypass/MonthlyPassThemeSO.h"
#include "game/foundation/Money.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/widgets/Tooltip.h"

COMPONENT(MonthlyPassPopupBonusBankView, OnClickBonusBank);

using LocalizationData::GetLocalizedString;
using View = MonthlyPassPopupBonusBankView;

static constexpr double FillSeconds = 0.5;

// The filled part of a bar: 15 of 60 gives 0.25. The cast comes before the division, which would
// otherwise cut the result to a whole number, and a whole of 0 gives an empty bar.
static float Share(int part, int whole) { return whole > 0 ? static_cast<float>(part) / static_cast<float>(whole) : 0; }

void View::Show(Shared<MonthlyPassEvent> pass) {
    pass_ = pass;
    const MonthlyPassEventUserProgress& run = *pass->MonthlyPassProgress();
    const bool isReached = run.HasUserCompletedAllMilestones(), offersXL = MonthlyPassRules::IsEligibleForXLVersion(*pass);
    UpdateBonusBankText();
    xlClaimButton->SetActive(offersXL);
    // The gems give way to the XL button, so the two are not on show together.
    MilestoneProgressBottomContainer->SetActive(isReached && !offersXL);
    BonusBankProgress->SetActive(isReached);
    BonusBankCoinAnimationObject->SetActive(false);
    CoinsPerMilestoneText->SetText(std::to_string(pass->BonusBank().CoinsPerMilestone));
    MaxBonusBankCoinsText->SetText(Money::ToMoney(pass->BonusBankMaxLimit(), true));
    SetProgress(run.LastViewedBonusBankMilestoneGemsProgress, false);
    SetTotalCoinsCollectedProgress(run.LastViewedTotalCoinsCollectedInBonusBank);
}

void View::UpdateBonusBankText() {
    const MonthlyPassEventUserProgress& run = *pass_->MonthlyPassProgress();
    const BonusBankDetails& bank = pass_->BonusBank();
    // A bank in use and not yet full tells what a step pays and costs; a full one tells the owner
    // of a pass to claim. All else, a full bank without the pass included, gets the VIP text.
    const bool isInUse = run.HasUserCompletedAllMilestones() || run.IsXLVersionRunning;
    // The localized text is known only at run time, hence fmt::runtime. Its first argument is the
    // coins of a step, its second the gems a step needs.
    if (isInUse && !pass_->IsBonusBankFull())
        BonusBankText->SetText(fmt::format(fmt::runtime(GetLocalizedString(Localize::TEXT_BONUSBANK_SAVE_COINS_IN_THE)),
                                           bank.CoinsPerMilestone, bank.MilestoneRequirement));
    else if (isInUse && run.HasPurchasedPass)
        BonusBankText->SetText(GetLocalizedString(MonthlyPassRules::IsEligibleForXLVersion(*pass_)
                                                      ? Localize::MONTHLYPASS_CLAIM_BONUS_BANK_REWARD
                                                      : Localize::TEXT_BONUSBANK_CLAIM_THE_BONUS));
    else
        BonusBankText->SetText(GetLocalizedString(Localize::TEXT_BONUSBANK_ACTIVATE_THE_VIP));
}

void View::SetProgress(int achieved, bool withAnimation) {
    const int required = pass_->BonusBank().MilestoneRequirement;
    const Ref<ProgressBar> bar = MilestoneProgressBarSlider;
    MilestoneProgressBottomText->SetText(fmt::format("{}/{}", achieved, required));
    // A count still running would go on writing its values over the one set here, so it is stopped
    // first. The text above jumps to the new number at once; only the bar moves.
    Stop(bar);
    if (!withAnimation) return bar->SetValue(Share(achieved, required));
    CountTo(bar, bar->Value(), Share(achieved, required), FillSeconds,
            [bar](double now) { bar->SetValue(static_cast<float>(now)); });
}

void View::SetTotalCoinsCollectedProgress(int total) {
    const BonusBankDetails& bank = pass_->BonusBank();
    // Whole steps only: with 1000 coins a step, 2500 of 5000 coins read as 2/5. Steps that pay
    // nothing count as 0, which avoids a division by zero.
    const auto steps = [&](int coins) { return bank.CoinsPerMilestone > 0 ? coins / bank.CoinsPerMilestone : 0; };
    const bool isFull = total >= bank.MaxLimit;
    MilestoneProgressText->SetText(isFull ? GetLocalizedString(Localize::LIFE_FULL_TEXT) : std::to_string(total));
    BonusBankTotalCoinsSlider->SetValue(Share(total, bank.MaxLimit));  // the bubble is its handle
    MilestoneProgressContainer->SetActive(total > 0);
    MilestonesInfoText->SetText(fmt::format("{}/{}", steps(total), steps(bank.MaxLimit)));
    BonusBankBG->SetSprite(isFull ? GoldenBGBonusBank.Get() : MonthlyPassThemeManager::CurrentThemeSO()->BonusBankBG);
}

void View::ShowUnlockedBonusBank() { BonusBankAnimator->Play("Unlocked_Idle"); }

void View::PlayBonusBankUnlockAnimation() {
    BonusBankAnimator->Play("Unlock");
    AudioManager::Instance->PlayDoorUnlockSound();
    HapticManager::TriggerHaptic(HapticManager::HapticType::Medium);
    // Set as the animation starts, not when it ends.
    ServerDataConfig::Player().hasSeenBonusBankUnlock = true;
}

Task<> View::AnimateBonusBankProgress() {
    const Shared<MonthlyPassEventUserProgress> run = pass_->MonthlyPassProgress();
    const BonusBankDetails bank = pass_->BonusBank();
    int coins = run->LastViewedTotalCoinsCollectedInBonusBank;
    // LastViewedBonusBankMilestoneProgress counts completed steps, while
    // CurrentBonusBankMilestoneOrder is the step being filled, starting at 1. With 1 seen and step
    // 4 current, the loop plays steps 2 and 3, and 3 is stored at the end. With 0 and 1 it plays
    // nothing.
    for (int step = run->LastViewedBonusBankMilestoneProgress + 1; step < run->CurrentBonusBankMilestoneOrder; step++) {
        SetProgress(bank.MilestoneRequirement, true);
        co_await Seconds(FillSeconds);
        BonusBankCoinAnimationObject->SetActive(true);
        co_await Seconds(0.3);
        HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
        AudioManager::Instance->Play_CoinAddedClip();
        co_await Seconds(0.7);
        BonusBankCoinAnimationObject->SetActive(false);
        SetTotalCoinsCollectedProgress(coins += bank.CoinsPerMilestone);
        // After the step that fills the bank the bar stays full, just as the record then keeps its
        // gems at the requirement.
        if (coins < bank.MaxLimit) SetProgress(0, false);
    }
    SetProgress(run->GemsRequirementAchievedForBonusBank, true);
    co_await Seconds(FillSeconds);
    // Written only after the last wait; until then the record keeps the old view.
    run->LastViewedBonusBankMilestoneProgress = run->CurrentBonusBankMilestoneOrder - 1;
    run->LastViewedBonusBankMilestoneGemsProgress = run->GemsRequirementAchievedForBonusBank;
    run->LastViewedTotalCoinsCollectedInBonusBank = run->TotalCoinsCollectedInBonusBank;
}

void View::OnClickBonusBank() {
    namespace Words = Constants::AnalyticsConstants::Home;
    const MonthlyPassEventUserProgress& run = *pass_->MonthlyPassProgress();
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                                   {.kingdom = Words::SEASON_PASS,
                                    .phylum = Words::BONUS_BANK,
                                    .value = MonthlyPassEventController::Instance->GetRemainingSecondsForEvent(),
                                    .value2 = run.NumberOfMilestonesCompleted(),
                                    .value3 = std::to_string(run.TotalCoinsCollectedInBonusBank)});
    AudioManager::Instance->OnPopupOpenSound(0);
    AudioManager::Instance->OnButtonClick();
    // An unfinished track decides first, whatever was bought; owning the pass matters only once
    // all milestones are complete.
    BonusBankTooltip->SetWords(GetLocalizedString(!run.HasUserCompletedAllMilestones()
                                                      ? Localize::POPUP_BONUSBANKTOOLTIP_FINISH_ALL
                                                  : run.HasPurchasedPass ? Localize::GRANDBALL_BONUS_BANK_TOOLTIP_WAIT
                                                                         : Localize::GRANDBALL_BONUS_BANK_TOOLTIP_COLLECT));
    BonusBankTooltip->PointAt(BonusBankAnimator->Object());
    BonusBankTooltip->Toggle();
}
