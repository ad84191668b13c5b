#include "game/meta/dailybonus/DailyBonusDaysPopup.h"

#include <fmt/format.h>

#include "engine/content/Strings.h"
#include "engine/content/Templates.h"
#include "engine/data/Random.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Choice.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/ads/AdManager.h"
#include "game/ads/RewardedAd.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/CoinHarvestUI.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Notifications.h"
#include "game/localization/LocalizationData.h"
#include "game/meta/Notices.h"
#include "game/meta/Prize.h"
#include "game/meta/Reminder.h"
#include "game/meta/dailybonus/DailyBonusSystem.h"
#include "game/meta/dailybonus/DailyBonusUI.h"
#include "game/meta/dailybonus/DailyRewards.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/DailyBonus.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/DailyBonusData.h"
#include "game/rewards/RewardCell.h"
#include "game/screens/Closing.h"
#include "game/screens/InputLock.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

COMPONENT(DailyBonusDaysPopup, OnClickInfoButton, OnclickInfoClose, OnClickCollectButton, OnClickReward2x,
          OnClickWatchVideoAndReviveStreak, OnAdNotAvailableAtRevivePopupWatchVideoButton, OnReviveCancel);

using LocalizationData::GetLocalizedString;
using ServerDataConfig::GetOldStreakCount;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

static constexpr int Week = DailyBonusSystem::DaysInAWeek;
static constexpr auto Placement = AdPlacement::OnFreeSpinWithAds;  // the daily bonus has none of its own

// The last day of a table that is too short serves for those it lacks.
static const List<FirebaseData::DailyBonusRewards>& RewardsOf(int index) {
    const auto& days = FirebaseData::GetDailyBonusData()->DailyRewards->DailyRewards;
    return days[std::min(index, days.Count() - 1)].Rewards;
}

static List<Reward> PaidRewardsOf(int index, int times = 1) {
    List<Reward> rewards;
    for (const auto& reward : RewardsOf(index))
        if (Prize{reward.Index, reward.Amount}.IsPaid()) rewards.Add(Reward::Of(reward.Index, reward.Amount * times));
    return rewards;
}

Ref<DailyBonusDaysPopup> DailyBonusDaysPopup::GetOrCreate() {
    if (!Instance) Templates::Make("Popups/DailyBonus/DailyBonusPopup", DailyBonusUI::Instance->PopupParent());
    return Instance;
}

// ---- What both panels share ----

void DailyBonusDaysPopup::Show(Ref<SceneObject> panel, bool isNeedToPlaySound) {
    if (isNeedToPlaySound) AudioManager::Instance->OnPopupOpenSound(0.1f);
    DashboardUI::Instance->FadeOut(false);
    Extends::GetBackgroundButton()->Tap.Clear();
    if (!DailyBonusPopup->IsActive()) {
        const Ref<Image> overlay = Extends::GetOverlays();
        Finish(overlay);
        overlay->Object().SetActive(true);
        FadeTo(overlay, Extends::BackgroundOverlayMaxOpacity, 0.2).From(0).RealTime();
    }
    DailyBonusPopup->SetActive(true);
    StackManager::Instance->PushScreen(DailyBonusPopup);
    for (const Ref<SceneObject>& one : {DaysPopup, RevivePopup}) one->SetActive(one == panel);
    ScaleTo(panel, 1, 0.2, Ease::OutBack).From(0.9f).RealTime();
    PlayFourCornerSkeletonAnimation(CornerSleleconobjectEntry);
}

Task<> DailyBonusDaysPopup::Hide() {
    PlayFourCornerSkeletonAnimation(CornerSleleconobjectExit);
    ScaleTo(DaysPopup->IsActive() ? DaysPopup : RevivePopup, 0, 0.2, Ease::InBack).After(0.24);
    co_await Seconds(0.45);
    DashboardUI::Instance->FadeIn(false);
    const Ref<Image> overlay = Extends::GetOverlays();
    FadeTo(overlay, 0, 0.4, Ease::InBack).RealTime().Then([overlay] { overlay->Object().SetActive(false); });
    DailyBonusPopup->SetActive(false);
    Closing::Pop(DailyBonusPopup);
}

void DailyBonusDaysPopup::PlayFourCornerSkeletonAnimation(const std::string& state) {
    constexpr int dog = 2;
    CornerSleleconobject[dog]->Object().SetActive(CoinHarvestUI::IsDogFeedSystemEnabled());
    for (const Ref<Animator> figure : CornerSleleconobject) figure->Play(state);
}

static void OfferAgain() { DailyBonusSystem::Instance->CheckDailyBonus(true, false); }

Task<> DailyBonusDaysPopup::OnNoAds(std::function<void()> afterwards) {
    {
        const InputLock quiet;
        co_await Hide();
        co_await Seconds(0.05);
    }
    Notices::ShowNoAds(std::move(afterwards));
}

