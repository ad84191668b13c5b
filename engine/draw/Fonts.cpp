/*
 * Measures characters, picks a face for each and has their pixels drawn onto atlas pages. Find and
 * Kerning work at one large size and scale the result to type of size 1; Picture reserves a place
 * at one of the fixed levels and leaves the drawing to PageWork. Results are remembered in maps
 * without a lock, which Draw never touches, since it may run on another thread.
 */
#include "engine/draw/Fonts.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <unordered_map>

#include "engine/data/Log.h"
#include "engine/data/Problem.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/Emoji.h"
#include "engine/draw/FontFile.h"
#include "engine/draw/PageWork.h"

namespace {

struct Face {
    const char* path;
    float scale;  // beside the others, at the same size of type
};
constexpr Face faces[] = {
    {"/usr/share/fonts/truetype/eurofurence/eurof75.ttf", 1},
    {"/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf", 0.9f},  // signs of currencies
    {"/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc", 0.92f},  // Japanese and Korean
};

// SDL_ttf measures in whole pixels; at this size one pixel is only 1/200 of the type.
constexpr int measuringSize = 200;
// Must ascend, since LevelFor takes the first that is large enough. The number of a level has
// eight bits in the key of a picture.
constexpr int levels[] = {20, 30, 45, 68, 100, 150, 225, 340};
constexpr float spare = 1.25f;  // pixels are shrunk by at least this, which keeps text crisp between whole pixels

// A set for each thread that draws letters
FontFile& FileOf(int face) {
    static thread_local FontFile fonts[] = {FontFile(faces[0].path), FontFile(faces[1].path), FontFile(faces[2].path)};
    return fonts[face];
}

// An unordered_map doesn't move its elements when it grows, so references to glyphs stay valid for
// good, and those to pictures until DrawAnew.
std::unordered_map<char32_t, Glyph> glyphs;
std::unordered_map<uint64_t, float> kernings;
std::unordered_map<uint64_t, GlyphPicture> pictures;
int sets = 0;

Glyph Measure(char32_t character) {
    if (Emoji::Has(character)) return {character, Emoji::Face, Emoji::Advance};
    Glyph glyph{character};
    for (int i = 0; i < int(std::size(faces)); ++i) {
        TTF_Font* font = FileOf(i).At(measuringSize);
        // A face that can't be opened is passed over like one that lacks the character.
        if (!font || !TTF_GlyphIsProvided32(font, character)) continue;
        int left, right, bottom, top, advance;
        if (TTF_GlyphMetrics32(font, character, &left, &right, &bottom, &top, &advance) != 0) continue;
        const float unit = faces[i].scale / measuringSize;
        glyph.face = i;
        glyph.advance = float(advance) * unit;
        glyph.ink = {float(left) * unit, float(bottom) * unit, float(right - left) * unit, float(top - bottom) * unit};
        glyph.isBlank = glyph.ink.IsEmpty();
        return glyph;
    }
    // No face has it: a question mark shows that something is missing.
    if (character > ' ' && character != '?') {
        Log::Warn("No font has the character U+{:04X}", uint32_t(character));
        // Find stores this under the missing character, so the warning comes once, while the glyph
        // itself says '?' and shares that one's pictures and kerning.
        return Measure('?');
    }
    glyph.isBlank = true;
    return glyph;
}

// Onto its place on the page, whose left and top edge lie that far from the point at which the character is set. Runs on any
// thread.
bool Draw(const Glyph& glyph, int size, int rim, const Patch& patch, int left, int top) {
    FontFile& file = FileOf(glyph.face);
    if (!file.At(size)) return false;
    // Taken without a rim, because At(size) sets the outline back to 0; the rim is added to the
    // base line separately below.
    const int baseline = TTF_FontAscent(file.At(size));
    TTF_Font* font = file.At(size, rim);
    int overhang = 0, right, bottom, height, advance;
    TTF_GlyphMetrics32(font, glyph.character, &overhang, &right, &bottom, &height, &advance);
    SDL_Surface* surface = TTF_RenderGlyph32_Blended(font, glyph.character, {255, 255, 255, 255});
    if (!surface) return false;
    // The surface is as high as a line.
    const int x0 = std::max(0, -overhang) + rim + left, y0 = baseline + rim - top;
    Bitmap pixels(patch.width, patch.height);
    // x0 and y0 are the column and row of the surface at the patch's upper left corner. With an
    // ascent of 80, a rim of 3 and a top of 60, y0 is 23. They can be negative or reach past the
    // surface because of the margin, so only the overlap is copied.
    for (int y = std::max(0, -y0); y < std::min(patch.height, surface->h - y0); ++y) {
        const auto* row = static_cast<const uint32_t*>(surface->pixels) + (y + y0) * (surface->pitch / 4) + x0;
        // The opacity goes into all four bytes, which is white multiplied by its opacity: 0x80
        // becomes 0x80808080.
        for (int x = std::max(0, -x0); x < std::min(patch.width, surface->w - x0); ++x)
            pixels.At(x, y) = (row[x] >> 24) * 0x01010101u;
    }
    SDL_FreeSurface(surface);
    Atlas::Write(patch, std::move(pixels));
    return true;
}

GlyphPicture Ask(const Glyph& glyph, int size, int rim) {
    const float unit = faces[glyph.face].scale / float(size);  // of the type, in a pixel
    const auto pixels = [&](float place) { return int(std::floor(place / unit)); };
    const int margin = rim + 1, left = pixels(glyph.ink.Left()) - margin, right = pixels(glyph.ink.Right()) + 1 + margin;
    const int bottom = pixels(glyph.ink.Bottom()) - margin, top = pixels(glyph.ink.Top()) + 1 + margin;
    const Patch patch = Atlas::Reserve(right - left, top - bottom);
    PageWork::Ask({patch, patch.width * patch.height, [=] { return Draw(glyph, size, rim, patch, left, top); },
                   [character = glyph.character](bool isDrawn) {
                       if (!isDrawn) ReportProblem("Text", fmt::format("U+{:04X} can't be drawn", uint32_t(character)));
                   }});
    return {patch, {float(left) * unit, float(bottom) * unit, float(patch.width) * unit, float(patch.height) * unit}};
}

}

