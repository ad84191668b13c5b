#include "game/events/stamps/envelopes/EnvelopeScreen.h"

#include <fmt/format.h>

#include "engine/content/Strings.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/events/stamps/StampCollectionPack.h"
#include "game/events/stamps/envelopes/EnvelopeOpening.h"
#include "game/events/stamps/lobby/Stamp.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Resources.h"
#include "game/foundation/constants/Rewards.h"
#include "game/screens/InputLock.h"

using namespace Constants::ANIMATIONS::STAMP_COLLECTION;

COMPONENT(EnvelopeScreen, OnTapToOpen, OnTapToSkip, OnTapToClaim);

static const Ref<StampCollectionEventController>& stamps = StampCollectionEventController::Instance;

// A button answers once: its tap takes it away.
static void Take(const Ref<SceneObject>& button) {
    AudioManager::Instance->OnButtonClick();
    button->SetActive(false);
}

static Task<> Tapped(Ref<SceneObject> button) {
    button->SetActive(true);
    co_await Until([button] { return !button->IsActive(); });
}

void EnvelopeScreen::SayThatCollectionBegins() {
    EntryRewardsTitleText->SetText(Strings::Find("stamps/entry_title"));
    EntryRewardsDesciptionText->SetText(Strings::Find("stamps/entry_text"));
    EntryRewardsDesciptionText->Object().SetActive(true);
}

void EnvelopeScreen::SayThatItComesFromPass(const std::string& passName) {
    MonthlyPassRewardsDesciptionText->SetText(fmt::format(fmt::runtime(Strings::Find("stamps/unclaimed_from")), passName));
    MonthlyPassRewardsDesciptionText->Object().SetActive(true);
}

Task<> EnvelopeScreen::Present(bool isFirst) {
    currentEnvelope = stamps->GetUserStampCollectionEventProgress()->RewardEnvelopeDetailsList.front().EnvelopeName;
    SetEnvelopeImages();
    if (isFirst) FadeTo(Shade, 1, 0.2).From(0.0f);
    EnvelopeAnimator->Play(APPEAR);
    co_await Seconds(0.6);
    const TapWanted asking;
    co_await Tapped(TapToContinueButton);

    LayOutStamps();
    EntryRewardsDesciptionText->Object().SetActive(false);
    currentEnvelopeOpenAnimationRunningRoutine = Run(EnvelopeOpenAnimationRoutine());
    Run(EnableSkipButtonAfterEnvelopeOpenAnimation());
    co_await currentEnvelopeOpenAnimationRunningRoutine;

    TapToSkipButton->SetActive(false);
    TapToClaimAnimator->Object().SetActive(true);
    co_await Tapped(TapToClaimButton);
    TapToClaimAnimator->Play(CLOSE_TAP_TO_CLAIM_TEXT);
    co_await StampsClaimAnimationRoutine();
}

Task<> EnvelopeScreen::Leave() { co_await FadeTo(Shade, 0, 0.2); }

void EnvelopeScreen::OnTapToOpen() { Take(TapToContinueButton); }
void EnvelopeScreen::OnTapToClaim() { Take(TapToClaimButton); }

// ---- Opening ----

bool EnvelopeScreen::HasOddRow() const { return currentEnvelope == Constants::Rewards::GREEN_ENVELOPE; }

void EnvelopeScreen::SetEnvelopeImages() {
    const List<std::string> paths = Constants::Resources::Images::StampCollection::GetAllEnvelopeImagePaths(currentEnvelope);
    for (int i = 0; i < std::min(paths.Count(), EnvelopeImages.Count()); i++) EnvelopeImages[i]->SetSprite(paths[i]);
    EnvelopeTagImage->SetActive(currentEnvelope == Constants::Rewards::RED_ENVELOPE);
}

