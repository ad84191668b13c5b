#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class ScrollView;

// A list of any length from a few rows: one that has scrolled far out of sight is filled anew and comes in at the other end.
// It stands beside a ScrollView whose content holds one row, hanging from its top; the others are copies of that.
//   spare  how many rows are kept filled beyond each end of the view
class RecyclingList : public Component {
public:
    Event<SceneObject&, int> Fill;  // a row, and the entry that it shall show in place of all it showed
    Event<> Turned;                 // another entry is the first in view

    void SetCount(int count);  // and shows the top
    void Refill();

    int Count() const { return count_; }
    int VisibleRowCount() const { return visible_; }
    int FirstVisibleIndex() const { return first_; }
    int LastVisibleIndex() const { return std::min(first_ + visible_, count_) - 1; }  // a row that only peeps in doesn't count
    Ref<SceneObject> RowOf(int index) const;                                          // none while it is far from the view

    ScrollView& View() const;
    float PositionCentering(int index) const;  // of the view, as near as the ends allow

private:
    struct Row {
        Ref<SceneObject> object;
        int index = -1;
    };

    void MakeRows();
    int TopIndex() const;
    void OnMoved();
    void Arrange();
    size_t PlaceOf(int index) const { return size_t(index + spare_) % rows_.size(); }

    Setting<int> spare_{"spare", 6};
    std::vector<Row> rows_;
    float rowHeight_ = 0;
    int count_ = 0, visible_ = 0, first_ = 0;
};
