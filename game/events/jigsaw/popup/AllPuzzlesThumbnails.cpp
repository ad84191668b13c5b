#include "game/events/jigsaw/popup/AllPuzzlesThumbnails.h"

#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/jigsaw/content/JigsawLook.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"
#include "game/screens/Closing.h"
#include "game/screens/InputLock.h"

COMPONENT(PuzzleThumbnail, OnThumbnailClick);
COMPONENT(AllPuzzlesThumbnails);

using namespace JigsawScreens;
namespace Words = Constants::AnalyticsConstants;
using enum PuzzleState;

// ---- One ----

void PuzzleThumbnail::Init(const PuzzleItem& puzzle, const JigsawLook& look, std::function<void(PuzzleState)> onTap) {
    completedPuzzleImage->SetSprite(puzzle.Image);
    background->SetSprite(look.PuzzleBG);
    frame->SetSprite(look.PuzzleFrame);
    onTap_ = std::move(onTap);
}

void PuzzleThumbnail::ShowLook(PuzzleState state, const char* animation) {
    state_ = state;
    Show(lockedPuzzle, state == LOCKED);
    Show(unlockedPuzzle, state == UNLOCKED);
    Show(completedPuzzleImage, state == COMPLETED);
    Get<Animator>()->Play(animation);
}

void PuzzleThumbnail::SetPuzzleState(PuzzleState state) {
    ShowLook(state, state == COMPLETED ? "thumbnail_completed_idle" : state == UNLOCKED ? "puzzle_shakes" : "New State");
}

void PuzzleThumbnail::Complete() {
    ShowLook(COMPLETED, "thumbnail_completed");
    AudioManager::Instance->PlayMilestoneAcheiveSound();
}

void PuzzleThumbnail::Unlock() {
    ShowLook(UNLOCKED, "thumbnail_Unlocked");
    AudioManager::Instance->Play_CardUnlockClip();
}

void PuzzleThumbnail::Vibrate() {
    AudioManager::Instance->PlayDoorUnlockSound();
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    Get<Animator>()->Play("thumbnail_lock_vibrate", 0);
}

// A copy is called: the state that it leads to may give this one another.
void PuzzleThumbnail::OnThumbnailClick() {
    if (const auto onTap = onTap_) onTap(state_);
}

// ---- All six ----

static void LogPuzzles(std::optional<float> lockedOrder = {}) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                                   {.kingdom = Words::ScreenName::EVENT_INFO,
                                    .phylum = Constants::Event::JigsawPuzzle::Id,
                                    .analyticsClass = Words::Home::PUZZLES,
                                    .family = Jigsaw().GetCurrentEventStartTime(),
                                    .value = Jigsaw().GetCurrentPuzzleIndex(),
                                    .value2 = lockedOrder,
                                    .value3 = lockedOrder ? AnalyticsSDK::Text(Words::LOCKED) : std::nullopt});
}

PuzzleState AllPuzzlesThumbnails::GetPuzzleState(int order, int currentIndex) {
    if (order < currentIndex || Jigsaw().HasCompletedAllPuzzles()) return COMPLETED;
    return order == currentIndex ? UNLOCKED : LOCKED;
}

void AllPuzzlesThumbnails::Init(std::function<void()> goToCurrent, std::function<void(const PuzzleItem&)> goToFinished) {
    SetupHeader();
    const auto puzzles = Jigsaw().GetPuzzles();
    const JigsawLook look = Jigsaw().GetCurrentTheme();
    for (int index = 0; index < puzzleThumbnails.Count() && puzzles.Has(index); index++)
        puzzleThumbnails[index]->Init(*puzzles[index], look, [=, this](PuzzleState state) {
            if (state == LOCKED) return OnLockedTap(index);
            Closing::Click();
            if (state == UNLOCKED && goToCurrent) goToCurrent();
            if (state == COMPLETED && goToFinished) goToFinished(*puzzles[index]);
        });
    if (!IsAnimationInProgress()) SetStates(Jigsaw().GetCurrentPuzzleIndex());
}

void AllPuzzlesThumbnails::SetupHeader() {
    titleText->SetText(Jigsaw().GetPuzzleTitle());
    titleBgImage->SetSprite(Jigsaw().GetCurrentTheme().TitleBG);
}

void AllPuzzlesThumbnails::SetStates(int currentPuzzleIndex) {
    const auto puzzles = Jigsaw().GetPuzzles();
    for (int index = 0; index < puzzleThumbnails.Count() && puzzles.Has(index); index++)
        puzzleThumbnails[index]->SetPuzzleState(GetPuzzleState(puzzles[index]->Order, currentPuzzleIndex));
}

void AllPuzzlesThumbnails::Show(int currentPuzzleIndex) {
    Object().SetActive(true);
    SetStates(currentPuzzleIndex);
    LogPuzzles();
}

void AllPuzzlesThumbnails::SetGrandPrizeMode(bool isOn) {
    const auto shift = [isOn](SceneObject& part, float offset) { part.SetPosition({isOn ? offset : 0, part.Position().y, 0}); };
    shift(titleBgImage->Object(), headerOffsetForGrandPrize);
    shift(*puzzleGridRect, puzzleGridOffsetForGrandPrize);
}

void AllPuzzlesThumbnails::OnLockedTap(int index) {
    PlayToast(toastAnimator);
    LogPuzzles(static_cast<float>(Jigsaw().GetPuzzles()[index]->Order));
    puzzleThumbnails[index]->Vibrate();
}

void AllPuzzlesThumbnails::OnDisable() {
    if (toastAnimator) Hide(toastAnimator);
}

void AllPuzzlesThumbnails::CompleteCurrentPuzzleAndUnlockNext() {
    if (const int finished = Jigsaw().GetPreviousPuzzleOrder(); finished >= 1) unlocking_ = Run(PlayUnlock(finished));
}

Task<> AllPuzzlesThumbnails::PlayUnlock(int finishedOrder) {
    const InputLock quiet;
    try {
        co_await Seconds(0.5);
        puzzleThumbnails[finishedOrder - 1]->Complete();
        co_await Seconds(1.5);
        if (finishedOrder < puzzleThumbnails.Count()) {
            HapticManager::TriggerHaptic(HapticManager::HapticType::Medium);
            puzzleThumbnails[finishedOrder]->Unlock();
        }
        co_await Seconds(1);
    } catch (...) {
        AnalyticsSDK::LogException("AllPuzzlesThumbnails.CompleteCurrentPuzzleAndUnlockNext");
    }
}
