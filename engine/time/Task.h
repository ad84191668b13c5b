#pragma once

#include <coroutine>
#include <exception>
#include <optional>
#include <source_location>
#include <type_traits>
#include <utility>

#include "engine/time/Routine.h"

// Work that takes time and reads from top to bottom: a coroutine on the main thread. It does nothing until it is awaited
// or given to Run or Start.
template <class T = void>
class [[nodiscard]] Task;

namespace task {

// A task that is a member function ends with its object.
inline const Referable* MemberOf(const Referable* object) { return object; }
inline const Referable* MemberOf(const volatile void*) { return nullptr; }

// One that waits for another, which it is given first, goes by the other's name.
template <class T>
constexpr bool IsTask = false;
template <class T>
constexpr bool IsTask<Task<T>> = true;

template <class T>
struct Result {
    std::optional<T> value;
    template <class U>
    void return_value(U&& result) {
        value.emplace(std::forward<U>(result));
    }
    T Take() { return std::move(*value); }
};
template <>
struct Result<void> {
    void return_void() {}
    void Take() {}
};

template <class T>
struct Promise : TaskFrame, Result<T> {
    Promise() { handle = std::coroutine_handle<Promise>::from_promise(*this); }
    template <class First, class... Rest>
    Promise(First&& first, Rest&&...) : Promise() {
        if constexpr (IsTask<std::remove_cvref_t<First>>) function = first.Function();
        if (const Referable* object = MemberOf(&first)) {
            isMember = true;
            member.Bind(const_cast<Referable*>(object), nullptr);
        }
    }
    Task<T> get_return_object();
    std::suspend_always initial_suspend(std::source_location here = std::source_location::current()) noexcept {
        if (!function) function = here.function_name();
        return {};
    }
    std::suspend_always final_suspend() noexcept { return {}; }
    void unhandled_exception() { error = std::current_exception(); }
};

}

template <class T>
class Task {
public:
    using promise_type = task::Promise<T>;

    explicit Task(task::Promise<T>& promise) : promise_(&promise) {}
    Task(Task&& other) noexcept : promise_(std::exchange(other.promise_, nullptr)) {}
    Task& operator=(Task&& other) noexcept {
        std::swap(promise_, other.promise_);
        return *this;
    }
    ~Task() {
        if (promise_) promise_->handle.destroy();
    }

    const char* Function() const { return promise_->function; }

    // Hands the frame to a routine, which ends it. Belongs to whatever starts tasks.
    task::Promise<T>& Release() { return *std::exchange(promise_, nullptr); }

    struct Awaiter {
        task::Promise<T>* inner;
        Routine* routine = nullptr;
        bool await_ready() const noexcept { return false; }
        template <class Outer>
        void await_suspend(std::coroutine_handle<Outer> outer) {
            routine = outer.promise().routine;
            routine->Push(*inner);
        }
        T await_resume();
    };
    Awaiter operator co_await() && { return {&Release()}; }

private:
    task::Promise<T>* promise_;
};

template <class T>
Task<T> task::Promise<T>::get_return_object() {
    return Task<T>(*this);
}

template <class T>
T Task<T>::Awaiter::await_resume() {
    // If the inner task's object was destroyed, its frame is gone as well.
    routine->ThrowIfMissing();
    struct Frame {
        task::Promise<T>* promise;
        ~Frame() { promise->handle.destroy(); }
    } frame{inner};
    routine->Finished(*inner);
    if (inner->error) std::rethrow_exception(inner->error);
    return inner->Take();
}
