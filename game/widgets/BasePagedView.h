#pragma once

#include <functional>

#include "engine/data/List.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

class Button;
class SwipeScrollRect;

// An album that shows one page at a time and slides to the next by arrows or a swipe, round and round. Three objects called
// "Page" serve any number of pages, which count from 1. Albums derive from BasePagedView below.
class PagedView : public Component {
public:
    static constexpr int TOTAL_LAYOUT_PRESET = 3;
    static int PresetIndexForPack(int packOrder) { return (packOrder - 1) % TOTAL_LAYOUT_PRESET; }

    Refs<SceneObject> items = InScene("Page");
    Ref<Button> arrowPrevious = Maybe("ArrowPrevious"), arrowNext = Maybe("ArrowNext");
    Ref<SwipeScrollRect> swipeScrollRect = Maybe("Swipe");
    Setting<float> duration{"duration", 0.35f};
    Setting<Ease> ease{"ease", Ease::Through({{0, 0}, {1, 1}})};
    Setting<float> offscreenPadding{"offscreenPadding", 800};

    int TotalPackCount = 0;  // set it before Init
    int CurrentIndex = 1;
    bool isAnimating = false;  // moves asked for meanwhile are dropped
    std::function<void(int page)> OnPageSwitchCompleted;

    virtual void Next();
    virtual void Prev();

protected:
    // Draws page `dataIndex` into `items[viewIndex]`.
    virtual void SetupPackView(int /*viewIndex*/, int /*dataIndex*/) {}
    virtual void OnNext() {}  // before the slide
    virtual void OnPrev() {}
    virtual void OnPageSwitchComplete();

    void OnStart() override;
    void OnLateFrame() override;
    void JumpToPageImmediate(int page);

private:
    int Neighbour(int page, int direction) const;
    Vector2 Side(int direction) const;  // 1 is beyond the right edge of the screen, -1 beyond the left one
    void Park(int slot, Vector2 place);
    void DrawNeighbour(int direction, const char* operation);
    void SwitchPage(int direction);
    void FinishSlide(int page, int direction);
    void Report(const char* operation) const;

    Tween slide_;
    float parkedAt_ = 0;  // how far aside the waiting pages stand
};

// A pager over a list of `Data`, whose three "Page" objects each carry a `View`.
template <class Data, class View>
class BasePagedView : public PagedView {
public:
    List<Data> DataToShow;

    virtual void Init(List<Data> data, int currentPackOrder) {
        DataToShow = std::move(data);
        JumpToPageImmediate(currentPackOrder);
    }

protected:
    Ref<View> ViewAt(int viewIndex) const { return items[viewIndex]->template Get<View>(); }
};
