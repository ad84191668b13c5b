#pragma once

#include <optional>
#include <string>

#include "engine/draw/Geometry.h"

// One thing that the player or the system did. Mouse and finger are the same pointer.
struct InputEvent {
    enum class Kind {
        Press,
        Move,
        Release,  // at; Move also comes while nothing is pressed
        Scroll,   // at, by: the wheel, upwards and to the right
        Back,     // the back key of a phone, or Escape
        Text,     // text: what was typed or pasted
        Compose,  // text: what an input method hasn't finished yet, such as a Korean syllable; it replaces the last of these
        Erase,
        Accept,  // backspace and enter, while typing
        Pause,
        Resume,  // the game is put away, or taken up again
        Quit,
    };

    Kind kind;
    Vector2 at{}, by{};  // in design units
    std::string text{};
};

// What the player does, in order. The window fills the queue; tests and stories put the same events into it.
namespace Input {

void ReadWindow();  // once a frame
void Add(InputEvent event);
void Tap(Vector2 place);  // pressed and let go
std::optional<InputEvent> Next();

// While a text field is being filled in. A phone shows its keyboard and keeps the field (design units) in sight.
void StartTyping(const Rect& field);
void StopTyping();

}
