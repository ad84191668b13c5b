#include "game/cards/Card.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Random.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateData.h"
#include "game/attempt/GameStateHelper.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Special.h"
#include "game/cards/ThemeManager.h"
#include "game/foundation/constants/LevelFile.h"
#include "game/match/LevelEvents.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/specials/rope/RopeManager.h"

COMPONENT(Card);

namespace {

constexpr int Ace = 1, King = 13, WildNumber = 14, WildSuit = 4;

// Early levels deal any suits, so that the first tutorials look alike for everybody.
constexpr int FirstLevelWithFixedSuits = 11;

}

void Card::OnDestroy() { StopAllBelow(Object()); }

bool Card::IsOnTable() const { return BoardManager::Instance && Object().Parent() == BoardManager::Instance->Map_Parent; }

void Card::SetCard_Number(int value, std::source_location from) {
    if (value < 0) {
        LevelEvents::LogTrouble("negative Card_Number", fmt::format("Value: {}, StackTrace: {} ({}:{})", value,
                                                                    from.function_name(), from.file_name(), from.line()));
        return;
    }
    cardNumber = value;
    GameStateHelper::UpdateCard(*this);
}

void Card::SetCardData(int index, float posX, float posY, float rotX, float rotY, float rotZ) {
    BoardManager& board = *BoardManager::Instance;
    Manipulation = !board.tableCardsDefined || index == Constants::LevelJson::MANIPULATE_INDEX;
    if (index == Constants::LevelJson::MANIPULATE_INDEX) index = board.GenerateCardIndexValue();

    const bool hasAnySuit = ServerDataConfig::CurrentLevelIndex() < FirstLevelWithFixedSuits || board.tableCardsDefined;
    Card_Type = hasAnySuit ? Random::Range(0, 4) : index / 13 % 4;
    SetTableCardSuitAsPerLevelJson();
    SetCard_Number(index % 13 + 1);
    ValidateCardSuit("SetCardData");
    if (index != Constants::LevelJson::NON_MATCH_INDEX) ValidateCardNumber("SetCardData");
    Position = {posX, posY};
    Rotation = {rotX, rotY, rotZ};

    Object().SetName(GetType(Card_Type) + GetName(cardNumber));
    ShowBack();
    GameStateHelper::UpdateCardInBoard(*this);
}

void Card::SetTableCardSuitAsPerLevelJson() {
    if (!IsOnTable() || Is_WildCard || !LevelMapData::Instance) return;
    const auto* suit = LevelMapData::Instance->map.data->CardSuitMapSequence.Find(
        [this](const CardSuitMapSequenceType& entry) { return entry.Index == Card_Index; });
    if (suit) {
        Card_Type = suit->Suit;
        ValidateCardSuit("SetTableCardSuitAsPerLevelJson");
    }
    GameStateHelper::UpdateCardInBoard(*this);
}

void Card::ValidateAndFixCardData() try {
    const auto report = [this](const char* message) {
        AnalyticsSDK::LogException(std::runtime_error(message), "ValidateCardSprite", std::to_string(Card_Type),
                                   std::to_string(cardNumber));
    };
    if (Card_Type < WildSuit && (cardNumber < Ace || cardNumber > King) && !IsAnyWildCard()) {
        report("Invalid card number");
        SetCard_Number(Random::Range(Ace, King + 1));
        Card_Type = Random::Range(0, 4);
    } else if (IsAnyWildCard() && !(Card_Type == WildSuit && cardNumber == WildNumber)) {
        report("Invalid wild card");
        SetCard_Number(WildNumber);
        Card_Type = WildSuit;
    }
} catch (...) {
    AnalyticsSDK::LogException("ValidateAndFixCardData");
}

void Card::ValidateCardNumber(const char* callerMethod) const try {
    if (Card_Type < WildSuit && (cardNumber < Ace || cardNumber > King) && !IsAnyWildCard())
        AnalyticsSDK::LogException(std::runtime_error("Invalid card number"), "ValidateCardNumber", std::to_string(cardNumber),
                                   callerMethod);
} catch (...) {
    AnalyticsSDK::LogException("ValidateCardNumber");
}

