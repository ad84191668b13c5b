#include "game/cards/Card.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateHelper.h"
#include "game/board/BoardManager.h"
#include "game/cards/Special.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/LevelManipulator.h"
#include "game/match/TalonCardManipulation.h"
#include "game/specials/PowerUse.h"
#include "game/specials/davi/DaviPath.h"
#include "game/specials/rope/RopeManager.h"
#include "game/specials/train/TrainLevel.h"

namespace Words = Constants::AnalyticsConstants;

// ---- What lies under a card, and over it ----

bool Card::CanFlip() const { return Depended_On.empty() || BoardManager::Instance->CanFlip(Depended_On); }

void Card::Check_Depended_Cards(bool shouldCheckWildCard) {
    BoardManager& board = *BoardManager::Instance;
    GameManager& game = *GameManager::Instance;
    if (!Determine_To.empty())
        board.Check_Card_Dependencies(Determine_To, shouldCheckWildCard);
    else if (shouldCheckWildCard && game.OnlyWildCardsOnTable())
        game.Run(game.AutoPlayWildCards());
    DaviPath::Instance->CheckPavedPathDependencies(Card_Index);
}

// ---- Turning face up ----

void Card::Flip_Card(bool IsCardUnderCloudFlipAnim) {
    BoardManager& board = *BoardManager::Instance;
    if (Manipulation == 1 && !Is_Revealed && !Is(Unturned) && !Has_DoubleValue) {
        if (IsOnTable()) {
            LevelManipulator& difficulty = *LevelManipulator::Instance;
            difficulty.Map_Card_Manipulation(this);
            LogFaceDownCardRevealed(static_cast<int>(difficulty.SelectedEase), board.MatchLetter(*this));
        }
    } else {
        LogFaceDownCardRevealed(-1, board.MatchLetter(*this));
        if (Is_WildCard) LogWildCardRevealed();
        if (IsColorWildCard) LogColorWildCardRevealed();
    }
    if (isFlipAnim) return;

    Card_Img->SetTakesTaps(true);
    Is_Revealed = true;
    isFlipAnim = true;
    board.Run(board.Flip_Card_Anim(this, IsCardUnderCloudFlipAnim));
    if (IsRope) {
        if (ropeManager->IsAnyRopeCardIsColorCard()) {
            GameStateHelper::UpdateCardInBoard(*this);
            return;
        }
        ropeManager->Run(ropeManager->ActiveOrDisactive_CurrentRopeCards(0.05f));
    }
    Tell(&Special::OnTurnsUp);
    GameStateHelper::UpdateCardInBoard(*this);
}

// ---- Analytics ----

void Card::LogTalonCardRevealed(const std::string& matchType, bool isAutoReveal) {
    const TalonCardManipulation& talon = *TalonCardManipulation::Instance;
    std::string type = matchType;
    if (GameManager::Instance->IsTalonValuesDefined())
        type = matchType == Words::MatchType::NON_MATCH ? Words::MatchType::FIXED_NM : Words::MatchType::FIXED_VALUE;
    LevelEvents::LogAction(Words::Game::CARD_REVEAL, {.phylum = Words::Game::TALON,
                                                      .analyticsClass = type + (isAutoReveal ? "_A" : "_M"),
                                                      .value = talon.isKarmaRoll ? 1 : 0,
                                                      .value2 = static_cast<float>(talon.karmaCount),
                                                      .value3 = TrainLevel::TrainStationForLog(GetCardCode())});
}

void Card::LogFaceDownCardRevealed(int manipulatorDifficulty, const std::string& matchType) {
    std::optional<std::string> obstacle = GetObstacleName();
    if (!obstacle) return;
    LevelEvents::LogAction(Words::Game::CARD_REVEAL, {.phylum = Words::Game::FACE_DOWN,
                                                      .analyticsClass = obstacle,
                                                      .value2 = static_cast<float>(manipulatorDifficulty),
                                                      .value3 = TrainLevel::TrainStationForLog(GetCardCode() + "_" + matchType)});
}

void Card::LogWildCardRevealed() {
    LevelEvents::LogAction(
        Words::Game::CARD_REVEAL,
        {.phylum = Words::Game::WILD, .value2 = -1.0f, .value3 = TrainLevel::TrainStationForLog(GetCardCode())});
}

static std::string WasteCardCode() { return GameManager::Instance->Head_Card->GetCardCode(); }

void Card::LogWildCardUsed(const std::string& wildCardUsedFrom, std::optional<int> moveNumber) {
    PowerUse::Log(Words::Game::WILD, wildCardUsedFrom, moveNumber, WasteCardCode());
}

void Card::LogWildCardUsedEconomy(const std::string& wildCardUsedFrom, const std::string& transaction, int coinsUsed,
                                  int totalValue) {
    PowerUse::LogEconomy(Words::Game::WILD, wildCardUsedFrom, transaction, coinsUsed, totalValue, WasteCardCode());
}
