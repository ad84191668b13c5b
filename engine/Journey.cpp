#include "engine/Journey.h"

#include <fmt/format.h>

#include <cstdio>
#include <fstream>
#include <map>
#include <stdexcept>

#include "engine/Engine.h"
#include "engine/Life.h"
#include "engine/content/Templates.h"
#include "engine/data/Problem.h"
#include "engine/device/Device.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/Setting.h"
#include "engine/scene/Stage.h"
#include "engine/time/Clock.h"
#include "engine/ui/Taps.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"

namespace {

constexpr double SecondsToTap = 10, SecondsToSee = 60, SecondsOfACommand = 900;

std::map<std::string, Journey::Command, std::less<>>& Commands() {
    static std::map<std::string, Journey::Command, std::less<>> all;
    return all;
}

// The next word, or a text in quotes.
std::string TakeWord(std::string& line) {
    line.erase(0, std::min(line.find_first_not_of(" \t"), line.size()));
    const bool isQuoted = line.starts_with('"');
    const size_t end = std::min(isQuoted ? line.find('"', 1) : line.find_first_of(" \t"), line.size());
    std::string word = line.substr(isQuoted, end - isQuoted);
    line.erase(0, std::min(end + isQuoted, line.size()));
    line.erase(0, std::min(line.find_first_not_of(" \t"), line.size()));
    return word;
}

template <class Test>
bool FramesUntil(Test test, double seconds) {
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
    auto routine = Routine::Begin(task.Release(), [&](std::exception_ptr thrown) { error = thrown; });
    const bool isOver = FramesUntil([&] { return !routine->IsRunning(); }, SecondsOfACommand);
    routine->Stop();
    if (error) std::rethrow_exception(error);
    if (!isOver) throw std::runtime_error("it doesn't come to an end");
}

void Do(std::string line, const std::filesystem::path& pictures) {
    const std::string command = TakeWord(line);
    if (auto own = Commands().find(command); own != Commands().end()) return RunCommand(own->second, line);
    const std::string what = TakeWord(line);
    if (command == "back") {
        Input::Add({InputEvent::Kind::Back});
        Engine::Frame();
    } else if (what.empty()) {
        throw std::runtime_error("there is no such command, or something is missing behind it");
    } else if (command == "wait") {
        FramesUntil([] { return false; }, Number(what));
    } else if (command == "until") {
        if (!FramesUntil([&] { return Ui::Find(what); }, line.empty() ? SecondsToSee : Number(TakeWord(line))))
            throw std::runtime_error("it never came");
    } else if (command == "tap") {
        std::string obstacle;
        if (!FramesUntil([&] { return (obstacle = Journey::TapOn(what)).empty(); }, SecondsToTap))
            throw std::runtime_error(obstacle);
        Engine::Frame();
        Engine::Frame();
    } else if (command == "see") {
        if (!Ui::Find(what)) throw std::runtime_error("it isn't on the screen");
    } else if (command == "network") {
        if (what != "on" && what != "off") throw std::runtime_error("it is on or off");
        Device::SetInternet(what == "on");
    } else if (command == "away") {
        Engine::BeAway(TimeSpan::FromHours(Number(what)));
        Engine::Frame();
    } else if (command == "show") {
        if (!Templates::MakeScene(what)) throw std::runtime_error("there is no such template");
        Engine::Frame();
    } else if (command == "picture") {
        std::filesystem::create_directories(pictures);
        DrawList list;
        Engine::Draw(list, Screen::PictureView());
        Screen::WritePicture(pictures / what, list);
    } else {
        throw std::runtime_error("there is no such command");
    }
    if (!line.empty()) throw std::runtime_error("\"" + line + "\" is too much");
}

void Gather(const SceneObject& object, std::string& seen) {
    if (!object.IsActiveInScene()) return;
    if (Ui::IsVisible(object)) {
        Ref<Text> text = object.Get<Text>();
        seen += "  " + object.Name() + (text ? " \"" + text->Content() + "\"" : "") + "\n";
    }
    for (const SceneObject* child : object.Children()) Gather(*child, seen);
}

}

void Journey::Register(std::string name, Command command) { Commands()[std::move(name)] = std::move(command); }

std::string Journey::Seen() {
    std::string seen;
    for (const SceneObject* root : {&Stage::Kept(), &Stage::Scene()}) Gather(*root, seen);
    return seen.empty() ? "  nothing\n" : seen;
}

std::string Journey::TapOn(std::string_view nameOrText) {
    Ref<SceneObject> target = Ui::Find(nameOrText);
    if (!target) return "it isn't on the screen";
    const Rect area = target->Area();
    const Vector2 place = target->ToWorld({area.x + area.width / 2, area.y + area.height / 2});
    if (!Taps::AreHeard()) return "the game takes no taps now";
    if (!Taps::WouldReach(*target, place)) {
        Ref<SceneObject> other = Taps::At(place);
        return other ? "\"" + other->Name() + "\" lies on it" : "it takes no taps";
    }
    Input::Tap(place);
    return "";
}

int Journey::Play(const std::filesystem::path& path, const std::filesystem::path& pictures) {
    std::ifstream file(path);
    std::string line;
    for (int number = 1; std::getline(file, line); ++number) {
        line.erase(line.find_last_not_of(" \t\r") + 1);
        if (number <= Life::Left().line || line.empty() || line.starts_with('#')) continue;
        if (line == "kill" || line == "close") {
            if (line == "close") Engine::Pause(true);
            Life::LeaveClocks();
            Life::Left().line = number;
            Life::End(Killed);
        }
        std::string fault;
        try {
            Do(line, pictures);
        } catch (const std::exception& error) {
            fault = error.what();
        }
        if (fault.empty()) continue;
        fmt::print(stderr, "{}:{}: {}: {}\nOn the screen:\n{}", path.string(), number, line, fault, Seen());
        return 1;
    }
    for (const std::string& problem : Problems::All()) fmt::print(stderr, "{}: {}\n", path.string(), problem);
    return Problems::All().empty() ? 0 : 1;
}
