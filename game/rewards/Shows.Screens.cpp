#include <algorithm>

#include "engine/content/Templates.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/constants/Animations.h"
#include "game/localization/LocalizationData.h"
#include "game/rewards/ChestArc.h"
#include "game/rewards/RewardCell.h"
#include "game/rewards/RewardController.h"
#include "game/rewards/RewardKind.h"
#include "game/rewards/Shows.h"
#include "game/rewards/TapPrompt.h"

using LocalizationData::GetLocalizedString;

// A chest that jumps in and opens into an arc of rewards.
class TreasureBoxScreen : public Component {
public:
    static inline Ref<TreasureBoxScreen> Instance;

    Task<> Present(Payment paid, ChestShow show);
    Ref<TapPrompt> Prompt = InScene("Prompt");

private:
    Task<> JumpIn(ChestShow show);
    void LayOut(List<Reward> rewards);
    Task<> OpenTreasureBox(bool isHeard);
    Task<> Collect(Payment paid);

    Setting<Vector2> OverPopup{"OverPopup"};  // where the chest stands then
    Ref<FadeGroup> Panel = InScene("Panel"), Overlay = InScene("Overlay");
    Ref<SceneObject> ContentArea = InScene("ContentArea");
    Ref<Animator> TreasureBox = InScene("TreasureBox");
    Ref<Image> Closed = InScene("TreasureBox/Closed"), Open = InScene("TreasureBox/Open");
    Ref<Text> Title = InScene("Title");
    Ref<Arc> RadialLayout = InScene("RadialLayout");
    ChestArc::Cells RewardClone;
};
COMPONENT(TreasureBoxScreen);

Task<> TreasureBoxScreen::Present(Payment paid, ChestShow show) {
    const RewardShowTime time;
    Instance = this;
    co_await JumpIn(show);
    if (show.OpensByItself) {
        co_await RealSeconds(0.25);
        if (!show.IsOverPopup) AudioManager::Instance->OnButtonClick();
    } else {
        co_await Prompt->Ask(GetLocalizedString(Localize::TAP_TO_OPEN));
    }
    LayOut(paid.Rewards());
    co_await OpenTreasureBox(!show.OpensByItself);
    co_await Prompt->Ask(GetLocalizedString(Localize::TAP_TO_COLLECT));
    co_await Collect(paid);
}

Task<> TreasureBoxScreen::JumpIn(ChestShow show) {
    Title->SetText(show.Title);
    if (RewardHelper::IsRewardTypeChest(show.Chest)) {
        Closed->SetSprite(RewardHelper::IconOf(show.Chest));
        Open->SetSprite(Closed->Sprite() + "_open");
    }
    if (show.IsOverPopup) {
        Overlay->Object().SetActive(false);
        ContentArea->SetPosition(Vector3(OverPopup.Get()));
    } else {
        AudioManager::Instance->Play_TreasureBoxClip();
    }
    if (show.OpensByItself) RewardController::SetEvent([] { AudioManager::Instance->Play_TreasureBoxOpenClip(); }, 1.2f);
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    FadeTo(Overlay, 1, 0.2).From(0.0f);

    SceneObject& box = TreasureBox->Object();
    const Vector3 rest = box.LocalPosition();
    box.SetLocalPosition(rest - Vector3{0, 260, 0});
    Jump(box, InParent(rest), 300, 1, 0.5);
    co_await ScaleTo(box, 1.5f, 0.5).From(0.5f);
}

void TreasureBoxScreen::LayOut(List<Reward> rewards) {
    std::ranges::stable_sort(rewards, {}, [](const Reward& reward) { return RewardKind::Of(reward.Name).Index; });
    RewardClone = ChestArc::Fill(*RadialLayout, rewards);
    ChestArc::Spread(*RadialLayout);
}

Task<> TreasureBoxScreen::OpenTreasureBox(bool isHeard) {
    TreasureBox->Play(Constants::ANIMATIONS::CHEST_OPEN);
    co_await Seconds(0.35);
    if (isHeard) AudioManager::Instance->Play_TreasureBoxOpenClip();
    ChestArc::JumpOut(RewardClone, TreasureBox->Object().WorldPosition());
    co_await Seconds(0.3);
}

Task<> TreasureBoxScreen::Collect(Payment paid) {
    ChestArc::ShrinkCoins(RewardClone);
    co_await Seconds(0.125);
    FadeTo(Panel, 0, 0.2);
    FadeTo(Overlay, 0, 0.2);
    co_await ChestArc::SendOff(paid, RewardClone);
}

// Rewards side by side under a title.
class RewardsScreen : public Component {
public:
    Task<> Present(Payment paid, std::string title, std::string text);

private:
    Ref<FadeGroup> Panel = InScene("Panel");
    Ref<Text> RewardHeaderText = InScene("RewardHeaderText"), Info = InScene("Info");
    Ref<Grid> Cells = InScene("Cells");
    Ref<TapPrompt> Prompt = InScene("Prompt");
    Setting<int> MostInARow{"MostInARow", 6};
};
COMPONENT(RewardsScreen);

Task<> RewardsScreen::Present(Payment paid, std::string title, std::string text) {
    const RewardShowTime time;
    RewardHeaderText->SetText(std::move(title));
    Info->SetText(std::move(text));
    AudioManager::Instance->PlayRewardScreenOpenSound();
    FadeTo(Panel, 1, 0.2).From(0.0f);

    const int count = paid.Rewards().Count(), rows = std::max(1, (count + MostInARow - 1) / MostInARow);
    Cells->SetColumns(std::max(1, (count + rows - 1) / rows));
    Cells->Object().SetScale(count == 1 ? 1.5f : std::min(1.0f, 2.0f / rows));
    float delay = 0.15f;
    for (const Reward& reward : paid.Rewards()) {
        ScaleTo(RewardCell::Make(reward, Cells, RewardCell::Label::OneUnit, 200), 1, 0.3, Ease::OutBack).From(0.0f).After(delay);
        delay += 0.08f;
    }
    co_await Seconds(delay + 0.3f);

    co_await Prompt->Ask(GetLocalizedString(Localize::TAP_TO_COLLECT));
    FadeTo(Panel, 0, 0.2);
    co_await AnimateRewardsToHUD(paid, Cells);
}

// The screen is gone afterwards, also when it failed.
static Task<> ShowAndRemove(Ref<SceneObject> screen, Task<> show) {
    try {
        co_await std::move(show);
    } catch (...) {
        AnalyticsSDK::LogException("RewardController.ShowRewards");
    }
    SceneObject::Destroy(screen);
}

Running ShowChest(Payment paid, ChestShow show) {
    const Ref<SceneObject> screen = Templates::Make("Rewards/TreasureBox");
    return RewardController::OfScene()->Run(ShowAndRemove(screen, screen->Get<TreasureBoxScreen>()->Present(paid, show)));
}

void RewardController::TapToContinue() {
    if (TreasureBoxScreen::Instance) TreasureBoxScreen::Instance->Prompt->Answer();
}

Running ShowRewards(Payment paid, std::string title, std::string text) {
    const Ref<SceneObject> screen = Templates::Make("Rewards/Several");
    return RewardController::OfScene()->Run(ShowAndRemove(screen, screen->Get<RewardsScreen>()->Present(paid, title, text)));
}
