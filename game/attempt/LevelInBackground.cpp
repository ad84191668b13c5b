#include <fmt/format.h>

#include "game/analytics/EventProperties.h"
#include "game/analytics/SessionManager.h"
#include "game/board/BoardManager.h"
#include "game/foundation/Enlist.h"
#include "game/match/GameManager.h"
#include "game/win/Celebration.h"
#include "game/win/LevelWin.h"

// How the level stands when the player puts the app away.
static void DescribeLevel(EventProperties& properties) {
    const Ref<GameManager> game = GameManager::Instance;
    const Ref<BoardManager> board = BoardManager::Instance;
    if (Celebration::Instance) properties.kingdom = Celebration::Instance->GetLevelWinAnimationOrder();
    if (LevelWin::Instance) properties.phylum = std::to_string(LevelWin::Instance->GetWalletCoins());
    if (game && board)
        properties.analyticsClass =
            fmt::format("{}_{}_{}", board->GetMapCardCount(), board->Deck_Cards.Count(), game->invalidMoveCount);
}
ENLIST(SessionManager::OnDescribeLevel, DescribeLevel);
