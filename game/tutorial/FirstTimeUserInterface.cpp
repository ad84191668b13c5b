#include "game/tutorial/FirstTimeUserInterface.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Time.h"
#include "game/match/GameManager.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/screens/StackManager.h"
#include "game/tutorial/FTUE.h"
#include "game/tutorial/FTUEManager.h"
#include "game/tutorial/SeenTutorials.h"
#include "game/widgets/TextAnim.h"

COMPONENT(FirstTimeUserInterface, CloseFTUE, HideStreakRewardTip, HideTrainRaceTicketTip);

ENLIST(StackManager::BackKeyHolds,
       [] { return FirstTimeUserInterface::Instance && FirstTimeUserInterface::Instance->IsHoldingPlay(); });

namespace Words = Constants::AnalyticsConstants;

static constexpr int NarrowBox = 2, Narrowing = 100;

void FirstTimeUserInterface::LevelStart() {
    FTUEManager::BuildFTUEs();
    StartHints();
}

// ---- The queue ----

void FirstTimeUserInterface::ShowFTUE(FTUENames name) {
    _ftueQueue.push_back(name);
    TryRunNextFtue();
}

void FirstTimeUserInterface::ShowAfterTheDeal(const List<FTUENames>& names) {
    isBoardWaiting_ = true;
    _ftueQueue.insert(_ftueQueue.end(), names.begin(), names.end());
    TryRunNextFtue();
}

// A step that shows nothing, such as a tip that came at a bad moment, doesn't hold up the next.
void FirstTimeUserInterface::TryRunNextFtue() try {
    if (!_isFtueStepRunning || !IsTutorialProcessing) HandBack();
} catch (...) {
    AnalyticsSDK::LogException("ShowFTUE+Enqueue");
    _ftueQueue.clear();
    spotlight_.PutBack();
    FTUEParentV2->Object().SetActive(false);
    FTUIParent->SetActive(false);
    IsTutorialProcessing = false;
    HandBack();
}

// On to the next tutorial, or to the board, if that waits for them.
void FirstTimeUserInterface::HandBack() {
    _isFtueStepRunning = !_ftueQueue.empty();
    if (_isFtueStepRunning) {
        const FTUENames next = _ftueQueue.front();
        _ftueQueue.pop_front();
        return BeginFtue(next, FTUEManager::GetFTUEByName(next));
    }
    if (!std::exchange(isBoardWaiting_, false)) return;
    BoardManager& board = *BoardManager::Instance;
    const bool wasDogIntroduced = FTUEdata && ShownName() == FTUENames::DAVI_PUZZLE_LEVEL;
    board.Run(wasDogIntroduced ? board.OnBoosterAnimationComplete() : board.CheckAndTriggerBooster());
}

void FirstTimeUserInterface::BeginFtue(FTUENames name, Shared<FTUE> data) {
    if (DaviDailyPuzzleController::IsDaviPuzzleLevel() && name != FTUENames::DAVI_PUZZLE_LEVEL) {
        if (name == FTUENames::UNDO_CARD) ServerDataConfig::Data()->ConstantData->IsUndoActivated = true;
        return HandBack();
    }
    if (SeenTutorials::Has(name) || !data) return HandBack();
    FTUEdata = data;
    if (!CheckAndHandleSpecialFTUECases()) ShowPanel();
}

FTUENames FirstTimeUserInterface::ShownName() const { return FTUEManager::GetFTUEName(FTUEdata->FtueName); }

// ---- The panel ----

void FirstTimeUserInterface::ShowPanel() {
    const FTUE& tutorial = *FTUEdata;
    IsNewIntroductionUnlocked = closeClicked = false;
    IsTutorialProcessing = true;
    FTUEParentV2->SetAlpha(0);
    FTUEParentV2->Object().SetActive(true);
    Shade->SetActive(ShownName() != FTUENames::DAVI_PUZZLE_LEVEL);  // his path must be seen

    if (const List<float>& at = tutorial.TipPosition; at.Count() == 3) Tip->SetLocalPosition({at[0], at[1], at[2]});
    if (tutorial.BoxVersion == NarrowBox) AdjustTipBoxVersionUI(-Narrowing, -Narrowing);
    HandleCardHighlighting();
    HandlePointingHand(cards.empty() ? nullptr : cards[0]);
    Tip->SetActive(!tutorial.FtueText.empty());
    if (Tip->IsActive()) TipTextAnim->Say(tutorial.FtueText);
    HandleObstacleIntroduction();
    KeepTipOffHighlights();
    FadeTo(FTUEParentV2, 1, FadeDuration);

    // Matching is learned by doing it; all others end with a tap anywhere.
    BackgroundButton->Object().SetActive(ShownName() != FTUENames::MATCH_CARD || cards.empty());
    if (tutorial.FtueType == "TIMED") ftueCloseTimerRoutine = Run(IntroTimeCounter(tutorial.FtueText, [this] { CloseFTUE(); }));
    LogObstacleIntro();
}

