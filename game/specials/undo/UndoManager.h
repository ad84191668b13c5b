#pragma once

#include <optional>

#include "engine/data/List.h"
#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"
#include "game/match/LevelEase.h"
#include "game/specials/undo/KiteBlockerUndoData.h"
#include "game/specials/undo/MoveType.h"

class Card;

// Takes back the player's moves, one at a time.
class UndoManager : public Component {
public:
    static inline Ref<UndoManager> Instance;

    bool Is_Undo_Task_Following = false;  // after a plus card, the move below it is taken back at once
    bool Is_Undo_Task_Running = false;

    // Remembers a move as it is made. Streaks, mistakes and ease are those before it.
    void Push(MoveType /*move_Type*/, Ref<Card> /*card*/, int /*coins*/, int /*streak*/, int /*totalstreaks*/,
              int /*mistake_count*/, LevelEase /*ease*/, std::optional<KiteBlockerUndoData> /*kiteBlockerUndoData*/ = {},
              bool /*isTrainTrackCard*/ = false) {
        NotBuiltYet();
    }
    // Rewards of the streak meter, which go back with the move that filled it.
    void Push_CoinReward(int /*coins*/) { NotBuiltYet(); }
    void Push_PlusCardsReward(const List<Ref<Card>>& /*cards*/) { NotBuiltYet(); }
    void Push_WildCardReward(Ref<Card> /*card*/) { NotBuiltYet(); }
    // Nothing before this can be taken back.
    void Clear_UndoData() { NotBuiltYet(); }

private:
    void OnCreate() override { Instance = this; }
};
