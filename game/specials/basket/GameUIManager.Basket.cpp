#include "game/hud/GameUIManager.h"
#include "engine/content/Templates.h"
#include "engine/motion/Tween.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/OutOfMoves.h"
#include "game/board/BoardManager.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/basket/BalloonBasketGameLevelUI.h"

static constexpr auto BALLOON_BASKET_TEMPLATE_PATH = "Popups/BalloonBasketR2";

// Few levels have one, so it is made when it is needed.
Ref<BalloonBasketGameLevelUI> GameUIManager::GetOrCreateBalloonBasketUI() try {
    if (!BalloonBasketUI) {
        const Ref<BoardManager>& board = BoardManager::Instance;
        BalloonBasketUI = Templates::Make(BALLOON_BASKET_TEMPLATE_PATH, board ? board->Map_Parent->Parent() : nullptr);
    }
    return BalloonBasketUI->Get<BalloonBasketGameLevelUI>();
} catch (...) {
    AnalyticsSDK::LogException("GameUIManager.GetOrCreateBalloonBasketUI");
    return nullptr;
}

void GameUIManager::DestroyBalloonBasketUI() {
    if (BalloonBasketUI) SceneObject::Destroy(BalloonBasketUI);
    BalloonBasketUI = nullptr;
}

Task<> GameUIManager::ShowBalloonBasketAchievedAnimation() {
    BalloonBasketCenterObject->SetActive(true);
    co_await Seconds(1);

    const Vector3 from = BalloonBasketCenterDuplicateObject->WorldPosition(), to = BalloonBasketHUDIcon->WorldPosition();
    Follow(BalloonBasketCenterDuplicateObject, InWorld(Path::Bezier({from, from, to, to})), 0.65, Ease::Linear);
    ScaleTo(BalloonBasketCenterDuplicateObject, 0.8f, 0.65, Ease::Linear);
    co_await Seconds(0.65);

    BalloonBasketCenterObject->SetActive(false);
    BalloonBasketHUDIcon->SetActive(true);
    ProcessConfig::Instance->IsAnimationPlaying = false;
    if (OutOfMoves::Instance->currentRunningAnimation.empty())
        InputController::Instance->EnableInput();  // else the offer does, once it is there
}

void GameUIManager::ShowBalloonBasketAsAchieved() {
    BalloonBasketCenterObject->SetActive(false);
    BalloonBasketHUDIcon->SetActive(true);
    GetOrCreateBalloonBasketUI();  // it shows nothing but the icon's tooltip
}
