#pragma once

#include <map>
#include <memory>
#include <string>

#include "game/attempt/GameStateData.h"

struct CloudPatchData;

// Keeps an interrupted level, so that the player finds it as it was. Whatever changes the running level notes it here at once;
// when the app is paused, all of it goes to "GameState.bin". Levels below 12, and players who pay for each level, go without:
// then nothing is noted.
//
// The app may be paused between any two frames. So what belongs together is noted in one frame, or under a Clone; and what the
// table then still owes (the cards of an open plus card, the end of a full shield, the gust of a drawn windmill) it gives when it
// is resumed.
namespace GameStateManager {

bool IsSaveStateApplicable();

// ---- The life of a snapshot ----

void Initialize();  // a level starts
void SaveData();    // the app is paused
// The level as it was saved: read once, and again after the next save. Empty when there is none.
Shared<GameStateData> GetData();
void ResetSaveState(const std::string& reason);  // forgets it
// The running level, as it is noted by now; none before it is dealt, and while a Clone lives.
const GameStateData* Noted();

struct Attempt;

// While one lives, the level changes in several steps: it is saved as it was before the first of them. Those that overlap share
// one copy. The player can't pay for anything meanwhile, or it would be lost.
class Clone {
public:
    Clone();
    void Drop() { before_.reset(); }

private:
    std::shared_ptr<const Attempt> before_;
};

// ---- May it be used? ----

bool ValidateHash();
bool IsGameStateValid();  // what the live events need was saved as well
bool IsInvalidBoard(const GameStateData& saved);
// Asked once the live events are there. Not so when the player has gone on on another device, or the league can't run now.
bool LiesOnLayoutOfNextLevel();

// ---- Counters and flags ----

void SetUndoCount(int count);
void SetTotalCoins(int coins);
void SetWalletCoinCount(int coins);
void SetWildCardCount(int count);
void SetPowerUsedCount(int count);
void SetIsPlus5Used(int isUsed);
void SetExtra3CardAdWatchedCount(int count);
void SetMoveNumber(int number);
void SetPlus5CardCount(int count);
void SetUsedWildCardCount(int count);
void SetUsedUndoCount(int count);
void SetInvalidMoveCount(int count);
void SetLevelIndex(int level);
void SetRestoreCount(int count);
void SetIsLevelLoaded(int isLoaded);
void SetNonMatchCardsCount(int count);
void SetMonthlyPassAutoPopupPowerUpsAndBoostersCount(int count);
void SetTrainRaceTicketBuffer(int tickets);
void SetWildRushRewardGiven(int isGiven);
int GetIsWildRushRewardGiven();

// ---- Train levels ----

void SetTrainSegment(int segment);
void SetNumberOfTracksCollectedForTrainSegment(int tracks);
void SetIsSegmentLoaded(int isLoaded);
bool GetIsSegmentLoaded();

// ---- The streak meter ----

void SetStreakReward(int rewardType, int rewardQuantity);
void SetStreak(const StreakInfo& streak);
void AddStreakItem(int item);
void RemoveStreakItem();
void ResetStreakItems();

// ---- Cards. GameStateHelper makes these records; an index of -1 stands for the end ----

void AddHeadCard(const HeadCard& card);
void AddHeadCardAtStart(const HeadCard& card);
void RemoveLastHeadCard();

void AddTalonCardAtIndex(const TalonCard& card, int index);
void UpsertTalonCardAtIndex(const TalonCard& card, int index);  // one that is known keeps its place
void SetTalonCards(List<TalonCard> cards);
void RemoveTalonCardById(int id);
void RemoveTalonCardAtIndex(int index);

void AddBoardCardAtIndex(const BoardCard& card, int index);
void UpdateBoardCard(const BoardCard& card, const std::string& cardCode);
void RemoveBoardCardById(int id);
std::map<int, BoardCard> GetCardIdBoardCardMapping(const GameStateData& state);

void AddBallonBasketCard(const BallonBasketCard& card);
void UpdateBallonBasketCard(const BallonBasketCard& card);
void UpdateBallonBasketState(BallonBasketState state);

// ---- What else lies on the table ----

void AddLevelBlocker(LevelBlocker kind);
void ResetLevelBlocker();

void ConfigureKiteBlockerData(const List<CloudPatchData>& patches);
void AddCloudPatch(int cloudIndex);
void AddKite(int cloudIndex, int kiteIndex);
void RemoveKite(int cloudIndex, int kiteIndex);
void RemoveCloudPatch(int cloudIndex);

void SetPavedPathDetails(Shared<PavedPathDetails> path);

// ---- Analytics ----

void LogSaveData(const GameStateData& state, bool isSave);

}
