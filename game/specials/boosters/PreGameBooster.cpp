#include <fmt/format.h>

#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/attempt/GameOverUI.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/Extensions.h"
#include "game/localization/LocalizationData.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/PowersData.h"
#include "game/screens/InputLock.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/boosters/ZovoraziBoosters.h"

// One booster in the row before a level: locked, to be bought, owned, chosen, or free for a while. It keeps nothing itself, so
// all rows show the same.
class PreGameBooster : public Component {
public:
    Setting<Boosters> Kind{"Boosters"};
    Ref<SceneObject> Locked = InScene("Locked"), Unlocked = InScene("Unlocked");
    Ref<Text> UnlockLevelText = InScene("UnlockLevelText");
    Ref<SceneObject> Background = InScene("Background");
    Ref<SceneObject> NonUI = InScene("NonUI"), SelectedUI = InScene("SelectedUI"), BuyUI = InScene("BuyUI");
    Ref<Text> BoosterCounts = InScene("BoosterCounts");
    Ref<SceneObject> InfiniteIcon = InScene("InfiniteIcon"), TimeUI = InScene("TimeUI");
    Ref<Text> BoosterUnlimitedTimeText = InScene("BoosterUnlimitedTimeText");
    Ref<SceneObject> Tip = InScene("Tip");
    Ref<Text> TipText = InScene("Tip/Text");
    Ref<FadeGroup> TutorialUI = Maybe("TutorialUI");

    void OnSelect();
    void OnLockedTap();

private:
    void OnCreate() override { ZovoraziBoosters::Changed.Add(this, &PreGameBooster::Show); }
    void OnEnable() override { Show(); }
    void OnLateFrame() override { PointTip(); }

    void Show();
    void PointTip();
    void ShowHelp(const ZovoraziBoosters& boosters);
    Task<> FadeInTutorial();
};
COMPONENT(PreGameBooster, OnSelect, OnLockedTap);

using LocalizationData::GetLocalizedString;

void PreGameBooster::Show() {
    if (!IsOn() || !ZovoraziBoosters::Instance) return;
    const Booster& booster = Booster::Of(Kind);
    Locked->SetActive(!booster.IsUnlocked());
    Unlocked->SetActive(booster.IsUnlocked());
    UnlockLevelText->SetText(fmt::format("{}\n{}", GetLocalizedString(Localize::LEVEL_TEXT), booster.UnlockLevel()));

    const bool isFree = booster.Period.IsOn();
    BuyUI->SetActive(!booster.IsUsable());
    NonUI->SetActive(!isFree && booster.IsUsable() && !booster.IsSelected());
    SelectedUI->SetActive(!isFree && booster.IsSelected());
    BoosterCounts->SetText(std::to_string(booster.Stock()->Counts));
    InfiniteIcon->SetActive(isFree);
    TimeUI->SetActive(isFree);
    if (isFree)
        BoosterUnlimitedTimeText->SetText(Extensions::FormatTimeSpan(TimeSpan::FromSeconds(booster.Period.SecondsLeft())));
    ShowHelp(*ZovoraziBoosters::Instance);
}

static Localize GetBoosterSuggestionTipText() {
    switch (LevelDifficultyIndicator::GetLevelDifficulty(ServerDataConfig::CurrentLevelIndex())) {
        case LevelDifficulty::HARD: return Localize::BOOSTER_TIP_H;
        case LevelDifficulty::SUPER_HARD: return Localize::BOOSTER_TIP_SH;
        default: return Localize::BOOSTER_TIP_N;
    }
}

void PreGameBooster::ShowHelp(const ZovoraziBoosters& boosters) {
    Tip->SetActive(boosters.IsSuggested(Kind));
    if (Tip->IsActive()) TipText->SetText(GetLocalizedString(GetBoosterSuggestionTipText()));

    const bool isTaught = TutorialUI && boosters.IsCrumpledTutorialShown();
    if (!TutorialUI || TutorialUI->Object().IsActive() == isTaught) return;
    TutorialUI->Object().SetActive(isTaught);
    Get<Canvas>()->SetLifts(isTaught);  // above what the tutorial dims
    if (isTaught) ZovoraziBoosters::Instance->Run(FadeInTutorial());
}

// It lies over the middle of the row, where the order of unlocking gives each booster its place.
void PreGameBooster::PointTip() {
    if (!Tip->IsActive()) return;
    const float place = Object().LocalPosition().x;
    Tip->SetPosition({-place, Tip->Position().y, 0});
    Tip->Find("Tail")->SetPosition({place, 0, 0});
}

Task<> PreGameBooster::FadeInTutorial() {
    FadeTo(TutorialUI, 1, 0.5).From(0);
    co_await InputLock::For(0.5);
}

void PreGameBooster::OnSelect() {
    if (ProcessConfig::IsBusy() || IsMoving(Background)) return;
    PunchScale(Background, {-0.1f, -0.1f, 0}, 0.25, 2, 1, Ease::Linear).RealTime().Then([this] { Background->SetScale(1); });
    ZovoraziBoosters::Instance->OnBoosterSelect(Kind, true);
}

void PreGameBooster::OnLockedTap() {
    if (AudioManager::Instance) AudioManager::Instance->Play_AreaLockButtonClip();
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    if (GameOverUI::Instance) GameOverUI::Instance->CloseTooltip();
}
