/*
 * Opens the parts the game stands on and drives them frame by frame. Run calls Frame until
 * quitting is set; Frame finds out how much time has passed and hands it to Step, which moves,
 * draws and tidies up in a fixed order. After StartHeadless, byHand makes Frame skip the real
 * clock and Step wait for the workers. Pause tells the others of a change and saves on the way
 * out, and Run ends with the same saving.
 */
#include "engine/Engine.h"

#include <atomic>
#include <chrono>
#include <thread>

#include "engine/Heap.h"
#include "engine/Life.h"
#include "engine/SlowFrames.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/Problem.h"
#include "engine/data/Random.h"
#include "engine/device/Device.h"
#include "engine/device/ExitRecords.h"
#include "engine/device/LifecycleController.h"
#include "engine/device/Vibrator.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/DrawnPictures.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprites.h"
#include "engine/input/Input.h"
#include "engine/motion/Body.h"
#include "engine/motion/Tween.h"
#include "engine/outside/Advert.h"
#include "engine/outside/DesktopNotices.h"
#include "engine/outside/LocalNotifications.h"
#include "engine/outside/NotificationPermission.h"
#include "engine/outside/Question.h"
#include "engine/scene/Stage.h"
#include "engine/sound/Sound.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "engine/time/Workers.h"
#include "engine/ui/Styles.h"
#include "engine/ui/TextFit.h"
#include "engine/ui/Ui.h"

Event<> Engine::Back;

namespace {

// After a hiccup the game goes on where it was, rather than leaping ahead.
constexpr double LongestFrame = 1 / 3.0;
// What lies beyond this waits for later frames: 1,000 destroyed objects are spread over three.
constexpr int ObjectsFreedInFrame = 400;

bool byHand = false, paused = false;
std::atomic<bool> quitting = false;  // a signal may ask for it
double sinceFixedStep = 0;

void OpenAll(const std::string& dataFolder) {
    Heap::Open();
    Device::Open(dataFolder);
    Sprites::AddRoot("content/sprites");
    Sound::AddRoot("content/sounds");
    // A failure to load the styles is reported and the start goes on.
    try {
        Styles::Load("content/styles.json");
    } catch (const std::exception& error) {
        ReportProblem("content/styles.json", error.what());
    }
}

// Once the device's clock is set: what fell due while the game was closed lies in the tray.
void OpenNotifications(const std::string& dataFolder) {
    NotificationPermission::Open(dataFolder);
    LocalNotifications::Open(dataFolder);
}

void Hear(const InputEvent& event) {
    switch (event.kind) {
        // The first to take the key ends the chain: a question, then an advert, and the game's own
        // event when neither wants it.
        case InputEvent::Kind::Back: return Question::HearBack() || Advert::HearBack() ? void() : Engine::Back();
        case InputEvent::Kind::Pause: return Engine::Pause(true);
        case InputEvent::Kind::Resume: return Engine::Pause(false);
        case InputEvent::Kind::Quit: return Engine::Quit();
        default: return;
    }
}

}

void Engine::Start(const std::string& dataFolder) {
    OpenAll(dataFolder);
    ExitRecords::Open(dataFolder);
    OpenNotifications(dataFolder);
    Sound::UseDevice();
    DrawnPictures::KeepIn(dataFolder + "/pictures");
    Vibrator::UseDevice();
    DesktopNotices::LookForService();
}

void Engine::StartHeadless(const std::string& dataFolder) {
    byHand = Question::AreTestersHere = true;
    OpenAll(dataFolder);
    const Life::Legacy& left = Life::Left();
    // Comes after Device is opened and before the notifications are, which go by this clock.
    Device::GoByEngineClock(left.now, left.millisecondsSinceBoot);
    ExitRecords::Open(dataFolder);
    OpenNotifications(dataFolder);
    Random::Seed(static_cast<uint64_t>(left.now.Ticks()));  // the same story twice goes the same way
}

