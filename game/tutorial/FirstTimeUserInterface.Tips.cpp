#include <algorithm>

#include "engine/data/Preferences.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "game/attempt/PauseMenu.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Layers.h"
#include "game/hud/CoinCounter.h"
#include "game/hud/StreakMeter.h"
#include "game/localization/LocalizationData.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/PowerBadge.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/undo/UndoManager.h"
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

using ServerDataConfig::Player;

void LetPlay() { GameManager::Instance->Current_Game_State = Game_States::PLAY; }

bool IsBadMoment() { return ProcessConfig::IsBusy() || PauseMenu::Instance->PauseGame->IsActive(); }

// Some tips come a while after they were asked for.
bool IsLevelOver() {
    return BoardManager::Instance->IsLevelComplete() || GameManager::Instance->Current_Game_State > Game_States::PLAY;
}

void CloseCharacter(const SceneObject& tip) { tip.Get<SkeletonHandles>()->Stop(); }

// The player uses what it teaches, and the game puts it away.
Until Used(Ref<SceneObject> tip) {
    return Until([tip] { return !tip->IsActive(); });
}

}

Task<bool> FirstTimeUserInterface::ShowWhatBegins() {
    switch (ShownName()) {
        case FTUENames::DRAW_CARD: return SetTip2();
        case FTUENames::STREAK_INTRO: return ShowMeterTip(StreakTip);
        case FTUENames::WILD_CARD: return SetTip4();
        case FTUENames::UNDO_CARD: return SetTip5();
        case FTUENames::EXTRA_CARD: return SetExtraCardTip();
        case FTUENames::TRAIN_RACE_TICKET: return ShowMeterTip(TrainRaceTip);
        default: return ShowPanel();
    }
}

void FirstTimeUserInterface::LiftTip(Ref<SceneObject> tip, Ref<SceneObject> parent, const std::string& text) {
    IsTutorialProcessing = true;
    GameManager::HideHints();
    FTUIParent->SetActive(true);
    tip->SetParent(parent);
    tip->SetActive(true);
    tip->GetBelow<TextAnim>()->Say(text);
    // Nothing that is faded out takes taps, and a card drawn in that moment could make the tip needless.
    FadeTo(tip->Get<FadeGroup>(), 1, FadeDuration).From(0.01f);
}

void FirstTimeUserInterface::PutTipAway(Ref<SceneObject> tip) {
    IsTutorialProcessing = false;
    spotlight_.PutBack();
    tip->SetActive(false);
    tip->SetParent(FTUIParent);
    FTUIParent->SetActive(false);
}

void FirstTimeUserInterface::PutAllAway() {
    for (const Ref<SceneObject>& tip : {DrawTip, WildCardTip, UndoTip, ExtraCardTip, StreakTip, TrainRaceTip}) PutTipAway(tip);
    CoinCounter::Instance->SetCoinToDefault();
    FTUEParentV2->Object().SetActive(false);
    ResetCardHighlight();
    IsUndoTutorialProcessing = IsNewIntroductionUnlocked = false;
}

// ---- The talon, which was hidden until now ----

Task<bool> FirstTimeUserInterface::SetTip2() {
    if (IsLevelOver() || AIManager::Instance->IsMatchAvailableInBoard()) co_return false;
    const BoardManager& board = *BoardManager::Instance;
    board.Deck_Parent->SetActive(true);  // without the tip, too: there is no other way on
    if (board.Deck_Cards.empty() || std::exchange(isFTUEShown, true)) co_return false;
    LetPlay();
    spotlight_.Lift(board.Deck_Cards.back(), Order::FTUEHighlightCardTempSortOrder);
    LiftTip(DrawTip, board.Deck_Parent, LocalizationData::GetLocalizedString(Localize::TUTORIAL_DRAWCARDS_INFO));
    // Only the talon's last child can be drawn.
    DrawTip->SetPlace(std::clamp(board.Deck_Sequence.Count() - 2, 0, board.Deck_Cards.Count() - 1));
    LogShown(Words::Game::GAME_RULE, Words::Game::TALON_DEAL, board.GetMapCardCount());
    co_await Used(DrawTip);
    co_return true;
}

void FirstTimeUserInterface::HideTip2() {
    if (DrawTip->IsActive()) PutTipAway(DrawTip);
}

// ---- The wild card ----

Task<bool> FirstTimeUserInterface::SetTip4() {
    if (isFTUEShown || IsLevelOver() || AIManager::Instance->IsMatchAvailableInBoard()) co_return false;
    const GameManager& game = *GameManager::Instance;
    ZovoraziWildCard& slot = *ZovoraziWildCard::Instance;
    LetPlay();
    isFTUEShown = true;
    spotlight_.LiftWithParts(slot.Object(), Order::FTUEHighlightCardTempSortOrder);
    CoinCounter::Instance->SetCoinToOverride();
    LiftTip(WildCardTip, BoardManager::Instance->Map_Parent->Parent(), FTUEdata->FtueText);

    slot.WildCardParent->SetActive(true);
    FadeTo(slot.WildCardParent->Get<FadeGroup>(), 1, FadeDuration).From(0);
    slot.Badge->SetCount(slot.CurrentCount());
    slot.SetCounter(true);  // here it can be played also by one who owns none
    slot.OnSpawnWildCard();
    LogShown(Words::Game::POWER, Words::Rewards::WILD_CARD, game.moveNumber, float(StreakMeter::Instance->Streak),
             StreakMeter::Instance->GetStreakCode());
    co_await Used(WildCardTip);
    co_return true;
}

