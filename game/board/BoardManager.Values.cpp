#include <algorithm>

#include "engine/data/Random.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/cards/Special.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/foundation/constants/LevelFile.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/Hard_LevelManipulator.h"
#include "game/match/ValueRules.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/tutorial/FTUERules.h"

void BoardManager::CheckIndexes(int count) {
    if (Indexes.Count() >= count) return;
    Indexes.clear();
    for (int value = 0; value < 52; value++) Indexes.Add(value);
}

int BoardManager::GenerateCardIndexValue() try {
    CheckIndexes(1);
    const int at = Random::Range(0, Indexes.Count());
    const int value = Indexes[at];
    Indexes.RemoveAt(at);
    return value;
} catch (...) {
    AnalyticsSDK::LogException("GetIndex");
    return Random::Range(1, 52);
}

List<int> BoardManager::GetIndexes(int count) {
    List<int> values;
    for (int i = 0; i < count; i++) values.Add(GenerateCardIndexValue());
    return values;
}

void BoardManager::Create_Sequence() {
    const Data& layout = *LevelMapData::Instance->map.data;
    CheckIndexes(layout.NumOfCards);
    Map_Sequence = GetIndexes(layout.NumOfCards);
    CheckIndexes(layout.NumberOfDeckCards);
    Deck_Sequence.AddAll(GetIndexes(layout.NumberOfDeckCards));
}

// An attempt can begin with more or fewer talon cards than the layout has values for: a retry is given some, and an interrupted
// level has drawn some. The last value is always that of the top card.
static List<int> FitTalonValues(List<int> values, int cards) {
    while (values.Count() > cards) values.pop_back();
    while (values.Count() < cards) values.Insert(0, Constants::LevelJson::MANIPULATE_INDEX);
    return values;
}

// What the layout says of its cards' values goes before chance.
void BoardManager::GenerateMapSequence() {
    const Data& layout = *LevelMapData::Instance->map.data;
    const int level = ServerDataConfig::CurrentLevelIndex();
    GameManager::Instance->IsFTUI = !DaviDailyPuzzleController::IsDaviPuzzleLevel() && FTUERules::HasFTUEInLevel(level);

    // Whatever is drawn from here on comes from a whole pack.
    Indexes.clear();
    if (!layout.MapSequence.empty()) {
        Map_Sequence = layout.MapSequence;
        SetTableCardsDefined(std::ranges::any_of(Map_Sequence, [](int value) { return value >= 0; }));
    }
    if (IsLaterSegment()) return;  // its talon goes on
    if (!layout.TalonSequence.empty()) Deck_Sequence = FitTalonValues(layout.TalonSequence, layout.NumberOfDeckCards);
    if (const int first = layout.DeckFirstCard.value_or(0); first != 0) Deck_Sequence.back() = first - 1;
}

// ---- A table that is too kind at the start ----

void BoardManager::Check_Initial_Sequence(Ref<Card> card) {
    if (AIManager::Instance->Get_Highest_Possible_Sequence_Count(card) >= 3) Change_Map_Card(card);
}

void BoardManager::Change_Map_Card(Ref<Card> card) {
    if (card->Is(Unturned) || card->Has_DoubleValue) return;
    ValueRules::OpenRanks open(*card);
    const int rank = card->Card_Number();
    List<int> playable{rank, Ranks::Below(rank), Ranks::Above(rank)};
    for (const Ranks::Step step : {Ranks::Below, Ranks::Above})
        if (open.matching.Contains(step(rank))) ValueRules::AddRun(playable, open.others, step(step(rank)), step);
    if (playable.Count() > 12) return;
    card->SetCard_Number(Hard_LevelManipulator::Instance->Get_Non_Matching_Number(ValueRules::AllRanksBut(playable)));
}
