#pragma once

#include <optional>

#include "engine/data/List.h"
#include "engine/scene/Ref.h"
#include "game/match/LevelEase.h"
#include "game/specials/undo/KiteBlockerUndoData.h"
#include "game/specials/undo/MoveType.h"

class Card;

// A move that can be taken back, with the counters as they were before it.
struct Undo_Data {
    MoveType Move_Type;
    Ref<::Card> Card;
    int Coins = 0;   // what the match paid
    int Streak = 0;  // on the meter, 0 to 4
    int TotalStreak = 0;
    int MistakeCounts = 0;
    LevelEase MistakeEase{};
    std::optional<::KiteBlockerUndoData> KiteBlockerUndoData;
    bool IsTrainTrackCard = false;  // it collected a piece of the track

    bool IsMatch() const { return Move_Type == MoveType::Match || Move_Type == MoveType::GemMatch; }
};

// What a full streak meter gave.
struct Reward_Undo_Data {
    int Reward_Type = 0;  // a StreakReward::Kind
    int Coins = 0;
    List<Ref<Card>> PlusCards;
    Ref<Card> WildCard;
    int StreakOrdinal = 0;  // which full meter of the attempt it was
};
