#include <algorithm>

#include "engine/data/Preferences.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Layers.h"
#include "game/hud/GameUIManager.h"
#include "game/hud/PlayingUI.h"
#include "game/localization/LocalizationData.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/PowerBadge.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/undo/ZovoraziUndo.h"
#include "game/specials/wildcard/ZovoraziWildCard.h"
#include "game/tutorial/FTUE.h"
#include "game/tutorial/FTUERules.h"
#include "game/tutorial/FirstTimeUserInterface.h"
#include "game/tutorial/SkeletonHandles.h"
#include "game/widgets/TextAnim.h"

// A tip shades the screen and stands beside the one thing that it teaches. Four end when the player uses that thing; the two at
// the streak meter end when they have been read.

namespace {

namespace Words = Constants::AnalyticsConstants;
namespace Order = Constants::SortingOrder;

constexpr int ExtraCardsInFront = 50, MeterInFront = 101;

ServerDataConfig::ConstantUpdatedData& Player() { return *ServerDataConfig::Data()->ConstantData; }

void LetPlay() {
    GameManager::Instance->Current_Game_State = Game_States::PLAY;
    ProcessConfig::Instance->IsAnimationPlaying = false;
}

bool IsBadMoment() { return ProcessConfig::Instance->InProcess(false) || PlayingUI::Instance->PauseGame->IsActive(); }

// Some tips come a while after they were asked for.
bool IsLevelOver() {
    return BoardManager::Instance->IsLevelComplete() || GameManager::Instance->Current_Game_State > Game_States::PLAY;
}

void CloseCharacter(const SceneObject& tip) { tip.Get<SkeletonHandles>()->Stop(); }

// A step that fails doesn't keep the level from beginning.
void Attempt(const char* tag, const std::function<void()>& step) try { step(); } catch (...) {
    AnalyticsSDK::LogException(tag);
}

}

bool FirstTimeUserInterface::CheckAndHandleSpecialFTUECases() {
    switch (ShownName()) {
        case FTUENames::DRAW_CARD: Run(SetTip2()); break;
        case FTUENames::STREAK_INTRO: ShowMeterTip(StreakTip); break;
        case FTUENames::WILD_CARD: SetTip4(); break;
        case FTUENames::UNDO_CARD: SetTip5(); break;
        case FTUENames::EXTRA_CARD: Run(SetExtraCardTip()); break;
        case FTUENames::TRAIN_RACE_TICKET: ShowTrainRaceTip(); break;
        default: return false;
    }
    return true;
}

void FirstTimeUserInterface::LiftTip(Ref<SceneObject> tip, Ref<SceneObject> parent, const std::string& text) {
    IsTutorialProcessing = true;
    GameManager::HideHints();
    FTUIParent->SetActive(true);
    tip->SetParent(parent);
    tip->SetActive(true);
    tip->GetBelow<TextAnim>()->Say(text);
    FadeTo(tip->Get<FadeGroup>(), 1, FadeDuration).From(0);
}

void FirstTimeUserInterface::PutTipAway(Ref<SceneObject> tip) {
    IsTutorialProcessing = false;
    spotlight_.PutBack();
    tip->SetActive(false);
    tip->SetParent(FTUIParent);
    FTUIParent->SetActive(false);
}

// ---- The talon, which was hidden until now ----

Task<> FirstTimeUserInterface::SetTip2() {
    co_await Seconds(0.8);
    if (isFTUEShown || IsLevelOver()) co_return;
    const BoardManager& board = *BoardManager::Instance;
    LetPlay();
    isFTUEShown = true;
    board.Deck_Parent->SetActive(true);
    spotlight_.Lift(board.Deck_Cards.back(), Order::FTUEHighlightCardTempSortOrder);
    LiftTip(DrawTip, board.Deck_Parent, LocalizationData::GetLocalizedString(Localize::TUTORIAL_DRAWCARDS_INFO));
    // Only the talon's last child can be drawn.
    DrawTip->SetPlace(std::clamp(board.Deck_Sequence.Count() - 2, 0, board.Deck_Cards.Count() - 1));
    LogShown(Words::Game::GAME_RULE, Words::Game::TALON_DEAL, board.GetMapCardCount());
}

void FirstTimeUserInterface::HideTip2() {
    if (!DrawTip->IsActive()) return;
    PutTipAway(DrawTip);
    HandBack();
}

// ---- The wild card ----

void FirstTimeUserInterface::SetTip4() {
    if (isFTUEShown || IsLevelOver()) return;
    const GameManager& game = *GameManager::Instance;
    ZovoraziWildCard& slot = *ZovoraziWildCard::Instance;
    LetPlay();
    isFTUEShown = true;
    spotlight_.LiftWithParts(slot.Object(), Order::FTUEHighlightCardTempSortOrder);
    PlayingUI::Instance->SetCoinToOverride();
    LiftTip(WildCardTip, BoardManager::Instance->Map_Parent->Parent(), FTUEdata->FtueText);

    slot.WildCardParent->SetActive(true);
    FadeTo(slot.WildCardParent->Get<FadeGroup>(), 1, FadeDuration).From(0);
    slot.Badge->SetCount(slot.CurrentCount());
    slot.SetCounter(true);  // here it can be played also by one who owns none
    slot.OnSpawnWildCard();
    LogShown(Words::Game::POWER, Words::Rewards::WILD_CARD, game.moveNumber, float(game.Streak), game.GetStreakCode());
}

