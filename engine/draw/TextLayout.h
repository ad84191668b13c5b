#pragma once

#include <limits>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Color.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/Geometry.h"

class DrawList;
class Sprite;

struct TextStyle {
    enum class Side { Start, Middle, End };  // left or top, middle, right or bottom

    float size = 44;
    float smallest = 0;  // the size down to which a text that is too long for its box may shrink; 0: it stays as it is
    Color color;
    float rim = 0;  // how far a rim in another colour reaches beyond the letters
    Color rimColor;
    Vector2 shadow;  // where a flat shadow falls
    Color shadowColor{0, 0, 0, 0};
    Side across = Side::Middle, upright = Side::Middle;
    bool wraps = true;
    float lineSpacing = 1, letterSpacing = 0;  // lines: as a factor; letters: added, as a share of the size
    std::vector<std::string> pictures;         // what <sprite=0>, <sprite=1>... show, in place of the usual ones

    bool operator==(const TextStyle&) const = default;
};

// A text set in a box, ready to be drawn in each frame. Inside a text, these change its look from there on:
// <color=#FFCB00> or <#FFCB00>, <color=yellow>, <size=80>, <u>, each until </color>, </size>, </u>; <br> starts a new line,
// <sprite=0> or <sprite index=0> sets a picture as high as a letter. <font=...> is accepted and changes nothing: missing
// characters come from another font by themselves. Anything else in angle brackets is text.
class TextLayout {
public:
    struct Letter {
        char32_t character = 0;  // 0 for a picture
        int line = 0, word = 0;
        Rect box;       // in the units of the text's box: as wide as its advance, from the descent to the ascent
        Vector2 moved;  // an effect may move it; back to nothing whenever the text is set anew
    };

    // What <sprite=0>, <sprite=1>... show in texts that name no pictures of their own.
    static void SetPictures(std::vector<std::string> names);

    // Costs next to nothing when all is as before.
    void Set(std::string_view text, const TextStyle& style, const Rect& box);
    void Draw(DrawList& list, const Matrix& place, const Color& tint = Color::White);

    Vector2 Size() const { return size; }  // what the text takes up
    float Scale() const { return scale; }  // below 1 when it had to shrink
    int LineCount() const { return lines; }
    std::vector<Letter>& Letters() { return letters; }
    void ShowOnly(int count) { shown = count; }  // the first letters; the others keep their places

private:
    struct Look {
        float size = 1;  // as a factor of the style's
        Color color;
        bool hasColor = false, isUnderlined = false;
    };
    struct Item {
        const Glyph* glyph = nullptr;
        Sprite* picture = nullptr;
        int look = 0;
        float advance = 0;  // at the style's size
        bool endsLine = false;
    };
    struct Line {
        size_t first, end;
        float width, height;
    };
    struct Quad {
        int letter;
        enum Ink { Shadow, Rim, Letter } ink;
        const Page* page;
        Rect at;
        Vector2 low, high;  // on the page
    };

    void Read();
    std::vector<Line> Break(float width) const;
    void Arrange();
    void PlaceBothWays(const Line& line);
    void Prepare(int newLevel);

    std::string text;
    TextStyle style;
    Rect box;
    bool isSet = false, runsBothWays = false;

    std::vector<Look> looks;
    std::vector<Item> items;
    std::vector<Letter> letters;  // one for each item
    std::vector<Quad> quads;
    Vector2 size;
    float scale = 1, lastZoom = 1;
    int lines = 0, level = -1, letterSet = 0, shown = std::numeric_limits<int>::max();
};
