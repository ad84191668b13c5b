#include "engine/ui/TextField.h"

#include <unicode/utf8.h>

#include <algorithm>

#include "engine/draw/Markup.h"
#include "engine/input/Input.h"
#include "engine/time/After.h"
#include "engine/time/Clock.h"
#include "engine/ui/Taps.h"

COMPONENT(TextField, StartTyping, StopTyping);

namespace {

bool IsFirstByte(char c) { return (c & 0xc0) != 0x80; }
int CountLetters(std::string_view text) { return int(std::count_if(text.begin(), text.end(), IsFirstByte)); }

std::string Only(const std::function<bool(char32_t)>& takes, std::string_view text) {
    std::string taken;
    for (size_t next = 0; next < text.size();) {
        const size_t first = next;
        UChar32 letter;
        U8_NEXT(text.data(), next, text.size(), letter);
        if (letter >= 0 && takes(char32_t(letter))) taken += text.substr(first, next - first);
    }
    return taken;
}

// What looks like a tag is shown as it was typed.
std::string Literal(std::string_view typed) {
    const size_t end = typed.find('\n');
    return Markup::Escape(typed.substr(0, end)) + (end == typed.npos ? "" : "\n" + Literal(typed.substr(end + 1)));
}

void EraseLetter(std::string& text) {
    while (!text.empty() && !IsFirstByte(text.back())) text.pop_back();
    if (!text.empty()) text.pop_back();
}

}

void TextField::SetValue(std::string value) {
    if (value == value_.Get()) return;
    value_ = std::move(value);
    Show();
    if (!changes_->empty()) CallOperation(Object(), changes_.Get());
    Changed(value_);
}

void TextField::StartTyping() {
    if (!interactable_ || !IsOn() || (IsTyping() && !composed_)) return;
    if (IsTyping()) {
        // The field may have been cleared: what an input method composes would come back, and it takes a moment to let go of it.
        StopTyping();
        Run(After(0.05, [this] { StartTyping(); }));
        return;
    }
    if (typing_) typing_->StopTyping();
    typing_ = this;
    composed_ = 0;
    Input::StartTyping(Object().World().Flat().Around(Object().Area()));
    Show();
}

void TextField::StopTyping() {
    if (!IsTyping()) return;
    typing_ = nullptr;
    Input::StopTyping();
    Show();
}

bool TextField::Hear(const InputEvent& event) {
    using Kind = InputEvent::Kind;
    if (!typing_ || event.kind < Kind::Text || event.kind > Kind::Accept) return false;
    const Ref<TextField> field = typing_;
    const bool hasLines = field->lines_ > 1;
    if (event.kind == Kind::Accept && !hasLines) {
        field->StopTyping();
        if (!field->accepts_->empty()) CallOperation(field->Object(), field->accepts_.Get());
        if (field) field->Accepted(field->value_);
        return true;
    }
    std::string value = field->value_;
    value.resize(value.size() - std::min(value.size(), std::exchange(composed_, 0)));
    const size_t finished = value.size();
    if (event.kind == Kind::Erase) {
        EraseLetter(value);
    } else {
        std::string typed = event.kind == Kind::Accept ? "\n" : event.text;
        std::erase_if(typed, [&](char c) {
            return field->digits_ ? c < '0' || c > '9' : (unsigned char)c < ' ' && !(hasLines && c == '\n');
        });
        value += field->Takes ? Only(field->Takes, typed) : typed;
        while (value.size() > finished && !field->HasRoomFor(value)) EraseLetter(value);
        field->Show();
    }
    if (event.kind == Kind::Compose) composed_ = value.size() - finished;
    field->SetValue(std::move(value));
    return true;
}

// Lines are counted as they are shown, with the caret; Show puts the text right again.
bool TextField::HasRoomFor(const std::string& value) const {
    if (longest_ > 0 && CountLetters(value) > longest_) return false;
    if (lines_ <= 1) return true;
    const Ref<Text> text = Object().Find("Text")->Get<Text>();
    text->SetText(Literal(value) + "|");
    return text->LineCount() <= lines_;
}

void TextField::OnCreate() { Show(); }
void TextField::OnTap() { StartTyping(); }
void TextField::OnDisable() { StopTyping(); }

void TextField::OnFrame() {
    if (!IsTyping()) return;
    // A finger that comes down elsewhere ends it.
    if (Taps::HasComeDown() && !Object().Area().Contains(Object().FromWorld(Taps::Place()))) return StopTyping();
    Show();
}

void TextField::Show() {
    const Ref<SceneObject> words = Object().Find("Text"), hint = Object().Find("Hint");
    // Between two blinks it keeps its room, as an Arabic name begins to the right of it.
    const char* caret = !IsTyping() ? "" : std::fmod(Clock::RealNow(), 1.0) < 0.5 ? "|" : "<#00000000>|";
    if (const Ref<Text> text = words ? words->Get<Text>() : nullptr) text->SetText(Literal(value_.Get()) + caret);
    if (hint) hint->SetActive(value_->empty() && !IsTyping());
}
