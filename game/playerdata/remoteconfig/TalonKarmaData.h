#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"

namespace FirebaseData {

// After so many unlucky cards, the talon may turn kind.
struct TalonKarma {
    int KarmaThreshold = 0;
    float KarmaChance = 0;
    float KarmaResetMultiple = 0;
    std::string KarmaActivation;  // "BEST_MATCH" or "RANDOM_MATCH"

    FIELDS(KarmaThreshold, KarmaChance, KarmaResetMultiple, KarmaActivation)
};

struct TalonModifier {
    float BestMatchProbability = 0;
    float RandomMatchProbability = 0;
    float NonMatchProbability = 0;

    FIELDS(BestMatchProbability, RandomMatchProbability, NonMatchProbability)
};

// How lucky the cards of the talon are.
struct TalonKarmaData {
    List<FirebaseData::TalonKarma> TalonKarma;
    TalonModifier FirstCardModifier;
    TalonModifier OtherCardsModifier;
    TalonModifier ExtraCardsModifier;

    FIELDS(TalonKarma, FirstCardModifier, OtherCardsModifier, ExtraCardsModifier)
};

}
