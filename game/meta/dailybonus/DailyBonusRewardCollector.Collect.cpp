#include "game/meta/dailybonus/DailyBonusRewardCollector.h"

#include <algorithm>

#include "engine/data/Log.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/device/NotificationPermissionManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/hud/WorldUnit.h"
#include "game/meta/dailybonus/DailyBonusRewardsUI.h"
#include "game/meta/dailybonus/DailyBonusSystem.h"
#include "game/meta/dailybonus/DailyBonusUI.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/DailyBonus.h"
#include "game/rewards/RewardCell.h"
#include "game/rewards/RewardKind.h"
#include "game/rewards/Shows.h"
#include "game/screens/Closing.h"
#include "game/screens/InputLock.h"
#include "game/screens/Popups.h"
#include "game/widgets/BezierAnimator.h"

using FirebaseData::DailyBonus;
using RewardHelper::IsRewardTypeCoin;

void DailyBonusRewardCollector::OnCollectButtonClick() {
    if (isDailyBonusCollectButtonClicked) return;
    const int streak = DailyBonusSystem::Instance->streak;
    Run(Collect(DayOf(streak), Cell(GetRopeConnectingIndex(streak) - 1)));
}

void DailyBonusRewardCollector::TestGiftBoxAnimationForDay(int day) try {
    if (day < 1 || day > 14)
        return Log::Error("[TestGiftBoxAnimationForDay] Invalid day: {0}. Day must be between 1 and 14.", day);
    if (isDailyBonusCollectButtonClicked)
        return Log::Warn("[TestGiftBoxAnimationForDay] Animation already in progress. Skipping day {0}.", day);
    if (!popup_)
        return Log::Error("[TestGiftBoxAnimationForDay] week1 doesn't have enough children for day {0} (index {1}).", day,
                          day - 1);
    Run(Collect(DayOf(day), Cell(day - 1)));
} catch (const MissingReference&) {
    Log::Error("[TestGiftBoxAnimationForDay] Invalid Firebase data for day {0}. Cannot proceed.", day);
}

Task<> DailyBonusRewardCollector::Collect(DailyBonus dailyBonus, Ref<DailyBonusRewardsUI> cell) {
    const Hold collecting(isDailyBonusCollectButtonClicked);
    const bool isChest = DailyBonusRewardsUI::IsChestDay(dailyBonus);
    InputLock quiet;
    AudioManager::Instance->OnButtonClick();
    try {
        const Payment paid = AddRewardsToUserAccount(dailyBonus);
        DailyBonusUI::Instance->StartTimer();
        DailyBonusUI::Instance->ShowNotification(false);
        co_await GiftBoxAnimation(cell->GetGiftBoxes(dailyBonus), isChest);
        co_await (isChest ? AddRewardsFromChest(paid) : ShowDailyBonusReward(paid, dailyBonus));
    } catch (...) {
        AnalyticsSDK::LogException("DailyBonusRewardCollector.ShowDailyBonusReward");
        if (popup_ && popup_->Object().IsActive()) Extends::ClosePopup(popup_);
    }
    if (rewardScreen->IsActive()) co_await Extends::ClosePopup(rewardScreen);

    // The first gift is the moment to offer a reminder of the next, once its last coins have been counted.
    const bool offersReminder = dailyBonus.streak == 1 && dailyBonus.rewards.Count() == 1;
    if (offersReminder) co_await Seconds(0.5);
    quiet.End();
    if (offersReminder) co_await NotificationPermissionManager::Instance->ShowPopup();
}

// ---- Paying ----

Payment DailyBonusRewardCollector::AddRewardsToUserAccount(const DailyBonus& dailyBonus) {
    List<Reward> rewards;
    List<ServerDataConfig::DailyBonusStreakRewardItem> history;
    for (const FirebaseData::DailyBonusReward& reward : dailyBonus.rewards) {
        rewards.Add({reward.rewardName, reward.IsTimedReward() ? reward.rewardTime : reward.GetRewardCount()});
        history.Add({reward.rewardName, reward.GetDisplayCount()});
    }
    int coinsBefore = ServerDataConfig::TotalCoins();
    const Payment paid = Pay(rewards, [&] {
        ServerDataConfig::AddStreakReward(currentStreak, history);
        DailyBonusSystem::Instance->UpdateRecord();
    });

    for (const auto& [name, quantity] : paid.Rewards()) {
        if (IsRewardTypeCoin(name))
            DailyBonusUI::LogCollectDailyBonusCollectEconomy(dailyBonus.streak, Constants::AnalyticsConstants::Rewards::COINS,
                                                             quantity, quantity,
                                                             std::exchange(coinsBefore, coinsBefore + quantity));
        else
            DailyBonusUI::LogCollectDailyBonusCollectEconomy(dailyBonus.streak, name, quantity, 0,
                                                             RewardKind::Of(name).Balance());
    }
    return paid;
}

// ---- The gifts fly out of the track ----

// It ducks, and springs along a high curve.
static Task<> Animate(Ref<SceneObject> gift, Vector3 endPosition, Vector3 endScale, float begin, float delay) {
    constexpr float seconds = 0.65f;
    constexpr Vector3 up{0, 18 * WorldUnit, 0};
    co_await Seconds(begin);
    const Vector3 start = gift->WorldPosition();
    ScaleTo(gift, {1.15f, 0.5f, 1}, 0.06, Ease::InOutQuad);
    ScaleTo(gift, 1.5f, 0.06, Ease::InOutQuad).After(delay + 0.06);
    co_await Seconds(delay + 0.12);

    AudioManager::Instance->Play_TreasureBoxClip();
    ScaleTo(gift, endScale, seconds);
    co_await BezierAnimator::Animate({start, start + up, endPosition + up, endPosition}, gift, InterpolationType::Linear, seconds,
                                     0, nullptr, nullptr, {1, 1, 1}, true);
}

