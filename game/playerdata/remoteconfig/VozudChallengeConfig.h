#pragma once

#include "engine/data/Fields.h"
#include "engine/data/List.h"

namespace FirebaseData {

// A value with its weight. The three kinds below can also name the value by what it is.
struct ValueAndProbability {
    int Value = 0;
    float Chances = 0;  // 0 to 1

    FIELDS((Value, Key("v")), (Chances, Key("c")))
};

struct StartPosChance : ValueAndProbability {
    int Position() const { return Value; }

    FIELDS_AFTER(ValueAndProbability, (Value, Key("p")))
};

struct ExpandTriggerChance : ValueAndProbability {
    int CurrentPosition() const { return Value; }

    FIELDS_AFTER(ValueAndProbability, (Value, Key("cp")))
};

struct ExpandSlotChance : ValueAndProbability {
    int Slot() const { return Value; }

    FIELDS_AFTER(ValueAndProbability, (Value, Key("s")))
};

// How the trophy leaderboard of the vozud challenge is filled, and how it grows while the player climbs.
struct VozudChallengeConfig {
    List<int> LevelBucketRange;
    int StartSize = 0;
    int MaxSize = 0;
    int BgUpdateFreq = 0;  // minutes
    List<StartPosChance> StartPosChances;
    List<float> StartBand;
    List<ExpandTriggerChance> ExpandTriggerChances;
    int ExpandCd = 0;  // minutes
    List<ExpandSlotChance> ExpandSlotsChances;
    List<float> ExpandBand;
    List<int> MinBandAbs;
    List<int> MaxBandAbs;
    int ExpandEnd = 0;  // no growth in the last minutes
    int OfflineUpdateThreshold = 0;
    int OfflineExpandSpotPenalty = 0;
    bool CanViewOtherUserProfile = false;

    int GetRandomPosition() const;

    FIELDS((LevelBucketRange, Key("b")), (StartSize, Key("ss")), (MaxSize, Key("ms")), (BgUpdateFreq, Key("buf")),
           (StartPosChances, Key("sp")), (StartBand, Key("sb")), (ExpandTriggerChances, Key("et")), (ExpandCd, Key("ecd")),
           (ExpandSlotsChances, Key("es")), (ExpandBand, Key("eb")), (MinBandAbs, Key("mnab")), (MaxBandAbs, Key("mxab")),
           (ExpandEnd, Key("ee")), (OfflineUpdateThreshold, Key("out")), (OfflineExpandSpotPenalty, Key("oesp")),
           (CanViewOtherUserProfile, Key("cvoup")))
};

}
