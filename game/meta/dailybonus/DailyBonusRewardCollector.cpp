#include "game/meta/dailybonus/DailyBonusRewardCollector.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Text.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/Animations.h"
#include "game/localization/LocalizationData.h"
#include "game/meta/dailybonus/DailyBonusRewardsUI.h"
#include "game/meta/dailybonus/DailyBonusSystem.h"
#include "game/meta/dailybonus/DailyBonusUI.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"

COMPONENT(DailyBonusRewardCollector, OnCollectButtonClick, OnOkButtonClick, TestGiftBoxAnimationForDay);
COMPONENT(DailyBonusNewPopupMapper);

static constexpr int Week = DailyBonusSystem::DaysInAWeek, Fortnight = 2 * Week, Cells = Fortnight + 1;
static constexpr float FirstWeekX = -100, SecondWeekX = FirstWeekX - 1000;
static constexpr int LastHeardCell = 8;  // what happens far out of sight makes no sound

// ---- Days ----

int DailyBonusRewardCollector::GetStartValue(int streak) {
    return streak <= Fortnight ? 1 : (streak - Cells) / Week * Week + Week + 1;
}

int DailyBonusRewardCollector::GetRopeConnectingIndex(int streakToCheck) {
    return streakToCheck - GetStartValue(streakToCheck) + 1;
}

// The last day of a table that is too short serves for those it lacks.
FirebaseData::DailyBonus DailyBonusRewardCollector::DayOf(int streak) {
    const auto& days = FirebaseConfig::Instance->FirebaseStaticData->DailyBonus;
    FirebaseData::DailyBonus day = *days[std::min(GetRopeConnectingIndex(streak), days.Count()) - 1];
    day.streak = streak;
    return day;
}

// ---- The track ----

void DailyBonusRewardCollector::SetPopupRefs(const SceneObject& popup) { popup_ = popup.Get<DailyBonusNewPopupMapper>(); }

void DailyBonusRewardCollector::SetupDailyBonus(bool isBonusCollected, int streak, bool didStreakBreak, int oldStreak) {
    // A broken streak is shown up to the day that was missed.
    currentStreak = didStreakBreak ? oldStreak + 1 : streak;
    ShowBestStreak();
    popup_->CollectButton->SetActive(false);
    popup_->OkButton->SetActive(isBonusCollected);
    popup_->ComebackTextObject->SetActive(isBonusCollected);
    popup_->Day1GiftEfx->SetActive(currentStreak == 1 && !isBonusCollected && !isBreakAnimRunning);

    const bool weekBegins = currentStreak > Week && currentStreak % Week == 1 && !isBonusCollected;
    Stop(popup_->ScrollRect);
    popup_->ScrollRect->SetPosition({currentStreak > Week && !weekBegins ? SecondWeekX : FirstWeekX, 0, 0});
    if (weekBegins) ShowDailyBonusScrollAnimation(SecondWeekX);
    ShowDays(isBonusCollected, didStreakBreak, oldStreak);

    // The shows end with the popup.
    if (didStreakBreak) {
        const int collected = GetRopeConnectingIndex(currentStreak) - 1;
        DailyBonusUI::LogDailyBonusStreakBreak(collected);
        popup_->Run(collected == 1 ? ShowNewDailyBonusStartAnimation(false) : ShowRopeBreakingAnim(collected));
    } else if (!isBonusCollected && streak > 1) {
        popup_->Run(ShowRopeConnectingAnim(streak));
    } else if (!isBonusCollected) {
        popup_->CollectButton->SetActive(!isBreakAnimRunning);
    }
    ShowRopeConnected(streak, isBonusCollected);
}

void DailyBonusRewardCollector::ShowBestStreak() {
    const int best = ServerDataConfig::GetBestStreak();
    const Localize unit = best < 2 ? Localize::DAILY_BONUS_DAY : Localize::VIP_POPUP_DAYS;
    popup_->BestStreakText->SetText(fmt::format("{} {}", std::max(best, 1), LocalizationData::GetLocalizedString(unit)));
    popup_->BestStreak->SetActive(best > 0);
}