// The record is changed and saved here; all that follows only shows it.
void EnvelopeScreen::LayOutStamps() {
    const auto album = stamps->GetCollection();
    const auto progress = stamps->GetUserStampCollectionEventProgress();
    const auto& row = HasOddRow() ? OddStampsCollection : EvenStampsCollection;
    int slot = StampDraw::GetEnvelopeRange(currentEnvelope).first;
    for (const StampPlace place : EnvelopeOpening::OpenNext(album->Packs, *progress)) {
        const CollectionPack& pack = album->Packs[place.Pack];
        const StampProgress& stamp = progress->CurrentCollectionProgress[place.Pack].StampCollection[place.Stamp];
        drawn_.Add({row[slot++], stamp.CollectedCount == 1, pack.Stamps[place.Stamp].IsGold()});
        drawn_.back().Slot->InitForReward(stamp, pack.Stamps[place.Stamp], pack.PackTheme);
    }
    stamps->SetHUDJewelIconVisibility();
}

Task<> EnvelopeScreen::EnvelopeOpenAnimationRoutine() {
    EnvelopeAnimator->Play(HasOddRow() ? OPEN_3_STAMPS : OPEN_6_STAMPS);
    co_await Seconds(1);
    const auto& row = HasOddRow() ? OddStampsCollection : EvenStampsCollection;
    for (int i = 0; i < row.Count(); i++) {
        if (const Drawn* duplicate = drawn_.Find([&](const Drawn& one) { return one.Slot == row[i] && !one.IsNew; })) {
            duplicate->Slot->Play(duplicate->IsGold ? STAMPS_FLIPS_GOLD : STAMPS_FLIPS_SILVER);
            AudioManager::Instance->Play_CardOpenClip();
        }
        co_await Seconds(0.15);
    }
    for (const Drawn& stamp : drawn_)
        if (stamp.IsNew) stamp.Slot->Play(stamp.IsGold ? STAMPS_FLIPS_NEW_GOLD : STAMPS_FLIPS_NEW_SILVER);
    if (drawn_.Find([](const Drawn& stamp) { return stamp.IsNew; })) AudioManager::Instance->PlayHarpRevealSound();
}

Task<> EnvelopeScreen::EnableSkipButtonAfterEnvelopeOpenAnimation() {
    co_await Seconds(1.2);
    TapToSkipButton->SetActive(bool(currentEnvelopeOpenAnimationRunningRoutine));
}

void EnvelopeScreen::OnTapToSkip() {
    Take(TapToSkipButton);
    currentEnvelopeOpenAnimationRunningRoutine.Stop();
    SkipAnimationBlastEffect->SetActive(true);
    for (const Drawn& stamp : drawn_) stamp.Slot->Play(STAMPS_FLIPS_IDLE);
}

// ---- Claiming ----

Task<> EnvelopeScreen::StampsClaimAnimationRoutine() {
    for (const Drawn& stamp : drawn_) {
        if (stamp.IsNew) continue;
        StampChestHUD->Object().SetActive(true);
        stamp.Slot->Play(STAMPS_IDLE_TO_STAR);
    }
    if (StampChestHUD->Object().IsActive()) AudioManager::Instance->PlayStarSparkleSound();
    co_await Seconds(1);

    for (const Drawn& stamp : drawn_) stamp.IsNew ? stamp.Slot->Play(STAMPS_IDLE_TO_VANISH) : AnimateStarToChest(stamp.Slot);
    AudioManager::Instance->PlayEnvelopeSwish();
    co_await Seconds(0.6);
    if (StampChestHUD->Object().IsActive()) co_await PlayStampChestOutAnimation();
}

void EnvelopeScreen::AnimateStarToChest(const Ref<Stamp>& slot) {
    const Ref<SceneObject> star = SceneObject::Clone(*slot->StampToStarImageObject, RewardToHUD);
    star->SetWorldPosition(slot->StampToStarImageObject->WorldPosition());
    star->SetScale(slot->StampToStarImageObject->WorldScale());
    slot->Object().SetActive(false);
    MoveTo(star, InWorld(StampChestImageInHUD->WorldPosition()), 0.6, Ease::InBack);
    ScaleTo(star, 0.75f, 0.6).Then([star] {
        HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
        AudioManager::Instance->Play_ScoreItemSetUpClip();
        star->SetActive(false);
    });
}

Task<> EnvelopeScreen::PlayStampChestOutAnimation() {
    StampChestSparkleEffect->SetActive(true);
    PunchScale(StampChestImageInHUD, {0.2f, 0.2f, 0}, 0.25);
    co_await Seconds(0.25);
    StampChestHUD->Play(STAMPS_CHEST_OUT);
    co_await Seconds(0.5);
}
