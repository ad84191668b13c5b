#include "game/events/stamps/lobby/StampPackCategory.h"

#include <fmt/format.h>

#include "engine/ui/Image.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/events/stamps/StampScreens.h"
#include "game/events/stamps/lobby/StampPacksPagedData.h"
#include "game/rewards/RewardCell.h"
#include "game/screens/Closing.h"

COMPONENT(StampPackMeter);
COMPONENT(StampPackCategory, OnCategoryButton);

void StampPackMeter::Show(const StampPacksPagedData& pack) {
    const int collected = pack.Progress().StampsCollectedCount, total = pack.Pack().Stamps.Count();
    progressAndRewardObject->SetActive(!pack.Progress().IsPackComplete);
    completionTickObject->SetActive(pack.Progress().IsPackComplete);
    countText->SetText(fmt::format("{}/{}", collected, total));
    stampsCollectedProgressBar->SetShare(float(collected) / std::max(total, 1));
    rewardIcon->Initialize(pack.Prize().RewardName, pack.Prize().GetDisplayCount());
}

void StampPackCategory::Init(const StampPacksPagedData& pack, std::function<void()> onTap) try {
    openStampPackAction = std::move(onTap);
    bg->SetSprite(StampCollectionEventController::Instance->GetStampPackTheme(pack.Pack().PackTheme).PackCategoryBG);
    StampScreens::Dress(thumbnail, pack.Pack().PackIcon);
    titleText->SetText(pack.Pack().PackName.GetLocalizedString());
    meter_->Show(pack);
    UpdateJewelNotif(pack.Progress().UnseenStampCount);
} catch (...) {
    AnalyticsSDK::LogException("StampPackCategory.Init");
}

void StampPackCategory::UpdateJewelNotif(int unseenStampCount) {
    jewelNotifText->SetText(std::to_string(unseenStampCount));
    jewelNotifObject->SetActive(unseenStampCount > 0);
}

void StampPackCategory::OnCategoryButton() {
    Closing::Click();
    if (openStampPackAction) openStampPackAction();
}
