#pragma once

#include <string>

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/match/CardInfo.h"

class Card;
enum class ColorCardTypes;

// Knows which cards match, and looks for matches on the table: for hints, for a draw that missed one, and for the offers at the
// end of the talon.
class AIManager : public Component {
public:
    static inline Ref<AIManager> Instance;

    // ---- Whether two cards match: AIManager.cpp ----

    // The order of the two counts: the move rule asks with the tapped card and the waste card.
    static bool Does_Card_Match(const Card& card, const Card& cardToMatchWith);
    static bool Does_Card_Match(int rank, int rankToMatchWith);  // neighbours; King and Ace are
    static bool DoesColorWildCardMatch(const Card& colorWildCard, const Card& other);
    static bool DoesTintCardMatch(const Card& tintCard, const Card& other);
    static bool Fits(const Card& waste, const Card& card);  // by any of their values
    static bool DoesDoubleCardMatch(const Card& card, const Card& card2);
    static bool DoesDoubleValueTintCardMatch(const Card& tintCard, const Card& other);
    static bool DoesDoubleCardNumberMatch(const Card& card, const Card& card2);
    static bool Does_Color_Card_Match(int suit, ColorCardTypes drape);  // a suit lifts this cloth
    static bool LiftsCloth(const Card& waste, ColorCardTypes drape);
    static bool DoesCardTypeMatch(int type1, int type2);  // both red or both black

    // ---- What can be played on the waste card: AIManager.Search.cpp ----

    static bool IsOpen(const Card& card);            // lies face up in view
    static bool IsHeldByObstacle(const Card& card);  // and yet can't be played
    List<Ref<Card>> Get_Matching_Cards(const Card& waste) const;
    List<Ref<Card>> Get_Matching_Balloon_Cards(const Card& waste) const;
    List<Ref<Card>> Get_Matching_Color_Cards(const Card& waste) const;
    bool IsMatchAvailableInBoard() const;
    bool is_head_card_Match_with_map_card(const Card& waste) const;
    bool IsWildCardAvailableInBoard() const;

    // Before a draw: shows the matches that the player missed. True when there were any.
    bool Check_Match_Posibilities(const Card& waste);
    void Check_Match_ColorCard_Posibilities(const Card& waste);

    int GetOpenCardsCount() const;
    int GetClosedCardsCount() const;
    static bool CanCardBeUsedForPossibleStreaks(const Card& card);
    List<Ref<Card>> GetOpenCardsAtPlayOn(int& obstacleCards) const;
    int GetOpenThreadsCount(const Card& waste) const;

    // ---- How long a run the table still allows: AIManager.PossibleStreaks.cpp ----

    int Possible_Streak = 0;  // with the run so far
    void Calculate_Posible_Streak();
    int Get_Highest_Possible_Sequence_Count(Ref<Card> card);

    // The runs that can be played from `headCard` through the open cards, and the groups that no run reaches.
    static List<List<CardInfo>> GetPossibleStreaks(const Card& headCard, const List<Ref<Card>>& openCards,
                                                   List<List<CardInfo>>& nonMatchStreaks);
    static CardInfo GetCardInfo(const Card& card);
    static bool DoesCardInfoMatch(const CardInfo& card, const CardInfo& other, int target);

    // ---- Hints: AIManager.Hint.cpp ----

    // The cards to show, the best first. A card can come twice.
    List<Ref<Card>> Get_Hint_Card(const Card& waste, bool shouldFindBestMatch) const;
    List<Ref<Card>> GetOpenCardsListAndObstacle(const Card& waste, List<Ref<Card>>& obstacleCards) const;
    void Check_Wild_Card_Suggestion();

private:
    void OnCreate() override;

    static List<Ref<Card>> GetImmediateMatches(const Card& waste, const List<CardInfo>& run, const List<Ref<Card>>& open);
    void LogInvalidMoveFeedback(const std::string& codes) const;
    void ShowUndoTutorial() const;
    Task<> Highlight_Wild_Card();
};
