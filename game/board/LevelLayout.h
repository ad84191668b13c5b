#pragma once

#include <optional>
#include <string>

#include "engine/data/Enum.h"
#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "game/match/LevelEase.h"

// The layout document of one level, as it lies in content/levels or in a downloaded level pack. The table's places ("slots") are
// numbered from 0 in the order in which their cards are laid down, and the rest of the document speaks of them by number. A card
// value is 0 to 51: suit x 13 + rank - 1, with the suits Spades, Diamonds, Hearts, Clubs.

ENUM(Game_Modes, NONE, EASY, MEDIUM, HARD)
ENUM(Sub_Game_Modes, NONE, EASY, MEDIUM, HARD)

// Which cards cover a slot. Its card turns face up once all of them have left the table.
struct Depended_On {
    int index = 0;
    List<int> depend;
    FIELDS(index, depend)
};

// Adds that many cards to the talon when it is uncovered.
struct PlusCard {
    int index = 0;
    int Value = 0;
    FIELDS(index, Value)
};

// Its rank climbs (1) or falls (-1) with every move.
struct IncrementalCards {
    int index = 0;
    int Value = 0;
    FIELDS(index, Value)
};

// Shows two neighbouring ranks at once, the lower one being a Jack (10), a Queen (11) or a King (12).
struct DoubleValueCards {
    int index = 0;
    int Value = 11;
    void SetValue(int value) { Value = value >= 10 && value <= 12 ? value : 11; }
    FIELDS(index, (Value, Via(&DoubleValueCards::SetValue)))
};

// A key (1) or a door (2): they leave the table together.
struct FishCard {
    int index = 0;
    int Value = 0;
    FIELDS(index, Value)
};

// Matches cards of its colour only: red (1) or black (2).
struct TintCard {
    int index = 0;
    int Value = 0;
    FIELDS(index, Value)
};

// Matches every card of its colour: red (1) or black (2).
struct ColorWildCard {
    int index = 0;
    int Value = 0;
    FIELDS(index, Value)
};

// Lies under a cloth that a card of the right suit lifts: documents count the suits from 0, the loaded layout from 1.
struct ColorCard {
    int index = 0;
    int Value = 0;
    FIELDS(index, Value)
};

struct BombCard {
    int index = 0;
    int maxMoves = 0;
    FIELDS(index, maxMoves)
};

// Value is the slot of the shield that this gem opens.
struct GemCards {
    int index = 0;
    int Value = 0;
    FIELDS(index, Value)
};

// Opens with five gems (0) or with three (1).
struct ShieldCard {
    int index = 0;
    int Value = 0;
    FIELDS(index, Value)
};

struct Json_Rope_Data {
    int FirstIndex = 0;
    int SecondIndex = 0;
    FIELDS(FirstIndex, SecondIndex)
};

struct CardSuitMapSequenceType {
    int Index = 0;
    int Suit = 0;
    FIELDS(Index, Suit)
};

// The talon when the level is played harder than usual.
struct HardDifficultyConfig {
    int noMatchLimit = 0;
    int talonCount = 0;
    FIELDS((noMatchLimit, Key("NML")), (talonCount, Key("TC")))
};

// The talon when the number of useless draws is limited.
struct NewNoMatchLimitConfig {
    int noMatchLimit = 0;
    int talonCount = 0;
    Shared<HardDifficultyConfig> hardDifficultyConfig;
    FIELDS((noMatchLimit, Key("NML")), (talonCount, Key("TC")), (hardDifficultyConfig, Key("HD")))
};

struct Vec2 {
    float x = 0, y = 0;
    FIELDS(x, y)
};

// Wants a card of its rank ("rank", 0 the Ace) or of its suit ("suit") before it flies off with its cloud.
struct KiteData {
    int Index = 0;
    int CloudIndex = 0;
    int SortIndex = 0;
    List<float> Position;
    float Rotation = 0;
    std::string Type;
    std::string Value;

    Vec2 GetPosition() const { return {Position[0], Position[1]}; }
    FIELDS(Index, CloudIndex, (SortIndex, Key("idx")), (Position, Key("pos")), (Rotation, Key("rot")), (Type, Key("tp")),
           (Value, Key("val")))
};

// A cloud over some of the cards, held by its kites.
struct CloudPatchData {
    int Index = 0;
    std::string CloudForm;
    List<float> CloudPosition;
    List<int> CardIndexes;
    List<KiteData> KiteDatas;

    Vec2 GetPosition() const { return {CloudPosition[0], CloudPosition[1]}; }
    FIELDS(Index, (CloudForm, Key("ct")), (CloudPosition, Key("cp")), (CardIndexes, Key("kbc")), (KiteDatas, Key("kbk")))
};

struct RunJson {
    std::string dir;
    int steps = 0;
    FIELDS(dir, steps)
};

