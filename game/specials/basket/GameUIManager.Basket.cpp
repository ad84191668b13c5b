#include "game/hud/GameUIManager.h"
#include "engine/content/Templates.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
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