void FirstTimeUserInterface::AdjustTipBoxVersionUI(int widthChange, int offsetChange) {
    const Ref<SceneObject> text = TipTextAnim;
    for (const Ref<SceneObject>& part : {Tip, text}) part->SetSize(part->Size() + Vector2{float(widthChange), 0});
    text->SetPosition(text->Position() + Vector3{float(offsetChange), 0, 0});
    TipCharacter->SetPosition(TipCharacter->Position() + Vector3{float(offsetChange / 2), 0, 0});
}

// As long as the words take to appear, and a pause to read them.
Task<> FirstTimeUserInterface::IntroTimeCounter(std::string text, std::function<void()> onComplete) {
    const auto words = std::ranges::count(text, ' ') + 1;
    co_await Seconds(Constants::Time::ANIM_TiME_BETWEEN_WORDS * words + FirebaseData::ConstantData()->CalloutPauseDuration);
    onComplete();
}

void FirstTimeUserInterface::CloseFTUE() {
    if (FTUEParentV2->Object().IsActive() && !std::exchange(closeClicked, true)) Run(ClosePanel());
}

Task<> FirstTimeUserInterface::ClosePanel() {
    const Shared<FTUE> closed = FTUEdata;
    spotlight_.Shrink();
    KingAnimator->Play(Constants::ANIMATIONS::FTUE_KING_DISAPPEAR);
    FTUEParentV2->SetTakesTaps(false);  // a quick player has the next card in mind
    Stop(FTUEParentV2);
    co_await FadeTo(FTUEParentV2, 0, FadeDuration);
    spotlight_.PutBack();  // no sooner, or the shade would fall on what it shows
    FTUEParentV2->Object().SetActive(false);
    FTUEParentV2->SetTakesTaps(true);
    IsTutorialProcessing = IsNewIntroductionUnlocked = false;
    ftueCloseTimerRoutine.Stop();

    SeenTutorials::Add(closed->FtueName);
    if (ShownName() == FTUENames::DAVI_PUZZLE_LEVEL) try {
            ServerDataConfig::Data()->ConstantData->DaviDailyPuzzleProgress->HasSeenDaviInGameFTUE = true;
            ServerConfig::Instance->SaveLocalData();
        } catch (...) {
            AnalyticsSDK::LogException("CloseFTUE+DaviFTUE");
        }
    if (closed->BoxVersion == NarrowBox) AdjustTipBoxVersionUI(Narrowing, Narrowing);
    ResetCardHighlight();

    if (closed->ftue)
        BeginFtue(FTUEManager::GetFTUEName(closed->ftue->FtueName), closed->ftue);
    else
        HandBack();
}

// ---- Analytics ----

void FirstTimeUserInterface::LogShown(const char* phylum, std::optional<std::string> what, std::optional<int> value,
                                      std::optional<float> value2, std::optional<std::string> value3) {
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::FTUE,
        AnalyticsSDK::GetProperties("game", phylum, std::move(what), ServerDataConfig::LevelIndexForAnalytics(),
                                    ServerDataConfig::LevelAttemptsForAnalytics(), value, value2, std::move(value3)));
}

static std::string GetCardCodes(const List<Ref<Card>>& cards) {
    List<std::string> codes;
    for (const Ref<Card>& card : cards)
        if (card->IsTintCard || card->IsIncrementalCard) codes.Add(card->GetCardCode());
    return fmt::format("{}", fmt::join(codes, ","));
}

void FirstTimeUserInterface::LogObstacleIntro() const {
    std::optional<std::string> obstacle;
    if (!FTUEdata->ObstacleName.empty()) obstacle = FTUEdata->ObstacleName;
    switch (ShownName()) {
        case FTUENames::MATCH_CARD: return LogShown(Words::Game::GAME_RULE, Words::Game::VALID_MATCH);
        case FTUENames::PLUS_CARD: return LogShown(Words::Game::POWER, obstacle);
        case FTUENames::TRAIN_TRACKS: return LogShown("obstacle", obstacle);
        default: return LogShown("obstacle", obstacle, GameManager::Instance->moveNumber, {}, GetCardCodes(cards));
    }
}