void Engine::Step(double seconds) {
    SlowFrames::Begin();
    Clock::Step(seconds);
    // By hand, results are waited for, so a run doesn't depend on how fast other threads are.
    byHand ? Workers::Finish() : Workers::RunQueued();
    // Whole fixed steps are taken and the rest is carried over: if a step were 0.02, a frame of
    // 0.05 would make two and leave 0.01 for the next.
    for (sinceFixedStep += Clock::Delta(); sinceFixedStep >= Clock::FixedStep; sinceFixedStep -= Clock::FixedStep) {
        Stage::FixedStep();
        Body::MoveAll();
    }
    LocalNotifications::DeliverDue(!paused);
    Routine::RunDue();
    Ui::Tap(Hear);
    Stage::Frame();
    // Between the two stage calls, so that LateFrame sees where the tweens have put things in this
    // frame.
    Motion::Advance();
    Stage::LateFrame();
    Routine::RunEndOfFrame();
    TextFit::Pass(seconds);
    if (Screen::HasWindow() || SlowFrames::AreWatched()) {
        Heap::FetchAhead();
        // Kept from frame to frame; Draw starts it afresh each time.
        static DrawList list;
        Draw(list, Screen::GetView());
        Screen::Show(list);
    }
    Sound::Pass(Clock::RealDelta());
    Stage::FreeDestroyed(ObjectsFreedInFrame);
    LocalNotifications::Save();
    SlowFrames::End();
}

void Engine::Draw(DrawList& list, const View& view) {
    list.Start(view);
    Ui::Draw(list);
}

void Engine::Frame() {
    if (byHand) return Step();
    using Time = std::chrono::steady_clock;
    // Set on the first call, so the first frame moves on by almost nothing.
    static Time::time_point last = Time::now();
    Input::ReadWindow();
    // Events are taken out and given to Hear, which ignores taps, so those made meanwhile don't
    // wait for the return.
    while (paused && !quitting) {
        // Nothing moves and nothing is shown; only the player can end this.
        while (auto event = Input::Next()) Hear(*event);
        LocalNotifications::DeliverDue(false);
        LocalNotifications::Save();
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        // Keeps the time away from counting as part of the next frame.
        last = Time::now();
        Input::ReadWindow();
    }
    const auto now = Time::now();
    Step(std::min(std::chrono::duration<double>(now - last).count(), LongestFrame));
    // The moment before Step, so the time Step itself takes counts towards the next frame.
    last = now;
    // Measured from the start of the frame: after 10 ms of work it sleeps for about 6.7.
    if (!Screen::HasWindow()) std::this_thread::sleep_until(now + std::chrono::microseconds(16667));
}

void Engine::Run() {
    while (!quitting) Frame();
    Pause(true);
    Stage::Quit();
    LifecycleController::OnQuit();
    Screen::KeepPlace();
    // Pause has saved already, or was skipped if the game was away, but Stage::Quit and OnQuit ran
    // after it and may have left more to keep.
    LocalNotifications::Save();
    Files::Flush();
    Preferences::Save();
}

void Engine::Quit() { quitting = true; }
bool Engine::IsQuitting() { return quitting; }

void Engine::Pause(bool away) {
    // Asking for the state it is in does nothing, so nobody hears of the same change twice.
    if (std::exchange(paused, away) == away) return;
    if (!away) LocalNotifications::DeliverDue(false);
    Stage::Pause(away);
    LifecycleController::OnPauseChanged(away);
    Sound::PauseAll(away);
    if (!away) return;
    LocalNotifications::Save();
    Files::Flush();
    Preferences::Save();
}

bool Engine::IsPaused() { return paused; }

void Engine::BeAway(TimeSpan time) {
    Pause(true);
    // Time passes while the game is paused, so what fell due meanwhile is delivered by the resume,
    // as after a real absence.
    Device::PassBy(time);
    Pause(false);
}
