/*
 * Places the children of rows, columns, grids and arcs, and can make the object as large as they
 * need. Enabled layouts stand in `live`; ArrangeAll fits the texts first, as their sizes count
 * here, and then settles the layouts. Each one compares a sum of sizes and children with the last
 * one and calls its Place only when they differ. Place gets its room from Fit and hands each
 * child's middle to Put.
 */
#include "engine/ui/Layout.h"

#include <algorithm>

#include "engine/ui/Sight.h"
#include "engine/ui/Text.h"

COMPONENT(Loose);
COMPONENT(Row);
COMPONENT(Column);
COMPONENT(Grid);
COMPONENT(Arc);

namespace {

std::vector<Layout*> live;

// Gives the share of the free room that goes before the content: "top" makes AlignY 1 and leaves
// AlignX at 0.5, as neither of its words is found.
float SideOf(const std::string& align, std::string_view low, std::string_view high) {
    if (align.find(low) != align.npos) return 0;
    return align.find(high) != align.npos ? 1 : 0.5f;
}

// Empty pictures and texts take no room.
bool TakesRoom(const SceneObject& object) {
    // One empty graphic is enough to drop an object without children. An object with no graphic at
    // all does take room. The cast relies on Role::Draws standing for graphics only.
    bool isEmpty = false;
    for (const Component* component : object.Components()) {
        const int role = RoleOf(*component);
        if (role & Role::IsLoose) return false;
        if (role & Role::Draws) isEmpty |= static_cast<const Graphic*>(component)->IsEmpty();
    }
    return !isEmpty || object.ChildCount() > 0;
}

}

void Layout::OnEnable() {
    // Children may have changed while it was off, so the old sum must not count.
    known_ = 0;
    live.push_back(this);
}

void Layout::OnDisable() { std::erase(live, this); }

std::vector<SceneObject*> Layout::Children() const {
    std::vector<SceneObject*> children;
    for (SceneObject* child : Object().Children())
        if (child->IsActive() && TakesRoom(*child)) children.push_back(child);
    if (back_) std::reverse(children.begin(), children.end());
    return children;
}

bool Layout::ArrangeIfChanged() {
    const std::vector<SceneObject*> children = Children();
    // Covers the object's size and the children's ids and sizes, in their order. Positions, gaps,
    // padding and alignment are not in it, so a change of those alone doesn't lead to a new
    // placing here.
    const auto look = [&] {
        size_t sum = 1;
        const auto add = [&](size_t value) { sum = (sum ^ value) * 0x9e3779b97f4a7c15u + (sum >> 29); };
        const auto addSize = [&](Vector2 size) { add(std::hash<float>()(size.x)), add(std::hash<float>()(size.y)); };
        addSize(Object().Size());
        for (const SceneObject* child : children) add(size_t(child->Id())), addSize(child->Size());
        return sum;
    };
    if (look() == known_) return false;
    Place(children);
    // Taken again because Place may change the sizes of the object and its children. The sum from
    // before would differ next time and place everything once more.
    known_ = look();
    return true;
}

// What is inside decides how large it is, and what is outside how much room there is: a few rounds settle both.
void Layout::Settle(const auto& layouts) {
    bool changed = true;
    // A round without changes ends it early. What is still unsettled after the fourth differs from
    // its known_ and goes on at the next call.
    for (int round = 0; changed && round < 4; ++round) {
        changed = false;
        for (size_t i = layouts.size(); i-- > 0;) changed |= layouts[i]->ArrangeIfChanged();
    }
}

void Layout::ArrangeAll() {
    Text::FitAll();
    Settle(live);
}

void Layout::Arrange() {
    for (const Ref<Text>& text : Object().GetAllBelow<Text>()) text->Fit();
    const std::vector<Ref<Layout>> all = Object().GetAllBelow<Layout>();
    // Makes them place their children even if no size has changed.
    for (const Ref<Layout>& layout : all) layout->known_ = 0;
    Settle(all);
}

Layout::Padding Layout::Pad() const {
    float n[4] = {};
    const int count = ReadNumbers(pad_.Get(), n);
    if (count == 1) return {n[0], n[0], n[0], n[0]};
    if (count == 2) return {n[0], n[1], n[0], n[1]};
    return {n[0], n[1], n[2], n[3]};
}

float Layout::AlignX() const { return SideOf(align_, "left", "right"); }
float Layout::AlignY() const { return SideOf(align_, "bottom", "top"); }

// Takes the size of the content without padding and returns the room inside the padding. With 10
// on both sides, content 100 wide makes a fitting object 120 wide and returns 100; one that
// doesn't fit and is 300 wide stays so and returns 280.
Vector2 Layout::Fit(Vector2 size) {
    const Padding pad = Pad();
    const Vector2 around{pad.left + pad.right, pad.top + pad.bottom};
    const Vector2 now = Object().Size();
    const bool both = fits_.Get() == "yes";
    Object().SetSize(
        {both || fits_.Get() == "x" ? size.x + around.x : now.x, both || fits_.Get() == "y" ? size.y + around.y : now.y});
    return Object().Size() - around;
}

