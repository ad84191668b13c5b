/*
 * Plays tutorials one at a time from a queue and runs the panel on which many of them appear.
 * ShowFTUE and ShowAfterTheDeal add requests, and a single RunQueue task takes them from the
 * front; BeginFtue stores the data in FTUEdata and waits until the tutorial is over. A panel goes
 * through OpenPanel, a wait for closeClicked and ClosePanel, which undoes what opening changed.
 * Once the queue is empty, HandBack starts the boosters if a dealt board was waiting for that.
 */
#include "game/tutorial/FirstTimeUserInterface.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/cards/Card.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Time.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/screens/StackManager.h"
#include "game/specials/boosters/BoosterManager.h"
#include "game/specials/updown/UpDown.h"
#include "game/tutorial/FTUE.h"
#include "game/tutorial/FTUEManager.h"
#include "game/tutorial/FTUERules.h"
#include "game/tutorial/SeenTutorials.h"
#include "game/widgets/TextAnim.h"

COMPONENT(FirstTimeUserInterface, CloseFTUE, HideStreakRewardTip, HideTrainRaceTicketTip);

// Instance is set when the component is created, so it is tested first: before that there is
// nothing to ask.
ENLIST(StackManager::BackKeyHolds,
       [] { return FirstTimeUserInterface::Instance && FirstTimeUserInterface::Instance->IsHoldingPlay(); });

namespace Words = Constants::AnalyticsConstants;

static constexpr int NarrowBox = 2, Narrowing = 100;

void FirstTimeUserInterface::LevelStart() {
    // Built first, since BeginFtue looks the tutorials up by name.
    FTUEManager::BuildFTUEs();
    StartHints();
}

// ---- The queue ----

void FirstTimeUserInterface::ShowFTUE(FTUENames name, std::function<void()> otherwise) {
    _ftueQueue.push_back({name, std::move(otherwise)});
    TryRunNextFtue();
}

void FirstTimeUserInterface::ShowAfterTheDeal(const List<FTUENames>& names) {
    // Set before the queue starts, so that an empty list works too: RunQueue then skips its loop
    // and hands back at once.
    isBoardWaiting_ = true;
    for (const FTUENames name : names) _ftueQueue.push_back({name, nullptr});
    TryRunNextFtue();
}

void FirstTimeUserInterface::TryRunNextFtue() {
    // A running task finds new entries by itself, as it tests the queue after each tutorial. A
    // second task would show two at once, both writing FTUEdata and closeClicked.
    if (!_isFtueStepRunning) Run(RunQueue());
}

Task<> FirstTimeUserInterface::RunQueue() {
    std::optional<Hold> running(std::in_place, _isFtueStepRunning);
    while (!_ftueQueue.empty()) {
        const Request next = std::move(_ftueQueue.front());
        _ftueQueue.pop_front();
        bool wasShown = false;
        try {
            wasShown = co_await BeginFtue(next.name, FTUEManager::GetFTUEByName(next.name));
        } catch (...) {
            // The failed tutorial may have left its shade or tip up and the play held. wasShown is
            // still false, so its otherwise runs, and the queue goes on with the next.
            AnalyticsSDK::LogException(next.name == FTUENames::TRAIN_RACE_TICKET ? "ShowTrainRaceTip" : "ShowFTUE+Enqueue");
            PutAllAway();
        }
        if (!wasShown && next.otherwise) next.otherwise();
    }
    // Released before HandBack, so that a tutorial asked for from there starts a new task instead
    // of lying in the queue.
    running.reset();
    HandBack();
}

// To the board, if that waits for the last of them.
void FirstTimeUserInterface::HandBack() {
    // Cleared as it is read: the board gets its turn once for each deal, and a queue filled by
    // ShowFTUE alone ends here.
    if (!std::exchange(isBoardWaiting_, false)) return;
    BoosterManager& boosters = *BoosterManager::Instance;
    // FTUEdata is the last tutorial that was begun, and null if there was none, which ShownName
    // couldn't bear.
    const bool wasDogIntroduced = FTUEdata && ShownName() == FTUENames::DAVI_PUZZLE_LEVEL;
    boosters.Run(wasDogIntroduced ? boosters.OnBoosterAnimationComplete() : boosters.CheckAndTriggerBooster());
}

