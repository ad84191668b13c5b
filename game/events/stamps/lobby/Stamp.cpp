#include "game/events/stamps/lobby/Stamp.h"

#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/events/stamps/StampCollectionPack.h"
#include "game/screens/Closing.h"

COMPONENT(Stamp, OnStampButton);

void Stamp::Init(const StampProgress& progress, const StampDetails& stamp, PackTheme theme, std::function<void()> onTap) {
    const bool isCollected = progress.CollectedCount >= 1, isGold = stamp.IsGold();
    openStampAction = std::move(onTap);
    frameImage->SetSprite(isGold ? goldenFrame : silverFrame);
    goldenStampSheen->SetActive(isGold);
    thumbnailImage->SetSprite(isCollected ? stamp.StampImage : uncollectedBg.Get());
    ShowStars(stamp.Stars, isCollected, isGold);

    titleBgImage->SetSprite(StampCollectionEventController::Instance->GetStampPackTheme(theme).StampNameBG);
    titleBgImage->Object().SetActive(isCollected);
    for (const Ref<Text>& title : {titleTextEnabled, titleTextDisabled}) {
        title->SetText(stamp.StampName.GetLocalizedString());
        title->Object().SetActive((title == titleTextEnabled) == isCollected);
    }

    newBadge->SetActive(progress.IsNew);
    countBadge->SetActive(progress.CollectedCount > 1);
    countBadgeText->SetText("+" + std::to_string(progress.CollectedCount));
}

void Stamp::ShowStars(int stars, bool isCollected, bool isGold) {
    for (int i = 0; i < starImages.Count(); i++) {
        starImages[i]->Object().SetActive(i < stars);
        starImages[i]->SetSprite(isCollected ? goldenStar : grayStar);
        starImages[i]->Object().Child(0)->SetActive(isGold);
    }
}

void Stamp::InitForReward(const StampProgress& progress, const StampDetails& stamp, PackTheme theme) {
    Init(progress, stamp, theme, nullptr);
    newBadge->SetActive(progress.CollectedCount == 1);
    countBadge->SetActive(false);
    backImage->SetSprite(stamp.IsGold() ? goldenBack : silverBack);
    StampToStarCountText->SetText("+" + std::to_string(stamp.Stars));
    Object().SetActive(true);
}

void Stamp::Play(const char* state) const { Get<Animator>()->Play(state); }

void Stamp::OnStampButton() {
    Closing::Click();
    if (openStampAction) openStampAction();
}
