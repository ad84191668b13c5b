#pragma once

#include <functional>

#include "engine/data/Enum.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"

class Animator;
class Image;
class Text;
struct JigsawLook;
struct PuzzleItem;

ENUM(PuzzleState, LOCKED, UNLOCKED, COMPLETED)

// A puzzle in small: locked, in play, or with its picture.
class PuzzleThumbnail : public Component {
public:
    void Init(const PuzzleItem& puzzle, const JigsawLook& look, std::function<void(PuzzleState)> onTap);
    void SetPuzzleState(PuzzleState state);
    void Complete();
    void Unlock();
    void Vibrate();
    void OnThumbnailClick();

private:
    void ShowLook(PuzzleState state, const char* animation);

    Ref<SceneObject> lockedPuzzle = InScene("Locked"), unlockedPuzzle = InScene("Unlocked");
    Ref<Image> completedPuzzleImage = InScene("Picture"), background = InScene("Mat"), frame = InScene("Frame");

    PuzzleState state_ = PuzzleState::LOCKED;
    std::function<void(PuzzleState)> onTap_;
};

// The six puzzles of the running week, on the wall.
class AllPuzzlesThumbnails : public Component {
public:
    void Init(std::function<void()> goToCurrent, std::function<void(const PuzzleItem&)> goToFinished);
    void SetupHeader();
    void Show(int currentPuzzleIndex);  // as they were with that one in play
    void SetGrandPrizeMode(bool isOn);  // they leave room for its panel

    void CompleteCurrentPuzzleAndUnlockNext();  // the input is locked meanwhile
    bool IsAnimationInProgress() const { return bool(unlocking_); }

    static PuzzleState GetPuzzleState(int order, int currentIndex);

private:
    void OnDisable() override;
    void SetStates(int currentPuzzleIndex);
    void OnLockedTap(int index);
    Task<> PlayUnlock(int finishedOrder);

    Ref<Text> titleText = InScene("Header/Title");
    Ref<Image> titleBgImage = InScene("Header");
    Ref<SceneObject> puzzleGridRect = InScene("Grid");
    Refs<PuzzleThumbnail> puzzleThumbnails = InScene("Grid/*");
    Ref<Animator> toastAnimator = InScene("LockedToast");
    Setting<float> headerOffsetForGrandPrize{"headerOffsetForGrandPrize", -70};
    Setting<float> puzzleGridOffsetForGrandPrize{"puzzleGridOffsetForGrandPrize", -95};

    Running unlocking_;
};
