#include "engine/draw/Fonts.h"

#include <SDL_ttf.h>

#include <cmath>
#include <filesystem>
#include <memory>
#include <stdexcept>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/data/Log.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/Emoji.h"

namespace {

struct FaceFile {
    const char* path;
    float scale;  // beside the others, at the same size of type
};
constexpr FaceFile files[] = {
    {"/usr/share/fonts/truetype/eurofurence/eurof75.ttf", 1},
    {"/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf", 0.9f},  // signs of currencies
    {"/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc", 0.92f},  // Japanese and Korean
};

constexpr int measuringSize = 200;
constexpr int levels[] = {20, 30, 45, 68, 100, 150, 225, 340};
constexpr float spare = 1.25f;  // pixels are shrunk by at least this, which keeps text crisp between whole pixels

class Face {
public:
    explicit Face(const FaceFile& file) : file(file) {}

    // Opened when a text first needs it: the Japanese one is large.
    TTF_Font* At(int size, int rim) {
        if (!opened) {
            opened = true;
            if (!TTF_WasInit() && TTF_Init() != 0)
                throw std::runtime_error(std::string("No text can be drawn: ") + TTF_GetError());
            font = TTF_OpenFont(file.path, size);
            if (font) TTF_SetFontHinting(font, TTF_HINTING_NONE);
            if (!font) Log::Error("The font {} can't be opened: {}", file.path, TTF_GetError());
            currentSize = size;
        }
        if (!font) return nullptr;
        if (currentSize != size) TTF_SetFontSize(font, currentSize = size);
        if (currentRim != rim) TTF_SetFontOutline(font, currentRim = rim);
        return font;
    }

    float Scale() const { return file.scale; }

private:
    const FaceFile& file;
    TTF_Font* font = nullptr;  // until the program ends
    bool opened = false;
    int currentSize = 0, currentRim = 0;
};

Face faces[] = {Face(files[0]), Face(files[1]), Face(files[2])};

std::unordered_map<char32_t, Glyph> glyphs;
std::unordered_map<uint64_t, float> kernings;
std::unordered_map<uint64_t, GlyphPicture> pictures;

Glyph Measure(char32_t character) {
    if (Emoji::Has(character)) return {character, Emoji::Face, Emoji::Advance};
    Glyph glyph{character};
    for (int i = 0; i < int(std::size(faces)); ++i) {
        TTF_Font* font = faces[i].At(measuringSize, 0);
        if (!font || !TTF_GlyphIsProvided32(font, character)) continue;
        int left, right, bottom, top, advance;
        if (TTF_GlyphMetrics32(font, character, &left, &right, &bottom, &top, &advance) != 0) continue;
        glyph.face = i;
        glyph.advance = float(advance) / measuringSize * faces[i].Scale();
        glyph.isBlank = left >= right || bottom >= top;
        return glyph;
    }
    // No face has it: a question mark shows that something is missing.
    if (character > ' ' && character != '?') {
        Log::Warn("No font has the character U+{:04X}", uint32_t(character));
        return Measure('?');
    }
    glyph.isBlank = true;
    return glyph;
}

GlyphPicture Draw(const Glyph& glyph, int size, int rim) {
    Face& face = faces[glyph.face];
    const float scale = face.Scale();
    const int baseline = TTF_FontAscent(face.At(size, 0));
    TTF_Font* font = face.At(size, rim);
    int left = 0, right, bottom, top, advance;
    TTF_GlyphMetrics32(font, glyph.character, &left, &right, &bottom, &top, &advance);
    SDL_Surface* surface = TTF_RenderGlyph32_Blended(font, glyph.character, {255, 255, 255, 255});
    if (!surface) return {};

    // The surface is as high as a line; only the character itself goes onto the page.
    const auto opacity = [&](int x, int y) {
        return static_cast<const uint32_t*>(surface->pixels)[y * (surface->pitch / 4) + x] >> 24;
    };
    int x0 = surface->w, x1 = 0, y0 = surface->h, y1 = 0;
    for (int y = 0; y < surface->h; ++y)
        for (int x = 0; x < surface->w; ++x)
            if (opacity(x, y)) x0 = std::min(x0, x), x1 = std::max(x1, x + 1), y0 = std::min(y0, y), y1 = std::max(y1, y + 1);
    GlyphPicture picture;
    if (x0 < x1) {
        Bitmap pixels(x1 - x0, y1 - y0);
        for (int y = y0; y < y1; ++y)
            for (int x = x0; x < x1; ++x) pixels.At(x - x0, y - y0) = opacity(x, y) * 0x01010101u;
        picture.patch = Atlas::Reserve(pixels.width, pixels.height);
        Atlas::Write(picture.patch, pixels);
        Atlas::Changed(picture.patch);
        const int originX = std::max(0, -left) + rim, originY = baseline + rim;
        const float unit = scale / float(size);
        picture.box = {float(x0 - originX) * unit, float(originY - y1) * unit, float(pixels.width) * unit,
                       float(pixels.height) * unit};
    }
    SDL_FreeSurface(surface);
    return picture;
}

}

const Glyph& Fonts::Find(char32_t character) {
    const auto found = glyphs.find(character);
    return found != glyphs.end() ? found->second : glyphs.emplace(character, Measure(character)).first->second;
}

float Fonts::Kerning(const Glyph& left, const Glyph& right) {
    if (left.face != right.face || left.face == Emoji::Face) return 0;
    const uint64_t pair = uint64_t(left.character) << 32 | right.character;
    const auto [kerning, isNew] = kernings.try_emplace(pair);
    if (isNew) {
        Face& face = faces[left.face];
        if (TTF_Font* font = face.At(measuringSize, 0))
            kerning->second =
                float(TTF_GetFontKerningSizeGlyphs32(font, left.character, right.character)) / measuringSize * face.Scale();
    }
    return kerning->second;
}

int Fonts::LevelFor(float pixels) {
    int level = 0;
    while (level + 1 < int(std::size(levels)) && float(levels[level]) < pixels * spare) ++level;
    return level;
}

const GlyphPicture& Fonts::Picture(const Glyph& glyph, int level, float rim) {
    if (glyph.face == Emoji::Face) return Emoji::Picture(glyph.character);
    const int rimPixels = int(std::lround(rim * float(levels[level])));
    const uint64_t key = uint64_t(rimPixels) << 40 | uint64_t(level) << 32 | glyph.character;
    const auto found = pictures.find(key);
    return found != pictures.end() ? found->second : pictures.emplace(key, Draw(glyph, levels[level], rimPixels)).first->second;
}
