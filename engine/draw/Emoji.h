#pragma once

#include "engine/draw/Fonts.h"

// The one face whose characters are coloured pictures of a single size. They have no rim, and take no colour from their text.
namespace Emoji {

constexpr int Face = -1;  // of their glyphs
constexpr float Advance = 1.05f;

bool Has(char32_t character);
const GlyphPicture& Picture(char32_t character);
void DrawAnew();

}
