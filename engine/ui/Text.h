#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/draw/TextLayout.h"
#include "engine/ui/Graphic.h"

// Words on the screen, set in the box of their object.
//   text    a key of the string tables, or the words themselves where there is no such key
//   style   one of the named styles in content/styles.json: size, colour, rim
//   picture a sprite before the words (the coin of a price), or where they say <sprite=0>; nothing is drawn without words
//   align   left, right, top, bottom, in any order; the middle otherwise
//   color, size, smallest, wraps, lines
//           in place of the style's: the colour and height of the type, the size down to which it may shrink to fit its box,
//           whether long lines break, the distance of lines as a factor
//   fits    x, y or yes: its object becomes as wide, as high, or both, as the words need
//   shown   how many letters are seen, for texts that appear bit by bit; below 0: all
// Inside a text, <color=#FFCB00>, <size=80>, <u>, <br> and <sprite=0> change its look (see TextLayout).
class Text : public Graphic {
public:
    // What it says, in the player's language.
    const std::string& Content() const;
    void SetText(std::string words);  // as they stand
    void SetKey(std::string key);     // from the string tables; follows when the player changes the language

    void SetPicture(std::string sprite);
    void SetStyle(std::string name);
    float FontSize() const;
    void SetFontSize(float size);
    ::Color Color() const override;  // the style's, unless it was given one
    void SetColor(const ::Color& color) override;

    // The room it takes, its letters and lines: as it stands now, without waiting for a frame.
    Vector2 TextSize();
    int LetterCount();
    int LineCount();
    void SetShownLetters(int count) { shown_ = count; }
    // For effects on single letters, which last until the text is set anew.
    std::vector<TextLayout::Letter>& Letters();

    bool IsEmpty() const override { return Content().empty(); }
    void Draw(DrawList& list, float alpha) override;

    void Fit();  // makes its object as large as the words, if it fits
    static void FitAll();

private:
    void OnEnable() override;
    void OnDisable() override;
    TextLayout& Set();

    Setting<std::string> text_{"text"}, style_{"style", "body"}, align_{"align"}, fits_{"fits"}, picture_{"picture"};
    Setting<bool> isPlain_{"plain"};
    Setting<std::optional<float>> size_{"size"}, smallest_{"smallest"}, lines_{"lines"};
    Setting<std::optional<bool>> wraps_{"wraps"};
    Setting<int> shown_{"shown", -1};

    TextLayout layout_;
    TextStyle look_;
    std::string withPicture_;
    int looksOf_ = -1;  // the version of the styles from which the look comes
};
