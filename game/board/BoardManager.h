#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/match/Unrest.h"

class Card;
struct BoardCard;
struct GameStateData;
struct HeadCard;
struct UserLevelPlayData;

// The board of the running level: the cards on the table, the talon, the waste pile, and what holds taps back while they move.
class BoardManager : public Component {
public:
    static inline Ref<BoardManager> Instance;

    // ---- The cards ----

    List<Ref<Card>> Initial_Map_Cards;  // every table card by its slot, for the whole level or train segment
    List<Ref<Card>> Map_Cards;          // those still on the table
    List<Ref<Card>> Deck_Cards;         // the talon; the last is drawn next
    List<Ref<Card>> Current_Cards;      // the waste pile; the last is played on
    Event<> OnCardAddedToHead, OnCardRemovedFromHead;

    Ref<SceneObject> Map_Parent = InScene("Map_Parent");
    Ref<SceneObject> Deck_Parent = InScene("Deck_Parent");
    Ref<SceneObject> Bottom_Deck_Card_Parent = InScene("Bottom_Deck_Card_Parent");  // where talon cards come from
    Ref<SceneObject> Current_Card_Parent = InScene("Current_Card_Parent");
    Ref<SceneObject> CurrentCardShadow = InScene("CurrentCardShadow");
    Ref<SceneObject> Wild_Card_Parent = InScene("Wild_Card_Parent");
    Ref<SceneObject> Plus_Card_Parent = InScene("Plus_Card_Parent");  // where a plus card waits while it becomes talon cards
    Ref<SceneObject> Animation_Parent = InScene("Animation_Parent");
    Ref<SceneObject> walletObject = Maybe("walletObject");
    void Set_Card_Parent(Ref<Card> card, Ref<SceneObject> parent);
    static void CreateParticlePool(const char* key, Ref<SceneObject> pattern);
    // A waste pile that goes on in the next train segment keeps its five top cards.
    void MoveCardsToInitialMap();

    // ---- What holds taps back: BoardManager.Gate.cpp ----

    bool Is_Card_Draw = false;  // a card is drawn, or the board moves in another way
    bool isLevelLoaded = false;
    bool isRestoring = false;     // the player comes back to an interrupted level
    bool isBoardChanged = false;  // and it was begun
    // and what it was left in the middle of goes on as soon as it is played
    static inline Unrest::Kind isToBeSettled{"isToBeSettled", Unrest::Play};
    // A played card has uncovered a plus card, which hasn't left the table yet.
    Unrest::Phase IsWaitingToClearDependendCards{"IsWaitingToClearDependendCards", Unrest::Play | Unrest::Taps};
    // Lets taps through again, unless something else still holds them back.
    void EnablePlaying();

    int GetMapCardCount() const { return Map_Cards.Count() - unusedMapCardCount; }
    bool IsLevelComplete() const;
    void CheckIfAllMapCardsCompleted();
    // After every change of the talon: offers help when it is empty.
    Task<> CheckDeckCards();
    bool ShouldShowHint = false;
    bool GetShowHint() const { return ShouldShowHint; }
    void SetShowHand(bool shouldShow) { ShouldShowHint = shouldShow; }

    // ---- Card values: BoardManager.Values.cpp ----

    List<int> Indexes;        // card values not drawn yet
    List<int> Map_Sequence;   // for each slot, -2 for any
    List<int> Deck_Sequence;  // for each talon card from the bottom, -1 for one that matches nothing, -2 for any
    bool tableCardsDefined = false;
    void SetTableCardsDefined(bool areDefined) { tableCardsDefined = areDefined; }
    int GenerateCardIndexValue();
    List<int> GetIndexes(int count);
    void CheckIndexes(int count);
    void Create_Sequence();
    // A card that opens too long a run at the start gets another value.
    void Check_Initial_Sequence(Ref<Card> card);
    void Change_Map_Card(Ref<Card> card);

    // ---- The deal: BoardManager.Deal.cpp, BoardManager.Resume.cpp ----

    // Starts the board of a level: the scene calls it before the layout is loaded.
    void LevelStart();
    void Card_Generate();
    bool SkipRestore(const GameStateData& saved) const;
    Shared<UserLevelPlayData> LevelPlayData;  // what this attempt did, for live events

    // ---- Turning face up: BoardManager.Reveal.cpp ----

    void Check_Card_Dependencies(const List<int>& slots, bool shouldCheckWildCard);
    bool CanFlip(const List<int>& coveredBy) const;
    int ZeroDependancyCardCount() const;
    Task<> Flip_Card_Anim(Ref<Card> card, bool IsCardUnderCloudFlipAnim);
    Task<> Flip_Front_Cards();
    const char* MatchLetter(const Card& card) const;  // "M" when some open card matches it, else "N"
    std::string lastRevealedCards;                    // by the last move: "3_H7_M,"

