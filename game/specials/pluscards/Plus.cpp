#include "game/specials/pluscards/Plus.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Random.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateHelper.h"
#include "game/board/BoardManager.h"
#include "game/cards/Special.h"
#include "game/cards/ThemeManager.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Layers.h"
#include "game/hud/StreakMeter.h"
#include "game/hud/TalonTray.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/LevelManipulator.h"
#include "game/match/PlayingScore.h"
#include "game/match/StreakRewardManager.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/freeze/Fires.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/rope/RopeManager.h"
#include "game/specials/scroll/ViewArea.h"
#include "game/specials/slicer/Slicer.h"
#include "game/specials/train/TrainLevel.h"
#include "game/specials/undo/UndoManager.h"

namespace Words = Constants::AnalyticsConstants;

void Plus::Set_Card_As_Plus_Card(Card& card, int value) {
    Special::On<Plus>(card).Plus_Card_Value = value;
    card.DisableCard();
    card.Card_Img->SetSprite(ThemeManager::Instance->Get_Plus_Card(value - 1));
    card.Object().SetName("Plus_" + std::to_string(value));
}

void Plus::RemoveCardAsPlusCard() {
    card->ShowBack();
    SceneObject::Destroy(*this);
}

bool Plus::CheckForDependedPlusCards(const Card& card) {
    bool isFirst = true;
    for (int slot : card.Determine_To) {
        const Card& below = *BoardManager::Instance->Initial_Map_Cards[slot];
        if (!below.CanFlip()) continue;
        if (std::exchange(isFirst, false)) AudioManager::Instance->Play_CardOpenClip();
        if (below.Get<Plus>()) return true;
    }
    return false;
}

// ---- Nothing covers it any more ----

void Plus::OnTurnsUp() {
    if (card->IsOutsideOfViewArea) {
        BoardManager::Instance->IsWaitingToClearDependendCards = false;
        return;
    }
    if (card->isFlipAnim) LogPlusCardRevealed();  // under a cloth it lay open before
    Run(AddPlusCardsIn());
}

void Plus::OnInView() {
    if (card->CanFlip() && !card->IsCardUnderCloud) card->Flip_Card(false);
}

void Plus::SendOpenPlusCards() {
    if (IsPlusCardAnimating) return;
    for (const Ref<Card>& card : List(BoardManager::Instance->Map_Cards))
        if (const Ref<Plus> plus = card->Get<Plus>(); plus && !card->Is(Draped) && AIManager::IsOpen(*card) && card->IsOnTable())
            plus->Run(plus->AddPlusCardsIn());
}

void Plus::LogPlusCardRevealed() const {
    namespace Words = Constants::AnalyticsConstants::Game;
    LevelEvents::LogAction(Words::CARD_REVEAL, {.phylum = Words::BONUS,
                                                .value = Plus_Card_Value,
                                                .value2 = -1.0f,
                                                .value3 = TrainLevel::TrainStationForLog(card->GetCardCode())});
}

Task<> Plus::AddPlusCardsIn() {
    const Unrest::Work adding(IsPlusCardAnimating);
    BoardManager& board = *BoardManager::Instance;
    if (card->IsCardUnderCloud) co_await Seconds(1);

    const auto isRopeMoving = []() -> bool { return RopeManager::IsRopeAnimationWork; };
    co_await LevelEvents::WaitWhile(isRopeMoving, 4, [](const std::string& waited) {
        LevelEvents::LogTrouble("AddPlusCardsIn", "rope animation is running", waited, Fires::isFreezrCardAnimCallonce);
    });
    auto isBoardBusy = [] {
        const StreakRewardManager& reward = *StreakRewardManager::Instance;
        return ProcessConfig::Instance->IsSceneUpdating ||  // the player is leaving, maybe during a reward
               reward.IsExtraCardRewardEnable || Slicer::Instance->IsCutting() ||
               (reward.isStreakAnimRunning() && !reward.IsStreakCoinAnimRunning);
    };
    if (isBoardBusy()) co_await Until([isBoardBusy] { return !isBoardBusy(); });

    card->Check_Depended_Cards(true);
    const auto isUnturned = [](const Ref<Card>& other) { return other->Is(Unturned); };
    card->shouldSpeedUpCardAnim = std::ranges::all_of(board.Map_Cards, isUnturned);
    Add_Plus_Cards_In_Deck();
    KiteBlockerManager::Instance->AllKiteBlockersFlyOffWhenBoardIsEmpty();
}

// ---- It turns into talon cards ----

