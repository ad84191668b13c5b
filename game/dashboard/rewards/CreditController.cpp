#include "game/dashboard/rewards/CreditController.h"

#include <fmt/format.h>

#include "engine/content/Strings.h"
#include "engine/data/Preferences.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardTutorial.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Money.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Rewards.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/WalletMysteryRewardData.h"
#include "game/rewards/RewardController.h"
#include "game/rewards/TapPrompt.h"
#include "game/screens/InputLock.h"
#include "game/screens/ProcessConfig.h"
#include "game/tutorial/FTUERules.h"

COMPONENT(CreditController, OnClaim);

using namespace ServerDataConfig;
using Constants::Rewards::COINS;
using LocalizationData::GetLocalizedString;
namespace Words = Constants::AnalyticsConstants;

static constexpr float Slide = 50, SlideSeconds = 0.5f;

static bool& IsCreditActivated() { return Player().IsCreditActivated; }
static std::string Level() { return std::to_string(CurrentLevelIndex()); }
static float ScoreOf(PopupName popup) { return float(DashboardAutoOpen::GetPopupScore(popup)); }

void CreditController::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
}

bool CreditController::IsCreditEnable() { return (Instance && Instance->IsCreditAvailable) || IsCreditActivated(); }

void CreditController::MakeFirstCreditsDue() {
    if (!std::exchange(IsCreditAvailable, true)) IsCreditActivated() = true;
}

// ---- The three forms ----

static std::string WhatCreditsAreFor() {
    if (ExperimentHelper::IsNoBuyInEconomyAssigned()) return Strings::Find("popup/popup_credits_without_fee_text");
    return fmt::format("{} <color=yellow>{} </color><sprite index=1> {}  <color=yellow>{}</color> <sprite index=0>",
                       GetLocalizedString(Localize::POPUP_CREDITS_INFO_01), GetLocalizedString(Localize::POPUP_CREDITS_INFO_02),
                       GetLocalizedString(Localize::POPUP_CREDITS_INFO_03), GetLocalizedString(Localize::POPUP_CREDITS_INFO_04));
}

static void LogCoinsGranted(const char* kingdom, int coins) {
    AnalyticsSDK::LogEconomyEvent(
        Constants::AnalyticsEvents::REWARD_GRANTED, COINS, Words::Economy::EARN,
        AnalyticsSDK::BeforeAttempt({.kingdom = kingdom, .value = coins, .value2 = float(coins), .totalValue = TotalCoins()}));
}

void CreditController::OnCreditShow(int Score) {
    AnalyticsSDK::LogUIViewedEvent(Credits->Object(), {.phylum = Words::Ftue::CREDITS,
                                                       .analyticsClass = Words::AUTO,
                                                       .order = Words::Ftue::INTRODUCING_CREDITS,
                                                       .value2 = ScoreOf(PopupName::INITIAL_CREDIT_FTUE)});
    AudioManager::Instance->OnPopupOpenSound(0);
    const Payment paid = Pay({{COINS, Score}}, [] { IsCreditActivated() = false; });
    LogCoinsGranted(Words::Ftue::CREDITS, Score);
    Run(Present(GetLocalizedString(Localize::POPUP_CREDIT_HEADER), WhatCreditsAreFor(), paid, true));
}

void CreditController::OnCheckPointPass(int Score) {
    AnalyticsSDK::LogUIViewedEvent(CreditHeaderText->Object(),
                                   AnalyticsSDK::BeforeAttempt({.phylum = Words::Ftue::LEVEL_CHECKPOINT,
                                                                .analyticsClass = Words::AUTO,
                                                                .value2 = ScoreOf(PopupName::LEVEL_10_CHECKPOINT)}));
    const Payment paid = Pay({{COINS, Score}}, [] {
        IsCreditActivated() = false;
        Data()->CurrentData->CheckPointClearIndex++;
        OneSave::Afterwards([] { Preferences::SetInt("IsCheckPointBonusCollected" + Level(), 1); });
    });
    LogCoinsGranted(Words::Ftue::LEVEL_CHECKPOINT, Score);
    Run(Present(GetLocalizedString(Localize::POPUP_CREDIT_CONGRATS_HEADER),
                fmt::format("<size=30>{}\n{}</size>", GetLocalizedString(Localize::POPUP_CREDIT_TITLE_INFO_01),
                            GetLocalizedString(Localize::POPUP_CREDIT_TITLE_INFO_02)),
                paid, false));
}

static void LogWalletMysteryRewardViewedEvent(int rewardGiven, float popupScore) {
    namespace Events = Constants::AnalyticsEvents;
    AnalyticsSDK::LogActivityEvent(Events::UI_VIEWED,
                                   AnalyticsSDK::BeforeAttempt({.kingdom = Words::Home::GAME_REWARD,
                                                                .phylum = Words::Home::LOW_WALLET_REWARD,
                                                                .analyticsClass = Words::AUTO,
                                                                .value = rewardGiven,
                                                                .value2 = popupScore,
                                                                .value3 = std::to_string(TotalCoins() - rewardGiven)}));
    LogCoinsGranted(Words::Home::LOW_WALLET_REWARD, rewardGiven);
}

