#include "game/match/GameManager.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Text.h"
#include "game/attempt/GameStateHelper.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/cards/Special.h"
#include "game/device/AudioManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Size.h"
#include "game/hud/BoardLabels.h"
#include "game/hud/StreakMeter.h"
#include "game/match/AIManager.h"
#include "game/match/LevelManipulator.h"
#include "game/match/PlayingScore.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/Specials.h"
#include "game/specials/gem/Gem.h"
#include "game/specials/lock/TrapLock.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/rope/RopeManager.h"
#include "game/specials/scroll/ViewArea.h"
#include "game/specials/slicer/Slicer.h"
#include "game/specials/train/TrainLevel.h"
#include "game/specials/undo/UndoManager.h"
#include "game/tutorial/FTUERules.h"
#include "game/tutorial/FirstTimeUserInterface.h"

namespace Obstacles = Constants::AnalyticsConstants::Obstacle;

static const Data& Layout() { return *LevelMapData::Instance->map.data; }

// A pair on one rope moves alone, apart from one card that may go beside it.
bool GameManager::MayMoveBesideRopes(Card& card, const Card& waste) {
    if (!Layout().IsRopeLevel || card.IsSecondCardMove) return true;
    const int moves = RopeManager::IsRopeAnimationWork.Count();
    if (moves > 1 || (moves == 1 && waste.IsRope && !waste.IsSecondCardMove)) return false;
    if (!card.WithOwnWay()) card.ropeMove.emplace(RopeManager::IsRopeAnimationWork);
    return true;
}

// An icon for the streak meter; a card that the slicer cuts has its own.
static void AddStreakIcon(Ref<Card> card) {
    StreakMeter::Instance->AddToStreakIconIndex(Slicer::Instance->IsCutting() ? Constants::Size::SCISSORS_CARD_TYPE
                                                                              : card->Card_Type);
    StreakMeter::Instance->AddToStreakCards(card);
}

Task<> GameManager::On_Card_Match(Ref<Card> card) {
    bool wasWasteWild = Head_Card->IsAnyWildCard();
    const bool hasOwnWay = bool(card->WithOwnWay());
    if (hasOwnWay && !card->WithOwnWay()->IsFree()) co_return;

    if (!MayMoveBesideRopes(*card, *Head_Card)) {
        card->Shake(false, true, true);
        co_return;
    }

    const GameStateManager::Clone before;  // half a move can't be resumed
    CurrentSelectedKite = nullptr;
    CurrentSelectedCloudPatch = nullptr;
    if (!card->Get<TrapLock>()) KiteAndCloudFlyOffManager(card);

    if (card->IsShaking()) {
        if (!card->Is(Staying)) Stop(card);  // else it may be scrolling with the table
        Stop(card->Visual());
        card->Object().SetScale(1);
        card->Visual()->SetWorldAngles(card->GetShakeCardRotation());
    }
    HideHints();
    MoveUsed();
    if (!card->IsSecondCardMove) Specials::OnMove(1, card);
    AddCanvasInCard(card, 26);

    // No other card may be judged against the old waste card.
    std::optional<Unrest::Work> applying(std::in_place, IsMoveBeingApplied);
    co_await NextFrame();

    LevelManipulator& difficulty = *LevelManipulator::Instance;
    difficulty.Manipulate_Draw_Card = true;
    difficulty.Is_Streak_Reached = false;
    difficulty.LastManipulated_CardNumber = -1;
    difficulty.NonMatchingStreak = 0;
    if (IsFTUI && !FTUERules::CheckStreakIsUnlocked(ServerDataConfig::CurrentLevelIndex())) StreakMeter::Instance->Streak = 0;

    if (hasOwnWay) {
        RemoveCanvasFromCard(card);
        co_await NextFrame();
        // Asked anew: a blocker lock may have become a plain one.
        co_await card->WithOwnWay()->Leave([=, this] { FinishMove(card, wasWasteWild); });
    } else {
        TakeAsWasteCard(card);
        co_await NextFrame();
        applying.reset();
        MoveOntoWastePile(card);
        FinishMove(card, wasWasteWild);
    }
}

