#include "game/widgets/BasePagedView.h"

#include "engine/draw/Screen.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Button.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/screens/Closing.h"
#include "game/widgets/SwipeScrollRect.h"

// A page that is this close to where it would start goes on from where it is.
static constexpr float OnItsWay = 100;

void PagedView::Report(const char* operation) const { AnalyticsSDK::LogException(std::string(Type().name) + "." + operation); }

void PagedView::OnStart() try {
    const auto wire = [this](const Ref<Button>& arrow, void (PagedView::*move)()) {
        if (!arrow) return;
        arrow->Tap.Clear();
        arrow->Tap.Add(this, [this, move] {
            Closing::Click();
            (this->*move)();
        });
    };
    wire(arrowPrevious, &PagedView::Prev);
    wire(arrowNext, &PagedView::Next);
    if (swipeScrollRect) swipeScrollRect->Init([pager = Ref(this)] { pager->Next(); }, [pager = Ref(this)] { pager->Prev(); });
} catch (...) {
    Report("Start");
}

int PagedView::Neighbour(int page, int direction) const {
    page += direction;
    return page < 1 ? TotalPackCount : page > TotalPackCount ? 1 : page;
}

Vector2 PagedView::Side(int direction) const { return {float(direction) * (Screen::GetView().area.width + offscreenPadding), 0}; }

void PagedView::Park(int slot, Vector2 place) {
    Stop(items[slot]);
    items[slot]->SetPosition(place);
}

// A window that grows would show the waiting pages.
void PagedView::OnLateFrame() {
    if (isAnimating || TotalPackCount < 1 || std::exchange(parkedAt_, Side(1).x) >= Side(1).x) return;
    for (int slot = 0; slot < items.Count(); slot++)
        if (slot != PresetIndexForPack(CurrentIndex)) Park(slot, Side(items[slot]->Position().x < 0 ? -1 : 1));
}

void PagedView::OnPageSwitchComplete() {
    if (OnPageSwitchCompleted) OnPageSwitchCompleted(CurrentIndex);
}

// ---- Without a slide ----

void PagedView::JumpToPageImmediate(int page) try {
    slide_.Stop();  // or it would end on its own page
    CurrentIndex = std::min(std::max(page, 1), TotalPackCount);
    if (TotalPackCount < 1) return;
    const int current = PresetIndexForPack(CurrentIndex), previous = PresetIndexForPack(Neighbour(CurrentIndex, -1));
    if (current >= items.Count()) return;
    SetupPackView(current, CurrentIndex);
    for (int slot = 0; slot < items.Count(); slot++) Park(slot, slot == current ? Vector2() : Side(slot == previous ? -1 : 1));
    parkedAt_ = Side(1).x;
    DrawNeighbour(-1, "SetPrevPackView");
    DrawNeighbour(1, "SetNextPackView");
    isAnimating = false;
    OnPageSwitchComplete();
} catch (...) {
    Report("JumpToPageImmediate");
}

// One that shares the current page's slot is drawn when it slides in.
void PagedView::DrawNeighbour(int direction, const char* operation) try {
    const int page = Neighbour(CurrentIndex, direction);
    if (PresetIndexForPack(page) != PresetIndexForPack(CurrentIndex)) SetupPackView(PresetIndexForPack(page), page);
} catch (...) {
    Report(operation);
}

// ---- Sliding ----

void PagedView::Next() try {
    if (isAnimating) return;
    OnNext();
    SwitchPage(1);
} catch (...) {
    Report("Next");
}

void PagedView::Prev() try {
    if (isAnimating) return;
    OnPrev();
    SwitchPage(-1);
} catch (...) {
    Report("Prev");
}

void PagedView::SwitchPage(int direction) try {
    const int from = CurrentIndex, to = Neighbour(from, direction);
    if (from < 1 || from > TotalPackCount || items.Count() == 0) return;
    const int inSlot = PresetIndexForPack(to);
    int outSlot = PresetIndexForPack(from);
    if (outSlot == inSlot) {
        outSlot = (outSlot + 1) % items.Count();
        SetupPackView(outSlot, from);
        Park(outSlot, {});
    }
    if (std::max(inSlot, outSlot) >= items.Count()) return;

    const Ref<SceneObject> incoming = items[inSlot], outgoing = items[outSlot];
    const Vector2 found(incoming->Position()), start = Side(direction);
    Finish(incoming);
    Finish(outgoing);
    incoming->SetPosition(std::abs(found.x - start.x) > OnItsWay ? start : found);
    SetupPackView(inSlot, to);

    isAnimating = true;
    slide_ = Sequence()
                 .Append(MoveTo(outgoing, Side(-direction), duration, ease))
                 .Join(MoveTo(incoming, Vector2(), duration, ease))
                 .With(this)
                 .Then([this, to, direction] { FinishSlide(to, direction); });
} catch (...) {
    Report("SwitchPage");
}

void PagedView::FinishSlide(int page, int direction) {
    const Hold sliding(isAnimating);
    CurrentIndex = page;
    const int following = PresetIndexForPack(Neighbour(page, direction));
    if (following != PresetIndexForPack(page) && following < items.Count()) Park(following, Side(direction));
    OnPageSwitchComplete();
}