void FirstTimeUserInterface::HideTip4() {
    if (!WildCardTip->IsActive()) return;
    PlayingUI::Instance->SetCoinToDefault();
    CloseCharacter(*WildCardTip);
    PutTipAway(WildCardTip);
    Player().IsWildCardActivated = true;
    Preferences::SetInt(StaticData::WildCardTutorial, 1);
    if (!FTUERules::HasTalonCard(ServerDataConfig::CurrentLevelIndex()))
        BoardManager::Instance->Wild_Card_Parent->SetActive(false);
    HandBack();
}

// ---- Undo, after a draw that missed a match ----

void FirstTimeUserInterface::SetTip5() {
    if (IsBadMoment()) return;
    const GameManager& game = *GameManager::Instance;
    ZovoraziUndo& button = *ZovoraziUndo::Instance;
    IsUndoTutorialProcessing = true;
    PlayingUI::Instance->SetCoinToOverride();
    BoardManager::Instance->Deck_Parent->SetActive(true);
    LiftTip(UndoTip, button.Undo->Parent(), FTUEdata->FtueText);
    button.OnShowUndo();
    spotlight_.Lift(button.Undo, Order::UndoFTUE + 1);
    LogShown(Words::Game::POWER, Words::Game::UNDO, game.moveNumber, float(game.Streak));
}

void FirstTimeUserInterface::HideTip5() {
    if (!std::exchange(IsUndoTutorialProcessing, false)) return;
    Player().IsUndoActivated = true;
    PlayingUI::Instance->SetCoinToDefault();
    PutTipAway(UndoTip);
    HandBack();
}

// ---- Five more cards ----

Task<> FirstTimeUserInterface::SetExtraCardTip() {
    const std::string text = FTUEdata->FtueText;
    const auto isMoving = [] { return ProcessConfig::Instance->IsAnimationPlaying; };
    co_await NextFrame();
    co_await LevelEvents::WaitWhile(isMoving, 8, [](const std::string& waited) {
        LevelEvents::LogTrouble("SetExtraCardTip", "animation running", waited, 1);
    });

    // It may have waited behind the undo tip, and that undo has put a card back.
    if (!BoardManager::Instance->Deck_Cards.empty()) co_return;
    ZovoraziPlusCards& button = *ZovoraziPlusCards::Instance;
    if (IsBadMoment()) {
        button.OnHide();
        if (!GameManager::Instance->IsBonusLevel) GameUIManager::Instance->Show_End_Game_UI();
        co_return;
    }
    if (std::exchange(IsTutorialProcessing, true)) co_return;
    button.OnShow(true);
    spotlight_.Lift(button.PlusCards, ExtraCardsInFront);
    co_await NextFrame();
    LiftTip(ExtraCardTip, FTUIParent, text);
    LogShown(Words::Game::POWER, Words::Game::EXTRA_TALON, GameManager::Instance->moveNumber);
}

void FirstTimeUserInterface::HideExtraCardTips() {
    if (!ExtraCardTip->IsActive()) return;
    Player().IsExtraCardsActivated = true;
    BoardManager::Instance->ShouldShowHint = false;
    CloseCharacter(*ExtraCardTip);
    PutTipAway(ExtraCardTip);
    HandBack();
}

// ---- The streak meter, and the train race's tickets on it ----

void FirstTimeUserInterface::ShowTrainRaceTip() try { ShowMeterTip(TrainRaceTip); } catch (...) {
    AnalyticsSDK::LogException("ShowTrainRaceTip");
    PutTipAway(TrainRaceTip);
    HandBack();
}

void FirstTimeUserInterface::ShowMeterTip(Ref<SceneObject> tip) {
    const BoardManager& board = *BoardManager::Instance;
    if (GameManager::IsResuming() || board.isBoardChanged) return HandBack();
    // Where there are tickets there are boosters, and no card may be played before those are done.
    if (tip == StreakTip) LetPlay();
    LiftTip(tip, board.Map_Parent->Parent(), FTUEdata->FtueText);
    Run(StayAtMeter(tip));
    spotlight_.LiftWithParts(GameUIManager::Instance->Streaks, MeterInFront);
    LogShown("streak", {});
    _introTimerRoutine.Stop();
    _introTimerRoutine = Run(IntroTimeCounter(FTUEdata->FtueText, [this, tip] { Run(HideMeterTip(tip)); }));
}

// The meter keeps to the top of the window, also when the player changes its size. The table, on which the tip lies, doesn't.
Task<> FirstTimeUserInterface::StayAtMeter(Ref<SceneObject> tip) {
    const Ref<SceneObject> meter = GameUIManager::Instance->Streaks;
    while (tip->IsActive()) {
        tip->SetWorldPosition(meter->WorldPosition());
        co_await NextFrame();
    }
}

void FirstTimeUserInterface::HideStreakRewardTip() { Run(HideMeterTip(StreakTip)); }

void FirstTimeUserInterface::HideTrainRaceTicketTip() { Run(HideMeterTip(TrainRaceTip)); }

Task<> FirstTimeUserInterface::HideMeterTip(Ref<SceneObject> tip) {
    const Ref<FadeGroup> group = tip->Get<FadeGroup>();
    if (!tip->IsActive() || !group->IsInteractable()) co_return;
    group->SetInteractable(false);
    Attempt("HideTrainRaceTip+FadeOutTip", [&] {
        CloseCharacter(*tip);
        Stop(group);
        FadeTo(group, 0, FadeDuration);
    });
    co_await Seconds(FadeDuration);
    _introTimerRoutine.Stop();
    group->SetInteractable(true);
    Attempt("HideTrainRaceTip+TeardownTip", [&] { PutTipAway(tip); });
    Attempt("HideTrainRaceTip+CheckAndTriggerBooster", [this] { HandBack(); });
}
