#pragma once

#include <optional>

#include "engine/time/Task.h"

// While one exists, no tap reaches any button and the back key is ignored. There may be several, and each ends with its owner:
//   const InputLock quiet;                                       a routine, however it ends
//   InputLock quiet; ... quiet.End();                            the first part of one
//   co_await InputLock::For(0.5);                                a pause
//   Extends::OpenPopup(popup, [quiet = InputLock()] { ... });    what is called later
//   std::optional<InputLock> quiet_;                             an object, from one of its routines to another
// Meanwhile ProcessConfig::IsBusy: what asks it, such as the way into a level, is called after the end.
class InputLock {
public:
    InputLock();
    InputLock(const InputLock& other);  // a lock of its own, unless the other has ended
    InputLock& operator=(const InputLock&) = delete;
    ~InputLock() { End(); }

    void End();

    static Task<> For(double seconds);
    static Task<> AllEnded();  // to be awaited before something that asks the player, or asks IsBusy
    static void EndAll();      // also those that somebody still holds

private:
    bool IsOn() const;

    int age_;
};

// The player is asked for a tap, which is heard whoever has locked the input.
class TapWanted {
public:
    TapWanted();
    TapWanted(const TapWanted&) = delete;
    ~TapWanted();
};
