#include "game/screens/InputLock.h"

#include "engine/time/Wait.h"
#include "engine/ui/Taps.h"
#include "game/screens/InputController.h"

namespace {

constexpr int Ended = -1;
int age = 0;  // EndAll begins a new one, in which older locks count no more
int locks = 0, questions = 0;

void Count(int& which, int change) {
    which += change;
    InputController::CanInput = locks == 0 || questions > 0;
    Taps::Allow(InputController::CanInput);
}

}

InputLock::InputLock() : age_(age) { Count(locks, 1); }

InputLock::InputLock(const InputLock& other) : age_(other.age_) {
    if (IsOn()) Count(locks, 1);
}

bool InputLock::IsOn() const { return age_ == age; }

void InputLock::End() {
    if (IsOn()) Count(locks, -1);
    age_ = Ended;
}

Task<> InputLock::For(double seconds) {
    const InputLock quiet;
    co_await Seconds(seconds);
}

Task<> InputLock::AllEnded() {
    if (locks > 0) co_await Until([] { return locks == 0; });
}

void InputLock::EndAll() {
    ++age;
    Count(locks, -locks);
}

TapWanted::TapWanted() { Count(questions, 1); }
TapWanted::~TapWanted() { Count(questions, -1); }