// ---- The week ----

void DailyBonusDaysPopup::OpenDailyBonusPopup(bool isNeedToPlaySound, int index) {
    IsDayCollected = false;
    SetUpDaysRewards(index);
    Show(DaysPopup, isNeedToPlaySound);
    DailyBonusUI::LogDailyBonusUIViewed(DailyBonusPopup, true, index);
}

void DailyBonusDaysPopup::SetUpDaysRewards(int index) {
    for (int day = 0; day < Week; day++) {
        const bool isToday = day == index, isGift = RewardsOf(day).Count() > 1;
        Tiles[day]->Show(isToday ? "Green" : "Yellow");
        DayText[day]->SetText(isToday ? GetLocalizedString(Localize::TODAY_TEXT)
                                      : fmt::format(fmt::runtime(Strings::Find("screen_text/daily_bonus_day_number")), day + 1));
        DayText[day]->SetColor(isToday ? GreenDayTextcolor : BrownDayTextcolor);
        DayCollectIconimage[day]->SetActive(day < GetOldStreakCount());
        RewardGiftBoxButton[day]->SetActive(isGift);
        RewardCell::Fill(DayPopup[day], isGift ? List<Reward>() : PaidRewardsOf(day));
    }
}

void DailyBonusDaysPopup::OnClickInfoButton(int index) {
    AudioManager::Instance->OnButtonClick();
    infoCloseButton->SetActive(true);
    infotip = Templates::Make("DailyBonus/Tip", infoCloseButton);
    infotip->SetWorldPosition(RewardGiftBoxButton[index]->WorldPosition());
    RewardCell::Fill(infotip->Get<DailyBonusInfoPopup>()->InfoPopup, PaidRewardsOf(index));
}

void DailyBonusDaysPopup::OnclickInfoClose() {
    SceneObject::Destroy(infotip);
    infoCloseButton->SetActive(false);
}

// ---- Collecting ----

static void LogAdRewardGrantedEconomy(int streak, const std::string& currency, int bonusValue, int coins, int totalValue) {
    VezavOrerezAnalytics::LogEconomyWithEocFallback(Events::AD_REWARD_GRANTED, currency, Words::Economy::EARN,
                                                    {.kingdom = Words::Home::DAILY_BONUS,
                                                     .order = std::to_string(streak),
                                                     .value = bonusValue,
                                                     .value2 = coins,
                                                     .totalValue = totalValue});
}

static Payment AddDailyBonus(bool isDoubled, const std::function<void()>& mark) {
    const int index = GetOldStreakCount(), times = isDoubled ? 2 : 1;
    const Payment paid = Pay(PaidRewardsOf(index, times), [&] {
        ServerDataConfig::DailyBonus& record = *ServerDataConfig::Data()->DailyBonusData;
        record.isDaillyBonusCollectButNotAdd = record.isDaillyBonusCollect2xButNotAdd = false;
        if (mark) mark();
    });
    for (const auto& reward : RewardsOf(index)) {
        const Prize prize{reward.Index, reward.Amount * times};
        (isDoubled ? LogAdRewardGrantedEconomy : DailyBonusUI::LogCollectDailyBonusCollectEconomy)(
            index, prize.Currency(), prize.Amount, prize.Coins(), prize.Balance());
    }
    return paid;
}

void DailyBonusDaysPopup::RestorDailyBonus() {
    const ServerDataConfig::DailyBonus& record = *ServerDataConfig::Data()->DailyBonusData;
    if (record.isDaillyBonusCollectButNotAdd || record.isDaillyBonusCollect2xButNotAdd)
        AddDailyBonus(!record.isDaillyBonusCollectButNotAdd, nullptr);
}

bool DailyBonusDaysPopup::CanCollect() const {
    return !ProcessConfig::IsBusy() && DailyBonusSystem::GetCombackDuration() >= 1 && !IsDayCollected;
}

Payment DailyBonusDaysPopup::Collect(bool isDoubled) {
    IsDayCollected = true;
    const Payment paid = AddDailyBonus(isDoubled, [] { DailyBonusSystem::Instance->UpdateRecord(); });
    Reminder{NotificationName::TIME_BASED_NOTIFICATION, "DAILY_BONUS_NOTIFICATION_TITLE",
             GetLocalizedString(Localize::DAILY_BONUS_NOTIFICATION_TITLE),
             fmt::format(fmt::runtime(GetLocalizedString(Localize::DAILY_BONUS_NOTIFICATION_MESSAGE)),
                         ServerDataConfig::GetStreakCount()),
             Constants::IconIdentifier::APP_ICON_DAILY_BONUS}
        .SendAt(DateTime::Now().AddHours(24));
    return paid;
}