struct MainPathJson {
    float stoneSize = 0;
    Vec2 startPoint;
    List<RunJson> runs;
    List<int> pathDependencies;
    Vec2 kennelPosition;
    Vec2 dogPosition;
    FIELDS(stoneSize, startPoint, runs, pathDependencies, kennelPosition, dogPosition)
};

struct PathObstacleDetails {
    std::string name;
    Vec2 position;
    float scale = 0;
    FIELDS(name, position, scale)
};

// The stones on which the dog walks home.
struct PavedPathDetails {
    List<Vec2> dummyStones;
    List<PathObstacleDetails> obstacles;
    Shared<MainPathJson> mainPath;
    FIELDS(dummyStones, obstacles, mainPath)
};

// The layout itself: one for a level, and one for each further stretch of a train level.
struct Data {
    int NumOfCards = 0;
    List<std::string> CardPosition;  // "(x,y)" from the middle of the table
    List<float> CardRotation;
    List<Depended_On> DependedOn;
    List<int> MapSequence;  // a card value for each slot, or -2: any
    List<CardSuitMapSequenceType> CardSuitMapSequence;

    int NumberOfDeckCards = 0;  // the first waste card included
    int NonMatchLimit = 0;
    int OrigialNumOfDeckCards = 0;
    List<int> TalonSequence;  // a card value for each talon card from the bottom, -2: any, -1: one that matches nothing
    List<int> CardManipulation;
    std::optional<int> DeckFirstCard;  // once loaded: one more than the value, or 0 for none
    Shared<HardDifficultyConfig> hardDifficultyConfig;
    Shared<NewNoMatchLimitConfig> newNoMatchLimitConfig;

    List<PlusCard> PlusCards;
    List<::IncrementalCards> IncrementalCards;
    List<int> LockedCards;
    List<int> DoubleValueCards;  // the older form, without values
    List<::DoubleValueCards> DoubleValueCardsV2;
    List<int> WildCards;
    List<int> BlockerLockedCards;
    List<int> BombCards;
    List<BombCard> BC;
    List<FishCard> FishCards;
    List<TintCard> TintCards;
    List<ColorWildCard> ColorWildCards;
    List<int> FreezeCards;
    List<ColorCard> ColorCards;
    List<int> PirateCard;
    List<int> MirrorCards;
    List<ShieldCard> GemBlockerCards;
    List<::GemCards> GemCards;
    List<Json_Rope_Data> DataOfRope;
    bool IsRopeLevel = false;

    bool IsScrollableLevel = false;
    List<int> ScrollableCards;

    Game_Modes LevelMode = Game_Modes::NONE;
    Sub_Game_Modes LevelSubMode = Sub_Game_Modes::NONE;

    bool IsBalloonBasketLevel = false;
    LevelEase BalloonCardsEase = LevelEase::None;
    int NumberOfBalloonBasketCards = 0;

    Shared<PavedPathDetails> pavedPathDetails;

    bool IsKiteBlockerLevel = false;
    List<CloudPatchData> CloudPatches;

    List<Shared<Data>> ExtraSegments;
    int SegmentEase = 0;

    FIELDS(NumOfCards, CardPosition, CardRotation, DependedOn, MapSequence, (CardSuitMapSequence, Key("CSM")), NumberOfDeckCards,
           (NonMatchLimit, Key("NML")), OrigialNumOfDeckCards, TalonSequence, CardManipulation, DeckFirstCard,
           (hardDifficultyConfig, Key("HD")), (newNoMatchLimitConfig, Key("NML_EX")), PlusCards, IncrementalCards, LockedCards,
           DoubleValueCards, DoubleValueCardsV2, WildCards, BlockerLockedCards, BombCards, BC, FishCards, TintCards,
           (ColorWildCards, Key("CW")), (FreezeCards, Key("FreezeCard")), ColorCards, PirateCard, MirrorCards,
           (GemBlockerCards, Key("GBC")), (GemCards, Key("GC")), (DataOfRope, Key("RoapCards")), IsRopeLevel, IsScrollableLevel,
           ScrollableCards, LevelMode, LevelSubMode, (IsBalloonBasketLevel, Key("IBBL")), (BalloonCardsEase, Key("BBD")),
           (NumberOfBalloonBasketCards, Key("BBCC")), (pavedPathDetails, Key("PSP")), IsKiteBlockerLevel,
           (CloudPatches, Key("kb")), ExtraSegments, SegmentEase)
};

struct MAP {
    std::string en;
    Shared<Data> data;
    FIELDS(en, data)
};

// The slot of which an entry of these lists speaks.
inline int SlotOf(int slot) { return slot; }
inline int SlotOf(const Json_Rope_Data& rope) { return rope.FirstIndex; }
inline int SlotOf(const CardSuitMapSequenceType& suit) { return suit.Index; }
template <class Special>
int SlotOf(const Special& special) {
    return special.index;
}
