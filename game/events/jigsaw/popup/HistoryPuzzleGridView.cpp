#include "game/events/jigsaw/popup/HistoryPuzzleGridView.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/events/jigsaw/content/JigsawLook.h"
#include "game/events/jigsaw/popup/AllPuzzlesThumbnails.h"
#include "game/screens/Closing.h"

COMPONENT(HistoryPuzzleGridView);

void HistoryPuzzleGridView::Init(const PuzzleThemePack& pack, int currentPuzzleIndex, bool hasCollectedAll,
                                 const std::function<void(int)>& onHistoryPuzzleThumbnailClicked) {
    PuzzleThemePack::Theme theme = pack.theme;
    if (theme.TitleBG.empty()) theme.TitleBG = pack.content.TitleBG;
    const JigsawLook look(theme);
    TitleBg->SetSprite(look.TitleBG);
    TitleText->SetText(pack.content.Title.GetLocalizedString());
    for (int puzzleIndex = 1; const Ref<PuzzleThumbnail>& thumbnail : historyPuzzleThumbnails) {
        thumbnail->Init(*pack.content.Puzzle[puzzleIndex - 1], look, [=](PuzzleState state) {
            if (state == PuzzleState::LOCKED) return;
            Closing::Click();
            onHistoryPuzzleThumbnailClicked(puzzleIndex);
        });
        thumbnail->SetPuzzleState(hasCollectedAll || puzzleIndex < currentPuzzleIndex ? PuzzleState::COMPLETED
                                                                                      : PuzzleState::LOCKED);
        puzzleIndex++;
    }
}
