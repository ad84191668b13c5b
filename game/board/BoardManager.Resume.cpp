#include "game/board/BoardManager.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateManager.h"
#include "game/cards/Card.h"
#include "game/cards/CardsManager.h"
#include "game/hud/StreakMeter.h"
#include "game/match/GameManager.h"
#include "game/match/TalonCardManipulation.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/scroll/ViewArea.h"
#include "game/specials/train/TrainLevel.h"
#include "game/win/LevelWin.h"

// How an interrupted level comes back as the player left it.

Shared<GameStateData> BoardManager::Saved() const {
    const Shared<GameStateData> saved = GameStateManager::GetData();
    return saved ? saved : MakeShared<GameStateData>();
}

bool BoardManager::SkipRestore(const GameStateData& saved) const {
    return (TrainLevel::IsCurrentLevelTrainLevel() && saved.BoardCards.empty()) || saved.IsLevelLoaded != 1;
}

const BoardCard* BoardManager::RecordOf(const GameStateData& saved, int position) const {
    const bool isSaved = GameManager::IsResuming() && !SkipRestore(saved) && saved.BoardCards.Has(position);
    return isSaved ? &saved.BoardCards[position] : nullptr;
}

// The pile below the card that was played on last, which comes from the talon once more.
void BoardManager::BuildHeadCards(const List<HeadCard>& saved) {
    for (int i = 0; i < saved.Count() - 1; i++) {
        Ref<Card> card = CardsManager::Instance->GetReusableCard(Current_Card_Parent);
        card->Shadow->SetEnabled(false);
        card->Card_Img->SetTakesTaps(false);
        card->Object().SetPosition({});
        card->Object().SetAngles({});
        card->SetCardData(saved[i].CardIndex, 0, 0, 0, 0, 0);
        card->RestoreHeadCard(saved[i]);
        card->SetCardSprite(false);
        ProcessHeadCard(card, false);
    }
}

void BoardManager::ResumeLevel(const GameStateData& saved) {
    TrainLevel::Instance->CurrentTrainSegment = saved.TrainLevelSegmentIndex;
    GameStateManager::SetTrainSegment(saved.TrainLevelSegmentIndex);
    GameStateManager::SetNumberOfTracksCollectedForTrainSegment(saved.TrainLevelTotalTracksCollected);
    StreakMeter::Instance->ResumeStreak(saved.Streak);

    // First, or a key that the scroll brings into view would find its door from under a cloud.
    KiteBlockerManager::Instance->SetIsCardUnderCloud();
    ViewArea::Instance->ScrollToLeftmostCard();
    GameStateManager::SetRestoreCount(saved.RestoreCount + 1);
    GameStateManager::SetWildRushRewardGiven(saved.IsWildRushRewardGiven);
    GameStateManager::SetNonMatchCardsCount(saved.NonMatchCards);
    TalonCardManipulation::Instance->NonMatchCards = saved.NonMatchCards;
    Run(SettleTableOnceItIsPlayed());
}

// The level may have been left just before the table would have been settled.
Task<> BoardManager::SettleTableOnceItIsPlayed() {
    const Unrest::Work waiting(isToBeSettled);
    co_await Until([] { return GameManager::Instance->Current_Game_State == Game_States::PLAY; });
    // Plus cards may have given their last cards meanwhile, and have seen to the win.
    if (!LevelWin::Instance->IsLevelComplete() && !TrainLevel::Instance->IsBetweenSegments) SettleTable();
}
