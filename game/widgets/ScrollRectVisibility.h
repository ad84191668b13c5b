#pragma once

#include "engine/scene/Component.h"

class Grid;
class ScrollView;

// Scrolls a list just far enough for one of its items to be seen whole. With `snapFirstRow`, an item in the first row of `grid`
// brings the list to its very top.
namespace ScrollRectVisibility {

void BringImmediately(Ref<ScrollView> sr, Ref<SceneObject> child, Ref<Grid> grid = nullptr, bool snapFirstRow = false);
Task<> BringNextFrame(Ref<ScrollView> sr, Ref<SceneObject> child, Ref<Grid> grid = nullptr, bool snapFirstRow = false);
// For a list whose items are in their places already
void EnsureChildFullyVisible(Ref<ScrollView> sr, Ref<SceneObject> child, Ref<Grid> grid, bool snapFirstRow);

}

// The same for the scroll view of its own object, and the grid of that view's content.
class ScrollIntoViewHelper : public Component {
public:
    void BringImmediately(Ref<SceneObject> child, bool snapFirstRow);
    void BringNextFrame(Component& runner, Ref<SceneObject> child, bool snapFirstRow);
};
