#include "engine/input/Input.h"

#include <SDL.h>

#include <deque>
#include <utility>

#include "engine/draw/Screen.h"
#include "engine/input/Fingers.h"

namespace {

using Kind = InputEvent::Kind;

std::deque<InputEvent> events;
bool isAway = false;

Vector2 Pointer() {
    int x, y;
    SDL_GetMouseState(&x, &y);
    return Screen::ToDesign({float(x), float(y)});
}

void SetAway(bool away) {
    if (std::exchange(isAway, away) != away) Input::Add({away ? Kind::Pause : Kind::Resume});
}

void ReadKey(const SDL_KeyboardEvent& key) {
    const SDL_Keycode code = key.keysym.sym;
    if ((code == SDLK_ESCAPE || code == SDLK_AC_BACK) && !key.repeat) return Input::Add({Kind::Back});
    const bool isEnter = code == SDLK_RETURN || code == SDLK_KP_ENTER;
    if (code == SDLK_F11 || (isEnter && (key.keysym.mod & KMOD_ALT))) return key.repeat ? void() : Screen::ToggleFullScreen();
    if (!SDL_IsTextInputActive()) return;
    if (code == SDLK_BACKSPACE) Input::Add({Kind::Erase});
    if (isEnter) Input::Add({Kind::Accept});
    // The key has no V on it in Greek or Russian, and pastes there too.
    const bool isV = code == SDLK_v || (code > 0x7f && key.keysym.scancode == SDL_SCANCODE_V);
    if (isV && (key.keysym.mod & (KMOD_CTRL | KMOD_GUI)) && SDL_HasClipboardText()) {
        char* text = SDL_GetClipboardText();
        Input::Add({Kind::Text, {}, {}, text});
        SDL_free(text);
    }
}

void ReadFinger(const SDL_TouchFingerEvent& finger) {
    // Neither a touch pad nor a mouse that poses as a finger touches the picture.
    if (finger.touchId == SDL_MOUSE_TOUCHID || SDL_GetTouchDeviceType(finger.touchId) != SDL_TOUCH_DEVICE_DIRECT) return;
    SDL_Window* window = SDL_GetWindowFromID(finger.windowID);
    if (finger.type == SDL_FINGERUP || !window) return Fingers::Lift(finger.fingerId);
    int width, height;
    SDL_GetWindowSize(window, &width, &height);
    Fingers::Put({finger.fingerId, Screen::ToDesign({finger.x * float(width), finger.y * float(height)})});
}

void Read(const SDL_Event& event) {
    switch (event.type) {
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button != SDL_BUTTON_LEFT) break;
            Input::Add({event.type == SDL_MOUSEBUTTONDOWN ? Kind::Press : Kind::Release,
                        Screen::ToDesign({float(event.button.x), float(event.button.y)})});
            break;
        case SDL_MOUSEMOTION: Input::Add({Kind::Move, Screen::ToDesign({float(event.motion.x), float(event.motion.y)})}); break;
        case SDL_MOUSEWHEEL: Input::Add({Kind::Scroll, Pointer(), {event.wheel.preciseX, event.wheel.preciseY}}); break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: ReadFinger(event.tfinger); break;
        case SDL_KEYDOWN: ReadKey(event.key); break;
        case SDL_TEXTINPUT: Input::Add({Kind::Text, {}, {}, event.text.text}); break;
        case SDL_TEXTEDITING: Input::Add({Kind::Compose, {}, {}, event.edit.text}); break;
        case SDL_TEXTEDITING_EXT:
            Input::Add({Kind::Compose, {}, {}, event.editExt.text});
            SDL_free(event.editExt.text);
            break;
        case SDL_QUIT: Input::Add({Kind::Quit}); break;
        case SDL_APP_WILLENTERBACKGROUND: SetAway(true); break;
        case SDL_APP_DIDENTERFOREGROUND: SetAway(false); break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) SetAway(true);
            if (event.window.event == SDL_WINDOWEVENT_RESTORED) SetAway(false);
            Screen::OnWindowEvent(&event);
            break;
        case SDL_RENDER_TARGETS_RESET:
        case SDL_RENDER_DEVICE_RESET: Screen::OnWindowEvent(&event); break;
        default: break;
    }
}

}

void Input::ReadWindow() {
    if (!Screen::HasWindow()) return;
    for (SDL_Event event; SDL_PollEvent(&event);) Read(event);
}

void Input::Add(InputEvent event) {
    // A mouse moves many times a frame; only where it got to matters.
    if (event.kind == Kind::Move && !events.empty() && events.back().kind == Kind::Move) {
        events.back() = std::move(event);
    } else {
        events.push_back(std::move(event));
    }
}

void Input::Tap(Vector2 place) {
    Add({Kind::Press, place});
    Add({Kind::Release, place});
}

std::optional<InputEvent> Input::Next() {
    if (events.empty()) return {};
    InputEvent event = std::move(events.front());
    events.pop_front();
    return event;
}

void Input::StartTyping(const Rect& field) {
    if (!Screen::HasWindow()) return;
    const Vector2 corner = Screen::FromDesign({field.Left(), field.Top()}),
                  opposite = Screen::FromDesign({field.Right(), field.Bottom()});
    const SDL_Rect inWindow{int(corner.x), int(corner.y), int(opposite.x - corner.x), int(opposite.y - corner.y)};
    SDL_SetTextInputRect(&inWindow);
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // or a long one comes in pieces
    SDL_StartTextInput();
    // What an input method still held when the last field was left comes only now.
    SDL_PumpEvents();
    SDL_FlushEvents(SDL_TEXTEDITING, SDL_TEXTINPUT);
}

void Input::StopTyping() {
    if (Screen::HasWindow()) SDL_StopTextInput();
}
