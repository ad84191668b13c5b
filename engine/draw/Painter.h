#pragma once

class DrawList;
struct Bitmap;
struct Matrix;

// Paints a draw list without a graphics card, with the same smooth edges. `toPixels` leads from the world to the picture, whose
// rows count from the top.
void Paint(const DrawList& list, const Matrix& toPixels, Bitmap& picture);
