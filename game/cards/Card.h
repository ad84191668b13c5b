#pragma once

#include <functional>
#include <optional>
#include <source_location>
#include <string>

#include "engine/data/List.h"
#include "engine/draw/Color.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/cards/Obstacle.h"
#include "game/cards/TintCardType.h"
#include "game/cards/WildCardType.h"
#include "game/match/Unrest.h"

class Animator;
class Canvas;
class Image;
class Particles;
class RopeManager;
class Special;
class Text;
struct BallonBasketCard;
struct BoardCard;
struct HeadCard;
struct TalonCard;
enum Trait : unsigned;

// A card: on the table, in the talon, on the waste pile or in the wild slot. Cards are used again and again, so that one object
// is many cards in its life.
class Card : public Component {
public:
    using Action = std::function<void()>;

    // ---- Value and covering: Card.cpp ----

    int Card_Number() const { return cardNumber; }  // 1 Ace to 13 King, 14 for wild cards
    void SetCard_Number(int value, std::source_location from = std::source_location::current());
    int Card_Type = 0;            // 0 Spades, 1 Diamonds, 2 Hearts, 3 Clubs, 4 wild
    int Card_Index = 0;           // the slot of a table card
    int Manipulation = 0;         // 1: the difficulty may choose the value anew when the card turns face up
    bool HasLayoutValue = false;  // in the talon: the level gives the value, and the difficulty leaves it alone
    Vector2 Position;             // on the table, from the layout
    Vector3 Rotation;

    bool Is_Folded = false;    // face down under other cards
    bool Is_Revealed = false;  // was shown face up
    List<int> Depended_On;     // the slots that cover this card
    List<int> Determine_To;    // the slots that this card covers

    // Makes the card another one. `index` is a card value (0 to 51), or -2 for any.
    void SetCardData(int index, float posX, float posY, float rotX, float rotY, float rotZ);
    void SetTableCardSuitAsPerLevelJson();
    void ValidateAndFixCardData();
    void ValidateCardNumber(const char* callerMethod) const;
    void ValidateCardSuit(const char* callerMethod) const;
    void SetDependedData(const List<int>& depend);
    void SetCardManipulation(int value) { Manipulation = value; }
    void Reset();

    static std::string GetType(int type);    // "Hearts-"
    static std::string GetName(int number);  // "Q"
    std::string GetCardCode() const;         // "12_H7"
    bool IsRed() const { return Card_Type == 1 || Card_Type == 2; }

    void RestoreCard(const BoardCard& saved);
    void RestoreTalonCard(const TalonCard& saved);
    void RestoreHeadCard(const HeadCard& saved);

    bool IsOnTable() const;

    // ---- Kinds: Card.Kinds.cpp ----

    bool Is_WildCard = false;
    bool Is_Draw_Wild = false;  // played from the wild slot
    bool Is_DiceCard = false;
    bool Is_BlankCard = false;  // unseen, it stands for an empty waste pile: only a wild card can be played on it
    WildCardType wildCardType = WildCardType::Regular;

    void Set_Wild_Card();
    void RemoveCardAsWildCard();
    void Set_Card_As_Dice_Card();
    void Set_Blank_Card();

    // What all kinds together make of it: specials/Specials.cpp
    bool Is(Trait trait) const;
    Obstacle GetObstacle() const;
    std::optional<std::string> GetObstacleName() const;  // none for a plain card
    bool HasObstacle() const;
    bool IsAnyWildCard() const { return Is_WildCard || IsColorWildCard; }
    void LogObstacleMoveEvent(const std::string& obstacle, bool isMove, bool isCardRemoved, std::optional<int> moveNumber = {});

    // ---- Looks: Card.Look.cpp ----

