/*
 * Draws one reward of the pass track, answers taps on it and claims it, and draws the numbered
 * stone of a milestone. Setup() stores the reward with its status, and redraws read that stored
 * status instead of the player's record, so MarkAsAchieved() and OnClaimButtonClicked() renew it
 * first. MonthlyPassRules::Claim() makes the payment before the claim animation runs;
 * ShowClaimRewards() only plays it and lands the payment at the end. The view needs a
 * MonthlyPassTrack above it, from which it takes the pass and the tooltip.
 */
#include "game/events/monthlypass/MonthlyPassPopupRewardView.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/monthlypass/MonthlyPassEventController.h"
#include "game/events/monthlypass/MonthlyPassIcon.h"
#include "game/events/monthlypass/MonthlyPassThemeUIManager.h"
#include "game/events/monthlypass/MonthlyPassTrack.h"
#include "game/events/shared/MilestoneTooltip.h"
#include "game/events/stamps/StampCollectionRewardController.h"
#include "game/foundation/Money.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Rewards.h"
#include "game/localization/LocalizationData.h"
#include "game/rewards/RewardHelper.h"

COMPONENT(MonthlyPassPopupRewardView, OnClickRewardButton, OnClaimButtonClicked, SetRewardImage);
COMPONENT(MonthlyPassMilestoneIndicator);

using enum MilestoneRewardStatus;
using Controller = MonthlyPassEventController;

static std::string GetCountText(const Milestone& step) {
    if (step.IsRewardTypeChest()) return "";
    if (step.IsRewardTypeCoin()) return Money::ToMoney(step.MilestoneRewardQuantity, false);
    return RewardHelper::GetDisplayCount(step.MilestoneReward, step.MilestoneRewardQuantity, RewardHelper::Label::OneUnit);
}

MonthlyPassTrack& MonthlyPassPopupRewardView::Track() const { return *Object().GetAbove<MonthlyPassTrack>(); }

// ---- Its look ----

void MonthlyPassPopupRewardView::Setup(MonthlyPassRewardDetails rewardDetails, bool hasPurchasedPass) {
    RewardDetails = std::move(rewardDetails);
    Object().SetName(NameOf(RewardDetails.Type) + std::to_string(RewardDetails.Milestone.MilestoneOrder));
    SetBackgroundImage(hasPurchasedPass);
    for (const Ref<Image>& picture : {RewardImage, RewardImageMini})
        picture->SetSprite(RewardHelper::IconOf(RewardDetails.Milestone.MilestoneReward));
    RewardText->SetText(GetCountText(RewardDetails.Milestone));
    for (const Ref<SceneObject>& flying : ChestRewardAnimatorObjects) flying->SetActive(false);
}

void MonthlyPassPopupRewardView::SetBackgroundImage(bool hasPurchasedPass) {
    const MilestoneRewardStatus status = RewardDetails.Status;
    // A VIP reward achieved without the pass gets rays and a lock but no claim button; with the
    // pass the lock goes and the button comes.
    const bool isForPlayer = IsFree() || hasPurchasedPass;
    SetRewardImage(static_cast<int>(status));
    BackgroundImageRayMask->SetActive(status == ACHIEVED);
    ClaimButton->SetActive(status == ACHIEVED && isForPlayer);
    TickIcon->SetActive(status == CLAIMED);
    LockIcon->SetActive(!isForPlayer);
}

void MonthlyPassPopupRewardView::SetRewardImage(int status) {
    // The number must be that of a MilestoneRewardStatus, since the cast checks nothing. Only the
    // picture changes; the stored status stays.
    BackgroundImage->SetSprite(
        MonthlyPassThemeUIManager::GetRewardBackgroundIcon(static_cast<MilestoneRewardStatus>(status), IsFree()));
}

void MonthlyPassPopupRewardView::MarkAsAchieved(const MonthlyPassEventUserProgress& run) {
    RewardDetails.Status = run.StatusOf(RewardDetails.Type, RewardDetails.Milestone.MilestoneOrder);
    SetBackgroundImage(run.HasPurchasedPass);
    // The clip's name ends in the name of the row, so the animator needs one clip for each row.
    Motion->Play("Claim_Btn_appears_" + NameOf(RewardDetails.Type));
}

// ---- A tap ----

void MonthlyPassPopupRewardView::OnClickRewardButton() {
    const Milestone& step = RewardDetails.Milestone;
    const MonthlyPassEventUserProgress& run = *Track().Pass->MonthlyPassProgress();
    AudioManager::Instance->OnButtonClick();
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                                   {.kingdom = Constants::AnalyticsConstants::Home::SEASON_PASS_REWARD,
                                    .phylum = NameOf(RewardDetails.Type),
                                    .analyticsClass = std::to_string(step.MilestoneOrder),
                                    .order = NameOf(RewardDetails.Status),
                                    .value = Controller::Instance->GetRemainingSecondsForEvent(),
                                    .value2 = run.NumberOfMilestonesCompleted()});
    // A tap on a claimed reward is still heard and logged, but does no more.
    if (RewardDetails.Status == CLAIMED) return;
    if (RewardDetails.Status == UNACHIEVED) AudioManager::Instance->OnPopupOpenSound(0);

    const bool needsExplaining =
        step.MilestoneRewardType == EventRewardCollectionType::Chest || step.MilestoneReward == Constants::Rewards::X2;
    // A locked VIP reward opens the VIP popup, and only a chest or a 2x reward adds its tooltip
    // once that is closed. A reward open to the player gets the tooltip at once, if it needs
    // explaining or isn't achieved yet; a plain achieved one is left to its claim button.
    if (!IsFree() && !run.HasPurchasedPass) {
        Controller::Instance->OnMonthlyPassVIPPopupOpen();
        if (needsExplaining) Run(WaitForVIPPopupToClose());
    } else if (needsExplaining || RewardDetails.Status == UNACHIEVED) {
        HandleRewardsToolTip();
    }
}