    // ---- A card leaves the table without being played: BoardManager.Leaving.cpp ----

    // Out of play, out of the snapshot, and worth its piece of track. It covers others until it has another parent and
    // Card::Check_Depended_Cards is called.
    void TakeOffTable(Ref<Card> card, Ref<SceneObject> parent);
    // Once such cards are gone and what they covered has turned: kites leave a table without open cards, a wide table moves on,
    // and an empty one is won.
    void SettleTable();

    // ---- Talon and waste pile: BoardManager.Talon.cpp ----

    static constexpr int ShownWasteCards = 5;
    void ProcessHeadCard(Ref<Card> card, bool shouldRemove);
    Task<> Card_Draw_Anim();
    Task<> Draw_Wild_Card_Anim(Ref<Card> card);
    bool IsLastCardIsWild() const;
    Ref<Card> NewTalonCard(Ref<SceneObject> parent, int value);
    // Makes a new card part of the talon, counted from the bottom, but leaves it where it is seen. It must have its kind by now.
    void InsertIntoTalon(Ref<Card> card, int place);
    static float TalonPlace(int index, int count) { return -10.0f * (count - 1 - index); }
    bool IsRearranging = false;
    void RearrangeDecks() { Run(Rearrange_Deck_Anim()); }
    Task<> Rearrange_Deck_Anim();
    Task<> Rearrange_Deck(std::function<void()> action = nullptr);
    Task<> ArrangeDeckCards();
    Task<> MoveLayerOfTalonCards();
    void HideCurrentCardAndShadow();
    // It leaves the talon without being drawn, and lies with the discarded cards.
    Ref<Card> TakeFromTalon(int place);

    // ---- The waste card is used up: BoardManager.Spend.cpp ----

    Task<> WasteCardAtRest();  // it may still be on its way to the pile
    void HideShadowOfLastWasteCard();
    // Takes it off the pile; what becomes of its object is up to the caller. True when the card below takes over, false when the
    // talon turns one up, which lets the player go on by itself. With neither, a blank card is left and the player is out of
    // moves.
    bool ConsumeWasteCard();

    // ---- The end: BoardManager.Teardown.cpp ----

    // Everything falls off the screen, and the attempt is over.
    void Remove();
    Refs<SceneObject> card_fall = InScene("card_fall/*");

    // ---- Hints and tutorials: BoardManager.Tutorials.cpp ----

    Ref<Card> ActiveGhostCard;  // shows the recommended move
    bool IsFTUEAtLevelStart() const;
    void CheckTutorial();
    Task<> ShowFTUI();
    void AddCardForLevelPlayData(Ref<Card> card);

    // ---- The table's own analytics: BoardManager.Analytics.cpp ----

    void LogFaceDownCardsDealt();
    void LogFaceUpCardsDealt();
    void LogLevelHasHiddenCards();
    void LogTalonCardsDealt();
    void LogPileCardDealt(const std::string& matchType);
    void LogLevelScreenClosedEvent();
    void LogRanOutOfTalonCards();

private:
    void OnCreate() override;
    void OnDestroy() override;

    void StartLevelPlayData();
    void GenerateMapSequence();

    Task<> Cards_Map_Anim();
    Task<> Cards_Deck_Anim();
    Task<> SetBoardCardPosition(Ref<Card> card, Vector2 slot, Vector3 rotation);
    void FlyInHiddenCard(Ref<Card> card);
    void Set_Card_Depended_Data();
    const List<int>* IsCardDepended(int slot) const;
    bool IsLaterSegment() const;  // of a train level, dealt while its talon goes on

    Shared<GameStateData> Saved() const;
    const BoardCard* RecordOf(const GameStateData& saved, int position) const;  // none unless the level is resumed
    void BuildHeadCards(const List<HeadCard>& saved);
    void ResumeLevel(const GameStateData& saved);
    Task<> SettleTableOnceItIsPlayed();

    Task<> FlipUncoveredCards(Shared<GameStateData> saved);
    void ReleasePictures();
    Task<> WaitForLocks();

    void HandleCardAddedToHead();
    void HandleCardRemovedFromHead();
    Task<> HideLowestWasteCard();
    void FollowDraw();
    void EndDraw(Ref<Card> card);

    Task<> RemoveCards();

    int unusedMapCardCount = 0;  // slots that were cleared before the level was interrupted
};