void CreditController::ShowWalletMysteryReward(int Score) {
    Run(Present("Mystery Gift!", "", Pay({{COINS, Score}}), false));
    LogWalletMysteryRewardViewedEvent(Score, ScoreOf(PopupName::WALLET_MYSTERY_REWARD));
}

// ---- Opening and closing ----

Task<> CreditController::Present(std::string header, std::string info, Payment paid, bool isFirst) {
    const bool isExplained = isFirst && FTUERules::ShouldShowCreditFTUE(CurrentLevelIndex()) && DashboardTutorial::Instance;
    {
        const RewardShowTime time;
        Open(header, info, paid.Coins());
        {
            const TapWanted asking;
            co_await Until([this] { return isClaimed_; });
        }
        Close();
        co_await RewardController::CreditCoinAnimation(paid, CreditIcon);
        if (isExplained || !isFirst) co_await Seconds(isExplained ? 0.6 + 0.75 : 2);
    }
    if (isExplained) DashboardTutorial::Instance->OnShowCreditTutorial();
}

void CreditController::Open(const std::string& header, const std::string& info, int coins) {
    ProcessConfig::Instance->IsPopupProcessing = true;
    isClaimed_ = false;
    CreditHeaderText->SetText(header);
    CreditInfoText->SetText(info);
    CreditInfoText->Object().SetActive(!info.empty());
    CreditScore->SetText("<sprite index=0>" + Money::ToMoney(coins, MoneyFormatSeperator::Comma));
    StopAllBelow(Credits->Object());
    Shine->SetActive(true);
    Credits->Object().SetActive(true);
    MoveTo(Panel, {0, 0}, SlideSeconds).From(Vector3{0, -Slide, 0});
    FadeTo(Credits, 1, SlideSeconds).From(0.0f);
}

bool CreditController::IsShown() const { return Credits->Object().IsActive(); }

void CreditController::OnClaim() {
    IsCreditAvailable = false;
    isClaimed_ = true;
}

void CreditController::Close() {
    ProcessConfig::Instance->IsPopupProcessing = false;
    AudioManager::Instance->OnButtonClick();
    Shine->SetActive(false);
    StopAllBelow(Credits->Object());
    MoveTo(Panel, {0, Slide}, SlideSeconds);
    FadeTo(Credits, 0, SlideSeconds).Then([this] { Credits->Object().SetActive(false); });
}

// ---- When they are due ----

static bool AreFirstCreditsDue() {
    return CreditController::IsCreditEnable() && FTUERules::ShouldShowCreditFTUE(CurrentLevelIndex()) &&
           FirebaseData::GetInitialCreditRewardCoins() > 0;
}
ENLIST(PopupCatalogue, {PopupName::INITIAL_CREDIT_FTUE, AreFirstCreditsDue, [] {
                            if (!AreFirstCreditsDue()) return;
                            CreditController::Instance->OnCreditShow(FirebaseData::GetInitialCreditRewardCoins());
                        }});

static bool IsCheckPointDue() {
    return FTUERules::CheckPointCredits(CurrentLevelIndex()) && FirebaseData::GetCheckPointRewardCoins() > 0;
}
ENLIST(PopupCatalogue, {PopupName::LEVEL_10_CHECKPOINT, IsCheckPointDue, [] {
                            if (!IsCheckPointDue()) return;
                            CreditController::Instance->OnCheckPointPass(FirebaseData::GetCheckPointRewardCoins());
                        }});

static bool IsMysteryGiftDue() {
    if (ExperimentHelper::IsNoBuyInEconomyAssigned() || !DashboardAutoOpen::IsAfterLevelOrLaunch()) return false;
    const auto gift = FirebaseData::GetWalletMysteryRewardData();
    if (!gift || gift->UptoLevel < CurrentLevelIndex()) return false;
    if (gift->IgnoreLevels && gift->IgnoreLevels->Contains(LastLevelWonIndex()) && CurrentLevelAttempts() == 0) return false;
    return TotalCoins() + Preferences::GetInt(Constants::PlayerPrefsKeys::LEVEL_REWARD_COINS) <= gift->WalletThreshold;
}
ENLIST(PopupCatalogue, {PopupName::WALLET_MYSTERY_REWARD, IsMysteryGiftDue, [] {
                            const auto gift = FirebaseData::GetWalletMysteryRewardData();
                            CreditController::Instance->ShowWalletMysteryReward(
                                gift->GetMysteryGiftRewardCoins(CurrentLevelIndex(), gift->OptimisationMultiple));
                        }});
