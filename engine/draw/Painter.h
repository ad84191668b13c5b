#pragma once

#include <cstddef>
#include <vector>

#include "engine/draw/Atlas.h"

class DrawList;
struct Matrix;

// Paints a draw list without a graphics card, with the same smooth edges. `toPixels` leads from the world to the picture, whose
// rows count from the top. `looks` remembers what the picture shows, and is empty at first: only where that changes is anything
// painted, and these areas are the answer.
std::vector<Page::Area> Paint(const DrawList& list, const Matrix& toPixels, Bitmap& picture, std::vector<size_t>& looks);
