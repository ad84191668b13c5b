#include "game/events/jigsaw/popup/CompletePuzzlePagedView.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/events/jigsaw/content/PuzzleThemePack.h"
#include "game/widgets/SwipeScrollRect.h"

COMPONENT(CompletedPuzzle);
COMPONENT(CompletePuzzlePagedView);

void CompletedPuzzle::Init(const CompletePuzzlePageData& page) {
    contentImage->SetSprite(page.Puzzle->Image);
    bgImage->SetSprite(page.Bg);
    frameImage->SetSprite(page.Frame);
    triviaText->SetText(page.Puzzle->Trivia.GetLocalizedString());
    titleText->SetText(page.Puzzle->Title.GetLocalizedString());
}

void CompletePuzzlePagedView::Init(List<CompletePuzzlePageData> pages, int pageToShow) {
    BasePagedView::Init(std::move(pages), pageToShow);
    for (const Ref<Button>& arrow : {arrowPrevious, arrowNext}) arrow->Object().SetActive(TotalPackCount > 1);
}

void CompletePuzzlePagedView::Next() {
    if (TotalPackCount > 1) BasePagedView::Next();
}

void CompletePuzzlePagedView::Prev() {
    if (TotalPackCount > 1) BasePagedView::Prev();
}
