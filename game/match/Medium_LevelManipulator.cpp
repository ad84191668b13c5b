/*
 * Decides whether a turned or drawn card should help, for the two medium eases. `MediumHard` uses
 * the stricter rules of this class, while `Medium` is passed to the easy rules of
 * `Hard_LevelManipulator`, so that component must exist too. The rules compare how much of the
 * table and the talon is left, and the order of their tests matters because an early return
 * settles the card. `Set_Random_Matching_For_Card_Draw` also spends a flag shared through
 * `LevelManipulator`.
 */
#include "game/match/Medium_LevelManipulator.h"

#include "engine/data/Random.h"
#include "game/cards/Card.h"
#include "game/hud/StreakMeter.h"
#include "game/match/Easy_LevelManipulator.h"
#include "game/match/GameManager.h"
#include "game/match/Hard_LevelManipulator.h"
#include "game/match/LevelManipulator.h"
#include "game/match/ValueRules.h"

COMPONENT(Medium_LevelManipulator);

using namespace ValueRules;

void Medium_LevelManipulator::OnCreate() { Instance = this; }

// An ease other than these two leaves the card as it is.
void Medium_LevelManipulator::Map_Manipulation(LevelEase ease, Ref<Card> card) {
    if (ease == LevelEase::MediumHard) Hard_Map_Card_Manipulation(card);
    if (ease == LevelEase::Medium) Hard_LevelManipulator::Instance->Easy_Map_Card_Manipulation(card);
}

void Medium_LevelManipulator::Deck_Manipulation(Ref<Card> card) {
    LevelEase ease = LevelManipulator::Instance->SelectedEase;
    if (ease == LevelEase::MediumHard) Hard_Deck_Card_Manipulation(card);
    if (ease == LevelEase::Medium) Hard_LevelManipulator::Instance->Easy_Deck_Card_Manipulation(card);
}

// ---- A turned table card ----

void Medium_LevelManipulator::Easy_Map_Card_Manipulation(Ref<Card> card) {
    // Keeps the card's value here, whereas the hard rule below makes the card useless in the same
    // situation.
    if (IsWasteWild() || IsStreakReached()) return;
    if (IsBombActive()) Easy_LevelManipulator::Instance->Medium_Map_Card_Manipulation(card);
    float table = TableLeft(), talon = TalonLeft();
    if (table <= 0.6f && Draw(10, 3) == 1) return Turned::Useless(card);
    // Helps when the talon runs out early, as with 0.7 of the table and 0.2 of the talon left.
    if (talon < 0.3f && table > 0.65f) return Easy_LevelManipulator::Instance->Easy_Map_Card_Manipulation(card);
    if (talon > 0.75f && table < 0.4f) return Turned::Useless(card);
    if (Draw(2, 2) == 0) return Turned::Useless(card);
    Hard_Map_Card_Manipulation(card);
}

void Medium_LevelManipulator::Hard_Map_Card_Manipulation(Ref<Card> card) {
    if (IsWasteWild() || IsStreakReached()) return Turned::Useless(card);
    float table = TableLeft(), talon = TalonLeft();
    if (table <= 0.5f && Draw(10, 3) != 1) return Turned::Useless(card);
    if (table > 0.75f && talon < 0.2f) return Easy_LevelManipulator::Instance->Easy_Map_Card_Manipulation(card);
    // A second hurdle after the one for a low table: at table 0.4 and talon 0.6, both draws must
    // give 1 to reach `Turned::Short`.
    if (table < 0.5f && talon > 0.5f && Draw(10, 3) != 1) return Turned::Useless(card);
    Turned::Short(card);
}

void Medium_LevelManipulator::Map_Random_Match_Card(Ref<Card> card) {
    if (TalonLeft() > 0.6f || StreakPart() > 0.6f) return;
    std::optional<WayOn> way = FindWayOn(*card);
    // Long runs get no more help: with a reward at 10, a run of 4 is extended and one of 5 isn't.
    if (!way || way->runLength >= StreakMeter::Streak_Reward_At / 2) return;
    const char* rules[] = {"Medium_LevelManipulator.Map_Random_Match_Card2", "Medium_LevelManipulator.Map_Random_Match_Card3",
                           "Medium_LevelManipulator.Map_Random_Match_Card"};
    // `place` indexes the three names above, so it must stay within 0 to 2.
    SetRank(*card, way->rank, rules[way->place]);
}

// ---- A drawn card ----

void Medium_LevelManipulator::Easy_Deck_Card_Manipulation(Ref<Card> card) {
    float table = TableLeft(), talon = TalonLeft();
    if (table <= 0.5f && Draw(2, 2) == 0) return;
    if (IsBombActive()) Drawn::Useful(card);
    if (table <= 0.4f && talon >= 0.65f) return Drawn::Useless(card);
    // Settles each talon up to 0.6, so the lines below deal only with fuller ones.
    if (talon <= 0.6f) return Draw(10, 3) != 1 ? Drawn::Useful(card) : Drawn::Useless(card);
    if (table >= 0.75f && talon >= 0.7f) return Drawn::Useless(card);
    // Only a talon between 0.6 and 0.7 gets here with so full a table, for example table 0.95 and
    // talon 0.65.
    if (table >= 0.9f) return Drawn::Useful(card);
    return Draw(10, 3) != 1 ? Drawn::Useful(card) : Drawn::Useless(card);
}

void Medium_LevelManipulator::Hard_Deck_Card_Manipulation(Ref<Card> card) {
    float table = TableLeft(), talon = TalonLeft();
    if (IsBombActive()) Draw(10, 4) == 1 ? Drawn::Useless(card) : Drawn::Useful(card);
    if (table <= 0.5f && Draw(10, 3) != 1) return Drawn::Useless(card);
    // Even a card that passed the draw above is useless while the talon is this full.
    if (table <= 0.5f && talon >= 0.65f) return Drawn::Useless(card);
    if (talon <= 0.6f) return Draw(10, 3) == 1 ? Drawn::Useless(card) : Drawn::Useful(card);
    if (table >= 0.7f && talon >= 0.65f) return Drawn::Useless(card);
    if (table >= 0.85f) return Drawn::Useful(card);
    // The reverse of the talon test above: here a draw of 1 helps, there it hurts.
    return Draw(10, 3) != 1 ? Drawn::Useless(card) : Drawn::Useful(card);
}

void Medium_LevelManipulator::Set_Random_Matching_For_Card_Draw(Ref<Card> card) {
    LevelManipulator& difficulty = *LevelManipulator::Instance;
    OpenRanks open(*GameManager::Instance->Head_Card);
    if (!difficulty.Manipulate_Draw_Card || !open.matching.empty()) return;
    // Spent before the neighbours are known, so the chance is gone even if no open card offers
    // one.
    difficulty.Manipulate_Draw_Card = false;
    List<int> neighbours;
    for (int rank : open.others) {
        neighbours.Add(Above(rank));
        neighbours.Add(Below(rank));
    }
    if (!neighbours.empty())
        SetRank(*card, Random::Pick(neighbours), "Medium_LevelManipulator.Set_Random_Matching_For_Card_Draw");
}
