#include "engine/input/Input.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/draw/Screen.h"

using Kind = InputEvent::Kind;

namespace {

std::vector<InputEvent> All() {
    std::vector<InputEvent> events;
    while (auto event = Input::Next()) events.push_back(*event);
    return events;
}

}

TEST(Input, OnlyTheLastOfManyMovesCounts) {
    Input::Add({Kind::Press});
    for (float x = 0; x < 5; ++x) Input::Add({Kind::Move, {x, 0}});
    Input::Add({Kind::Release});
    const auto events = All();
    ASSERT_EQ(events.size(), 3u);
    EXPECT_EQ(events[1].at.x, 4);
}

// SDL's dummy driver is a window that nobody sees.
TEST(Input, TheWindowsEventsArriveInDesignUnits) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    Screen::Open("Test", 960, 540);
    Input::ReadWindow();
    All();

    SDL_Event event{};
    event.type = SDL_MOUSEBUTTONDOWN;
    event.button = {SDL_MOUSEBUTTONDOWN, 0, 1, 0, SDL_BUTTON_LEFT, SDL_PRESSED, 1, 0, 480, 135};
    SDL_PushEvent(&event);
    event.button.button = SDL_BUTTON_RIGHT;
    SDL_PushEvent(&event);
    event = {};
    event.type = SDL_KEYDOWN;
    event.key.keysym.sym = SDLK_ESCAPE;
    SDL_PushEvent(&event);
    event.key.repeat = 1;
    SDL_PushEvent(&event);
    event.key = {};
    event.type = SDL_KEYDOWN;
    event.key.keysym.sym = SDLK_BACKSPACE;
    SDL_PushEvent(&event);  // nobody is typing
    event = {};
    event.type = SDL_QUIT;
    SDL_PushEvent(&event);

    Input::ReadWindow();
    const auto events = All();
    ASSERT_EQ(events.size(), 3u);
    EXPECT_EQ(events[0].kind, Kind::Press);
    EXPECT_EQ(events[0].at, Vector2(0, 270));
    EXPECT_EQ(events[1].kind, Kind::Back);
    EXPECT_EQ(events[2].kind, Kind::Quit);

    DrawList list;
    list.Start(Screen::GetView());
    list.Fill({}, {0, 0, 100, 100}, {1, 0, 0});
    Screen::Show(list);
    Screen::Close();
}

TEST(Input, ARussianKeyboardPastesToo) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    Screen::Open("Test", 960, 540);
    Input::StartTyping({});
    SDL_SetClipboardText("Zoé");
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym = {SDL_SCANCODE_V, 0x43c, KMOD_LCTRL, 0};
    SDL_PushEvent(&event);
    Input::ReadWindow();
    const auto events = All();
    ASSERT_FALSE(events.empty());
    EXPECT_EQ(events.back().text, "Zoé");
    Screen::Close();
}