Task<> DailyBonusRewardCollector::GiftBoxAnimation(List<Ref<SceneObject>> gifts, bool isChest) {
    const int count = gifts.Count();
    const Ref<SceneObject> row = Slots[0]->Object().Parent();
    Closing::Pop(popup_);
    Extends::OpenPopup(rewardScreen);
    rewardScreenHeader->SetActive(false);
    rewardScreenFooter->SetActive(false);
    ChestRewardObject->Object().SetActive(false);
    for (int i = 0; i < Slots.Count(); i++) Slots[i]->Object().SetActive(!isChest && i < count);
    row->Get<Layout>()->Arrange();

    // Copies fly, so that the track stays whole. All take off together.
    std::vector<Task<>> flights;
    for (int i = 0; i < count; i++) {
        const Ref<SceneObject> flying = SceneObject::Clone(*gifts[i], FlyingGifts);
        const Ref<SceneObject> place = isChest ? Ref<SceneObject>(ChestRewardObject) : Slots[i]->Object().Find("Gift");
        flying->SetWorldPosition(gifts[i]->WorldPosition());
        flying->SetFirst();
        gifts[i]->SetActive(false);
        if (!isChest) place->Get<Image>()->SetSprite(flying->Get<Image>()->Sprite());
        const float scale = place->Size().x / flying->Size().x;
        const Running flight = Run(Animate(flying, place->WorldPosition(), {scale, scale, 1}, 0.1f * i, 0.1f * (count - i)));
        flights.push_back(AsTask(flight));
    }
    co_await Seconds(0.1 * (count - 1) + 0.06);
    popup_->Object().SetActive(false);
    rewardScreenHeader->SetActive(!isChest);
    rewardScreenFooter->SetActive(!isChest);

    co_await All(std::move(flights));
    while (FlyingGifts->ChildCount() > 0) SceneObject::Destroy(FlyingGifts->Child(0));
}

// The rewards fly over the home screen.
void DailyBonusRewardCollector::ClearTheView() {
    rewardScreenHeader->SetActive(false);
    rewardScreenFooter->SetActive(false);
    Extends::GetOverlays()->Object().SetActive(false);
}

// ---- Gifts open ----

Task<> DailyBonusRewardCollector::ShowDailyBonusReward(Payment paid, DailyBonus dailyBonus) {
    const int count = std::min(dailyBonus.rewards.Count(), Slots.Count());
    const auto cellOf = [this](int slot) { return Slots[slot]->Object().GetBelow<RewardCell>(); };
    for (int i = 0; i < count; i++) {
        cellOf(i)->Initialize(dailyBonus.rewards[i].rewardName, dailyBonus.rewards[i].GetDisplayCount());
        Slots[i]->Play("Opens");
    }
    co_await Seconds(0.35);
    AudioManager::Instance->Play_RewardClip();
    co_await Seconds(0.95);

    ClearTheView();
    for (int i = 0; i < count; i++) {
        const std::string name = dailyBonus.rewards[i].rewardName;
        Slots[i]->Play("Leaves");
        co_await AnimateRewardToHUD(paid, cellOf(i), name);
        if (count > 1 || !IsRewardTypeCoin(name)) co_await Seconds(0.25);
    }
}

// ---- A chest opens ----

Task<> DailyBonusRewardCollector::AddRewardsFromChest(Payment paid) {
    List<Reward> rewards = paid.Rewards();
    std::ranges::stable_sort(rewards, {}, [](const Reward& reward) { return RewardKind::Of(reward.Name).Index; });
    const float count = static_cast<float>(rewards.Count());
    ChestRewardObject->Object().SetActive(true);
    ChestRewardObject->Play(Constants::ANIMATIONS::CHEST_OPEN);
    co_await Seconds(0.35);

    HapticManager::TriggerHaptic(HapticManager::HapticType::Medium);
    RewardCell::Fill(RadialLayout, rewards, RewardHelper::Label::Chest);
    RadialLayout->SetAngles(0, 25 * count, count < 2 ? 90 : 90 - 12.3f * count);
    RadialLayout->Arrange();
    const auto cells = RadialLayout->Object().GetAllBelow<RewardCell>();
    for (const Ref<RewardCell>& cell : cells) {
        cell->Rewards->SetWorldPosition(ChestRewardObject->Object().WorldPosition());
        MoveTo(cell->Rewards, {0, 0}, 0.5, Ease::OutBack);
        ScaleTo(cell->Rewards, 1.25f, 0.5).From(0);
    }
    co_await Seconds(1.35);

    // The coins first, then all else.
    ClearTheView();
    ChestRewardObject->Object().SetActive(false);
    for (const Ref<RewardCell>& cell : cells)
        if (IsRewardTypeCoin(cell->RewardName)) co_await AnimateCoinsToHUDForRewards(paid, cell);
    co_await Seconds(0.1);
    std::vector<Task<>> flights;
    for (size_t place = 0; place < cells.size(); place++)
        if (const Ref<RewardCell> cell = cells[place]; !IsRewardTypeCoin(cell->RewardName))
            flights.push_back(AsTask(AnimateInventoryRewardsToHUD(paid, cell, cell->RewardName, 0.25f * place)));
    co_await All(std::move(flights));
    RewardCell::Fill(RadialLayout, {});
}