void DailyBonusRewardCollector::ShowDays(bool isBonusCollected, bool didStreakBreak, int oldStreak) {
    const bool arePastDaysShown = !didStreakBreak || oldStreak != 1;  // a single day is no streak worth mourning
    for (int place = 0; place < Cells; place++) {
        const int day = GetStartValue(currentStreak) + place;
        const bool isCollected = day == currentStreak ? isBonusCollected : day < currentStreak && arePastDaysShown;
        Cell(place)->Initialize(DayOf(day), isCollected, day == currentStreak && !didStreakBreak);
    }
}

void DailyBonusRewardCollector::ShowRopeConnected(int streak, bool isCollected) {
    for (int place = 0; place <= GetRopeConnectingIndex(streak) + isCollected - 3; place++) Cell(place)->ShowRopeConnected();
}

void DailyBonusRewardCollector::ShowDailyBonusScrollAnimation(float x) { MoveTo(popup_->ScrollRect, {x, Keep}, 1.2); }

// ---- A streak that holds ----

Task<> DailyBonusRewardCollector::ShowRopeConnectingAnim(int streak) {
    co_await Seconds(1);
    AudioManager::Instance->PlayProgressFill();
    co_await Cell(GetRopeConnectingIndex(streak) - 2)->RopeConnectingAnim();
    popup_->CollectButton->SetActive(true);
}

// ---- A streak that broke after so many days on the track ----

Task<> DailyBonusRewardCollector::ShowRopeBreakingAnim(int streak) {
    const Hold breaking(isBreakAnimRunning);
    AudioManager& audio = *AudioManager::Instance;
    ShowRopeConnected(streak, true);
    co_await Seconds(0.6);

    Cell(streak)->GiftJumpWithCrossAnimation();
    audio.Play_CardNonMatchClip();
    co_await Seconds(0.3);

    for (int place = streak - 2; place >= 0; place--) Cell(place)->BonusBreakRopeAnimation();
    audio.Play_ScissorClip();
    co_await Seconds(0.9);

    const bool fallsSilent = streak < LastHeardCell;
    for (int place = streak + 1; place < Cells; place++) {
        Cell(place)->GiftJumpAnimation();
        if (!fallsSilent || place <= LastHeardCell) audio.PlayPopSound();
        co_await Seconds(0.1);
    }
    co_await Seconds(1);

    for (int place = streak - 1; place >= 0; place--) {
        Cell(place)->GiftJumpAnimation();
        Cell(place)->RewardDisappearAnimation();
    }
    co_await Seconds(1);

    if (streak >= Week) ShowDailyBonusScrollAnimation(FirstWeekX);
    popup_->OverlayAnimator->Play(Constants::ANIMATIONS::OVERLAY_FADE_OUT);
    co_await Seconds(1.5);
    co_await ShowNewDailyBonusStartAnimation(true);
}

Task<> DailyBonusRewardCollector::ShowNewDailyBonusStartAnimation(bool shouldShowDropAnimation) {
    DailyBonusSystem::Instance->didStreakBreak = false;
    SetupDailyBonus(false, 1, false, 0);
    if (shouldShowDropAnimation) co_await ShowGiftsDroppingAnim();
    popup_->CollectButton->SetActive(true);
    popup_->Day1GiftEfx->SetActive(true);
}

Task<> DailyBonusRewardCollector::ShowGiftsDroppingAnim() {
    for (int place = 0; place < Cells; place++) {
        Cell(place)->GiftDropAnimation();
        if (place <= LastHeardCell) AudioManager::Instance->PlayDooberPoppingSound();
        co_await Seconds(0.1);
    }
}

void DailyBonusRewardCollector::OnOkButtonClick() {
    if (ProcessConfig::IsBusy()) return;
    AudioManager::Instance->OnButtonClick();
    AudioManager::Instance->OnPopupCloseSound(0.1f);
    Extends::ClosePopup(popup_, [] { DailyBonusUI::Instance->DestroyDailyBonusNewPopup(); });
}
