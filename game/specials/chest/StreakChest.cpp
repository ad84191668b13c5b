/*
 * Plays the chest's scene in three awaited stages: it flies in and waits for a tap, opens and
 * waits for another, then shrinks away. GiveChest runs them in this order and draws the coins
 * before the first, so the stages only show an amount that is already settled.
 */
#include "game/specials/chest/StreakChest.h"
#include "game/foundation/constants/Animations.h"

#include "engine/data/Random.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

COMPONENT(StreakChest);

// Draws 0 to 11 give 150, 12 to 15 give 250 and 16 to 19 give 200, so the largest prize isn't the
// rarest.
int StreakChest::DrawCoins() {
    const int draw = Random::Range(0, 20);
    return draw < 12 ? 150 : draw < 16 ? 250 : 200;
}

Task<> StreakChest::WaitForTap(Ref<Button> button) {
    // The tap switches the button off, and that is the signal the wait below polls for; a second
    // tap finds it off.
    button->Tap.Add(this, [button] { button->SetInteractable(false); });
    button->SetInteractable(true);
    co_await Until([button] { return !button->IsInteractable(); });
}

Task<> StreakChest::ShowChestBox(Vector3 from) {
    Chest->Object().SetWorldPosition(from);
    Jump(Chest, InParent({0, -100, 0}), 300, 1, 0.5, Ease::Flash);
    co_await ScaleTo(Chest, 0.6f, 0.5).From(0.3f);

    TapToOpenTxt->Object().SetActive(true);
    FadeTo(TapToOpenTxt, 1, 0.25).From(0);
    co_await ScaleTo(TapToOpenTxt->Object(), 1, 0.25).From(0.0f);
    co_await WaitForTap(TapToOpenBtn);
}

static void ScaleAndMove(Ref<SceneObject> picture, Vector2 to) {
    picture->SetActive(true);
    picture->SetPosition({0, -60, 0});
    ScaleTo(picture, 1, 0.5).From(0.0f);
    MoveTo(picture, to, 0.5);
}

Task<> StreakChest::ChestOpenAnim(int coinValue) {
    Chest->Play(Constants::ANIMATIONS::CHEST_OPEN);
    co_await Seconds(0.5);
    CoinsText->SetText(std::to_string(coinValue));
    ScaleAndMove(Chest_Coins, LeftPos);
    ScaleAndMove(Chest_WildCard, RightPos);
    co_await Seconds(0.1);

    TapToOpenBtn->Object().SetActive(false);
    TapToContinueBtn->Object().SetActive(true);
    co_await ScaleTo(TapToContinueTxt->Object(), 1, 0.4).From(0.0f);
    co_await WaitForTap(TapToContinueBtn);
}

Task<> StreakChest::PutAway() {
    TapToContinueBtn->Object().SetActive(false);
    co_await ScaleTo(Chest, 0, 0.25);
    // Not awaited: the coins go on shrinking while the caller starts the payout. The wild card is
    // only hidden, as its position is still read as the start of the real card's flight.
    ScaleTo(Chest_Coins, 0, 0.1);
    Chest_WildCard->SetActive(false);
}