Task<bool> FirstTimeUserInterface::BeginFtue(FTUENames name, Shared<FTUE> data) {
    if (DaviDailyPuzzleController::IsDaviPuzzleLevel() && name != FTUENames::DAVI_PUZZLE_LEVEL) {
        // The undo tip would have unlocked this power; as it is left out here, the power is given
        // directly.
        if (name == FTUENames::UNDO_CARD) ServerDataConfig::Player().IsUndoActivated = true;
        co_return false;
    }
    if (SeenTutorials::Has(name) || !data) co_return false;
    FTUEdata = data;
    // HideStreakRewardTip sets this flag even when no tip is up, and a leftover would end the new
    // tutorial at once.
    closeClicked = false;
    const bool wasShown = co_await ShowWhatBegins();
    // A follower goes through the same steps, even if this one came too late, but not if this one
    // was seen before. The result speaks for the first alone.
    if (data->ftue) co_await BeginFtue(FTUEManager::GetFTUEName(data->ftue->FtueName), data->ftue);
    co_return wasShown;
}

FTUENames FirstTimeUserInterface::ShownName() const { return FTUEManager::GetFTUEName(FTUEdata->FtueName); }

// ---- The panel ----

Task<bool> FirstTimeUserInterface::ShowPanel() {
    OpenPanel();
    co_await (FTUEdata->FtueType == "TIMED" ? UntilClosedOrRead() : UntilClosed());
    co_await ClosePanel();
    co_return true;
}

void FirstTimeUserInterface::OpenPanel() {
    const FTUE& tutorial = *FTUEdata;
    IsNewIntroductionUnlocked = false;
    IsTutorialProcessing = true;
    FTUEParentV2->SetAlpha(0);
    FTUEParentV2->Object().SetActive(true);
    Shade->SetActive(ShownName() != FTUENames::DAVI_PUZZLE_LEVEL);  // his path must be seen

    // Without exactly three numbers the box stays where it last stood.
    if (const List<float>& at = tutorial.TipPosition; at.Count() == 3) Tip->SetLocalPosition({at[0], at[1], at[2]});
    if (tutorial.BoxVersion == NarrowBox) AdjustTipBoxVersionUI(-Narrowing, -Narrowing);
    HandleCardHighlighting();
    HandlePointingHand(cards.empty() ? nullptr : cards[0]);
    Tip->SetActive(!tutorial.FtueText.empty());
    if (Tip->IsActive()) TipTextAnim->Say(tutorial.FtueText);
    HandleObstacleIntroduction();
    KeepTipOffHighlights();
    FadeTo(FTUEParentV2, 1, FadeDuration);

    // Off where the move itself must end the panel, or a tap anywhere would end the lesson before
    // the move was made.
    BackgroundButton->Object().SetActive(!IsLearnedByDoing());
    LogObstacleIntro();
}

// Matching is, where the card that is shown can be played. All others end with a tap anywhere.
bool FirstTimeUserInterface::IsLearnedByDoing() const {
    if (!FTUERules::ShouldShowMatchCardFTUE(ServerDataConfig::CurrentLevelIndex()) || ShownName() != FTUENames::MATCH_CARD)
        return false;
    const List<Ref<Card>> playable = AIManager::Instance->Get_Matching_Cards(*GameManager::Instance->Head_Card);
    // If none of the shown cards fits the head card, the player can't make the match, and needs
    // the button to get out.
    return std::ranges::any_of(cards, [&](const Ref<Card>& card) { return playable.Contains(card); });
}

// The changes add to what is there, so each call needs its opposite. Opening with -100, -100 makes
// box and text 100 narrower and shifts the text by -100 and the character by -50; closing with
// 100, 100 restores them.
void FirstTimeUserInterface::AdjustTipBoxVersionUI(int widthChange, int offsetChange) {
    const Ref<SceneObject> text = TipTextAnim;
    for (const Ref<SceneObject>& part : {Tip, text}) part->SetSize(part->Size() + Vector2{float(widthChange), 0});
    text->SetPosition(text->Position() + Vector3{float(offsetChange), 0, 0});
    TipCharacter->SetPosition(TipCharacter->Position() + Vector3{float(offsetChange / 2), 0, 0});
}

