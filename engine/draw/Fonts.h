#pragma once

#include <cstdint>

#include "engine/draw/Atlas.h"
#include "engine/draw/Geometry.h"

// A character's measures, with the size of the type as 1.
struct Glyph {
    char32_t character = 0;
    int face = 0;
    float advance = 0;
    Rect ink;  // around the point on the base line at which it is set
    bool isBlank = false;
};

// A character's pixels, and where they lie beside that point (the size of the type is 1).
struct GlyphPicture {
    Patch patch;
    Rect box;
};

// The game's type. A character that the first face lacks comes from the next one that has it.
namespace Fonts {

constexpr float CapitalHeight = 0.65f, Ascent = 0.83f, LineHeight = 1.12f;

const Glyph& Find(char32_t character);
float Kerning(const Glyph& left, const Glyph& right);

// Drawn for being shown `pixels` high. A rim, given as a share of the size of the type, makes the wider shape that goes below
// the character itself. One set of pixels serves a range of sizes, so that text can shrink and grow freely.
int LevelFor(float pixels);
const GlyphPicture& Picture(const Glyph& glyph, int level, float rim);

void DrawAnew();  // the graphics card has lost them
int Set();        // another number then

}
