/*
 * Shows a long list with a fixed set of rows. SetCount makes the rows once, sizes the content for
 * all entries and starts at the top; from then on each move of the view runs OnMoved, which
 * rearranges the rows only when the first entry in view changes. Arrange places rows and raises
 * Fill, so listeners must be added before SetCount to see the first filling.
 */
#include "game/widgets/RecyclingList.h"

#include "engine/ui/ScrollView.h"

COMPONENT(RecyclingList);

ScrollView& RecyclingList::View() const { return *Get<ScrollView>(); }

void RecyclingList::MakeRows() {
    const Ref<SceneObject> content = View().Content(), model = content->Child(0);
    rowHeight_ = model->Size().y;
    if (rowHeight_ <= 0.01f) throw std::runtime_error("The rows of " + Name() + " have no height");
    visible_ = int(std::lround(Object().Size().y / rowHeight_));
    model->SetActive(false);
    rows_ = {{model}};
    while (int(rows_.size()) < visible_ + 2 * spare_) rows_.push_back({SceneObject::Clone(*model, content)});
    View().Moved.Add(this, [this](Vector2) { OnMoved(); });
}

void RecyclingList::SetCount(int count) {
    if (rows_.empty()) MakeRows();
    count_ = count;
    first_ = 0;
    SceneObject& content = *View().Content();
    View().Stop();
    content.SetSize({content.Size().x, rowHeight_ * float(count)});
    content.SetPosition({});
    Refill();
    Turned();
}

void RecyclingList::Refill() {
    // Forgetting the indices makes Arrange fill every listed row again, even where the entry
    // number is the same but its data may have changed.
    for (Row& row : rows_) row.index = -1;
    Arrange();
}

// Half a unit makes up for what a float loses at the end of a long list.
int RecyclingList::TopIndex() const {
    // With rows 100 high, a position of 299.8 counts as 300.3 and gives entry 3, not 2. Before
    // MakeRows the height is 0, and the check for a finite result turns that into entry 0.
    const float rowsAbove = (View().Content()->Position().y + 0.5f) / rowHeight_;
    return std::isfinite(rowsAbove) ? int(std::clamp(rowsAbove, 0.0f, float(std::max(0, count_ - visible_)))) : 0;
}

void RecyclingList::OnMoved() {
    const int top = TopIndex();
    if (std::exchange(first_, top) == top) return;
    Arrange();
    Turned();
}

// An entry always gets the same row, so a step of one entry fills one row.
void RecyclingList::Arrange() {
    for (int i = 0; i < int(rows_.size()); ++i) {
        const int index = first_ - spare_ + i;
        // PlaceOf wraps around: with 17 rows and 6 spare, entry 11 takes place 0, which entry -6
        // held one step before. The index never falls below -spare_, so the sum in PlaceOf isn't
        // negative.
        Row& row = rows_[PlaceOf(index)];
        const bool isListed = index >= 0 && index < count_;
        row.object->SetActive(isListed);
        if (!isListed || std::exchange(row.index, index) == index) continue;
        row.object->SetPosition({0, -rowHeight_ * float(index), 0});
        Fill(*row.object, index);
    }
}

Ref<SceneObject> RecyclingList::RowOf(int index) const {
    if (index < 0 || index >= count_) return nullptr;
    const Row& row = rows_[PlaceOf(index)];
    // A row can still carry the index of an entry that has since left the list, so it must be
    // active too.
    return row.index == index && row.object->IsActive() ? row.object : nullptr;
}

float RecyclingList::PositionCentering(int index) const {
    const float view = Object().Size().y, scrollable = rowHeight_ * float(count_) - view;
    if (scrollable <= 0.01f) return 1;
    // 1 is the top and 0 the bottom. With 20 rows of 100 in a view of 500, entry 10 has its centre
    // at 1050, so 800 of 1500 are scrolled: about 0.47.
    return 1 - std::clamp(rowHeight_ * (float(index) + 0.5f) - view / 2, 0.0f, scrollable) / scrollable;
}