namespace {

// Tells how far the transformation had come when the board was torn down in the middle of it.
struct Progress {
    std::string at = "start";
    ~Progress() {
        if (at != "finished") LevelEvents::LogTrouble("BoardManager.Move_Plus_Card_Anim", at, at);
    }
};

void LogBonusCardsAddedToDeck() {
    LevelEvents::LogAction(Words::Game::BONUS_MOVE,
                           {.phylum = Words::Game::REMOVE_CARD, .value3 = TrainLevel::TrainStationForLog("")});
}

void LogPlusCardsAddedToDeck(int totalCards) {
    LevelEvents::LogAction(Words::Game::SPECIAL_SPAWN, {.phylum = Words::Game::PLUS_CARD,
                                                        .analyticsClass = Words::Game::ADD_CARD,
                                                        .value = totalCards,
                                                        .value3 = TrainLevel::TrainStationForLog("")});
}

// A draw may cut the way short. The card must come down all the same, or it lies over the top card and takes its taps.
Task<> GlideIntoTalon(Ref<Card> card, double seconds) {
    BoardManager& board = *BoardManager::Instance;
    co_await MoveTo(card, {BoardManager::TalonPlace(board.Deck_Cards.IndexOf(card), board.Deck_Cards.Count()), 0}, seconds);
    if (!card) co_return;
    card->IsLockAnimRunning = false;
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    GameManager::Instance->RemoveCanvasFromWildCard(card);
    board.Run(board.Rearrange_Deck());
}

Task<> Move_Plus_Card_Anim(Ref<Card> card) {
    std::optional<Unrest::Work> adding(std::in_place, Plus::IsPlusCardAnimating);
    BoardManager& board = *BoardManager::Instance;
    GameManager& game = *GameManager::Instance;
    Progress progress;
    const double speed = card->shouldSpeedUpCardAnim ? 1.5 : 1;
    const Ref<SceneObject> object = card->Object();
    ZovoraziPlusCards::HideIfShown();

    progress.at = "c1";
    MoveTo(object, {0, 0}, 0.35 / speed);
    const bool isTrack = TrainLevel::GivesTrack(*card);
    TrainLevel::Instance->WithholdTracks(isTrack);
    game.AddCanvasInWildCard(object, isTrack ? 51 : object->Get<Canvas>() ? card->Card_Index : 30);
    co_await NextFrame();
    RotateTo(object, Vector3{}, 0.35 / speed);
    ScaleTo(object, 1.5f, 0.175 / speed, Ease::InOutQuad);
    co_await Seconds(0.524 / speed);

    progress.at = "c5";
    RotateBy(object, 360, 0.125 / speed).Loops(4);
    ScaleTo(object, 0, 0.35 / speed).With(&game).Then([object] { GameManager::Instance->RemoveCanvasFromCard(object); });
    const int count = card->Get<Plus>()->Plus_Card_Value;
    TalonTray::Instance->DeckResize(board.Deck_Cards.Count() + count);

    List<Ref<Card>> added;
    for (int k = 0; k < count; k++) {
        progress.at = fmt::format("c8-{}-{}", k, count);
        Ref<Card> one = board.NewTalonCard(object->Parent(), board.GenerateCardIndexValue());
        one->IsLockAnimRunning = true;  // it finds its place by itself
        game.AddCanvasInWildCard(one, 52);
        game.AddCanvasInWildCard(board.Deck_Parent, Constants::SortingOrder::DeckParentForCardAnimation);
        co_await NextFrame();
        one->Object().SetPosition({});
        co_await NextFrame();
        added.Add(one);
    }
    // All at once: a level that is left has either the plus card or its cards.
    for (const Ref<Card>& one : added) {
        board.Set_Card_Parent(one, board.Deck_Parent);
        board.InsertIntoTalon(one, Random::Range(0, board.Deck_Cards.Count()));
    }
    GameStateHelper::RemoveBoardCard(*card);
    TrainLevel::Instance->WithholdTracks(-isTrack);
    co_await board.ArrangeDeckCards();

    for (int k = 0; k < count; k++) {
        progress.at = fmt::format("c18-{}-{}", k, count);
        Ref<Card> one = added[k];
        ScaleTo(one, 1.5f, 0.175 / speed);
        co_await Seconds(0.175 / speed);
        AudioManager::Instance->Play_CardDrawClip();
        ScaleTo(one, 1, 0.35 / speed);
        board.Run(GlideIntoTalon(one, 0.35 / speed));
        co_await Seconds(0.1 / speed);
    }

    progress.at = "c22";
    LogBonusCardsAddedToDeck();
    co_await Seconds(0.175 / speed);
    LogPlusCardsAddedToDeck(count);
    game.RemoveCanvasFromWildCard(board.Deck_Parent);
    co_await NextFrame();
    adding.reset();
    board.CheckIfAllMapCardsCompleted();
    board.EnablePlaying();
    progress.at = "finished";
}

}

void Plus::Add_Plus_Cards_In_Deck() {
    BoardManager& board = *BoardManager::Instance;
    board.Is_Card_Draw = true;
    card->Object().SetParent(board.Plus_Card_Parent);
    if (Ref<Canvas> canvas = card->Get<Canvas>()) canvas->SetLayer(Constants::Layers::DEFAULT);
    board.Map_Cards.Remove(card);
    TrainLevel::Instance->CollectTrainTrack(card);
    UndoManager::Instance->Push(MoveType::PlusCard, card, 0, StreakMeter::Instance->GetCurrentStreak(),
                                PlayingScore::StreakCount(), PlayingScore::CurrentMistake(),
                                LevelManipulator::Instance->SelectedEase, {}, TrainLevel::GivesTrack(*card));
    board.IsWaitingToClearDependendCards = false;

    ViewArea::Instance->ScrollToLeftmostCard(card);
    board.Run(Move_Plus_Card_Anim(card));
    card->Check_Depended_Cards(true);
}
