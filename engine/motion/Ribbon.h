#pragma once

#include <span>

#include "engine/draw/Color.h"
#include "engine/draw/Geometry.h"

class DrawList;
class Sprite;

struct RibbonPoint {
    Vector2 at;  // in the world
    float width;
    Color color;
};

// Draws a picture bent along points, from its left end to its right one: once over the whole way, or again and again at a length.
void DrawRibbon(DrawList& list, Sprite& sprite, std::span<const RibbonPoint> points, float repeatedEvery = 0);