void GameManager::TakeAsWasteCard(Ref<Card> card) {
    BoardManager& board = *BoardManager::Instance;
    if (Plus::CheckForDependedPlusCards(*card)) board.IsWaitingToClearDependendCards = true;
    if (ServerDataConfig::CurrentLevelIndex() >= ProcessConfig::Instance->ScoreOnLevelStart) Score += card->Card_Number();
    card->Tell(&Special::OnPlayed);

    Head_Card = card;
    Specials::OnWasteCard();
    AddStreakIcon(card);
    TrainLevel::Instance->CollectTrainTrack(card);

    bool isTrainTrackCard = TrainLevel::GivesTrack(*card);
    const Ref<Gem> gem = card->Get<Gem>();
    const KiteBlockerUndoData kite{CurrentSelectedKite, CurrentSelectedCloudPatch};
    StreakMeter& meter = *StreakMeter::Instance;
    // Then it pays as the card before it.
    const bool isCountedLater = meter.isStreakIconAnimationRunning || meter.Streak == meter.Streak_Reward_At;
    UndoManager::Instance->Push(gem ? MoveType::GemMatch : MoveType::Match, card,
                                PlayingScore::GetCardMatchCoinCount(isCountedLater ? 0 : 1), meter.GetCurrentStreak(),
                                PlayingScore::StreakCount(), PlayingScore::CurrentMistake(),
                                LevelManipulator::Instance->SelectedEase, kite, isTrainTrackCard);
    if (gem) gem->CollectGem();
    card->DisableCard();
    board.Set_Card_Parent(card, board.Current_Card_Parent);
    AudioManager::Instance->Play_CardMatchClip(meter.Streak % meter.Streak_Reward_At);
    board.Map_Cards.Remove(card);
    GameStateHelper::RemoveBoardCard(*card);
    meter.OnCardMatchStreakUpdate(card);
    RemoveCanvasFromWildCard(card);
}

void GameManager::MoveOntoWastePile(Ref<Card> card) {
    BoardManager& board = *BoardManager::Instance;
    if (card->Has_DoubleValue) {
        card->Object().SetScale(1.35f);
        ScaleTo(card, 1, 0.75);
    }
    BoardLabels::Instance->ShowCardClickRewardAnim(card);
    if (board.GetMapCardCount() == 0) ZovoraziPlusCards::HideIfShown();
    board.ProcessHeadCard(card, false);
    Specials::OnCardPlayed();
    AIManager::Instance->Calculate_Posible_Streak();
    if (card->IsRope) {
        card->LogObstacleMoveEvent(Obstacles::ROPE, false, true);
        card->ropeManager->Set_Moving_CardIndex(card);
    } else {
        card->Set_Moving_CardIndex();
    }
    Card_Match_Anim(card);
}

void GameManager::FinishMove(Ref<Card> card, bool wasWasteWild) {
    Specials::AfterMatch(wasWasteWild);
    ViewArea::Instance->ScrollToLeftmostCard(card);
    if (FTUERules::ShouldShowMatchCardFTUE(ServerDataConfig::CurrentLevelIndex())) FirstTimeUserInterface::Instance->CloseFTUE();
    CheckForLastMove();
}

void GameManager::CheckForLastMove() {
    BoardManager& board = *BoardManager::Instance;
    if (board.GetMapCardCount() > 0 &&
        (!ServerDataConfig::Player().IsExtraCardsActivated || ExperimentHelper::IsNoBuyInEconomyAssigned()))
        board.Run(board.CheckDeckCards());
}

bool GameManager::IsItNormalCard(Card& card) { return !card.Is(LeafProof) && !Plus::CheckForDependedPlusCards(card); }

void GameManager::PostCardMatchAction(Ref<Card> cardMatched) {
    BoardManager::Instance->Is_Card_Draw = true;
    // An opened lock is no step of the streak, and an icon for it would push the run's own off their dots.
    if (cardMatched->IsOnTable())
        StreakMeter::Instance->AddToStreakCards(cardMatched);
    else
        AddStreakIcon(cardMatched);
    AudioManager::Instance->Play_CardUnlockClip();
    Specials::OnCardPlayed();
}
