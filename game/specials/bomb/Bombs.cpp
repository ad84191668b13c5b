#include "game/specials/bomb/Bombs.h"

#include <algorithm>

#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/constants/Time.h"
#include "game/hud/StreakMeter.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/specials/Specials.h"
#include "game/specials/bomb/Bomb.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/scroll/ViewArea.h"
#include "game/specials/undo/UndoManager.h"

COMPONENT(Bombs);

void Bombs::OnCreate() {
    Instance = this;
    BoardManager::CreateParticlePool(Constants::PoolKeys::PARTICLE_BOMB_BLAST, BombBlastParticle);
}

void Bombs::Deal(Ref<Card> card) {
    const Data& layout = *LevelMapData::Instance->map.data;
    const int slot = card->Card_Index;
    if (layout.BombCards.Contains(slot)) Bomb::Set_BombCard(*card);
    if (const auto* bomb = layout.BC.Find([slot](const BombCard& one) { return one.index == slot; }))
        Bomb::Set_BombCard2(*card, bomb->maxMoves);
    if (const Ref<Bomb> bomb = card->Get<Bomb>()) BombCardsInGame.Add(bomb);
}

bool Bombs::IsBombCardActiveInMap() const {
    return std::ranges::any_of(BoardManager::Instance->Map_Cards, [](const Ref<Card>& card) {
        const Ref<Bomb> bomb = card->Object().IsActive() ? card->Get<Bomb>() : nullptr;
        return bomb && bomb->Frame->IsActive() && !card->Is_Folded && !card->IsOutsideOfViewArea;
    });
}

void Bombs::MoveNumberForTurnBasedBombCardUpdated(int by, Ref<Card> played) try {
    // The slicer and the windmill take cards without playing them.
    BombCardsInGame.RemoveWhere([](const Ref<Bomb>& bomb) { return !bomb || !bomb->card->IsOnTable(); });
    for (const Ref<Bomb>& bomb : BombCardsInGame)
        if (bomb->HasBombStarted && !bomb->card->IsOutsideOfViewArea) bomb->Run(bomb->BombTextChangeAnim(by > 0));
    if (played) BombCardsInGame.Remove(played->Get<Bomb>());
} catch (const std::exception& problem) {
    LevelEvents::LogTrouble("BombCountTextChangeAnim", problem.what());
}

// Played in time: the fuse goes out, and the card goes onto the waste pile for good.
Task<> Bombs::BombCardDiffuseAndMatchAnim(Ref<Bomb> bomb, int Streak) {
    if (IsBombCardMatchAnimRunning) co_return;
    const Unrest::Work defusing(IsBombCardMatchAnimRunning);
    BoardManager& board = *BoardManager::Instance;
    GameManager& game = *GameManager::Instance;
    const Ref<Card> card = bomb->card;
    if (Plus::CheckForDependedPlusCards(*card)) board.IsWaitingToClearDependendCards = true;
    // Before the streak turns up what it covered, and before a wide table looks for its leftmost card.
    board.TakeOffTable(card, nullptr);

    AudioManager::Instance->Play_CardMatchClip(Streak % StreakMeter::Streak_Reward_At);
    StreakMeter::Instance->OnCardMatchStreakUpdate(card);
    UndoManager::Instance->Clear_UndoData();
    BombDefuseParticle->SetWorldPosition(bomb->BombObject->WorldPosition());
    BombDefuseParticle->SetActive(true);
    co_await Seconds(0.05);

    card->Tell(&Special::OnPlayed);
    card->Set_Moving_CardIndex();
    board.ProcessHeadCard(card, false);
    game.Head_Card = card;
    game.Card_Match_Anim(card);  // which also ends a level that is won with it
    co_await Seconds(Constants::Time::CARD_MATCH_ANIM_TIME);

    BombDefuseParticle->SetActive(false);
    if (board.IsLevelComplete()) co_return;
    Specials::OnWasteCard();
    board.EnablePlaying();
    if (!ViewArea::IsLevelScrolling) ViewArea::Instance->ScrollToLeftmostCard();
}
