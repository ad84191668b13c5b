#pragma once

#include <optional>

#include "engine/scene/Component.h"
#include "game/attempt/GameStateManager.h"
#include "game/match/Unrest.h"
#include "game/specials/undo/Undo_Data.h"

// Takes back the player's moves, one at a time, for an owned undo or for coins. It remembers every move since the last thing that
// can't be taken back; an interrupted level begins with none.
class UndoManager : public Component {
public:
    static inline Ref<UndoManager> Instance;

    // ---- Remembering ----

    List<Undo_Data> Undo_Data_Record;  // the last is taken back first
    List<Reward_Undo_Data> Reward_Undo_Data_Record;

    // A move, as it is made. Streaks, mistakes and ease are those before it.
    void Push(MoveType move_Type, Ref<Card> card, int coins, int streak, int totalstreaks, int mistake_count, LevelEase ease,
              std::optional<KiteBlockerUndoData> kiteBlockerUndoData = {}, bool isTrainTrackCard = false);
    // Rewards of the streak meter, which go back with the move that filled it.
    void Push_CoinReward(int coins);
    void Push_PlusCardsReward(const List<Ref<Card>>& plusCards);
    void Push_WildCardReward(Ref<Card> wildCard);

    // Nothing before this can be taken back.
    void Clear_UndoData();
    // The talon has shrunk: a plus card can't take back more than is there.
    void CheckPlusCardDecks();
    int CalculateMainStreak() const { return Top().TotalStreak; }

    // ---- Taking back ----

    Unrest::Phase Is_Undo_Task_Running{"Is_Undo_Task_Running", Unrest::Play | Unrest::Taps | Unrest::Release};
    // After a plus card, the move below it is taken back at once.
    Unrest::Phase Is_Undo_Task_Following{"Is_Undo_Task_Following", Unrest::Play | Unrest::Taps | Unrest::Release};
    bool IsUndoing() const { return Is_Undo_Task_Running || Is_Undo_Task_Following; }

    // There is a move, and nothing is on its way that must land first.
    bool CanPop() const;
    // Takes the last move back and has it paid. False when that is refused, or when the player is sent to buy coins.
    bool Pop(bool IsButtonClick);

private:
    void OnCreate() override { Instance = this; }

    std::optional<GameStateManager::Clone> unpaid_;  // a level that is left before an undo is paid for resumes before it
    std::optional<Unrest::Work> heldRopes_;          // they must not move meanwhile

    const Undo_Data& Top() const { return Undo_Data_Record.back(); }
    void PushReward(Reward_Undo_Data reward);
    void StartOnTop(bool IsButtonClick);
    Task<> TakeBack();
    void Pop_Undo_Data(bool IsScoreOrCoinDeducted);
    void Charge();
    static bool OfferExtraCards();
    void Release();

    // ---- Draws and matches: UndoManager.Cards.cpp ----

    Task<> UndoCards();
    void Set_Coins_And_Streak();
    Task<> PlayCardUndoSound();
    Task<> Draw_Undo();
    Task<> Draw_Undo_Anim(Ref<Card> card);
    Task<> Card_Match_Undo();
    Ref<Card> UnplayTopCard();
    Task<> Card_Match_Undo_Anim(Ref<Card> card);
    Task<> FlyToTable(Ref<Card> card);
    Task<> Move_Card(Ref<Card> card, Vector2 target);
    Task<> Scale_Animation(Ref<SceneObject> object, float scale);
    void LayOnTable(Ref<Card> card);

    // ---- Rewards of the streak meter: UndoManager.Rewards.cpp ----

    Task<> PopReward();
    Task<> RewardCoinAnim(int coins);
    Task<> PlusCardAnim(int count);
    Task<> WildCardUndoAnim(Ref<Card> wildCard);
    Task<> FlyToMeter(Ref<Card> card);
    // The topmost and the lowest talon card that a plus card or a reward may take back
    static Ref<Card> GetDeckCard();
    static Ref<Card> GetDeckCardForUndoStreakPlusCard();
    static void TakeFromTalon(Ref<Card> card);

    // ================ Special moves: each lies in its own folder under specials/ ================

    // The wild card
    Task<> Draw_Wild_Card_Undo();
    Task<> Remove_Extra_Wild_Cards();

    // Plus cards
    Task<> Plus_Card_Undo();
    Task<> Plus_Card_Undo_Anim(Ref<Card> card);
    Task<> Remove_Deck_Card_Added_Using_Plus_Card(Ref<Card> taken, Ref<Card> plusCard);
    Task<bool> FollowPlusCard();

    // Mirrors and gems
    void Mirror_Card_Undo();
    Task<> Match_Gem_Card_Undo();

    // Ropes
    bool HasLostItsPartner(const Card& card) const;
    void HoldRopes();
    Task<> RopePairUndo();
    Task<> PopRope(Ref<Card> follower);
    Task<> GlideWithRope(Ref<Card> card);
    void TieAgain(Ref<Card> card);
    void RaiseAmongRopes(Ref<Card> card);
    void OrderAmongRopes(Ref<Card> card);

    // Kites, trains and balloons
    void ReturnKite(const KiteBlockerUndoData& taken);
    void ReturnTrainTrack(Ref<Card> card, float seconds);
    static void NoteInBalloon(const Card& card);
    void ReturnToBalloon(Ref<Card> card);

    // Wide levels
    float tableShift_ = 0;  // how far the table has scrolled to the left, once this undo is over
    void MeasureTableShift();
    Vector2 PlaceOnTable(const Card& card) const;
    void ScrollBackFor(Ref<Card> card);
    Task<> ScrollUndoAnim(float distance);
};
