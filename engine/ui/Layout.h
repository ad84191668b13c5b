#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

// Places the active children of its object whenever something changed: before drawing, and at once when code asks for it. A child
// with a Loose component stays where it is, and pictures and texts with nothing to show take no room.
//   align  left, right, top, bottom, in any order: where the children stand when there is room left; the middle otherwise
//   pad    "left top right bottom", or one number for all sides
//   fits   x, y or yes: its object becomes as wide, as high, or both, as the children need
//   back   yes: the last child comes first
class Layout : public Component {
public:
    // Places the children now; those that arrange things themselves go first.
    void Arrange();
    static void ArrangeAll();  // where something changed

protected:
    struct Padding {
        float left = 0, top = 0, right = 0, bottom = 0;
    };
    virtual void Place(const std::vector<SceneObject*>& children) = 0;

    Padding Pad() const;
    float AlignX() const;  // 0 left, 0.5, 1 right
    float AlignY() const;  // 0 bottom, 0.5, 1 top

    // The child's middle, counted from the lower left corner within the padding.
    void Put(SceneObject& child, Vector2 middle);
    // As large as the children need, padding left out; the answer is the room they have.
    Vector2 Fit(Vector2 size);

private:
    void OnEnable() override;
    void OnDisable() override;
    std::vector<SceneObject*> Children() const;
    bool ArrangeIfChanged();
    static void Settle(const auto& layouts);

    Setting<std::string> align_{"align"}, pad_{"pad"}, fits_{"fits"};
    Setting<bool> back_{"back"};
    size_t known_ = 0;  // how everything was when the children were placed
};

// Stays out of what its parent arranges.
class Loose : public Component {};

// From left to right; from top to bottom.
//   gap      between neighbours
//   spread   yes: the gaps grow until the children reach both ends
//   share    yes: the children share its length evenly, however many they are
//   stretch  yes: each child becomes as large as the row is high, or the column wide
class Row : public Layout {
public:
    float Gap() const { return gap_; }
    void SetGap(float gap) { gap_ = gap; }
    void SetShare(bool on) { share_ = on; }

protected:
    virtual bool IsUpright() const { return false; }
    void Place(const std::vector<SceneObject*>& children) override;

private:
    Setting<float> gap_{"gap"};
    Setting<bool> spread_{"spread"}, share_{"share"}, stretch_{"stretch"};
};
class Column : public Row {
protected:
    bool IsUpright() const override { return true; }
};

// In lines of equal cells, from the upper left.
//   cell     "width height"; otherwise that of the first child
//   columns  how many in a line; otherwise as many as there is room for
//   gap      "across upright", or one number for both
class Grid : public Layout {
public:
    int Columns() const;  // as it stands now
    void SetColumns(int columns) { columns_ = columns; }

protected:
    void Place(const std::vector<SceneObject*>& children) override;

private:
    Setting<Vector2> cell_{"cell"}, gap_{"gap"};
    Setting<int> columns_{"columns"};
};

// On an arc around the middle of its object, in equal steps; angles in degrees, 90 is the top, counter-clockwise.
//   radius    how far from the middle
//   from, to  the arc's two ends
//   start     where the first child stands
//   turn      yes: the children lean with the arc
class Arc : public Layout {
public:
    float Radius() const { return radius_; }
    void SetRadius(float radius) { radius_ = radius; }
    void SetAngles(float from, float to, float start) { from_ = from, to_ = to, start_ = start; }

protected:
    void Place(const std::vector<SceneObject*>& children) override;

private:
    Setting<float> radius_{"radius", 200}, from_{"from"}, to_{"to", 90}, start_{"start", 45};
    Setting<bool> turn_{"turn"};
};
