#include "game/meta/gifts/LapserRewardScreen.h"

#include <algorithm>

#include "engine/data/Preferences.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/SessionManager.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/LapserGiftV2VariableValue.h"
#include "game/experiments/LapserGiftVariableValue.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/ScreenDetails.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Limits.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/localization/LocalizationData.h"
#include "game/meta/gifts/LapserGiftV2Helper.h"
#include "game/meta/gifts/ServerGifts.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/RewardGrantData.h"
#include "game/rewards/RewardCell.h"
#include "game/rewards/RewardKind.h"
#include "game/rewards/Shows.h"
#include "game/screens/Animating.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"

COMPONENT(LapserRewardScreen, ClaimButtonClick);

using Constants::PlayerPrefsKeys::CLAIM_LAPSER_PENDING;
using LocalizationData::GetLocalizedString;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

using ServerDataConfig::Player;

// ---- The welcome ----

// The record has the last word: a game that ends right after paying leaves the preference set.
static bool IsWelcomeDue() {
    if (Preferences::GetInt(CLAIM_LAPSER_PENDING) != 1) return false;
    const auto older = ExperimentHelper::GetLapserGiftVariableValue();
    const int days = ExperimentHelper::IsLapserGiftV2Enabled() ? ExperimentHelper::GetLapserGiftV2Value()->Rld
                     : older                                   ? older->rld
                                                               : 1;
    if (!LapserGiftV2Helper::HasClaimedLapserRewardRecently(days)) return true;
    Preferences::SetInt(CLAIM_LAPSER_PENDING, 0);
    return false;
}

static void ShowWelcome() {
    LapserRewardScreen::Instance->ShowRewardsScreen(
        GetLocalizedString(Localize::POPUP_WELCOME_BACK),
        GetLocalizedString(Localize::POPUP_HERE_ARE_SOME_GIFTS_FOR_YOU_TO_PICK_UP_FROM_WHERE),
        LapserGiftV2Helper::GetLapserRewards());
}

static void MarkWelcomeClaimed() {
    Player().LapserV2LastRewardClaimDate = GameClock::Now().ToText(Constants::DefaultValue::DATE_FORMAT);
    OneSave::Afterwards([] { Preferences::SetInt(CLAIM_LAPSER_PENDING, 0); });
}

ENLIST(PopupCatalogue, {PopupName::LAPSER_GIFT, IsWelcomeDue, ShowWelcome});

// ---- Gifts of the server ----

static void ShowNextGift() {
    const auto gift = ServerGifts::Next();
    if (!gift) return;
    LapserRewardScreen::Instance->ShowRewardsScreen(gift->Header, gift->Description, gift->Rewards, gift->Id);
}

ENLIST(PopupCatalogue, {PopupName::BACKEND_REWARD_GRANT, [] { return bool(ServerGifts::Next()); }, ShowNextGift});
ENLIST(DashboardAutoOpen::OnConfiguring, [] { Start(ServerGifts::Acknowledge()); });

// ---- The screen ----

static void ShowInRow(Ref<SceneObject> row, const List<Reward>& rewards) {
    constexpr int mostShown = 7;
    const int count = std::min(rewards.Count(), mostShown);
    RewardCell::Fill(row, {rewards.begin(), rewards.begin() + count}, RewardHelper::Label::OneUnit, count <= 5 ? 190 : 136);
    row->Get<Layout>()->Arrange();
}

void LapserRewardScreen::ShowRewardsScreen(const std::string& header, const std::string& description,
                                           const List<LapserGiftRewards>& rewards, std::optional<std::string> rId) {
    this->rId = std::move(rId);
    isClaimed = false;
    headerText->SetText(header);
    descriptionText->SetText(description);

    Rewards.clear();
    for (const auto& reward : rewards) Rewards.Add({reward.rewardName, reward.rewardQuantity});
    const auto coins = std::ranges::find_if(Rewards, RewardHelper::IsRewardTypeCoin, &Reward::Name);
    if (coins != Rewards.end()) std::rotate(Rewards.begin(), coins, coins + 1);
    ShowInRow(rewardsParent, Rewards);

    popup->Get<ScreenDetails>()->SetScreenName(this->rId ? Words::ScreenName::BACKEND_GIFTS : Words::ScreenName::LAPSER_GIFTS);
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    Extends::OpenPopup(popup, [popup = popup] { AnalyticsSDK::LogUIViewedEvent(*popup); });
}

void LapserRewardScreen::ClaimButtonClick() {
    if (ProcessConfig::IsBusy() || std::exchange(isClaimed, true)) return;
    AnalyticsSDK::LogActivityEvent(
        Events::UI_ACTION,
        AnalyticsSDK::AfterAttempt(
            {.kingdom = Extensions::GetCurrentScreenName(*popup), .phylum = Words::Home::CLAIM, .value3 = Words::BUTTON_CLICK}));
    AudioManager::Instance->OnButtonClick();
    Run(ShowRewardsAnimation(AddRewardsToUserAccount()));
}

Payment LapserRewardScreen::AddRewardsToUserAccount() {
    const Payment paid = Pay(Rewards, [this] { rId ? ServerGifts::MarkCollected(*rId) : MarkWelcomeClaimed(); });
    if (rId) Start(ServerGifts::Acknowledge());

    for (const Reward& reward : paid.Rewards()) {
        const RewardKind& kind = RewardKind::Of(reward.Name);
        const bool isCoins = kind.Is == RewardKind::Coins;
        if (!isCoins && kind.Is != RewardKind::Stock && kind.Is != RewardKind::Timed) continue;
        AnalyticsSDK::LogEconomyEvent(Events::REWARD_GRANTED, isCoins ? Words::Rewards::COINS : reward.Name, Words::Economy::EARN,
                                      {.kingdom = rId ? Words::Home::BACKEND_GIFT : Words::Home::LAPSER_GIFT,
                                       .phylum = Words::Home::COLLECT,
                                       .order = std::to_string(SessionManager::DaysFromPreviousSession()),
                                       .value = reward.Quantity,
                                       .value2 = isCoins ? reward.Quantity : 0,
                                       .totalValue = kind.Balance()});
    }
    return paid;
}

Task<> LapserRewardScreen::ShowRewardsAnimation(Payment paid) {
    ShowInRow(rewardsCloneParent, Rewards);
    RewardCell::Fill(rewardsParent, {});
    co_await Extends::ClosePopup(popup);

    const Animating flying;
    AnimateRewardsToHUD(paid, rewardsCloneParent);
    co_await Seconds(0.125 * rewardsCloneParent->ChildCount() + 0.55);
}
