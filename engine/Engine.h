#pragma once

#include <string>

#include "engine/data/DateTime.h"
#include "engine/scene/Event.h"

class DrawList;

// The heart of the program: starts what the game stands on and makes its frames, in a window or on a clock that is moved by hand.
namespace Engine {

// Opens the player's data in this folder.
void Start(const std::string& dataFolder);
// The same without a window: the clock stands until Step moves it, and the device's time goes by it.
void StartHeadless(const std::string& dataFolder, DateTime now);

// One frame, that many seconds after the last. Without a window it waits for all that other threads do for the game.
void Step(double seconds = 1 / 60.0);

// Makes frames until the game quits.
void Run();
void Quit();
bool IsQuitting();

// Puts the game away, or takes it up again. What must last is on disk when this returns.
void Pause(bool paused);

// The player pressed the back key.
extern Event<> Back;

// What the screen shows now.
void Draw(DrawList& list);

}
