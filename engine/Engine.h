#pragma once

#include <string>

#include "engine/data/TimeSpan.h"
#include "engine/scene/Event.h"

class DrawList;
struct View;

// The heart of the program: starts what the game stands on and makes its frames, in a window or on a clock that is moved by hand.
namespace Engine {

// Opens the player's data in this folder. The game is shown where Screen was opened.
void Start(const std::string& dataFolder);
// The same in silence, on a clock that stands until Step moves it. The device's clocks go by it, from where the last life of the
// program left them.
void StartHeadless(const std::string& dataFolder);

// One frame, that many seconds after the last. Without a window it waits for all that other threads do for the game.
void Step(double seconds = 1 / 60.0);

// The next frame when its time has come: as fast as a window shows them, or 1/60 second by hand.
void Frame();

// Makes frames until the game quits.
void Run();
void Quit();
bool IsQuitting();

// Puts the game away, or takes it up again. What must last is on disk when this returns.
void Pause(bool paused);
bool IsPaused();
// The player puts it away for so long. For a clock that is moved by hand.
void BeAway(TimeSpan time);

// The player pressed the back key.
extern Event<> Back;

// What there is to see now.
void Draw(DrawList& list, const View& view);

}