// Or until its words have appeared and could be read.
Task<> FirstTimeUserInterface::UntilClosedOrRead() {
    // Three words have two spaces, so 2 + 1 = 3 word times, plus the pause. An empty text counts
    // as one word.
    const auto words = std::ranges::count(FTUEdata->FtueText, ' ') + 1;
    co_await Within(Constants::Time::ANIM_TiME_BETWEEN_WORDS * words + FirebaseData::ConstantData()->CalloutPauseDuration,
                    UntilClosed());
}

void FirstTimeUserInterface::CloseFTUE() {
    // Ignored while no panel is up, as a tip at the streak meter waits for the same flag.
    if (FTUEParentV2->Object().IsActive()) closeClicked = true;
}

Task<> FirstTimeUserInterface::ClosePanel() {
    const Shared<FTUE> closed = FTUEdata;
    spotlight_.Shrink();
    KingAnimator->Play(Constants::ANIMATIONS::FTUE_KING_DISAPPEAR);
    FTUEParentV2->SetTakesTaps(false);  // a quick player has the next card in mind
    // A panel closed within its first half second is still fading in, and that fade would work
    // against this one.
    Stop(FTUEParentV2);
    co_await FadeTo(FTUEParentV2, 0, FadeDuration);
    spotlight_.PutBack();  // no sooner, or the shade would fall on what it shows
    FTUEParentV2->Object().SetActive(false);
    FTUEParentV2->SetTakesTaps(true);
    IsTutorialProcessing = IsNewIntroductionUnlocked = false;

    // Marked only here, so a panel that never gets this far is shown again another time.
    SeenTutorials::Add(closed->FtueName);
    // A failed save is only logged, so that the box and the cards are still reset below.
    if (ShownName() == FTUENames::DAVI_PUZZLE_LEVEL) try {
            ServerDataConfig::Player().DaviDailyPuzzleProgress->HasSeenDaviInGameFTUE = true;
            ServerConfig::Instance->SaveLocalData();
        } catch (...) {
            AnalyticsSDK::LogException("CloseFTUE+DaviFTUE");
        }
    if (closed->BoxVersion == NarrowBox) AdjustTipBoxVersionUI(Narrowing, Narrowing);
    ResetCardHighlight();
}

// ---- Analytics ----

void FirstTimeUserInterface::LogShown(const char* phylum, std::optional<std::string> what, std::optional<int> value,
                                      std::optional<float> value2, std::optional<std::string> value3) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::FTUE, AnalyticsSDK::InLevel({.kingdom = Words::ScreenName::GAME,
                                                                                            .phylum = phylum,
                                                                                            .analyticsClass = std::move(what),
                                                                                            .value = value,
                                                                                            .value2 = value2,
                                                                                            .value3 = std::move(value3)}));
}

// Of three cards where the first and the last qualify, it gives their two codes with a comma
// between. If none does, the text is empty but still sent.
static std::string GetCardCodes(const List<Ref<Card>>& cards) {
    List<std::string> codes;
    for (const Ref<Card>& card : cards)
        if (card->IsTintCard || card->Get<UpDown>()) codes.Add(card->GetCardCode());
    return fmt::format("{}", fmt::join(codes, ","));
}

void FirstTimeUserInterface::LogObstacleIntro() const {
    std::optional<std::string> obstacle;
    if (!FTUEdata->ObstacleName.empty()) obstacle = FTUEdata->ObstacleName;
    switch (ShownName()) {
        case FTUENames::MATCH_CARD: return LogShown(Words::Game::GAME_RULE, Words::Game::VALID_MATCH);
        case FTUENames::PLUS_CARD: return LogShown(Words::Game::POWER, obstacle);
        case FTUENames::TRAIN_TRACKS: return LogShown(Words::Game::OBSTACLE, obstacle);
        // Tutorials not named above count as obstacles, and also report the move number and their
        // special cards.
        default: return LogShown(Words::Game::OBSTACLE, obstacle, GameManager::Instance->moveNumber, {}, GetCardCodes(cards));
    }
}
