#pragma once

#include <string>

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/match/LevelEase.h"

class Card;
class Text;

namespace FirebaseData {
struct TalonModifier;
}

// Makes a level as hard as it is meant to be: chooses its ease at the start, and has the values of cards chosen anew by it when
// they turn face up or are drawn.
class LevelManipulator : public Component {
public:
    static inline Ref<LevelManipulator> Instance;

    LevelEase SelectedEase = LevelEase::None;      // in force now
    LevelEase LevelBalanceMode = LevelEase::None;  // of the level; of its first attempt on a retry
    LevelEase LevelManipulateBalanceMode = LevelEase::None;
    LevelEase FirstSegmentEase = LevelEase::None;
    LevelEase BalloonCardsEase = LevelEase::Medium;
    bool isLevelDifficultyIncreased = false;

    List<int> Number_Sequence;            // 1 to 13
    bool Manipulate_Draw_Card = true;     // one helpful draw may come
    bool Is_Streak_Reached = false;       // the meter is full, until the next draw
    int LastManipulated_CardNumber = -1;  // the last value that was chosen to match nothing
    int NonMatchingStreak = 0;            // how many were

    // Once, when the level starts: first the ease that the level is meant to have, then that of this attempt.
    void LevelStart();
    void SetLevelMode();
    void SetSegmentEaseForCurrentSegmentInTrainLevel();

    void Map_Card_Manipulation(Ref<Card> card);       // a table card turns face up
    void DeckCardManipulation(Ref<Card> card);        // a talon card is drawn
    void FirstTalonCardManipulation(Ref<Card> card);  // the first waste card is dealt
    void ManipulationForPlus5(Ref<Card> card);        // a drawn one, after five cards were added

    void SetTableDifficultyMidGame(LevelEase ease, const std::string& trigger);
    void OnWildCardMistakeManipulate();

    // For developers: one step harder, and from the hardest back to the easiest.
    void SetGameModeEasy();
    Ref<Text> LevelEasetext = Maybe("LevelEasetext");

    // The next level for a league that is past its last one.
    int PickOverflowLevel() const;

    // The open table cards that match `card`; the others go to `nonMatching`.
    List<Ref<Card>> Get_Matching_And_Non_Matching_Card_List(List<Ref<Card>>& nonMatching, const Card& card) const;
    static List<int> Get_Card_Numbers_List(const List<Ref<Card>>& cards);  // in rising order

private:
    void OnCreate() override;

    void OldTalonCardManipulator(Ref<Card> card);
    void TalonCardManipulator(Ref<Card> card, const FirebaseData::TalonModifier& modifier);
    void LogExtraCardsModifier(bool isLimitReached, int useless);

    bool logged = false;
    bool WildCardImpactOver = false;
};