void Card::ValidateCardSuit(const char* callerMethod) const try {
    if (IsAnyWildCard() && !(cardNumber == WildNumber && Card_Type == WildSuit))
        AnalyticsSDK::LogException(std::runtime_error("Invalid wild card"), "ValidateCardSuit", std::to_string(Card_Type),
                                   std::to_string(cardNumber), callerMethod);
} catch (...) {
    AnalyticsSDK::LogException("ValidateCardSuit");
}

void Card::SetDependedData(const List<int>& depend) {
    Is_Folded = true;
    Card_Img->SetTakesTaps(false);
    Depended_On = depend;
    for (int slot : depend) BoardManager::Instance->Map_Cards[slot]->Determine_To.Add(Card_Index);
}

std::string Card::GetType(int type) {
    switch (type) {
        case 1: return "Diamonds-";
        case 2: return "Hearts-";
        case 3: return "Clubs-";
        default: return "Spades-";
    }
}

std::string Card::GetName(int number) {
    switch (number) {
        case 1: return "A";
        case 11: return "J";
        case 12: return "Q";
        case 13: return "K";
        default: return std::to_string(number);
    }
}

std::string Card::GetCardCode() const {
    if (Is(Nameless)) return fmt::format("{}_ZZ", Card_Index);
    static constexpr const char* letters[] = {"S", "D", "H", "C", "W"};
    const char* letter = Card_Type >= 0 && Card_Type <= WildSuit ? letters[Card_Type] : "not_found";
    if (wildCardType == WildCardType::Red) letter = "R";
    if (wildCardType == WildCardType::Black) letter = "B";
    return fmt::format("{}_{}{}", Card_Index, letter, cardNumber);
}

void Card::Reset() {
    Card_Index = 0;
    HasLayoutValue = Is_Folded = Is_DiceCard = IsBalloonCard = Is_Draw_Wild = Is_Revealed = IsCardUnderCloud =
        IsCardKiteClearingCard = false;
    Object().SetLocalPosition({0, 70, 0});

    if (Is_WildCard) RemoveCardAsWildCard();
    if (IsColorWildCard) RemoveCardAsColorWildCard();
    while (const Ref<Special> special = Get<Special>()) SceneObject::Destroy(*special);
    // On the waste pile it had no shadow and took no taps.
    EnableCardMaskAndShadow();
    EnableCard();
    if (Has_DoubleValue) ResetDoubleCard();
    IsOutsideOfViewArea = false;
    RemoveCanvasInCard();
    Depended_On.clear();
    Determine_To.clear();
    ShowBack();

    IsTintCard = false;
    while (const Ref<SceneObject> overlay = ColorCardParent->Child(0)) SceneObject::Destroy(overlay);
    if (ropeManager) ropeManager->DestoryRop();
    ropeMove.reset();
    IsRope = isWindMillCard = Is_BlankCard = false;
    GameStateHelper::UpdateCardInBoard(*this);
}

// ---- Back from an interrupted level ----

static void TakeValue(Card& card, const auto& saved, const char* caller) {
    // Under a cloth that undo has laid back lies a wild card which only its lifting makes wild again.
    card.SetCard_Number(std::clamp(saved.CardNumber, Ace, saved.CardSuitType == WildSuit ? WildNumber : King));
    card.Card_Type = saved.CardSuitType;
    card.ValidateCardSuit(caller);
    card.ValidateCardNumber(caller);
}

void Card::RestoreCard(const BoardCard& saved) {
    TakeValue(*this, saved, "RestoreCard");
    Is_Revealed = saved.IsRevealed;
    Card_Index = saved.CardIndex;
}

void Card::RestoreTalonCard(const TalonCard& saved) {
    TakeValue(*this, saved, "RestoreTalonCard");
    if (saved.CardNumber == 0) SetCard_Number(0);  // it is to match nothing
    HasLayoutValue = saved.CardIndex == 1;
    Is_Revealed = saved.IsRevealed;
    GameStateHelper::UpdateCardState(*this, saved.CardType, -1);
}

void Card::RestoreHeadCard(const HeadCard& saved) {
    TakeValue(*this, saved, "RestoreHeadCard");
    Is_Revealed = true;
    GameStateHelper::UpdateCardState(*this, saved.CardType, saved.CardTypeValue);
}
