#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/draw/TextLayout.h"
#include "engine/ui/Graphic.h"

// Words on the screen, set in the box of their object.
//   text    a key of the string tables, or the words themselves where there is no such key
//   style   one of the named styles in content/styles.json: its type, size, colours and rim
//   align   left, right, top, bottom, in any order; the middle otherwise
//   size, shrinks, wraps, spacing  in place of the style's: the height of the type; the size down to which it may shrink to fit
//   its
//           box; whether long lines break; the distance of lines as a factor
//   shown   the number of letters that are seen, for texts that appear bit by bit; all below 0
// Inside a text, <color=#FFCB00>, <size=80>, <u>, <br> and <sprite=0> change its look (see TextLayout).
class Text : public Graphic {
public:
    // What it says, in the player's language.
    const std::string& Content() const;
    void SetText(std::string text);  // the words themselves
    void SetKey(std::string key);    // from the string tables; follows when the player changes the language

    const std::string& Style() const { return style_; }
    void SetStyle(std::string name);
    float FontSize() const;
    void SetFontSize(float size);

    ::Color Color() const override;  // the style's, unless it was given one
    void SetColor(const ::Color& color) override;

    // How much room it takes, and how many letters and lines it has: as it stands now, without waiting for the next frame.
    Vector2 TextSize();
    int LetterCount();
    int LineCount();
    int ShownLetters() const { return shown_; }
    void SetShownLetters(int count) { shown_ = count; }

    // For effects on single letters. They stay as they are until the text is set anew.
    std::vector<TextLayout::Letter>& Letters();

    void Draw(DrawList& list, float alpha) override;

private:
    void OnCreate() override;
    TextLayout& Layout();

    Setting<std::string> text_{"text"}, style_{"style", "body"}, align_{"align"};
    Setting<bool> plain_{"plain"};
    Setting<float> size_{"size"}, spacing_{"spacing"};
    Setting<std::optional<float>> shrinks_{"shrinks"};
    Setting<std::optional<bool>> wraps_{"wraps"};
    Setting<std::optional<::Color>> letters_{"letters"};
    Setting<int> shown_{"shown", -1};

    TextLayout layout_;
    mutable std::string content_;
    mutable int contentVersion_ = -1;
    int styleVersion_ = -1;
};
