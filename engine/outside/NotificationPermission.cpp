/*
 * Keeps the permission in memory and in a small file, and asks the player with a Question. Request
 * and ShowSettings both end in ComeBackWith, which stores the answer between pausing and resuming
 * the engine, so the game finds it settled when it is back. Until Open has set the path, Set
 * changes only the memory.
 */
#include "engine/outside/NotificationPermission.h"

#include "engine/Engine.h"
#include "engine/data/Files.h"
#include "engine/outside/DesktopNotices.h"
#include "engine/outside/Question.h"

namespace NotificationPermission {

static bool mustBeAsked = true, isGranted = false;
static std::string path;

bool IsOffered() { return Question::AreTestersHere || DesktopNotices::AreShown(); }
bool MustBeAsked() { return mustBeAsked; }
bool IsGranted() { return isGranted; }
void SetMustBeAsked(bool must) { mustBeAsked = must; }

void Set(bool granted) {
    isGranted = granted;
    if (!path.empty()) Files::TryWrite(path, granted ? "granted" : "denied");
}

void Open(const std::string& dataFolder) {
    path = std::filesystem::absolute(dataFolder) / "notification-permission";
    // Without a file the value stays as it was; any content but "granted" counts as denied.
    if (const auto stored = Files::Read(path)) isGranted = stored == "granted";
}

static void ComeBackWith(bool granted) {
    Engine::Pause(true);
    Set(granted);
    Engine::Pause(false);
}

Task<Answer> Request() {
    // The buttons stand in the order of the enum, so the number is the answer: 1 is DeniedForGood.
    const auto answer = Answer(co_await Question::Ask("Notifications", "Allow this game to send you notifications?",
                                                      {"Allow", "Never ask", "Don't allow"}));
    ComeBackWith(answer == Answer::Granted);
    co_return answer;
}

static Task<> ShowSettings() {
    const char* state = isGranted ? "Notifications of this game are on." : "Notifications of this game are off.";
    const int answer = co_await Question::Ask("Device settings", state, {isGranted ? "Turn off" : "Turn on", "Back"});
    ComeBackWith(answer == 0 ? !isGranted : isGranted);
}

void OpenSettings() { Start(ShowSettings()); }

}
