#include "game/events/jigsaw/JigsawIcon.h"

#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Layers.h"
#include "game/rewards/DooberIcon.h"
#include "game/screens/Animating.h"
#include "game/widgets/Countdown.h"
#include "game/widgets/HomeIcon.h"

namespace Animations = Constants::ANIMATIONS;

COMPONENT(JigsawIcon);

Ref<HomeIcon> JigsawIcon::Icon() const { return Get<HomeIcon>(); }

void JigsawIcon::OnCreate() {
    Get<DooberIcon>()->OnFeedback.Add(this, [this] {
        Get<Animator>()->Play("Gem_fdbk", 0);
        AudioManager::Instance->PlayDooberPoppingSound();
    });
}

// Its place is hidden now and then, which ends whatever it was playing.
void JigsawIcon::OnEnable() { Settle(false); }

// It shares its place with the event's teaser.
void JigsawIcon::SetShown(bool isShown, bool isXL) {
    isXL_ = isXL;
    Object().SetActive(isShown);
    EventIconXlBadge->SetActive(isShown && isXL);
    Icon()->Timer->Get<Text>()->SetColor(isXL ? Color::Parse(Constants::Colors::xlEventIconTextColor).value() : Color::White);
    SceneObject& place = *Object().Parent();
    place.SetActive(std::ranges::any_of(place.Children(), &SceneObject::IsActive));
}

void JigsawIcon::SetTimerText(const std::string& text) { Icon()->SetLabel(text); }

void JigsawIcon::UpdateDooberImagesToTheme(const std::string& token, const std::string& picture) {
    Icon()->Icon->SetSprite(picture);
    for (int slot = 1; slot < PuzzlePieceDooberParent->ChildCount(); slot++)
        PuzzlePieceDooberParent->Child(slot)->GetBelow<Image>()->SetSprite(token);
}

// ---- Ring, jewel and colour ----

void JigsawIcon::Clear() {
    ShowProgress({.IsDownloaded = true}, false);
    LastAffordableUnfinishedCellsInGrid = -1;
}

void JigsawIcon::ShowProgress(Reach reach, bool ShouldAnimate) {
    filling_.Stop();
    reach_ = reach;
    if (ShouldAnimate && IsOn())
        filling_ = Run(Fill(reach));
    else
        Settle(false);
}

Task<> JigsawIcon::FillRingTo(float share) {
    Icon()->SetProgress(share, 0.9f);
    co_await Seconds(1);
}

Task<> JigsawIcon::Fill(Reach reach) {
    const bool isFirst = LastAffordableUnfinishedCellsInGrid < 0;
    const int turns = isFirst ? 0 : reach.Affordable - LastAffordableUnfinishedCellsInGrid;
    for (int turn = 0; turn < turns; turn++) {
        if (turn > 0 || LastProgressFraction >= 1) {
            Icon()->SetProgress(0);
            co_await Seconds(0.1);
        }
        co_await FillRingTo(1);
    }
    if (turns > 0 && reach.Fraction < 1) {
        Icon()->SetProgress(0);
        co_await Seconds(0.1);
    }
    co_await FillRingTo(reach.Fraction);
    Settle(isFirst);
}

void JigsawIcon::Settle(bool withTransition) {
    LastAffordableUnfinishedCellsInGrid = reach_.Affordable;
    LastProgressFraction = reach_.Fraction;
    Icon()->SetProgress(reach_.Fraction);
    Icon()->SetBadgeCount(reach_.IsDownloaded ? reach_.Affordable : 0);
    JewelNotifExclaimationIcon->SetActive(!reach_.IsDownloaded);
    const char* green = !withTransition ? Animations::HUD_ICON_GREEN_IDLE
                        : isXL_         ? Animations::HUD_ICON_XL_TO_GREEN
                                        : Animations::HUD_ICON_TO_GREEN;
    Get<Animator>()->Play(reach_.IsGreen ? green : isXL_ ? Animations::HUD_ICON_XL_COLOR_IDLE : Animations::HUD_ICON_COLOR_IDLE);
}

// ---- From a won level ----

Task<> JigsawIcon::PuzzlePieceDooberAnim(int count, bool isDoubled) {
    {
        const Animating busy;
        co_await Get<DooberIcon>()->Fly(count, isDoubled);
    }
}
