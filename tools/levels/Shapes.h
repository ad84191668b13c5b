#pragma once

#include <string_view>
#include <vector>

// One card of a layout: where its middle lies and how far it leans to the left, in the table's units and degrees.
struct Place {
    float X = 0, Y = 0, Turn = 0, Size = 1;
};

// Cards in the order in which they are laid down: each lies on top of the earlier ones that it touches.
struct Shape : std::vector<Place> {
    using std::vector<Place>::vector;

    Shape At(float x, float y) const;
    Shape Turned(float degrees) const;  // around the middle of the table
    Shape Flipped() const;              // left becomes right
    Shape Doubled(float apart) const;   // itself on the left and its mirror image on the right
    Shape Bent(float radius) const;     // wrapped around a circle that it stands on; under a negative radius it hangs
    Shape Centred() const;

    // Who lies on top can be told anew:
    Shape Woven() const;          // every other card
    Shape Gathered() const;       // the cards nearest to the middle line
    Shape Ridged(float y) const;  // the cards nearest to this height
};
Shape operator+(Shape below, const Shape& above);

// The size of a card, and how far apart the middles of two neighbours stand.
constexpr float CardWidth = 100, CardHeight = 135, Column = 108;

// Reads a picture with two characters to a card: `o` is a card, and each line lies over the one before it.
// Digits say who lies on top instead: 1 lies lowest. A line is `line` units below the one before it.
Shape Drawn(std::string_view picture, float line = CardHeight / 2);

// Cards side by side.
Shape Row(int cards, float step = Column);

// A pyramid whose lowest row lies on top.
Shape Peak(int rows);

// Cards held in a hand: turned around a point `radius` below them, from the left to the right.
Shape Fan(int cards, float radius, float degrees);

// Cards that point away from a middle, all around it.
Shape Wheel(int cards, float radius, float first = 0);
