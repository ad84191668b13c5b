#include <algorithm>

#include "game/attempt/PauseMenu.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/cards/Special.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/Unrest.h"
#include "game/specials/train/TrainLevel.h"
#include "game/win/Celebration.h"

void GameManager::Card_Match_Anim(Ref<Card> card) {
    if (BoardManager::Instance->IsLevelComplete())
        Run(OnBoardComplete(card));
    else if (card->IsCardKiteClearingCard)
        Run(card->MoveCardMatchingWithKiteAnim());
    else
        Run(card->Move_Card_Anim(nullptr, true));
}

Task<> GameManager::OnBoardComplete(Ref<Card> card) {
    PauseMenu::Instance->CloseMenus("PlayingHandle.OnGameWin.DismissNoAdsUI");  // opened while the last card left by itself
    if (!TrainLevel::IsCurrentLevelTrainLevel())
        co_await Celebration::Instance->OnGameComplete(card);
    else if (!TrainLevel::Instance->IsTrainStationAnimationRunning)
        co_await TrainLevel::Instance->OnTrainSegmentComplete(card);
    else if (card)  // a plus card that had just arrived was the first to find the table empty
        Run(card->Move_Card_Anim(nullptr, true));
}

bool GameManager::OnlyWildCardsOnTable() const {
    const BoardManager& board = *BoardManager::Instance;
    // A mirror is wild only in the glass.
    const auto isWild = [](const Ref<Card>& card) {
        return card->Object().IsActive() && card->IsAnyWildCard() && !card->Is(Held);
    };
    return board.GetMapCardCount() > 0 && std::ranges::count_if(board.Map_Cards, isWild) == board.GetMapCardCount();
}

Task<> GameManager::AutoPlayWildCards() {
    co_await Seconds(0.45);
    while (Unrest::Any()) co_await EndOfFrame();
    const BoardManager& board = *BoardManager::Instance;
    if (!OnlyWildCardsOnTable()) co_return;  // an undo or a train's next table has come between
    const Ref<Card> next = board.Map_Cards.Find([this](const Ref<Card>& card) {
        return card->Object().IsActive() && !card->Is_Folded &&
               (card->Is_WildCard || AIManager::Does_Card_Match(*card, *Head_Card));
    });
    if (!next) co_return;
    next->shouldSpeedUpCardAnim = true;
    next->AutoplayTableCard();
}