// `middle` counts from the lower left corner inside the padding. The child's own centre may lie
// off its origin, so that offset, scaled, is taken away; its depth stays.
void Layout::Put(SceneObject& child, Vector2 middle) {
    const Padding pad = Pad();
    const Rect area = Object().Area();
    const Vector3 offset = child.Area().Center();
    const Vector2 place = Vector2{area.x + pad.left, area.y + pad.bottom} + middle - Vector2(offset * child.Scale());
    child.SetLocalPosition({place.x, place.y, child.Position().z});
}

void Row::Place(const std::vector<SceneObject*>& children) {
    const bool upright = IsUpright();
    const auto along = [&](Vector2 size) { return upright ? size.y : size.x; };
    const auto across = [&](Vector2 size) { return upright ? size.x : size.y; };
    const auto made = [&](float a, float b) { return upright ? Vector2{b, a} : Vector2{a, b}; };

    const int count = int(children.size());
    // Shares come before measuring, as the sums below need the new sizes. A length of 320 with
    // gaps of 10 gives three children (320 - 20) / 3 = 100 each.
    if (share_ && count) {
        const Padding pad = Pad();
        const float length = along(Object().Size() - Vector2(pad.left + pad.right, pad.top + pad.bottom));
        const float each = (length - gap_ * float(count - 1)) / float(count);
        for (SceneObject* child : children) child->SetSize(made(each, across(child->Size())));
    }
    float sum = 0, widest = 0;
    for (const SceneObject* child : children) {
        sum += along(child->Size());
        widest = std::max(widest, across(child->Size()));
    }
    const Vector2 room = Fit(made(sum + gap_ * float(std::max(0, count - 1)), widest));
    // Spreading never goes below the set gap: three children of 100 in a room of 400 stand 50
    // apart, and nothing is left in `free`.
    const float gap = spread_ && count > 1 ? std::max(gap_.Get(), (along(room) - sum) / float(count - 1)) : gap_.Get();
    const float free = along(room) - sum - gap * float(std::max(0, count - 1));

    // Rows begin at the left, columns at the top.
    float at = upright ? free * (1 - AlignY()) : free * AlignX();
    for (SceneObject* child : children) {
        // Only now is the room across known, since Fit may have changed it.
        if (stretch_) child->SetSize(made(along(child->Size()), across(room)));
        const Vector2 size = child->Size();
        const float middle = at + along(size) / 2;
        const float side = upright ? AlignX() : AlignY();
        const float beside = across(size) / 2 + (across(room) - across(size)) * side;
        Put(*child, upright ? Vector2{beside, room.y - middle} : Vector2{middle, beside});
        at += along(size) + gap;
    }
}

int Grid::Columns() const {
    if (columns_ > 0) return columns_;
    Vector2 cell = cell_;
    if (cell == Vector2() && Object().ChildCount()) cell = Object().Child(0)->Size();
    const Padding pad = Pad();
    const float room = Object().Size().x - pad.left - pad.right;
    // The last column has no gap after it, so one is added to the room: 320 with cells of 100 and
    // gaps of 10 gives 330 / 110 = 3. The 0.01 keeps rounding from costing a column, and the lower
    // bound of 1 prevents a division by zero.
    return std::max(1, int((room + gap_->x + 0.01f) / std::max(1.0f, cell.x + gap_->x)));
}

void Grid::Place(const std::vector<SceneObject*>& children) {
    // Without children there is no first one to measure and `columns` would be a zero divisor; the
    // object still shrinks to its padding.
    if (children.empty()) {
        Fit({});
        return;
    }
    const Vector2 cell = cell_.Get() == Vector2() ? children[0]->Size() : cell_.Get();
    const int count = int(children.size()), columns = std::min(Columns(), count), lines = (count + columns - 1) / columns;
    const Vector2 step = cell + gap_.Get();
    const Vector2 size{step.x * float(columns) - gap_->x, step.y * float(lines) - gap_->y};
    const Vector2 room = Fit(size);
    const float top = room.y - (room.y - size.y) * (1 - AlignY());
    for (int i = 0; i < count; ++i) {
        // The last line may be shorter and is aligned by its own width: of seven children in three
        // columns the seventh stands alone, at the right end with "right".
        const int line = i / columns, inLine = std::min(columns, count - line * columns);
        const float width = step.x * float(inLine) - gap_->x;
        const float left = (room.x - width) * AlignX();
        Put(*children[size_t(i)], {left + step.x * float(i % columns) + cell.x / 2, top - step.y * float(line) - cell.y / 2});
    }
}

void Arc::Place(const std::vector<SceneObject*>& children) {
    const Vector2 middle = Fit({2 * radius_, 2 * radius_}) / 2;
    // The span is divided by the spaces between children: five over 180 degrees stand 45 apart. A
    // single child has none, hence the check.
    const float step = children.size() > 1 ? (to_ - from_) / float(children.size() - 1) : 0;
    float angle = start_;
    for (SceneObject* child : children) {
        Put(*child, middle + Vector2(Matrix::Turn(angle).right) * radius_);
        // A child at 90 degrees, the top of the circle, stays upright; the others lean outwards.
        if (turn_) child->SetAngles({0, 0, angle - 90});
        angle += step;
    }
}
