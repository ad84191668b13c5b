#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

#include "engine/scene/Ref.h"
#include "engine/time/Task.h"

class SceneObject;

// A story that plays the real program from a text file, one command a line; tests/journeys/ has them.
//   wait 2              seconds
//   until Dashboard     waits for something of this name or text, 60 seconds at most; `until Dashboard 90` has more patience
//   tap PlayBtn         a name, "Popup/CloseBtn", or a text; waits up to 10 seconds until a finger can reach it
//   see "Level 3"       fails when that isn't on the screen
//   back                the back key
//   type "Ann"          into the field that was tapped
//   picture won.png     what the screen shows
//   show kit/All        a template in place of the scene
//   away 8              the player puts the game away for so many hours
//   network off         the device has no connection until `network on`
//   close               the player puts the game away, and the system ends it there; it starts again on the same data
//   kill                the same without a warning, as when the battery is empty
//   date 2027-03-01 10:00   sets the clock of the device, by which the server goes too; in UTC
//   language de         the device's language, which the game hears of when it starts
//   window 1024 768     the size of the screen and of its pictures
//   allow SomeTag       problems with this text in them are expected; any other fails the story at once
//   # a remark
// Texts are named in English, whatever language the story is played in (./play --language). One that doesn't fit its box fails
// the story only at its end, so that one run tells of all.
// The words that know the game are listed in game/developer/Words.h.
namespace Journey {

// A command of the game's own: `play` plays the level. It gets the rest of its line, and fails the step by throwing.
using Command = std::function<Task<>(std::string rest)>;
void Register(std::string name, Command command);

// For a command: ends the game as `close` does. The story goes on in the next life, first with this command if there is one.
[[noreturn]] void StartAgain(const std::string& command = "");

// The next word of a line, or a text in quotes.
std::string TakeWord(std::string& line);

// Plays the file from a line on and gives the result for the program's end: 0 when all went well, Killed when another life must
// go on at Life::Left().line. A step that fails tells file, line and what is on the screen. Without a folder it writes no
// pictures.
inline constexpr int Killed = 99;
int Play(const std::filesystem::path& file, const std::filesystem::path& pictures);

// What is on the screen by this name, or says what this English text says.
Ref<SceneObject> Find(std::string_view nameOrText);

// A player's finger. Answers why it can't reach the thing, or nothing.
std::string TapOn(std::string_view nameOrText);

void Picture(const std::string& name);   // as the command of that name
void Note(const std::string& sentence);  // adds a line to the story's own text, which lies with its pictures

// The names and texts that are on the screen, for messages.
std::string Seen();

}
