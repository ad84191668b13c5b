#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/OutOfMoves.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/StreakRewardManager.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/specials/davi/DaviPath.h"
#include "game/specials/fish/Fish.h"
#include "game/specials/freeze/Fires.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/train/TrainLevel.h"
#include "game/specials/undo/UndoManager.h"
#include "game/tutorial/FTUENames.h"
#include "game/tutorial/FTUERules.h"
#include "game/tutorial/FirstTimeUserInterface.h"
#include "game/win/LevelWin.h"

void BoardManager::EnablePlaying() {
    if (!Unrest::Holds(Unrest::Release)) Is_Card_Draw = false;
}

bool BoardManager::IsLevelComplete() const {
    // A puzzle that has lost its path must not be solved by any match.
    if (DaviDailyPuzzleController::IsDaviPuzzleLevel() && !DaviPath::Instance->pathCardsDependencyStatus.empty())
        return DaviPath::Instance->IsSolved();
    return GetMapCardCount() == 0;
}

void BoardManager::CheckIfAllMapCardsCompleted() {
    const TrainLevel& train = *TrainLevel::Instance;
    if (!IsLevelComplete() || train.IsBetweenSegments) return;
    if (!train.IsCurrentLevelTrainLevel() || train.IsCurrentTrainSegmentLast()) LevelWin::Instance->UpdateGameState();
    GameManager::Instance->Run(GameManager::Instance->OnBoardComplete(nullptr));
}

Task<> BoardManager::CheckDeckCards() {
    const GameManager& game = *GameManager::Instance;
    const int level = ServerDataConfig::CurrentLevelIndex();
    if (StreakRewardManager::Instance->IsExtraCardRewardEnable || !FTUERules::HasTalonCard(level) || !Deck_Cards.empty() ||
        Fires::IsFireCardAnimRunning)
        co_return;
    while (Unrest::Holds(Unrest::Buttons) || Fish::IsFishCardAnimation) co_await Seconds(0.01);
    if (!Deck_Cards.empty() || IsLevelComplete()) co_return;

    LogRanOutOfTalonCards();
    const bool hasMatch = !AIManager::Instance->Get_Matching_Cards(*game.Head_Card).empty();
    const auto offer = [] {
        const BoardManager& board = *Instance;
        if (!board.Deck_Cards.empty() || board.IsLevelComplete()) return;
        ZovoraziPlusCards::Instance->OnShow(false);
        if (!GameManager::Instance->IsBonusLevel) OutOfMoves::Instance->Show_End_Game_UI();
    };
    bool& isOfferKnown = ServerConfig::Instance->ServerData->ConstantData->IsExtraCardsActivated;
    if (isOfferKnown) {
        offer();
    } else if (hasMatch) {
        ShouldShowHint = true;
    } else if (!Unrest::Holds(Unrest::Offers)) {
        const bool hasCards = ZovoraziPlusCards::Instance->CurrentCount() > 0;
        if (hasCards && !ExperimentHelper::IsNoBuyInEconomyAssigned()) {
            FirstTimeUserInterface::Instance->ShowFTUE(FTUENames::EXTRA_CARD, offer);
        } else {
            // Without cards to try out, there is still the way to end the level.
            isOfferKnown |= hasCards;
            offer();
        }
    }
}
