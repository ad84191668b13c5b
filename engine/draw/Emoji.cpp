/*
 * Draws emoji through SDL_ttf, puts each on an atlas page and remembers its place by character.
 * Has decides whether a character belongs here, Picture draws it when first asked, and DrawAnew
 * gives all places back. References from Picture hold until then.
 */
#include "engine/draw/Emoji.h"

#include <unordered_map>

#include "engine/draw/Bitmap.h"
#include "engine/draw/FontFile.h"

namespace {

constexpr auto file = "/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf";
constexpr char32_t first = 0x231a;  // before it stand digits and signs, which this face has too

std::unordered_map<char32_t, GlyphPicture> pictures;

TTF_Font* Font() {
    static FontFile font(file);
    return font.At(0);
}

GlyphPicture Draw(char32_t character) {
    SDL_Surface* drawn = TTF_RenderGlyph32_Blended(Font(), character, {255, 255, 255, 255});
    // Picture remembers this empty result too, so a character that fails isn't tried again before
    // DrawAnew.
    if (!drawn) return {};
    // The font's pixels are multiplied by their opacity already, as ours are.
    Bitmap pixels(drawn->w, drawn->h);
    SDL_ConvertPixels(drawn->w, drawn->h, drawn->format->format, drawn->pixels, drawn->pitch, SDL_PIXELFORMAT_RGBA32,
                      &pixels.At(0, 0), drawn->w * 4);
    SDL_FreeSurface(drawn);

    GlyphPicture picture;
    picture.patch = Atlas::Reserve(pixels.width, pixels.height);
    // Every picture becomes Advance wide: one of 100 by 80 pixels is 0.84 high, and its box begins
    // at (0.65 - 0.84) / 2 = -0.095, centred on the capitals. This needs the size of `pixels`
    // before they are moved away.
    const float height = Emoji::Advance * float(pixels.height) / float(pixels.width);
    Atlas::Write(picture.patch, std::move(pixels));
    picture.box = {0, (Fonts::CapitalHeight - height) / 2, Emoji::Advance, height};
    return picture;
}

}

bool Emoji::Has(char32_t character) {
    const bool isJapaneseOrKorean = character >= 0x3000 && character < 0x1f000;
    return character >= first && !isJapaneseOrKorean && Font() && TTF_GlyphIsProvided32(Font(), character);
}

const GlyphPicture& Emoji::Picture(char32_t character) {
    const auto found = pictures.find(character);
    return found != pictures.end() ? found->second : pictures.emplace(character, Draw(character)).first->second;
}

void Emoji::DrawAnew() {
    for (auto& [character, picture] : pictures) Atlas::Release(picture.patch);
    pictures.clear();
}
