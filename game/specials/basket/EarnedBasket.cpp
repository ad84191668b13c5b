#include "game/specials/basket/EarnedBasket.h"

#include "engine/motion/Tween.h"
#include "game/screens/InputLock.h"
#include "game/specials/basket/BalloonBasketGameLevelUI.h"

COMPONENT(EarnedBasket);

Task<> EarnedBasket::ShowBalloonBasketAchievedAnimation() {
    const InputLock quiet;
    const Unrest::Work showing(IsBeingEarned);
    BalloonBasketCenterObject->SetActive(true);
    co_await Seconds(1);

    const Vector3 from = BalloonBasketCenterDuplicateObject->WorldPosition(), to = BalloonBasketHUDIcon->WorldPosition();
    Follow(BalloonBasketCenterDuplicateObject, InWorld(Path::Bezier({from, from, to, to})), 0.65, Ease::Linear);
    ScaleTo(BalloonBasketCenterDuplicateObject, 0.8f, 0.65, Ease::Linear);
    co_await Seconds(0.65);

    BalloonBasketCenterObject->SetActive(false);
    BalloonBasketHUDIcon->SetActive(true);
}

void EarnedBasket::ShowBalloonBasketAsAchieved() {
    BalloonBasketCenterObject->SetActive(false);
    BalloonBasketHUDIcon->SetActive(true);
    BalloonBasketGameLevelUI::GetOrCreateBalloonBasketUI();  // it shows nothing but the icon's tooltip
}
