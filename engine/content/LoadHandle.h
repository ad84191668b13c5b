#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/data/Shared.h"
#include "engine/time/Task.h"

// A download or a load that is under way or over, with what it brought. Copies are the same handle. Its work goes on to its end
// whoever lets go; what it brought lasts until Release, or until the last copy is gone.
class LoadHandle {
public:
    LoadHandle() = default;  // empty: not valid

    using Progress = std::function<void(float)>;
    using Work = std::function<Task<std::shared_ptr<void>>(Progress)>;  // fails by throwing
    static LoadHandle Start(const Work& work);

    bool IsValid() const;  // neither empty nor released
    void Release();

    // Asking one that isn't valid throws MissingReference.
    bool IsDone() const;
    bool HasSucceeded() const;
    const std::string& Error() const;  // empty unless it failed
    float PercentComplete() const;     // from 0 to 1
    const std::shared_ptr<void>& Untyped() const;
    Task<> Done() const;  // waits for its end, whatever that is

    friend bool operator==(const LoadHandle&, const LoadHandle&) = default;

private:
    struct State;
    State& Valid() const;
    static Task<> Do(std::shared_ptr<State> state, Task<std::shared_ptr<void>> work);
    static Task<> WaitFor(LoadHandle handle);

    std::shared_ptr<State> state_;
};

template <class T>
struct LoadHandleOf : LoadHandle {
    Shared<T> Result() const { return Shared<T>(std::static_pointer_cast<T>(Untyped())); }  // none unless it succeeded
};