    Ref<Image> Card_Img = InScene("Card_Img");  // the face or the back; takes the taps
    Ref<Image> Shadow = InScene("Shadow");
    Ref<SceneObject> CardMask = InScene("CardMask");  // all of the card but its shadow
    Ref<SceneObject> Glow = Maybe("Glow");            // it matches
    Ref<SceneObject> StreakCardGlow = Maybe("StreakCardGlow");
    Ref<SceneObject> RecommendedCardGlow = Maybe("RecommendedCardGlow");
    Ref<SceneObject> LastCard = Maybe("LastCard");  // marks the card that won the level
    Ref<SceneObject> BonusCardRim = Maybe("BonusCardRim");
    Ref<Animator> cardAnimator = Maybe("cardAnimator");  // turns what is left of the talon into coins
    Vector3 TargetScale{1, 1, 1};                        // at rest

    // The face for the card's present state.
    void SetCardSprite(bool setCardFormirror);
    void ShowBack();
    void EnableCard();
    void DisableCard();
    void HideCard();
    void EnableCardMaskAndShadow();
    void ShowStreakGlow();
    void ChangeColor(Color color);
    // The part that turns when the card does.
    Ref<SceneObject> Visual() const { return Object().Child(0); }

    // ---- Taps and turning face up: match/Card.Taps.cpp, match/Card.Reveal.cpp ----

    bool isFlipAnim = false;
    bool shouldSpeedUpCardAnim = false;  // only wild and plus cards are left

    void Card_Click();
    bool ShouldProcessCardClick(bool isCardClick);
    std::string GetTrueFunctionName() const;  // what refuses a tap, or nothing
    void Map_Card_Clicked();
    void AutoplayTableCard();
    void Deck_Card_Clicked();
    void AutoOpenTalonCard();
    Task<> Draw_Wild_Card_Clicked(bool shouldOpenStore, bool shouldOverrideWild);
    void UseWildCard(bool shouldOverrideWild);
    void LogBlockStreakCardClick();
    void LogBlockCardClick();

    void Check_Depended_Cards(bool shouldCheckWildCard);
    bool CanFlip() const;
    void Flip_Card(bool IsCardUnderCloudFlipAnim);
    Task<> RemoveDeckCard(Vector3 targetPosition, Vector3 targetRotation, Action action);

    void LogTalonCardRevealed(const std::string& matchType, bool isAutoReveal);
    void LogFaceDownCardRevealed(int manipulatorDifficulty, const std::string& matchType);
    void LogWildCardRevealed();
    void LogWildCardUsed(const std::string& wildCardUsedFrom, std::optional<int> moveNumber);
    void LogWildCardUsedEconomy(const std::string& wildCardUsedFrom, const std::string& transaction, int coinsUsed,
                                int totalValue);

    // ---- Flights: Card.Flight.cpp ----

    Setting<float> Move_Speed{"Move_Speed", 2};
    Vector3 CardStartAngelPos;  // how it lay when it took off
    bool isCardBeingAddedToTalon = false;
    bool IsLockAnimRunning = false;  // finds its place in the talon by itself

    // Onto the waste pile. The action runs once it has landed.
    Task<> Move_Card_Anim(Action action = nullptr, bool IsCanvasNeeded = false);
    Task<> Move_Last_Card_Anim(Action action = nullptr);
    // Into the talon.
    Task<> Splin_Anim(Vector2 targetPos, std::function<void(Ref<Card>)> OnComplete = nullptr);
    void LiftShadow(double seconds);
    Task<> Scale_Animation(Ref<SceneObject> object, float scale);
    static Vector3 GetAnchor(Vector3 pos) { return {0, pos.y + 500, 0}; }
    void FallCard();

    // ---- Face down again: Card.Fold.cpp ----

    void Fold_Card();
    void Fold_Determined_Card();
    Task<> Fold_Card_Anim(Ref<Card> card);

    // ---- Shakes, glows and hints: Card.Feedback.cpp ----

    Setting<float> ShakeRotation{"ShakeRotation", 15};
    Setting<float> ShakeRotationTime{"ShakeRotationTime", 1};
    Setting<int> ShakeVibration{"ShakeVibration", 5};
    Setting<float> ShakeElastic{"ShakeElastic", 0.75f};
    Ref<SceneObject> GhostCard = Maybe("GhostCard");  // plays the recommended move
    Ref<Image> GhostCardImage = Maybe("GhostCard");

