#include "engine/ui/Text.h"
#include "game/events/EventAnalytics.h"
#include "game/events/stamps/StampAnalytics.h"
#include "game/events/stamps/StampCollectionEvent.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/events/stamps/StampCollectionPack.h"
#include "game/events/stamps/StampCollectionRewardController.h"
#include "game/events/stamps/StampScreens.h"
#include "game/events/stamps/lobby/PrizeTooltip.h"
#include "game/events/stamps/lobby/StarRedemption.h"
#include "game/events/stamps/prizes/RedeemStarsChestAnimation.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/rewards/RewardHelper.h"
#include "game/screens/Closing.h"
#include "game/screens/StackManager.h"
#include "game/widgets/Tooltip.h"

namespace Home = Constants::AnalyticsConstants::Home;
using Chest = Constants::Resources::Images::StampCollection::ChestType;

// Three chests, which the stars of duplicates buy.
class StampCollectionRedeemStars : public Component {
public:
    void OnRedeemButtonClick(int chest);
    void OnChestIconClick(int chest);
    void OnCloseButtonClick();

private:
    void OnEnable() override;
    void SetupChest();

    Ref<Text> StarsCountText = InScene("StarsCount/Value");
    Refs<SceneObject> Chests = InScene("ChestBtn"), EnabledRedeemButtons = InScene("BuyBtn"),
                      DisabledRedeemButtons = InScene("TooDearBtn");
    Refs<Tooltip> NotEnoughStarsToast = InScene("NotEnoughStars");
    Ref<PrizeTooltip> tooltip_ = InScene("ChestTooltip");
};
COMPONENT(StampCollectionRedeemStars, OnRedeemButtonClick, OnChestIconClick, OnCloseButtonClick);

static const Ref<StampCollectionEventController>& stamps = StampCollectionEventController::Instance;

static const StarRewardDetails& Offer(int chest) { return stamps->GetStampCollectionEvent()->StarsReward[chest]; }
static Chest GetChestType(int chest) { return chest == 1 ? Chest::SILVER : chest == 2 ? Chest::GOLD : Chest::BRONZE; }

// Envelopes are of no use once the season is over.
static List<Reward> GetRewardsForChest(int chest) {
    List<Reward> rewards = Offer(chest).Reward.Contents();
    if (stamps->GetUserStampCollectionEventProgress()->IsEventTimeOver())
        rewards.RemoveWhere([](const Reward& reward) { return RewardHelper::IsRewardTypeStampEnvelope(reward.Name); });
    return rewards;
}

static void LogExchange(const char* eventName, const char* phylum, AnalyticsSDK::Text chest = {},
                        std::optional<int> isRedeemed = {}) {
    AnalyticsSDK::LogActivityEvent(eventName, {.kingdom = Home::COLLECTION,
                                               .phylum = phylum,
                                               .analyticsClass = chest,
                                               .order = EventAnalytics::GetCollectionCycleInfo(),
                                               .family = StampAnalytics::GetCollectionEventStartDate(),
                                               .value = isRedeemed,
                                               .value2 = float(stamps->GetAvailableStars())});
}

static void LogRedeemTap(int chest, bool isRedeemed) {
    LogExchange(Constants::AnalyticsEvents::UI_ACTION, Home::EXCHANGE_TREASURE_REWARDS, "chest_" + std::to_string(chest + 1),
                isRedeemed);
}

static Task<> OpenChest(Payment paid, Chest type) {
    co_await RedeemStarsChestAnimation::OpenStarsChest(std::move(paid), type);
    StampCollectionRewardController::Instance->ShowReward([] { stamps->RefreshStampLobbyAfterPurchase(); });
}

void StampCollectionRedeemStars::OnEnable() {
    if (!stamps) return;
    StarsCountText->SetText(std::to_string(stamps->GetAvailableStars()));
    SetupChest();
    LogExchange(Constants::AnalyticsEvents::UI_VIEWED, Home::EXCHANGE_TREASURE);
}

void StampCollectionRedeemStars::SetupChest() try {
    for (int chest = 0; chest < Chests.Count(); chest++) {
        const int cost = Offer(chest).StarsRequirement;
        for (const Ref<SceneObject>& button : {EnabledRedeemButtons[chest], DisabledRedeemButtons[chest]}) {
            button->GetBelow<Text>()->SetText(std::to_string(cost));
            button->SetActive((button == EnabledRedeemButtons[chest]) == (stamps->GetAvailableStars() >= cost));
        }
    }
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionRedeemStars.SetupChest");
}

void StampCollectionRedeemStars::OnChestIconClick(int chest) try {
    Closing::Click();
    tooltip_->Toggle(GetRewardsForChest(chest), "", *Chests[chest]);
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionRedeemStars.FillTooltipDataForChest");
}

void StampCollectionRedeemStars::OnRedeemButtonClick(int chest) {
    const auto progress = stamps->GetUserStampCollectionEventProgress();
    const bool isClosing = StackManager::Instance->PeekScreen() != Ref(Object());
    if (!progress || isClosing) return;
    Closing::Click();
    const int cost = Offer(chest).StarsRequirement;
    if (stamps->GetAvailableStars() < cost) {
        NotEnoughStarsToast[chest]->Show();
        return LogRedeemTap(chest, false);
    }
    const auto album = stamps->GetCollection();
    const Payment paid =
        Pay(GetRewardsForChest(chest), [&] { StarRedemption::Spend(cost, *progress, album ? &album->Packs : nullptr); });
    StampScreens::Close(Object());
    LogRedeemTap(chest, true);
    StarRedemption::LogSpent(Home::STAMP_STAR, Home::STAR_REDEEMED, cost, stamps->GetAvailableStars());
    stamps->Run(OpenChest(paid, GetChestType(chest)));
}

void StampCollectionRedeemStars::OnCloseButtonClick() {
    Closing::Click();
    StampScreens::Close(Object());
}
