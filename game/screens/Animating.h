#pragma once

// Something moves in front of the player: while one exists, ProcessConfig::IsBusy holds, and whoever acts on a tap waits. There
// may be several, and each ends with its owner:
//   const Animating busy;                      a routine, however it ends
//   std::optional<Animating> isCelebrating_;   an object, from one of its routines to another: emplace, reset
//   Run(After(1, [busy = Animating()] { ... }))   until something is called
class Animating {
public:
    Animating() { ++count_; }
    Animating(const Animating& other) : age_(other.age_) { count_ += age_ == now_; }
    Animating& operator=(const Animating&) = delete;
    ~Animating() { count_ -= age_ == now_; }

    static bool IsAny() { return count_ > 0; }
    static void EndAll() { ++now_, count_ = 0; }  // also those that somebody still has

private:
    static inline int count_ = 0, now_ = 0;
    const int age_ = now_;
};
