#include "game/events/stamps/prizes/StampPackCompletionReward.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/device/AudioManager.h"
#include "game/events/stamps/StampAnalytics.h"
#include "game/events/stamps/StampCollectionEvent.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/events/stamps/StampCollectionPack.h"
#include "game/events/stamps/StampScreens.h"
#include "game/events/stamps/prizes/StampCollectionRewardAnimation.h"
#include "game/rewards/RewardCell.h"
#include "game/rewards/TapPrompt.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"

COMPONENT(StampPackCompletionReward, OnTapToClaim);

static const Ref<StampCollectionEventController>& stamps = StampCollectionEventController::Instance;

void StampPackCompletionReward::Init(const StampPackDetails& details, const CollectionPack& pack) {
    reward = details.For(stamps->IsGrandCollectionRunning());
    packId = pack.PackId;
    categoryBgImage->SetSprite(stamps->GetStampPackTheme(pack.PackTheme).PackCategoryBG);
    StampScreens::Dress(categoryThumbnailImage, pack.PackIcon);
    categoryTitleText->SetText(pack.PackName.GetLocalizedString());
    Extends::OpenPopup(rewardsPanel);
    progressBarRewardIcon->Initialize(reward.RewardName, reward.GetDisplayCount());
    shown_->Fill(reward.Contents(), false);
    AudioManager::Instance->PlayMilestoneAcheiveSound();
}

void StampPackCompletionReward::OnTapToClaim() {
    if (!Closing::Pop(rewardsPanel)) return;
    Closing::Click();
    Extends::ClosePopup(rewardsPanel);
    Run(AnimateRewards());
}

Task<> StampPackCompletionReward::AnimateRewards() {
    try {
        const RewardShowTime time;
        const Payment paid = Pay(reward.Contents(), [this] {
            auto& packs = stamps->GetUserStampCollectionEventProgress()->CurrentCollectionProgress;
            packs[packs.IndexWhere([this](const StampPackProgress& pack) { return pack.PackId == packId; })].IsPackRewardClaimed =
                true;
        });
        co_await flying_->ShowRewardsAnimation(paid);
        StampAnalytics::LogRewardsClaimed(paid.Rewards(), reward.MilestoneRewardType);
    } catch (...) {
        AnalyticsSDK::LogException("StampPackCompletionReward.AnimateRewards");
        stamps->HasPrizeFailed = true;
    }
    stamps->OpenStampCollectionPackCompletionPopup();
}
