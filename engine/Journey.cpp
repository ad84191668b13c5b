/*
 * Plays a story, a text file with one command a line, against the running game and fails at the
 * first line that goes wrong. Play reads the lines and Do carries them out, making frames through
 * FramesUntil where something has to be waited for; faults travel as exceptions and are printed
 * together with what is on the screen. A command may end the program's life. The line reached and
 * a command left over are kept in Life::Left(), from where Play in the next life goes on.
 */
#include "engine/Journey.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <map>
#include <stdexcept>

#include "engine/Engine.h"
#include "engine/Life.h"
#include "engine/StoryTexts.h"
#include "engine/content/Templates.h"
#include "engine/data/Problem.h"
#include "engine/device/Device.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/outside/Question.h"
#include "engine/scene/Setting.h"
#include "engine/scene/Stage.h"
#include "engine/time/Clock.h"
#include "engine/ui/Taps.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextFit.h"
#include "engine/ui/Ui.h"

namespace {

using Journey::TakeWord;

// Measured on Clock::RealNow. The last is ten hours, a limit for registered commands that never
// finish.
constexpr double SecondsToTap = 10, SecondsToSee = 60, SecondsOfACommand = 36000;

int currentLine = 0;
// An empty folder turns Picture and Note off.
std::filesystem::path picturesFolder, notes;

std::map<std::string, Journey::Command, std::less<>>& Commands() {
    // Lives inside the function, so it exists whenever the first Register comes, even while other
    // static objects are being built.
    static std::map<std::string, Journey::Command, std::less<>> all;
    return all;
}

template <class Test>
bool FramesUntil(Test test, double seconds) {
    // The test is asked before any frame is made: what is already true costs no time, and a limit
    // of 0 still gets one look.
    for (const double end = Clock::RealNow() + seconds; !test();) {
        if (Clock::RealNow() >= end) return false;
        Engine::Frame();
        if (Engine::IsQuitting()) throw std::runtime_error("the game has quit");
    }
    return true;
}

double Number(const std::string& text) {
    float number;
    if (ReadNumbers(text, {&number, 1}) != 1) throw std::runtime_error("\"" + text + "\" is no number");
    return number;
}

void RunCommand(const Journey::Command& command, std::string rest) {
    std::exception_ptr error;
    Task<> task = command(std::move(rest));
    // An exception inside the routine ends up in error and is thrown again below, so that it
    // reaches Play like any other fault.
    auto routine = Routine::Begin(task.Release(), [&](std::exception_ptr thrown) { error = thrown; });
    const bool isOver = FramesUntil([&] { return !routine->IsRunning(); }, SecondsOfACommand);
    // Ends a command that has used up its time, so that it doesn't run on and write to error after
    // this function has returned.
    routine->Stop();
    if (error) std::rethrow_exception(error);
    if (!isOver) throw std::runtime_error("it doesn't come to an end");
}

DateTime Time(const std::string& text) {
    int year, month, day, hour = 0, minute = 0;
    const int count = std::sscanf(text.c_str(), "%d-%d-%d %d:%d", &year, &month, &day, &hour, &minute);
    // A date alone gives 3 and means midnight; with hour and minute it is 5. An hour without
    // minutes gives 4 and is refused.
    if (count != 3 && count != 5) throw std::runtime_error("a date is written 2027-03-01 10:00");
    return {year, month, day, hour, minute, 0, DateTime::Kind::Utc};
}

std::string UnexpectedProblems() {
    std::string all;
    // A text that doesn't fit only sets a mark, which passes to later lives and makes Play fail at
    // its end. Other problems are joined, each on a new line, and an empty result means there were
    // none.
    for (const std::string& problem : Problems::Unexpected())
        if (problem.starts_with(TextFit::Tag))
            Life::Left().hasMisfit = true;
        else
            all += "\nUnexpected problem: " + problem;
    return all;
}

[[noreturn]] void EndLife() {
    // Looked at while this life can still report it: thrown here, the fault is printed with the
    // line that was to end it.
    if (!UnexpectedProblems().empty()) throw std::runtime_error("something went wrong before the end");
    Life::LeaveClocks();
    // The next life skips up to this line.
    Life::Left().line = currentLine;
    Life::End(Journey::Killed);
}

// What these say holds for the lives that follow as well.
bool Lasts(std::string line) {
    const std::string command = TakeWord(line);
    return command == "language" || command == "window" || command == "allow";
}

void Do(std::string line) {
    const std::string command = TakeWord(line);
    // Registered commands come first, so one with a built-in name takes its place. It gets the
    // rest of the line as written and does its own splitting.
    if (auto own = Commands().find(command); own != Commands().end()) return RunCommand(own->second, line);
    // back, close and kill are asked for before the test for an empty word, as they need none; the
    // other built-in commands do.
    const std::string what = TakeWord(line);
    if (command == "back") {
        Input::Add({InputEvent::Kind::Back});
        Engine::Frame();
    } else if (command == "close") {
        Journey::StartAgain();
    } else if (command == "kill") {
        EndLife();
    } else if (what.empty()) {
        throw std::runtime_error("there is no such command, or something is missing behind it");
    } else if (command == "wait") {
        // The test never holds, so the full time passes, and the false that comes back is no fault
        // here.
        FramesUntil([] { return false; }, Number(what));
    } else if (command == "until") {
        // until Play 5 waits five seconds at most; without a number it is SecondsToSee.
        if (!FramesUntil([&] { return Journey::Find(what); }, line.empty() ? SecondsToSee : Number(TakeWord(line))))
            throw std::runtime_error("it never came");
    } else if (command == "tap") {
        std::string obstacle;
        // The test itself makes the tap once nothing is in the way. Until then obstacle holds the
        // latest reason, which becomes the message when time runs out.
        if (!FramesUntil([&] { return (obstacle = Journey::TapOn(what)).empty(); }, SecondsToTap))
            throw std::runtime_error(obstacle);
        Engine::Frame();
        Engine::Frame();
    } else if (command == "see") {
        if (!Journey::Find(what)) throw std::runtime_error("it isn't on the screen");
    } else if (command == "network") {
        if (what != "on" && what != "off") throw std::runtime_error("it is on or off");
        Device::SetInternet(what == "on");
    } else if (command == "away") {
        Engine::BeAway(TimeSpan::FromHours(Number(what)));
        Engine::Frame();
    } else if (command == "date") {
        Device::SetClock(Time(what + " " + TakeWord(line)));
    } else if (command == "type") {
        Input::Add({.kind = InputEvent::Kind::Text, .text = what});
        Engine::Frame();
    } else if (command == "language") {
        // Changes one fact in a copy and hands the whole set back, so the others stay as they are.
        DeviceFacts facts = Device::Facts();
        facts.Language = what;
        Device::Change(std::move(facts));
    } else if (command == "window") {
        Screen::Resize(int(Number(what)), int(Number(TakeWord(line))));
    } else if (command == "allow") {
        Problems::Expect(what);
    } else if (command == "show") {
        if (!Templates::MakeScene(what)) throw std::runtime_error("there is no such template");
        Engine::Frame();
    } else if (command == "picture") {
        Journey::Picture(what);
    } else {
        throw std::runtime_error("there is no such command");
    }
    // Catches forgotten quotes: tap Level 3 looks for "Level" and then complains about "3". The
    // command has been carried out by then.
    if (!line.empty()) throw std::runtime_error("\"" + line + "\" is too much");
}

void Gather(const SceneObject& object, std::string& seen) {
    // Ends the whole branch, while an active object that merely can't be seen is left out and its
    // children are still visited.
    if (!object.IsActiveInScene()) return;
    if (Ui::IsVisible(object)) {
        Ref<Text> text = object.Get<Text>();
        seen += "  " + object.Name() + (text ? " \"" + text->Content() + "\"" : "") + "\n";
    }
    for (const SceneObject* child : object.Children()) Gather(*child, seen);
}

}

