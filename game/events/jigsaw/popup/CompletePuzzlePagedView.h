#pragma once

#include <string>

#include "engine/data/Shared.h"
#include "game/widgets/BasePagedView.h"

class Image;
class Text;
struct PuzzleItem;

struct CompletePuzzlePageData {
    Shared<PuzzleItem> Puzzle;
    std::string Bg, Frame;
};

// A puzzle's picture in its frame, with its title and a fact about it.
class CompletedPuzzle : public Component {
public:
    void Init(const CompletePuzzlePageData& page);

private:
    Ref<Image> contentImage = InScene("Painting"), bgImage = InScene("Mat"), frameImage = InScene("Frame");
    Ref<Text> triviaText = InScene("Trivia/Words"), titleText = InScene("Plaque/Title");
};

// The finished puzzles of a week, one after the other and round again.
class CompletePuzzlePagedView : public BasePagedView<CompletePuzzlePageData, CompletedPuzzle> {
public:
    Ref<Button> CloseButton = InScene("CloseButton");

    void Init(List<CompletePuzzlePageData> pages, int pageToShow) override;
    void Next() override;
    void Prev() override;

private:
    void SetupPackView(int viewIndex, int dataIndex) override { ViewAt(viewIndex)->Init(DataToShow[dataIndex - 1]); }
};
