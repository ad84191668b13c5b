#include <algorithm>

#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/match/AIManager.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/specials/fish/Fish.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/train/TrainLevel.h"
#include "game/specials/undo/UndoManager.h"
#include "game/tutorial/FTUEManager.h"
#include "game/tutorial/FTUENames.h"
#include "game/tutorial/FTUERules.h"
#include "game/tutorial/FirstTimeUserInterface.h"

namespace {

using ServerDataConfig::Player;

// These come when the player needs them, wherever the catalogue puts them: the first two as soon as no card fits.
constexpr FTUENames WhenNothingFits[] = {FTUENames::WILD_CARD, FTUENames::DRAW_CARD};
constexpr FTUENames AtTheirTime[] = {FTUENames::WILD_CARD, FTUENames::DRAW_CARD, FTUENames::UNDO_CARD, FTUENames::EXTRA_CARD,
                                     FTUENames::TRAIN_RACE_TICKET};

List<FTUENames> TutorialsOf(int level) {
    List<FTUENames> due;
    if (!AIManager::Instance->IsMatchAvailableInBoard())
        for (const FTUENames tutorial : WhenNothingFits)
            if (FTUERules::IsLevelOf(tutorial, level)) due.Add(tutorial);
    if (FTUERules::ShouldShowTrainRaceTicketFTUE()) due.Add(FTUENames::TRAIN_RACE_TICKET);
    const FTUENames own = FTUEManager::GetFTUeNameByLevel(level);
    if (own != FTUENames::None && std::ranges::find(AtTheirTime, own) == std::end(AtTheirTime)) due.Add(own);
    return due;
}

}

bool BoardManager::IsFTUEAtLevelStart() const try {
    if (DaviDailyPuzzleController::IsDaviPuzzleLevel()) return !Player().DaviDailyPuzzleProgress->HasSeenDaviInGameFTUE;
    return !TutorialsOf(ServerDataConfig::CurrentLevelIndex()).empty();
} catch (...) {
    return false;
}

void BoardManager::CheckTutorial() {
    UndoManager::Instance->Clear_UndoData();
    Run(ShowFTUI());
}

Task<> BoardManager::ShowFTUI() {
    co_await Seconds(0.1);
    List<FTUENames> due;
    if (DaviDailyPuzzleController::IsDaviPuzzleLevel()) {
        try {
            if (!Player().DaviDailyPuzzleProgress->HasSeenDaviInGameFTUE) due.Add(FTUENames::DAVI_PUZZLE_LEVEL);
        } catch (...) {
            AnalyticsSDK::LogException("ShowFTUI+DaviFTUE");
        }
    } else {
        due = TutorialsOf(ServerDataConfig::CurrentLevelIndex());
        if (due.Contains(FTUENames::TRAIN_RACE_TICKET)) {
            Player().hasSeenTrainRaceTicketFTUEOnce = true;
            ServerConfig::Instance->SaveLocalData();
        }
    }
    FirstTimeUserInterface::Instance->ShowAfterTheDeal(due);
}

// ---- Red cards, which live events collect ----

void BoardManager::AddCardForLevelPlayData(Ref<Card> card) {
    const bool isWholeSegment = TrainLevel::IsCurrentLevelTrainLevel() && Saved()->BoardCards.empty();
    if (DaviDailyPuzzleController::IsDaviPuzzleLevel() || (isRestoring && !isWholeSegment)) return;

    BoardData& counted = LevelPlayData->BoardData;
    const int one = LevelPlayData->GetRedCardsCountWithMultiplier(1);
    if (card->IsBalloonCard) {  // it counts once it is played
        if (card->IsRed()) counted.NumberOfRedBalloonCardsPossible += one;
        return;
    }
    if (card->Get<Fish>() || card->Is_WildCard || card->Get<Plus>()) return;

    const auto* given = LevelMapData::Instance->map.data->CardSuitMapSequence.Find(
        [&](const CardSuitMapSequenceType& entry) { return entry.Index == card->Card_Index; });
    const int suit = given ? given->Suit : card->Card_Type;
    const bool isDiamond = suit == 1, isHeart = suit == 2;
    if (isDiamond || (!given && card->IsColorWildCard && card->wildCardType == WildCardType::Red)) {
        counted.NumberOfDiamondCards += one;
    } else if (isHeart) {
        counted.NumberOfHeartCards += one;
    }
}
