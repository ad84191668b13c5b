#include "engine/draw/TextLayout.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <span>
#include <utility>

#include "engine/draw/Atlas.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Emoji.h"
#include "engine/draw/RightToLeft.h"
#include "engine/draw/Sprites.h"

namespace {

std::vector<std::string> usualPictures;

constexpr float pictureSize = 1.05f;  // an inline picture, beside the size of the type
constexpr float pictureGap = 0.1f;    // at each of its sides, beside its height

// The next character of a UTF-8 text; a broken one reads as U+FFFD.
char32_t Next(std::string_view& text) {
    const auto byte = [&](size_t i) { return i < text.size() ? uint8_t(text[i]) : 0; };
    const uint8_t first = byte(0);
    const size_t length = first < 0x80 ? 1 : first >> 5 == 6 ? 2 : first >> 4 == 14 ? 3 : first >> 3 == 30 ? 4 : 0;
    char32_t character = length == 1 ? first : first & (0x7f >> length);
    for (size_t i = 1; i < length; ++i) {
        if (byte(i) >> 6 != 2) {
            text.remove_prefix(i);
            return 0xfffd;
        }
        character = character << 6 | (byte(i) & 0x3f);
    }
    text.remove_prefix(std::max<size_t>(1, length));
    return length ? character : 0xfffd;
}

bool IsSpace(char32_t c) { return c == ' ' || c == '\t' || c == 0x3000; }

// Japanese may be broken between any two characters. Korean keeps its words, as Latin does.
bool IsJapanese(char32_t c) { return c >= 0x3001 && c < 0xac00; }

bool StaysWithLast(char32_t c) {
    return std::u32string_view(U"、。，．・！？：；）」』】ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ!?,.:;)%…").find(c) !=
           std::u32string_view::npos;
}

// A number stays with its unit.
bool StaysWithNext(char32_t c) { return std::u32string_view(U"（「『【(0123456789").find(c) != std::u32string_view::npos; }

// Japanese reads best when a line begins with a phrase: behind a stop, or with a noun or verb behind a particle or an ending.
bool BeginsPhrase(char32_t before, char32_t c) {
    const auto isBehind = [&](std::u32string_view ends) { return ends.find(before) != std::u32string_view::npos; };
    const bool isHiragana = c >= U'ぁ' && c <= U'ゖ';
    return isBehind(U"、。・！？：…を") || (!isHiragana && isBehind(U"はがにでとのもへてらやなるたい"));
}

// A tag's value: <size=80>, <font="Name">.
std::string_view Value(std::string_view tag) {
    const size_t equals = tag.find('=');
    std::string_view value = equals == std::string_view::npos ? "" : tag.substr(equals + 1);
    if (value.size() >= 2 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
    return value;
}

float Number(std::string_view text, float otherwise) {
    float number = otherwise;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

}

void TextLayout::SetPictures(std::vector<std::string> names) { usualPictures = std::move(names); }

void TextLayout::Set(std::string_view newText, const TextStyle& newStyle, const Rect& newBox) {
    if (isSet && text == newText && style == newStyle && box == newBox) return;
    const bool readsSame = isSet && text == newText && style.size == newStyle.size && style.pictures == newStyle.pictures &&
                           style.letterSpacing == newStyle.letterSpacing;
    isSet = true;
    text = newText;
    style = newStyle;
    box = newBox;
    if (!readsSame) Read();
    Arrange();
    quads.clear();
}

// Takes the text apart into characters with their looks.
void TextLayout::Read() {
    looks.assign(1, {});
    items.clear();
    std::vector<Look> colors, sizes, underlines;  // what to go back to when a tag ends
    Look look;
    const auto changed = [&] { looks.push_back(look); };

    // Whether it was a tag; then it has taken effect.
    const auto apply = [&](std::string_view tag) {
        const auto restore = [&](std::vector<Look>& from, auto member) {
            if (from.empty()) return;
            member(from.back());
            from.pop_back();
            changed();
        };
        if (tag == "/color") {
            restore(colors, [&](const Look& old) { look.color = old.color, look.hasColor = old.hasColor; });
        } else if (tag == "/size") {
            restore(sizes, [&](const Look& old) { look.size = old.size; });
        } else if (tag == "/u") {
            restore(underlines, [&](const Look& old) { look.isUnderlined = old.isUnderlined; });
        } else if (tag == "u") {
            underlines.push_back(look);
            look.isUnderlined = true;
            changed();
        } else if (tag == "br") {
            items.push_back({&Fonts::Find(' '), nullptr, int(looks.size()) - 1, 0, true});
        } else if (tag.starts_with("size=")) {
            sizes.push_back(look);
            look.size = Number(Value(tag), style.size) / style.size;
            changed();
        } else if (tag.starts_with("color=") || tag.starts_with("#")) {
            const auto color = Color::Parse(tag[0] == '#' ? tag : Value(tag));
            if (!color) return false;
            colors.push_back(look);
            look.color = *color;
            look.hasColor = true;
            changed();
        } else if (tag.starts_with("sprite=") || tag.starts_with("sprite index=")) {
            const auto& names = style.pictures.empty() ? usualPictures : style.pictures;
            const size_t index = size_t(std::max(0.0f, Number(Value(tag), 0)));
            Sprite& picture = Sprites::Find(index < names.size() ? names[index] : "sprite " + std::to_string(index));
            const Vector2 natural = picture.Size();
            items.push_back({nullptr, &picture, int(looks.size()) - 1,
                             style.size * look.size * pictureSize * (natural.x / natural.y + 2 * pictureGap)});
        } else {
            return tag.starts_with("font=") || tag == "/font";
        }
        return true;
    };

    runsBothWays = RightToLeft::IsIn(text);
    const std::string joined = runsBothWays ? RightToLeft::Joined(text) : "";
    for (std::string_view rest{runsBothWays ? joined : text}; !rest.empty();) {
        const bool isBracket = rest.starts_with("<lt>");
        if (rest[0] == '<' && !isBracket) {
            const size_t end = rest.find('>');
            if (end != std::string_view::npos && apply(rest.substr(1, end - 1))) {
                rest.remove_prefix(end + 1);
                continue;
            }
        }
        const char32_t character = Next(rest);
        if (isBracket) rest.remove_prefix(3);
        if (character == '\r') continue;
        const bool endsLine = character == '\n';
        const Glyph& glyph = Fonts::Find(endsLine ? U' ' : character);
        const float typeSize = style.size * look.size;
        if (!items.empty() && items.back().glyph && !items.back().endsLine && looks[size_t(items.back().look)].size == look.size)
            items.back().advance += Fonts::Kerning(*items.back().glyph, glyph) * typeSize;
        items.push_back(
            {&glyph, nullptr, int(looks.size()) - 1, endsLine ? 0 : (glyph.advance + style.letterSpacing) * typeSize, endsLine});
    }
}

// Lines no wider than that, at the style's own size. Blanks at the end of a line take no room.
std::vector<TextLayout::Line> TextLayout::Break(float width) const {
    std::vector<Line> result;
    const auto add = [&](size_t first, size_t end) {
        Line line{first, end, 0, 0};
        float reach = 0;
        for (size_t i = first; i < end; ++i) {
            reach += items[i].advance;
            if (!items[i].glyph || !items[i].glyph->isBlank) line.width = reach;
            line.height = std::max(line.height, looks[size_t(items[i].look)].size * style.size);
        }
        if (first == end) line.height = style.size;
        result.push_back(line);
    };
    bool hasCutPhrase = false;
    const auto fill = [&](bool keepsPhrases) {
        size_t first = 0, lastBreak = 0;
        float reach = 0, atBreak = 0;
        bool isInPhrase = false;  // the last break
        for (size_t i = 0; i < items.size(); ++i) {
            const char32_t character = items[i].glyph ? items[i].glyph->character : 0;
            const char32_t before = i > first && items[i - 1].glyph ? items[i - 1].glyph->character : 0;
            const bool isAfterWord = IsSpace(before) || before == '-';
            const bool isInJapanese =
                (IsJapanese(before) || IsJapanese(character)) && !StaysWithLast(character) && !StaysWithNext(before);
            if (i > first && !IsSpace(character) && (isAfterWord || isInJapanese)) {
                const bool cutsPhrase = !isAfterWord && !BeginsPhrase(before, character);
                if (!cutsPhrase || !keepsPhrases) lastBreak = i, atBreak = reach, isInPhrase = cutsPhrase;
            }
            reach += items[i].advance;
            if (style.wraps && reach > width && lastBreak > first && !IsSpace(character)) {
                add(first, lastBreak);
                hasCutPhrase |= isInPhrase;
                first = lastBreak;
                reach -= atBreak;
                atBreak = 0;
            }
            if (items[i].endsLine) {
                add(first, i + 1);
                first = lastBreak = i + 1;
                reach = atBreak = 0;
            }
        }
        if (first < items.size() || result.empty() || items.back().endsLine) add(first, items.size());
        return std::exchange(result, {});
    };

    std::vector<Line> tight = fill(false);
    if (!hasCutPhrase) return tight;
    // Phrases stay whole only where that takes no more room.
    std::vector<Line> whole = fill(true);
    const bool isAsSmall = whole.size() <= tight.size() && std::ranges::max(whole, {}, &Line::width).width <= width;
    return isAsSmall ? whole : tight;
}

void TextLayout::Arrange() {
    const Vector2 room{box.width > 0 ? box.width : 1e9f, box.height > 0 ? box.height : 1e9f};
    const auto take = [&](const std::vector<Line>& set) {
        Vector2 taken{0, set[0].height};
        for (size_t i = 0; i < set.size(); ++i) {
            taken.x = std::max(taken.x, set[i].width);
            if (i > 0) taken.y += set[i].height * Fonts::LineHeight * style.lineSpacing;
        }
        return taken;
    };
    const auto fits = [&](float factor, const std::vector<Line>& set) {
        const Vector2 taken = take(set) * factor;
        return taken.x <= room.x + 0.01f && taken.y <= room.y + 0.01f;
    };

    scale = 1;
    std::vector<Line> set = Break(room.x);
    if (style.smallest > 0 && style.smallest < style.size && !fits(1, set)) {
        float low = style.smallest / style.size, high = 1;
        for (int i = 0; i < 7; ++i) {
            const float middle = (low + high) / 2;
            (fits(middle, Break(room.x / middle)) ? low : high) = middle;
        }
        scale = low;
        set = Break(room.x / scale);
    }
    size = take(set) * scale;
    lines = int(set.size());

    // In the middle, a text stands by its capitals: that is where the eye sees its height.
    const float firstSize = set.front().height * scale, lastSize = set.back().height * scale, below = size.y - firstSize;
    float base = 0;
    switch (style.upright) {
        case TextStyle::Side::Start: base = box.Top() - Fonts::Ascent * firstSize; break;
        case TextStyle::Side::Middle: base = box.Center().y + (below - Fonts::CapitalHeight * firstSize) / 2; break;
        case TextStyle::Side::End: base = box.y + below + (1 - Fonts::Ascent) * lastSize; break;
    }
    letters.resize(items.size());
    int word = 0;
    for (size_t l = 0; l < set.size(); ++l) {
        const Line& line = set[l];
        if (l > 0) base -= line.height * Fonts::LineHeight * style.lineSpacing * scale;
        const float left = box.width - line.width * scale;
        float x = box.x + (style.across == TextStyle::Side::Start ? 0 : style.across == TextStyle::Side::End ? left : left / 2);
        for (size_t i = line.first; i < line.end; ++i) {
            const Item& item = items[i];
            const float typeSize = style.size * looks[size_t(item.look)].size * scale;
            const bool isBlank = item.glyph && item.glyph->isBlank;
            if (!isBlank && i > 0 && items[i - 1].glyph && items[i - 1].glyph->isBlank) ++word;
            letters[i] = {item.glyph ? item.glyph->character : 0,
                          int(l),
                          word,
                          {x, base - (1 - Fonts::Ascent) * typeSize, item.advance * scale, typeSize},
                          {}};
            x += item.advance * scale;
        }
        if (runsBothWays) PlaceBothWays(line);
    }
}

// Arabic and Hebrew words stand from right to left within their line.
void TextLayout::PlaceBothWays(const Line& line) {
    if (line.first == line.end) return;
    std::u32string characters;
    for (size_t i = line.first; i < line.end; ++i) characters += letters[i].character;
    float x = letters[line.first].box.x;
    for (const size_t i : RightToLeft::Order(characters)) {
        Rect& box = letters[line.first + i].box;
        box.x = std::exchange(x, x + box.width);
    }
}

// Finds the pixels of every letter. Shadows come first and letters last, or a rim would cover the letter before it.
void TextLayout::Prepare(int newLevel) {
    level = newLevel;
    letterSet = Fonts::Set();
    quads.clear();
    const auto add = [&](Quad::Ink ink, float rim, Vector2 moved) {
        for (size_t i = 0; i < items.size(); ++i) {
            const Item& item = items[i];
            if (!item.glyph || item.glyph->isBlank) continue;
            if (item.glyph->face == Emoji::Face && ink != Quad::Letter) continue;
            const float typeSize = style.size * looks[size_t(item.look)].size * scale;
            const GlyphPicture& picture = Fonts::Picture(*item.glyph, level, rim);
            if (!picture.patch) continue;
            const Patch& patch = picture.patch;
            const Vector2 pixel{picture.box.width / float(patch.width), picture.box.height / float(patch.height)};
            const Vector2 start = Vector2{letters[i].box.x, letters[i].box.y + (1 - Fonts::Ascent) * typeSize} + moved * scale;
            const float w = 1.0f / float(patch.page->width), h = 1.0f / float(patch.page->height);
            quads.push_back({int(i),
                             ink,
                             patch.page,
                             {start.x + (picture.box.x - pixel.x) * typeSize, start.y + (picture.box.y - pixel.y) * typeSize,
                              (picture.box.width + 2 * pixel.x) * typeSize, (picture.box.height + 2 * pixel.y) * typeSize},
                             {float(patch.x - 1) * w, float(patch.y + patch.height + 1) * h},
                             {float(patch.x + patch.width + 1) * w, float(patch.y - 1) * h}});
        }
    };
    const float rim = style.rim / style.size;
    if (style.shadowColor.a > 0) {
        if (rim > 0) add(Quad::Shadow, rim, style.shadow);
        add(Quad::Shadow, 0, style.shadow);
    }
    if (rim > 0) add(Quad::Rim, rim, {});
    add(Quad::Letter, 0, {});
}

void TextLayout::Draw(DrawList& list, const Matrix& place, const Color& tint) {
    if (items.empty() || tint.a <= 0) return;
    // While a text is being zoomed, its pixels stay as they are; once it rests they follow.
    const float zoom = place.LargestScale(), pixels = style.size * scale * list.GetView().density;
    const bool rests = list.GetView().still || zoom == lastZoom;
    const bool isNew = quads.empty() || letterSet != Fonts::Set();
    if (isNew || rests) {
        const int wanted = Fonts::LevelFor(pixels * (rests ? zoom : 1));
        if (isNew || wanted != level) Prepare(wanted);
    }
    lastZoom = zoom;

    const uint32_t shadow = list.Pack(style.shadowColor * tint), rim = list.Pack(style.rimColor * tint);
    int look = -1;
    uint32_t color = 0;
    const auto colorOf = [&](int i) {
        if (items[size_t(i)].glyph->face == Emoji::Face) return list.Pack(tint);
        if (items[size_t(i)].look != look) {
            look = items[size_t(i)].look;
            const Look& l = looks[size_t(look)];
            color = list.Pack((l.hasColor ? l.color.WithAlpha(l.color.a * style.color.a) : style.color) * tint);
        }
        return color;
    };
    // However it is aligned, it stands less than its own size away from its box.
    const Rect reach{box.x - size.x, box.y - size.y, box.width + 2 * size.x, box.height + 2 * size.y};
    const bool isInSight = list.IsInSight(place, reach.Shrunk(-style.size)) ||
                           std::ranges::any_of(letters, [](const Letter& letter) { return letter.moved != Vector2(); });
    for (const Quad& quad : isInSight ? std::span(quads) : std::span<Quad>()) {
        if (quad.letter >= shown) continue;
        const Vector2 moved = letters[size_t(quad.letter)].moved;
        const Vector2 start = place * Vector2{quad.at.x + moved.x, quad.at.y + moved.y};
        const Vector2 right = place.right * quad.at.width, up = place.up * quad.at.height;
        const uint32_t ink = quad.ink == Quad::Shadow ? shadow : quad.ink == Quad::Rim ? rim : colorOf(quad.letter);
        list.Add(*quad.page, {start, start + right, start + right + up, start + up},
                 {quad.low, {quad.high.x, quad.low.y}, quad.high, {quad.low.x, quad.high.y}}, ink);
    }
    const int end = std::min(shown, int(items.size()));
    for (int i = 0; i < end; ++i) {
        const Letter& letter = letters[size_t(i)];
        const Look& l = looks[size_t(items[size_t(i)].look)];
        if (Sprite* picture = items[size_t(i)].picture) {
            const float height = letter.box.height * pictureSize;
            const float gap = height * pictureGap;
            const float middle = letter.box.y + letter.box.height * (1 - Fonts::Ascent + Fonts::CapitalHeight / 2);
            list.Draw(
                *picture, place,
                {letter.box.x + letter.moved.x + gap, middle - height / 2 + letter.moved.y, letter.box.width - 2 * gap, height},
                Color::White.WithAlpha(style.color.a) * tint);
        } else if (l.isUnderlined) {
            list.Fill(place,
                      {letter.box.x, letter.box.y + letter.box.height * 0.04f, letter.box.width, letter.box.height * 0.06f},
                      (l.hasColor ? l.color : style.color) * tint);
        }
    }
}