Task<> MonthlyPassPopupRewardView::WaitForVIPPopupToClose() {
    co_await Until([] { return Controller::Instance->IsVIPPopupClosed(); });
    HandleRewardsToolTip();
}

void MonthlyPassPopupRewardView::HandleRewardsToolTip() {
    const bool is2xReward = RewardDetails.Milestone.MilestoneReward == Constants::Rewards::X2;
    Track().RewardTooltip->Show(RewardDetails.Milestone, BackgroundImage->Object(),
                                LocalizationData::GetLocalizedString(is2xReward ? Localize::POPUP_REWARDTOOLTIP_ALL_EVENT
                                                                                : Localize::POPUP_REWARDTOOLTIP_COLLECT_MORE));
}

// ---- Claiming ----

void MonthlyPassPopupRewardView::OnClaimButtonClicked() {
    const std::optional<Payment> paid = MonthlyPassRules::Claim(*Track().Pass, RewardDetails.Type, RewardDetails.Milestone);
    // Empty when the record doesn't allow the claim, as when it was claimed before; then nothing
    // changes here.
    if (!paid) return;
    // ShowClaimRewards() redraws from this status, which brings the tick.
    RewardDetails.Status = CLAIMED;
    Controller::Instance->EventIcon->UpdateEventUI(true);
    Run(ShowClaimRewards(*paid));
}

Task<> MonthlyPassPopupRewardView::ShowClaimRewards(Payment paid) {
    {
        // The inner block limits the hold: IsClaiming() is true through the animation and false
        // again before the payment lands.
        const Hold claiming(isClaiming_);
        const bool isChest = RewardDetails.Milestone.IsRewardTypeChest();
        // Hidden at once, so that it takes no second tap during the animation.
        ClaimButton->SetActive(false);
        Motion->Play((isChest ? "claim_CHEST_" : "claim_") + NameOf(RewardDetails.Type));
        HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
        Track().Cheer();
        if (isChest) {
            co_await EmptyChest();
        } else {
            AudioManager::Instance->PlayCollectItem2Sound();
            co_await Seconds(1.1);
        }
    }
    // With true no lock is drawn, which suits a reward that the player was just allowed to claim.
    SetBackgroundImage(true);
    paid.LandAll();
    if (const auto& stamps = StampCollectionRewardController::Instance) stamps->ShowReward();
}

Task<> MonthlyPassPopupRewardView::EmptyChest() {
    const std::string closed = RewardImage->Sprite();
    const List<std::string> contents = RewardDetails.Milestone.NestedRewards;
    // The open picture is found by name, so the icon of each chest needs a partner ending in
    // _open.
    RewardImage->SetSprite(closed + "_open");
    AudioManager::Instance->Play_TreasureBoxOpenClip();
    for (int index = 0; index < contents.Count(); index++) {
        // The two flying images take turns: of three contents the first and third use image 0, the
        // second image 1. At half a second each, an image has a full second before its next turn,
        // and this chest takes 3 x 0.5 + 0.5 = 2 seconds.
        const Ref<SceneObject> flying = ChestRewardAnimatorObjects[index % 2];
        flying->GetBelow<Image>()->SetSprite(RewardHelper::IconOf(contents[index]));
        flying->SetActive(false);  // its flight begins anew
        flying->SetActive(true);
        AudioManager::Instance->PlayPopSound();
        co_await Seconds(0.5);
    }
    co_await Seconds(0.5);
    for (const Ref<SceneObject>& flying : ChestRewardAnimatorObjects) flying->SetActive(false);
    RewardImage->SetSprite(closed);
}

// ---- The stone ----

void MonthlyPassMilestoneIndicator::Setup(MilestoneRewardStatus status, int milestoneNumber) {
    StoneImage->SetSprite(MonthlyPassThemeUIManager::GetMilestoneIcon(status));
    LabelText->SetText(std::to_string(milestoneNumber));
}

void MonthlyPassMilestoneIndicator::MarkAsAchieved() {
    // The number stays as Setup() wrote it. The record isn't asked, so the caller must know that
    // the milestone is reached.
    StoneImage->SetSprite(MonthlyPassThemeUIManager::GetMilestoneIcon(ACHIEVED));
    PunchScale(StoneImage->Object(), {0.3f, 0.3f, 0}, 0.35, 3);
}
