#include "game/events/stamps/lobby/StampPacksPagedViewV2.h"

#include <fmt/format.h>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/events/Milestone.h"
#include "game/events/shared/MilestoneTooltip.h"
#include "game/events/stamps/StampAnalytics.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/events/stamps/StampScreens.h"
#include "game/events/stamps/lobby/StampLayoutPreset.h"
#include "game/events/stamps/lobby/StampPackCategory.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/ServerConfig.h"
#include "game/screens/Closing.h"
#include "game/widgets/Tooltip.h"

COMPONENT(StampPackDetailsView, OnCloseButton, OnRewardButton);
COMPONENT(StampPacksPagedViewV2);

// ---- A page ----

void StampPackDetailsView::Init(const StampPacksPagedData& pack, int totalPackCount, std::function<void()> onClose) try {
    OnClose = std::move(onClose);
    CloseTooltip();
    const StampCollectionThemeAsset& theme = StampCollectionEventController::Instance->GetStampPackTheme(pack.Pack().PackTheme);
    bg->SetSprite(theme.PackPopupBG);
    headerBg->SetColor(theme.PackPopupHeaderColor);
    titleText->SetText(pack.Pack().PackName.GetLocalizedString());
    pageNumberText->SetText(StampScreens::Say(Localize::TEXT_PAGENUMBER_SET, std::to_string(pack.Pack().PackOrder),
                                              fmt::format("{:02}", totalPackCount)));
    meter_->Show(pack);
    prize_ = pack.Prize();
    rewardButton->SetActive(!pack.Progress().IsPackComplete);
    stampLayoutPreset->SetStamps(pack, [this] { CloseTooltip(); });
} catch (...) {
    AnalyticsSDK::LogException("StampPackDetailsView.Init");
}

void StampPackDetailsView::CloseTooltip() { tooltip->Bubble()->Hide(); }

void StampPackDetailsView::OnCloseButton() {
    Closing::Click();
    CloseTooltip();
    if (OnClose) OnClose();
}

void StampPackDetailsView::OnRewardButton() {
    Closing::Click();
    tooltip->Bubble()->Toggle();
    if (!tooltip->Bubble()->IsShown()) return;
    tooltip->Show({.MilestoneReward = prize_.RewardName,
                   .NestedRewards = prize_.NestedRewards,
                   .MilestoneRewardQuantity = prize_.MilestoneRewardQuantity,
                   .NestedRewardsQuantity = prize_.NestedRewardsQuantity},
                  *rewardButton);
}

// ---- The album ----

void StampPacksPagedViewV2::SetupPackView(int viewIndex, int dataIndex) {
    ViewAt(viewIndex)->Init(DataToShow[dataIndex - 1], TotalPackCount, OnClose);
}

void StampPacksPagedViewV2::CloseTooltip() { ViewAt(PresetIndexForPack(CurrentIndex))->CloseTooltip(); }

void StampPacksPagedViewV2::OnPageSwitchComplete() {
    BasePagedView::OnPageSwitchComplete();
    MarkCurrentPackAsViewed();
}

void StampPacksPagedViewV2::MarkCurrentPackAsViewed() try {
    StampPackProgress& pack = DataToShow[CurrentIndex - 1].Progress();
    pack.UnseenStampCount = 0;
    std::string collected;
    for (StampProgress& stamp : pack.StampCollection) {
        stamp.IsNew = false;
        if (stamp.CollectedCount > 0) collected += stamp.Id + ";";
    }
    StampAnalytics::Log(Constants::AnalyticsEvents::UI_VIEWED, Constants::AnalyticsConstants::Home::SUB_COLLECTION, pack.PackId,
                        {}, collected);
    ServerConfig::Instance->SaveLocalData();
} catch (...) {
    AnalyticsSDK::LogException("StampPacksPagedView.MarkCurrentPackAsViewed");
}
