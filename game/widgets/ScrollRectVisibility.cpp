/*
 * Scrolls a view until a given child shows. Both ways of bringing it end in
 * EnsureChildFullyVisible, after the layout has been brought up to date, at once or a frame later;
 * the helper supplies its own view and grid.
 */
#include "game/widgets/ScrollRectVisibility.h"

#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Ui.h"

COMPONENT(ScrollIntoViewHelper);

void ScrollRectVisibility::BringImmediately(Ref<ScrollView> sr, Ref<SceneObject> child, Ref<Grid> grid, bool snapFirstRow) {
    // The scroll position is worked out from where the child lies, so the layout has to be settled
    // first.
    Ui::Arrange();
    EnsureChildFullyVisible(sr, child, grid, snapFirstRow);
}

Task<> ScrollRectVisibility::BringNextFrame(Ref<ScrollView> sr, Ref<SceneObject> child, Ref<Grid> grid, bool snapFirstRow) {
    co_await NextFrame();
    BringImmediately(sr, child, grid, snapFirstRow);
}

void ScrollRectVisibility::EnsureChildFullyVisible(Ref<ScrollView> sr, Ref<SceneObject> child, Ref<Grid> grid,
                                                   bool snapFirstRow) {
    if (!sr || !child || !sr->Content()) return;
    Vector2 position = sr->PositionShowing(*child);
    // With 3 columns, places 0 to 2 go to the very top. The lower bound of 1 lets the first item
    // count even if the grid reports no columns.
    if (snapFirstRow && grid && child->Place() < std::max(1, grid->Columns())) position.y = 1;
    sr->SetPosition(position);
}

static Ref<Grid> GridOf(const Ref<ScrollView>& view) { return view && view->Content() ? view->Content()->Get<Grid>() : nullptr; }

void ScrollIntoViewHelper::BringImmediately(Ref<SceneObject> child, bool snapFirstRow) {
    ScrollRectVisibility::BringImmediately(Get<ScrollView>(), child, GridOf(Get<ScrollView>()), snapFirstRow);
}

void ScrollIntoViewHelper::BringNextFrame(Component& runner, Ref<SceneObject> child, bool snapFirstRow) {
    // The wait runs on the component passed in, not on this helper.
    runner.Run(ScrollRectVisibility::BringNextFrame(Get<ScrollView>(), child, GridOf(Get<ScrollView>()), snapFirstRow));
}
