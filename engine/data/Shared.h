#pragma once

#include <memory>
#include <type_traits>

#include "engine/data/MissingReference.h"

// Thrown for `use` of an empty Shared; out of line, so that a use costs a test and a jump.
[[noreturn]] void ThrowMissingRecord();

// A record held by several owners and changed in place. It may be absent: then it reads as false, and using it throws
// MissingReference.
template <class T>
class Shared {
public:
    Shared() = default;
    Shared(std::nullptr_t) {}
    explicit Shared(std::shared_ptr<T> record) : record_(std::move(record)) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Shared(Shared<U> other) : record_(std::move(other.record_)) {}

    explicit operator bool() const { return record_ != nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!record_) ThrowMissingRecord();
        return *record_;
    }
    // The address, or null when absent.
    T* Get() const { return record_.get(); }

    // The same record as a U, or nothing when it is none.
    template <class U>
    Shared<U> As() const {
        return Shared<U>(std::dynamic_pointer_cast<U>(record_));
    }

    // Two are equal when they hold the same record, whatever its content.
    friend bool operator==(const Shared& a, const Shared& b) { return a.record_ == b.record_; }
    friend bool operator==(const Shared& a, std::nullptr_t) { return !a.record_; }

private:
    template <class U>
    friend class Shared;

    std::shared_ptr<T> record_;
};

template <class T, class... Arguments>
Shared<T> MakeShared(Arguments&&... arguments) {
    return Shared<T>(std::make_shared<T>(std::forward<Arguments>(arguments)...));
}
