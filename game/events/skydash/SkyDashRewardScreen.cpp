#include "game/events/skydash/SkyDashRewardScreen.h"

#include "engine/content/Templates.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/events/shared/RaisedCounters.h"
#include "game/events/skydash/SkyDashAssetPack.h"
#include "game/events/skydash/SkyDashEventController.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/pools/ObjectPoolManager.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/rewards/RewardCell.h"
#include "game/rewards/Shows.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"

COMPONENT(SkyDashRewardScreen, OnClaimButtonClick);

using Constants::PoolKeys::SKY_DASH_REWARDS;

namespace {

constexpr float SecondsApart = 0.125f;
constexpr int AboveScreen = 33;

// Few rewards are shown large, and many still fit between the dog and the balloon.
float ScaleFor(int rows, int longestRow) {
    return std::min({1.7f, 3.1f / float(std::max(rows, 1)), 7.0f / float(std::max(longestRow, 1))});
}

}

// ---- The cells ----

void SkyDashRewardScreen::InitializeSkyDashRewardsPool() try {
    using namespace Constants::PoolSizes;
    const Ref<ObjectPoolManager>& pools = ObjectPoolManager::Instance;
    if (!pools || pools->PoolExists(SKY_DASH_REWARDS)) return;
    pools->CreatePool(SKY_DASH_REWARDS, Templates::Find("Rewards/Cell"), SKY_DASH_REWARDS_INITIAL_SIZE,
                      SKY_DASH_REWARDS_MAX_SIZE);
    pools->PreWarmPool(SKY_DASH_REWARDS, SKY_DASH_REWARDS_PREWARM);
} catch (const std::exception& problem) {
    ReportToDevelopers("InitializeSkyDashRewardsPool", problem);
}

void SkyDashRewardScreen::AddCell(const Milestone& reward) {
    SceneObject& panel = *(reward.IsTimedReward() ? TimedPanel : reward.IsRewardTypeEnvelope() ? EnvelopePanel : ItemPanel);
    ObjectPoolManager::Instance->GetFromPool(SKY_DASH_REWARDS, &panel)->Get<RewardCell>()->Setup(reward);
}

void SkyDashRewardScreen::ClearPreviousRewards() {
    for (const Ref<RewardCell>& cell : Rows->GetAllBelow<RewardCell>())
        ObjectPoolManager::Instance->ReturnToPool(SKY_DASH_REWARDS, &cell->Object());
}

// ---- The screen ----

void SkyDashRewardScreen::ShowRewardPopup(const List<Milestone>& rewards) {
    InitializeSkyDashRewardsPool();
    ClearPreviousRewards();
    for (const Milestone& reward : rewards) AddCell(reward);
    int rows = 0, longestRow = 0;
    for (const Ref<SceneObject>& panel : {EnvelopePanel, ItemPanel, TimedPanel}) {
        panel->SetActive(panel->ChildCount() > 0);
        rows += panel->IsActive();
        longestRow = std::max(longestRow, panel->ChildCount());
    }
    const SkyDashAssetPack& theme = SkyDashEventController::Instance->CurrentSkyDashTheme();
    Sky->SetSprite(theme.BG);
    for (const Ref<Image>& cloud : Clouds) cloud->SetSprite(theme.Cloud);
    Rows->SetParent(Shelf, false);
    Rows->SetPosition({});
    Rows->SetScale(ScaleFor(rows, longestRow));
    Rows->SetActive(true);
    ClaimButton->SetInteractable(true);
    Overlay->SetActive(true);
    Extends::OpenPopup(SkyDashRewardPopup);
}

void SkyDashRewardScreen::SetTitle(const std::string& words) { Title->SetText(words); }

void SkyDashRewardScreen::OnClaimButtonClick() {
    ClaimButton->SetInteractable(false);
    Closing::Click();
}

Task<> SkyDashRewardScreen::WaitForClaim() {
    co_await Until([button = ClaimButton] { return !button->IsInteractable(); });
}

Task<> SkyDashRewardScreen::AnimateRewards(Payment paid, double pause, std::function<void()> onLastStarted) {
    Rows->SetParent(Object());
    Extends::ClosePopup(SkyDashRewardPopup);
    Overlay->SetActive(coversHUD_);
    co_await Seconds(pause);

    const RaisedCounters counters(coversHUD_ ? paid.Rewards() : List<Reward>(), AboveScreen);
    const Running flights = AnimateRewardsToHUD(paid, Rows, SecondsApart);
    co_await Seconds(SecondsApart * paid.Rewards().Count());
    if (onLastStarted) onLastStarted();
    const double rest = paid.Coins() > 0 ? 2.5 : coversHUD_ ? 0 : 1.5;
    co_await Seconds(rest);
    co_await flights;
}

void SkyDashRewardScreen::Close() {
    Closing::Pop(SkyDashRewardPopup);
    ClearPreviousRewards();
    for (const Ref<SceneObject>& part : {SkyDashRewardPopup, Rows, Overlay}) part->SetActive(false);
}
