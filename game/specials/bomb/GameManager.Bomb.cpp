#include "game/match/GameManager.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/Time.h"
#include "game/match/LevelEvents.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/undo/UndoManager.h"

void GameManager::MoveNumberForTurnBasedBombCardUpdated(bool IsUndoMove) { BombCountTextChangeAnim(IsUndoMove); }

void GameManager::BombCountTextChangeAnim(bool IsUndoMove) try {
    // The slicer and the windmill take cards without playing them.
    BombCardsInGame.RemoveWhere([](const Ref<Card>& bomb) { return !bomb || !bomb->IsOnTable(); });
    for (const Ref<Card>& bomb : BombCardsInGame)
        if (bomb->HasBombStarted && !bomb->IsOutsideOfViewArea) Run(bomb->BombTextChangeAnim(!IsUndoMove));
} catch (const std::exception& problem) {
    LevelEvents::LogTrouble("BombCountTextChangeAnim", problem.what());
}

// Played in time: the fuse goes out, and the card goes onto the waste pile for good.
Task<> GameManager::BombCardDiffuseAndMatchAnim(Ref<Card> cardMatched, int Streak, Ref<Card> matchingCard) {
    if (IsBombCardMatchAnimRunning) co_return;
    Hold busy(IsBombCardMatchAnimRunning);
    BoardManager& board = *BoardManager::Instance;
    if (cardMatched->CheckForDependedPlusCards(false)) ProcessConfig::Instance->IsWaitingToClearDependendCards = true;
    // Before the streak turns up what it covered, and before a wide table looks for its leftmost card.
    board.TakeOffTable(cardMatched, nullptr);

    AudioManager::Instance->Play_CardMatchClip(Streak % 5);
    OnCardMatchStreakUpdate(matchingCard);
    ProcessConfig::Instance->IsAnimationPlaying = true;
    UndoManager::Instance->Clear_UndoData();
    board.BombDefuseParticle->SetWorldPosition(cardMatched->NewBomb->WorldPosition());
    board.BombDefuseParticle->SetActive(true);
    co_await Seconds(0.05);

    cardMatched->Bomb->SetActive(false);
    cardMatched->Set_Moving_CardIndex();
    board.ProcessHeadCard(cardMatched, false);
    Head_Card = cardMatched;
    Card_Match_Anim(cardMatched);  // which also ends a level that is won with it
    co_await Seconds(Constants::Time::CARD_MATCH_ANIM_TIME);

    board.BombDefuseParticle->SetActive(false);
    ReleaseRopesUnlessAPairMoves();
    if (board.IsLevelComplete()) co_return;
    board.DrawChangeMirrorCards();
    board.EnablePlaying();
    if (!IsLevelScrolling) ScrollToLeftmostCard();
}