void DailyBonusDaysPopup::OnClickCollectButton() {
    if (!CanCollect()) return;
    AudioManager::Instance->OnButtonClick();
    Run(CloseDayPopup(Collect(false)));
}

void DailyBonusDaysPopup::OnClickReward2x() {
    AnalyticsSDK::LogActivityEvent(Events::AD_REQUESTED, {.kingdom = Extensions::GetCurrentScreenName(*DailyBonusPopup),
                                                          .phylum = AdManager::GetLastUsedRewardedAdUnit()});
    if (!CanCollect()) return;
    AudioManager::Instance->OnButtonClick();
    Run(AdManager::IsRewardedEnable() ? AddReward2x() : OnNoAds(OfferAgain));
}

Task<> DailyBonusDaysPopup::AddReward2x() {
    const Shared<Payment> paid = MakeShared<Payment>();
    const auto collectIfStillOpen = [self = Ref(*this)] {
        if (self && self->DailyBonusPopup->IsActiveInScene() && self->CanCollect())
            self->Run(self->CloseDayPopup(self->Collect(true)));
    };
    const RewardedAd::Offer offer{.Placement = Placement,
                                  .Tag = "AddReward2x",
                                  .OnEarned = [self = Ref(*this), paid] { *paid = self->Collect(true); },
                                  .OnEarnedLate = collectIfStillOpen};
    if (co_await RewardedAd::Watch(offer)) co_await CloseDayPopup(*paid);
}

Task<> DailyBonusDaysPopup::CloseDayPopup(Payment paid) {
    const InputLock quiet;
    AudioManager::Instance->Play_RightTickSignInTastPopUpClip();
    const Ref<SceneObject> tick = DayCollectIconimage[(GetOldStreakCount() + Week - 1) % Week];
    tick->SetActive(true);
    DailyRewards::Stamp(*tick);
    co_await Seconds(0.6);

    for (int position = 0; const Reward& reward : paid.Rewards()) {
        const Ref<DailyRewards> chip = Templates::Make("DailyBonus/Chip", Object())->Get<DailyRewards>();
        chip->Object().SetWorldPosition(tick->WorldPosition() + Vector3{position > 0 ? Random::Between(-75, 75) : 0, 0, 0});
        chip->SetIcon(RewardHelper::IconOf(reward.Name));
        chip->SetText((RewardHelper::IsRewardTypeCoin(reward.Name) ? "" : "<size=20>x</size>") + std::to_string(reward.Quantity));
        chip->CollectReward(0.3f * ++position);
    }
    paid.LandAll();
    co_await Seconds(0.05);

    co_await Hide();
    co_await Seconds(0.45);
}

// ---- Saving the streak ----

bool DailyBonusDaysPopup::IsReviveShown() { return Instance && Instance->RevivePopup->IsActiveInScene(); }

void DailyBonusDaysPopup::OpenRevivePopup(bool isNeedToPlaySound) {
    AnalyticsSDK::LogUIViewedEvent(*RevivePopup, {.analyticsClass = Words::AUTO,
                                                  .value = GetOldStreakCount(),
                                                  .value2 = DashboardAutoOpen::GetPopupScore(PopupName::DAILY_BONUS)});
    revivePopupInfoText->SetText(GetLocalizedString(Localize::REVIVE_POPUP_INFO_01) + "\n" +
                                 GetLocalizedString(Localize::REVIVE_POPUP_INFO_02));
    Show(RevivePopup, isNeedToPlaySound);
}

void DailyBonusDaysPopup::OnClickWatchVideoAndReviveStreak() {
    if (ProcessConfig::IsBusy()) return;
    AudioManager::Instance->OnButtonClick();
    Run(AdManager::IsRewardedEnable() ? ReviveStreak() : OnNoAds(OfferAgain));
}

void DailyBonusDaysPopup::OnAdNotAvailableAtRevivePopupWatchVideoButton() {
    Run(OnNoAds([self = Ref(*this)] { self->OpenRevivePopup(false); }));
}

// Its check shows the week in place of the offer.
Task<> DailyBonusDaysPopup::ReviveStreak() {
    const auto revive = [] {
        if (IsReviveShown()) DailyBonusSystem::Instance->OnReviveAdWatched();
    };
    const RewardedAd::Offer offer{.Placement = Placement, .Tag = "ReviveStreak", .OnEarned = revive, .OnEarnedLate = revive};
    co_await RewardedAd::Watch(offer);
}

void DailyBonusDaysPopup::OnReviveCancel() {
    AudioManager::Instance->OnButtonClick();
    DailyBonusSystem::Instance->OnReviveFailed();
    DailyBonusUI::LogDailyBonusStreakBreak(GetOldStreakCount());
}