void FirstTimeUserInterface::HideTip4() {
    if (!WildCardTip->IsActive()) return;
    CoinCounter::Instance->SetCoinToDefault();
    CloseCharacter(*WildCardTip);
    PutTipAway(WildCardTip);
    Player().IsWildCardActivated = true;
    Preferences::SetInt(StaticData::WildCardTutorial, 1);
    if (!FTUERules::HasTalonCard(ServerDataConfig::CurrentLevelIndex()))
        BoardManager::Instance->Wild_Card_Parent->SetActive(false);
}

// ---- Undo, after a draw that missed a match ----

Task<bool> FirstTimeUserInterface::SetTip5() {
    const GameManager& game = *GameManager::Instance;
    const bool canUndo = game.Current_Game_State == Game_States::PLAY && !UndoManager::Instance->Undo_Data_Record.empty();
    if (!canUndo || IsBadMoment()) co_return false;
    ZovoraziUndo& button = *ZovoraziUndo::Instance;
    IsUndoTutorialProcessing = true;
    CoinCounter::Instance->SetCoinToOverride();
    BoardManager::Instance->Deck_Parent->SetActive(true);
    LiftTip(UndoTip, button.Undo->Parent(), FTUEdata->FtueText);
    button.OnShowUndo();
    spotlight_.Lift(button.Undo, Order::UndoFTUE + 1);
    LogShown(Words::Game::POWER, Words::Game::UNDO, game.moveNumber, float(StreakMeter::Instance->Streak));
    co_await Used(UndoTip);
    co_return true;
}

void FirstTimeUserInterface::HideTip5() {
    if (!std::exchange(IsUndoTutorialProcessing, false)) return;
    Player().IsUndoActivated = true;
    CoinCounter::Instance->SetCoinToDefault();
    PutTipAway(UndoTip);
}

// ---- Five more cards ----

Task<bool> FirstTimeUserInterface::SetExtraCardTip() {
    const auto isMoving = [] { return Unrest::Holds(Unrest::Buttons); };
    co_await NextFrame();
    co_await LevelEvents::WaitWhile(isMoving, 8, [](const std::string& waited) {
        LevelEvents::LogTrouble("SetExtraCardTip", "animation running", waited, 1);
    });

    // It may have waited behind the undo tip, and that undo has put a card back.
    const bool canTry = ZovoraziPlusCards::CurrentCount() > 0 && !ExperimentHelper::IsNoBuyInEconomyAssigned();
    if (!BoardManager::Instance->Deck_Cards.empty() || !canTry || IsBadMoment()) co_return false;
    ZovoraziPlusCards& button = *ZovoraziPlusCards::Instance;
    IsTutorialProcessing = true;
    button.OnShow(true);
    spotlight_.Lift(button.PlusCards, ExtraCardsInFront);
    co_await NextFrame();
    LiftTip(ExtraCardTip, FTUIParent, FTUEdata->FtueText);
    LogShown(Words::Game::POWER, Words::Game::EXTRA_TALON, GameManager::Instance->moveNumber);
    co_await Used(ExtraCardTip);
    co_return true;
}

void FirstTimeUserInterface::HideExtraCardTips() {
    if (!ExtraCardTip->IsActive()) return;
    Player().IsExtraCardsActivated = true;
    BoardManager::Instance->ShouldShowHint = false;
    CloseCharacter(*ExtraCardTip);
    PutTipAway(ExtraCardTip);
}

// ---- The streak meter, and the train race's tickets on it ----

Task<bool> FirstTimeUserInterface::ShowMeterTip(Ref<SceneObject> tip) {
    const BoardManager& board = *BoardManager::Instance;
    if (GameManager::IsResuming() || board.isBoardChanged) co_return false;
    // Where there are tickets there are boosters, and no card may be played before those are done.
    if (tip == StreakTip) LetPlay();
    LiftTip(tip, board.Map_Parent->Parent(), FTUEdata->FtueText);
    Run(StayAtMeter(tip));
    spotlight_.LiftWithParts(StreakMeter::Instance->Streaks, MeterInFront);
    LogShown(Words::Game::STREAK, {});
    co_await UntilClosedOrRead();

    CloseCharacter(*tip);
    const Ref<FadeGroup> group = tip->Get<FadeGroup>();
    Stop(group);
    co_await FadeTo(group, 0, FadeDuration);
    PutTipAway(tip);
    co_return true;
}

// The meter keeps to the top of the window, also when the player changes its size. The table, on which the tip lies, doesn't.
Task<> FirstTimeUserInterface::StayAtMeter(Ref<SceneObject> tip) {
    const Ref<SceneObject> meter = StreakMeter::Instance->Streaks;
    while (tip->IsActive()) {
        tip->SetWorldPosition(meter->WorldPosition());
        co_await NextFrame();
    }
}