std::string Journey::TakeWord(std::string& line) {
    line.erase(0, std::min(line.find_first_not_of(" \t"), line.size()));
    const bool isQuoted = line.starts_with('"');
    // A search that finds nothing gives a huge number, which min turns into the end of the line;
    // so a missing closing quote takes all the rest. In "Level 3" 5 the closing quote is at 8: the
    // word is the 7 characters from 1, 9 are erased, and 5 is left.
    const size_t end = std::min(isQuoted ? line.find('"', 1) : line.find_first_of(" \t"), line.size());
    std::string word = line.substr(isQuoted, end - isQuoted);
    line.erase(0, std::min(end + isQuoted, line.size()));
    line.erase(0, std::min(line.find_first_not_of(" \t"), line.size()));
    return word;
}

void Journey::Register(std::string name, Command command) { Commands()[std::move(name)] = std::move(command); }

std::string Journey::Seen() {
    std::string seen;
    for (const SceneObject* root : {&Stage::Kept(), &Stage::Scene()}) Gather(*root, seen);
    return seen.empty() ? "  nothing\n" : seen;
}

Ref<SceneObject> Journey::Find(std::string_view nameOrText) {
    // One name may stand for several wordings; the first that is found on the screen wins.
    for (const std::string& words : StoryTexts::For(nameOrText))
        if (Ref<SceneObject> found = Ui::Find(words)) return found;
    return nullptr;
}