const Glyph& Fonts::Find(char32_t character) {
    const auto found = glyphs.find(character);
    return found != glyphs.end() ? found->second : glyphs.emplace(character, Measure(character)).first->second;
}

float Fonts::Kerning(const Glyph& left, const Glyph& right) {
    // Emoji have the face -1, which is no index into `faces`.
    if (left.face != right.face || left.face == Emoji::Face) return 0;
    const uint64_t pair = uint64_t(left.character) << 32 | right.character;
    // A new pair starts at 0 and keeps that if the font can't be opened.
    const auto [kerning, isNew] = kernings.try_emplace(pair);
    if (isNew) {
        if (TTF_Font* font = FileOf(left.face).At(measuringSize))
            kerning->second = float(TTF_GetFontKerningSizeGlyphs32(font, left.character, right.character)) / measuringSize *
                              faces[left.face].scale;
    }
    return kerning->second;
}

int Fonts::LevelFor(float pixels) {
    // For 50 pixels, 62.5 are wanted, so 68 is taken, level 3. Beyond the largest level the loop
    // stops there, and the pixels are stretched if need be.
    int level = 0;
    while (level + 1 < int(std::size(levels)) && float(levels[level]) < pixels * spare) ++level;
    return level;
}

const GlyphPicture& Fonts::Picture(const Glyph& glyph, int level, float rim) {
    if (glyph.face == Emoji::Face) return Emoji::Picture(glyph.character);
    const int rimPixels = int(std::lround(rim * float(levels[level])));
    // The character fills the lower 32 bits, the level the next eight, the rim those above. Rims
    // that round to the same number of pixels share a picture: at level 3, 0.045 and 0.05 both
    // make 3.
    const uint64_t key = uint64_t(rimPixels) << 40 | uint64_t(level) << 32 | glyph.character;
    const auto found = pictures.find(key);
    return found != pictures.end() ? found->second : pictures.emplace(key, Ask(glyph, levels[level], rimPixels)).first->second;
}

void Fonts::DrawAnew() {
    // Only pixels are lost; glyphs and kernings are mere measures and stay.
    for (auto& [key, picture] : pictures) PageWork::Release(picture.patch);
    pictures.clear();
    Emoji::DrawAnew();
    ++sets;
}

int Fonts::Set() { return sets; }