    void Shake(bool IsHighlight, bool shouldScale, bool shouldRotate);
    bool IsShaking() const;
    Vector3 GetShakeCardRotation() const { return Rotation; }  // in the world
    void Highlight_Card();
    void Highlight_WildCard(float WaitTime);
    void ShowRecommendedCardUI();
    void HideRecommendedCardUI();
    void StopGhostAnimation();

    // ================ Special cards: each lies in its own folder under specials/ ================

    // What lies on a card is made only when it is needed, from a template of its own; until then its references are empty.
    Ref<SceneObject> ColorCardParent = Maybe("ColorCardParent");
    Ref<SceneObject> Wear(std::string_view overlay);
    // Those that are components of the card: Special.h. A cloth keeps all others out of the play.
    List<Ref<Special>> Specials() const;
    void Tell(void (Special::*moment)());
    Ref<Special> WithOwnWay() const;  // of leaving

    // ---- Tints, colour wilds and double values: specials/drape/ ----
    bool IsColorWildCard = false;
    bool IsTintCard = false;
    TintCardType tintCardType{};
    bool Has_DoubleValue = false;  // also counts as the next rank
    void SetUpColorWildCard(int wildType);
    void RemoveCardAsColorWildCard();
    void SetUpTintCard(int tintType);
    void ResetTintCard();
    void Set_DoubleCard(int value, int cardType);
    void ResetDoubleCard();
    void LogColorWildCardRevealed();

    // ---- Clouds and kites: specials/kite/ ----
    bool IsCardUnderCloud = false;
    bool IsCardKiteClearingCard = false;
    Task<> MoveCardMatchingWithKiteAnim();
    Vector2 KitePlace() const;  // of the kite that it cuts on its way, seen from its parent

    // ---- Ropes: specials/rope/ ----
    bool IsRope = false;
    bool IsSecondCardMove = false;
    bool IsRopeCardOfMove = false;
    bool isRopeButJointcardisColorCard = false;
    int IndexOfCardLayer = 1;
    Ref<RopeManager> ropeManager;
    Ref<SceneObject> PosRect;               // the knot
    std::optional<Unrest::Work> ropeMove;   // from its match until it has landed, and on a rope its partner too
    Event<Ref<SceneObject>> OnCardFlipped;  // it has landed on the waste pile
    void TieTo(Ref<RopeManager> rope);
    void Untie();
    void ShowRope(bool isShown);
    void SetRedAndGreenDot();
    void AddCanvasInCard();
    void Set_IndexOf_Card(std::optional<int> sortingOrder = {});
    void Set_Moving_CardIndex();
    void RemoveCanvasInCard();
    Task<> FlipAnimationDone_CheckIsRopeCard();

    // ---- The balloon basket: specials/basket/ ----
    bool IsBalloonCard = false;
    int BalloonCardIndex = 0;
    void RestoreBallonBasketCard(const BallonBasketCard& saved);

    // ---- Wide levels: specials/scroll/ ----
    bool IsOutsideOfViewArea = false;
    bool Scrolled = false;
    float MovementIn_X = 0;

    // ---- Boosters: specials/slicer/, specials/windmill/ ----
    bool IsOnlyObstacleBeingCut = false;  // the card itself comes back, and covers others meanwhile
    void SetIsOnlyObstacleBeingCut(bool isBeingCut) { IsOnlyObstacleBeingCut = isBeingCut; }
    void SetObstacleLayerForSlicer();
    void RemoveObstacleLayerAfterSlicer();
    bool isWindMillCard = false;
    void SetWindMill();

private:
    void OnTap() override { Card_Click(); }
    void OnDestroy() override;

    void Spin(double seconds);
    void ComeToRest(Vector2 place);
    Task<> Land(Action action);
    Task<> Scale_Last_Card_Animation(Ref<SceneObject> object, float timeDivider);
    Task<> GhostCardAnimation(float delay);
    Task<> RepeatGhostAnimation();
    bool IsStillRecommended() const;

    int cardNumber = 0;
    Running _ghostCardRoutine, _repeatGhostCardRoutine;
};