// Returns nothing when the tap was made, or else the reason why not. It is called again frame
// after frame, so it must change nothing before the tap itself.
std::string Journey::TapOn(std::string_view nameOrText) {
    Ref<SceneObject> target = Find(nameOrText);
    if (!target) return "it isn't on the screen";
    const Rect area = target->Area();
    // The middle of the area, which is in the object's own measure: x = -30 and width 60 give 0
    // before the change to world coordinates.
    const Vector2 place = target->ToWorld({area.x + area.width / 2, area.y + area.height / 2});
    if (!Taps::AreHeard()) return "the game takes no taps now";
    if (!Taps::WouldReach(*target, place)) {
        Ref<SceneObject> other = Taps::At(place);
        return other ? "\"" + other->Name() + "\" lies on it" : "it takes no taps";
    }
    Input::Tap(place);
    return "";
}

void Journey::Picture(const std::string& name) {
    if (picturesFolder.empty()) return;
    std::filesystem::create_directories(picturesFolder);
    DrawList list;
    // Draws the present state into a list of its own without a step, so taking a picture doesn't
    // move the game on.
    Engine::Draw(list, Screen::PictureView(int(Screen::Size().x)));
    Screen::WritePicture(picturesFolder / name, list);
}

void Journey::Note(const std::string& sentence) {
    if (picturesFolder.empty()) return;
    std::filesystem::create_directories(picturesFolder);
    // Appends, so notes from before a restart stay; Play removes the file in the first life.
    std::ofstream(notes, std::ios::app) << sentence << '\n';
}

void Journey::StartAgain(const std::string& command) {
    // One byte is kept for the closing zero, so a buffer of 8 would hold 7 characters. copy writes
    // no zero itself and relies on the buffer having been cleared. Fewer characters copied than
    // given means it didn't fit.
    if (command.copy(Life::Left().command, sizeof Life::Legacy::command - 1) < command.size())
        throw std::runtime_error("\"" + command + "\" is too long to be left to the next life");
    // Pausing saves to disk first. This is what sets close apart from kill, which goes straight to
    // EndLife.
    Engine::Pause(true);
    EndLife();
}

// What the last life has left to do of its last line
static std::string TakeLeftCommand() {
    std::string command = Life::Left().command;
    // Cleared once read, so the command is not carried out again in a later life.
    std::ranges::fill(Life::Left().command, '\0');
    return command;
}

int Journey::Play(const std::filesystem::path& path, const std::filesystem::path& pictures) {
    Question::AreTestersHere = true;
    picturesFolder = pictures;
    notes = pictures / path.stem().concat(".txt");
    // Lines count from 1, so 0 means that no earlier life has left off in this story.
    if (Life::Left().line == 0) std::filesystem::remove(notes);
    std::ifstream file(path);
    std::string line;
    const auto fail = [&](const std::string& faults) {
        fmt::print(stderr, "{}:{}: {}: {}\nOn the screen:\n{}", path.string(), currentLine, line, faults, Seen());
        return 1;
    };
    for (currentLine = 1; std::getline(file, line); ++currentLine) {
        // Also takes the carriage return of Windows line ends. On a line of blanks the search
        // gives npos, which plus 1 is 0, and everything goes.
        line.erase(line.find_last_not_of(" \t\r") + 1);
        const std::string left = currentLine == Life::Left().line ? TakeLeftCommand() : "";
        if (!left.empty()) line = left;
        const bool isPast = currentLine <= Life::Left().line && left.empty();
        if (line.empty() || line.starts_with('#') || (isPast && !Lasts(line))) continue;
        std::string faults;
        try {
            Do(line);
        } catch (const std::exception& error) {
            faults = error.what();
        }
        if (!Lasts(line)) faults += UnexpectedProblems();  // a later line may still allow what the start has reported
        if (!faults.empty()) return fail(faults);
    }
    // Lines that last skip the check above, so a story that ends with one is checked here.
    const std::string problems = UnexpectedProblems();
    if (!problems.empty()) return fail(problems);
    if (Life::Left().hasMisfit) fmt::print(stderr, "{}: see \"{}\" above\n", path.string(), TextFit::Tag);
    // 1 if a text didn't fit in this life or an earlier one, otherwise 0.
    return Life::Left().hasMisfit;
}
