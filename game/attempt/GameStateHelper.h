#pragma once

#include <cstdint>

#include "engine/data/List.h"
#include "engine/scene/Ref.h"

class BalloonView;
class Card;

// Notes cards for the interrupted level, and makes them again what they were.
namespace GameStateHelper {

void Initialize();  // the counters of a new attempt

void AddHeadCard(const Card& card, bool isStart);

void AddCardInTalon(const Card& card);
void InsertCardInTalon(int index, const Card& card, bool shouldReplace);
void NoteTalon(const List<Ref<Card>>& talon);  // all of it anew
void RemoveTalonCard(const Card& card);
void RemoveTalonCardFromIndex(int index);

void AddCardInBoard(const Card& card);
void UpdateCardInBoard(const Card& card);
void RemoveBoardCard(const Card& card);

void AddBallonBasketCard(const BalloonView& balloon, bool isUsed);
void UpdateBallonBasketCard(const BalloonView& balloon, bool isUsed);

// The card has another rank. Only cards on the table and in the basket are noted by it.
void UpdateCard(const Card& card);

// Makes a card of the talon or the waste pile the kind that was noted.
void UpdateCardState(Card& card, int state, int value);

int GetCardType(const Card& card);
int GetCardTypeValue(const Card& card);
int GetObstacalType(const Card& card);
int GetObstacalValue(const Card& card);
int GetObstacalState(const Card& card);

// Too old to go on with: a day for the dog's puzzle, a week for any other level.
bool CheckFileExpired(std::int64_t lastSaveTime, bool isDaviPuzzle);

}
