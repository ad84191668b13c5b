#pragma once

#include <functional>

#include "engine/scene/Component.h"

class Image;
class PuzzleThumbnail;
class Text;
struct PuzzleThemePack;

// The six puzzles of a past week: those that the player finished show their pictures, the others stay locked.
class HistoryPuzzleGridView : public Component {
public:
    void Init(const PuzzleThemePack& pack, int currentPuzzleIndex, bool hasCollectedAll,
              const std::function<void(int puzzleIndex)>& onHistoryPuzzleThumbnailClicked);

private:
    Ref<Image> TitleBg = InScene("Header");
    Ref<Text> TitleText = InScene("Header/Title");
    Refs<PuzzleThumbnail> historyPuzzleThumbnails = InScene("Grid/*");
};
