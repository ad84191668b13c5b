#pragma once

#include <functional>
#include <optional>
#include <string>
#include <utility>

#include "engine/data/Enum.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "game/match/Unrest.h"

class Card;
class CloudPatchObject;
class KiteObject;
class PersonalisedLevelTuningManager;

ENUM(Game_States, PAUSE, RESTORE, PLAY, WIN, OVER)

// The rules of a move and what follows from it: which card may be played, special cards, and the end of the table.
class GameManager : public Component {
public:
    using Game_States = ::Game_States;

    static inline Ref<GameManager> Instance;

    Game_States Current_Game_State = Game_States::PAUSE;
    static bool IsResuming() { return Instance->Current_Game_State == Game_States::RESTORE; }  // an interrupted level comes back
    Ref<Card> Head_Card;  // on top of the waste pile: every table card is judged against it

    // ---- A move: GameManager.Move.cpp, GameManager.Match.cpp ----

    // Judges a tapped table card against the waste card and plays it, or refuses it with a shake.
    // `isCardSeconRopeCard`: it follows the other card of its rope.
    void Check_Card(Ref<Card> card, bool isCardSeconRopeCard);
    void Refuse(Ref<Card> card);
    void LogInvalidMove(Ref<Card> card);
    // Plays a card that was accepted. A locked one is opened instead.
    Task<> On_Card_Match(Ref<Card> card);
    void PostCardMatchAction(Ref<Card> cardMatched);

    // The card of the last tap isn't the waste card yet: no other may be judged.
    static inline Unrest::Kind IsMoveBeingApplied{"IsMoveBeingApplied", Unrest::Play};

    int moveNumber = 1;  // of the next move
    int invalidMoveCount = 0;
    void MoveUsed();
    void CheckForLastMove();  // with an empty talon the way on is offered
    void SetMoveNumber(int number) { moveNumber = number; }
    void SetInvalidMoveNumber(int count) { invalidMoveCount = count; }
    int GetInvalidMoveCount() const { return invalidMoveCount; }

    static void HideHints();  // the player knows what to do

    Task<> Shake(Ref<SceneObject> object);
    static bool IsItNormalCard(Card& card);  // one that a leaf may lock

    // ---- The level: GameManager.cpp ----

    // The level scene calls it when the layout is loaded and before the cards are dealt.
    void LevelStart();
    void ReportLevelStart();  // once the attempt is counted
    void RestartGame();       // opens the level scene anew
    Task<> Scale_Animation(Ref<Card> card, float scale);

    int Plus5_CostingPowerUsedCount = 0;
    int Plus5CardCount = 0;
    int Power_Used_Count = 0;
    int WildCardCount = 0;
    int UndoCount = 0;
    int Extra3CardAdWatchedCount = 0;
    bool IsPlus5Used = false;  // cards were added in this level, bought or for an ad
    int Score = 0;             // the ranks of all cards played
    bool IsHintEnabled = false;
    bool IsBonusLevel = false;
    Unrest::Phase iswildCardClick{"iswildCardClick", Unrest::Play | Unrest::WasteCard};
    Unrest::Phase isDeckCardClick{"isDeckCardClick", Unrest::WasteCard | Unrest::Release};
    Setting<bool> IsFTUI{"IsFTUI", false};  // a level that teaches the basics. Before there are streaks, none grows on it

    void RefreshIsHintEnabled();
    bool IsTalonValuesDefined() const;
    // Whether the talon stays as the level has it, whatever the personal tuning says, and why.
    std::pair<bool, std::string> ShouldPersonalizedTalonChangeSkipped() const;
    bool ShouldShowWildCardOption();
    void LogValidMoveEconomy(Ref<Card> card, int coinsEarned);

    // ---- The end of the table: GameManager.Completion.cpp ----

    void Card_Match_Anim(Ref<Card> cardObject);
    Task<> OnBoardComplete(Ref<Card> card);  // the last card, or none

    // A table of nothing but wild cards clears itself, card by card.
    bool OnlyWildCardsOnTable() const;
    Task<> AutoPlayWildCards();

    // ---- A card drawn above its neighbours: GameManager.Canvas.cpp ----

    void AddCanvasInWildCard(Ref<SceneObject> card, int SortingOrder);
    void RemoveCanvasFromWildCard(Ref<SceneObject> card);
    // The same, but not on rope levels.
    void AddCanvasInCard(Ref<SceneObject> card, int SortingOrder);
    void RemoveCanvasFromCard(Ref<SceneObject> card);

    // ---- Special cards, each in its own folder under specials/ ----

    Ref<SceneObject> DiscardedCardsParent = Maybe("DiscardedCardsParent");  // of cards that have left the game

    // Kites
    Ref<KiteObject> CurrentSelectedKite;  // flies off with this move
    Ref<CloudPatchObject> CurrentSelectedCloudPatch;
    void KiteAndCloudFlyOffManager(Ref<Card> card);

private:
    void OnCreate() override;
    void OnPause(bool paused) override;

    void SaveAtPause();
    void LogPersonalizedLevelAnalytics(const PersonalisedLevelTuningManager& tuning) const;
    void LogPersonalizedV3LevelAnalytics(PersonalisedLevelTuningManager& tuning) const;
    void SendInitialItemsAnalytics() const;

    void Accept(Ref<Card> card) { Run(On_Card_Match(card)); }
    void OfferHint() const;
    static bool MayMoveBesideRopes(Card& card, const Card& waste);
    void MoveOntoWastePile(Ref<Card> card);
    void TakeAsWasteCard(Ref<Card> card);
    void FinishMove(Ref<Card> card, bool wasWasteWild);
};
