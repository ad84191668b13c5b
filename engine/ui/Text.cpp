#include "engine/ui/Text.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/content/Strings.h"
#include "engine/draw/DrawList.h"
#include "engine/ui/Styles.h"

COMPONENT(Text);

namespace {

std::vector<Text*> fitting;

TextStyle::Side SideOf(const std::string& align, std::string_view start, std::string_view end) {
    if (align.find(start) != align.npos) return TextStyle::Side::Start;
    return align.find(end) != align.npos ? TextStyle::Side::End : TextStyle::Side::Middle;
}

}

const std::string& Text::Content() const {
    return isPlain_ || !Strings::Has(text_.Get()) ? text_.Get() : Strings::Find(text_.Get());
}

void Text::SetText(std::string words) {
    text_ = std::move(words);
    isPlain_ = true;
}

void Text::SetKey(std::string key) {
    text_ = std::move(key);
    isPlain_ = false;
}

void Text::SetPicture(std::string sprite) {
    picture_ = std::move(sprite);
    looksOf_ = -1;
}

void Text::SetStyle(std::string name) {
    style_ = std::move(name);
    looksOf_ = -1;
}

float Text::FontSize() const { return size_.Get() ? *size_.Get() : Styles::Text(style_.Get()).size; }

void Text::SetFontSize(float size) {
    size_ = std::optional(size);
    looksOf_ = -1;
}

::Color Text::Color() const { return color_.Get() ? *color_.Get() : Styles::Text(style_.Get()).color; }

void Text::SetColor(const ::Color& color) {
    color_ = std::optional(color);
    look_.color = color.WithAlpha(1);
}

TextLayout& Text::Set() {
    if (looksOf_ != Styles::Version()) {
        looksOf_ = Styles::Version();
        look_ = Styles::Text(style_.Get());
        look_.color = Color().WithAlpha(1);
        look_.size = FontSize();
        // A box that grows with its text is never too narrow, though it still has the width of the last one.
        const bool widens = !fits_->empty() && fits_.Get() != "y";
        look_.smallest = widens ? 0 : smallest_->value_or(look_.smallest);
        look_.lineSpacing = lines_->value_or(look_.lineSpacing);
        look_.wraps = wraps_->value_or(look_.wraps) && !widens;
        look_.pictures.clear();
        if (!picture_->empty()) {
            look_.pictures = Styles::Pictures();
            look_.pictures.resize(std::max<size_t>(1, look_.pictures.size()));
            look_.pictures.front() = picture_;
        }
        look_.across = SideOf(align_, "left", "right");
        look_.upright = SideOf(align_, "top", "bottom");
    }
    // A text with a picture of its own calls that <sprite=0>, and may say itself where it stands.
    const std::string& words = Content();
    if (picture_->empty() || words.empty() || words.find("<sprite=0>") != std::string::npos) {
        layout_.Set(words, look_, Object().Area());
    } else {
        // A little higher than the letters, as coins and stars have to be told apart.
        withPicture_ = fmt::format("<size={:.0f}><sprite=0></size> {}", look_.size * 1.3f, words);
        layout_.Set(withPicture_, look_, Object().Area());
    }
    return layout_;
}

Vector2 Text::TextSize() { return Set().Size(); }
int Text::LetterCount() { return int(Set().Letters().size()); }
int Text::LineCount() { return Set().LineCount(); }
std::vector<TextLayout::Letter>& Text::Letters() { return Set().Letters(); }

void Text::Draw(DrawList& list, float alpha) {
    TextLayout& layout = Set();
    layout.ShowOnly(shown_ < 0 ? std::numeric_limits<int>::max() : shown_.Get());
    layout.Draw(list, Object().World().Flat(), ::Color::White.WithAlpha(Color().a * alpha));
}

void Text::Fit() {
    if (fits_->empty()) return;
    const Vector2 needed = TextSize(), now = Object().Size();
    Object().SetSize({fits_.Get() == "y" ? now.x : needed.x, fits_.Get() == "x" ? now.y : needed.y});
}

void Text::FitAll() {
    for (Text* text : fitting) text->Fit();
}

void Text::OnEnable() {
    if (!fits_->empty()) fitting.push_back(this);
}

void Text::OnDisable() { std::erase(fitting, this); }
