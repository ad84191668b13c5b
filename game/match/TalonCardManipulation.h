#pragma once

#include <string>

#include "engine/data/List.h"
#include "engine/scene/Component.h"

class Card;

namespace FirebaseData {
struct TalonKarma;
}

// What a drawn card would need to be played on a table card, or a table card seen so.
struct CardValueInfo {
    int Type = -1;  // the suit, -1 for none
    int Number = 0;
    bool ShouldMatchType = false;  // its colour counts
    bool IsStrictMatch = false;    // its very suit counts

    bool operator==(const CardValueInfo&) const = default;
};

struct CardMatchingListInfo {
    int Type = -1;
    int Count = 0;
};

// Chooses the value of a drawn card. Bad draws add up to karma, and karma may turn the next one into a good one.
class TalonCardManipulation : public Component {
public:
    static inline Ref<TalonCardManipulation> Instance;

    int karmaCount = 0;
    bool isKarmaRoll = false;
    std::string lastCardMatchType;  // "non_match", "random_match" or "best_match"
    int NonMatchCards = 0;          // useless draws of this level

    void SetNonMatchingCard(Ref<Card> card);
    void SetRandomMatchingCard(Ref<Card> card, float karmaResetMultiple);
    void SetBestMatchingCard(Ref<Card> card, float karmaResetMultiple);
    void ResetKarmaCount(float karmaResetMultiple);

private:
    void OnCreate() override;

    void ChangeNonMatchCards(int by);
    void ManipulateKarma(Ref<Card> card);
    void RollKarma(Ref<Card> card, const FirebaseData::TalonKarma& entry);
};
