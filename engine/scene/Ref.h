#pragma once

#include <cstddef>
#include <functional>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/data/MissingReference.h"

class SceneObject;

// Something that others may point at without owning it. Once it is destroyed, every Ref to it reads as false.
class Referable {
public:
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;

    // Shared by all references to one target; outlives the target as long as one of them is left.
    struct Life {
        Referable* target;
        int references;
    };

protected:
    Referable() = default;
    virtual ~Referable() { Forget(); }

    // From here on every Ref reads as false, though the memory may live on until the frame ends.
    void Forget() {
        if (life_) {
            life_->target = nullptr;
            if (life_->references == 0) delete life_;
            life_ = nullptr;
        }
        forgotten_ = true;
    }

private:
    friend class RefBase;
    Life* life_ = nullptr;
    bool forgotten_ = false;
};

[[noreturn]] void ThrowMissing(const char* user);

class RefBase {
public:
    RefBase() = default;
    RefBase(const RefBase& other) : life_(other.life_), target_(other.target_) { Hold(); }
    RefBase(RefBase&& other) noexcept
        : life_(std::exchange(other.life_, nullptr)), target_(std::exchange(other.target_, nullptr)) {}
    RefBase& operator=(RefBase other) noexcept {
        std::swap(life_, other.life_);
        std::swap(target_, other.target_);
        return *this;
    }
    ~RefBase() { LetGo(); }

    explicit operator bool() const { return life_ && life_->target; }

    // The object pointed at, or the one that the component pointed at belongs to; null once it is destroyed.
    Referable* Target() const { return life_ ? life_->target : nullptr; }

    // Points at something whose type is known only by the caller: `typed` is the same object as the user sees it.
    void Bind(Referable* target, void* typed);
    ptrdiff_t OffsetIn(const Referable& target) const {
        return static_cast<const char*>(target_) - reinterpret_cast<const char*>(&target);
    }

protected:
    Referable::Life* life_ = nullptr;
    void* target_ = nullptr;

private:
    void Hold() const {
        if (life_) ++life_->references;
    }
    void LetGo() {
        if (life_ && --life_->references == 0 && !life_->target) delete life_;
    }
};

struct SceneName;

// Points at an object or component without owning it. It reads as false once that is destroyed, and using it then throws
// MissingReference. T may be just declared.
template <class T>
class Ref : public RefBase {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) {
        if (target) Bind(target, target);
    }
    Ref(T& target) { Bind(&target, &target); }

    // From a reference to a derived class; a reference to an object also takes one to any of its components.
    template <class U>
        requires(!std::is_same_v<U, T>)
    Ref(const Ref<U>& other) {
        if (U* target = other.Get()) {
            if constexpr (std::is_convertible_v<U*, T*>)
                Bind(target, static_cast<T*>(target));
            else
                *this = Ref(target->Object());
        }
    }
    template <class U>
        requires(std::is_same_v<T, SceneObject> && !std::is_same_v<U, SceneObject> && requires(U& u) { u.Object(); })
    Ref(U* component) {
        if (component) *this = Ref(component->Object());
    }

    // Found by name when the template is loaded; see InScene.
    Ref(const SceneName& name);

    explicit Ref(const RefBase& same) : RefBase(same) {}

    T* Get() const { return life_ && life_->target ? static_cast<T*>(target_) : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!*this) ThrowMissing(__PRETTY_FUNCTION__);
        return *static_cast<T*>(target_);
    }

    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }
};

// Several references, whatever their type.
class RefList {
public:
    std::vector<RefBase> all;
};

// Several references, in order; the index is checked.
template <class T>
class Refs : private RefList {
public:
    Refs() = default;
    Refs(const SceneName& name);

    Ref<T> operator[](size_t index) const {
        if (index >= all.size()) ThrowMissing(__PRETTY_FUNCTION__);
        return Ref<T>(all[index]);
    }
    int Count() const { return static_cast<int>(all.size()); }
    void Add(Ref<T> one) { all.push_back(std::move(one)); }
    void Clear() { all.clear(); }

    class Iterator {
    public:
        explicit Iterator(const RefBase* at) : at_(at) {}
        Ref<T> operator*() const { return Ref<T>(*at_); }
        Iterator& operator++() {
            ++at_;
            return *this;
        }
        bool operator==(const Iterator&) const = default;

    private:
        const RefBase* at_;
    };
    Iterator begin() const { return Iterator(all.data()); }
    Iterator end() const { return Iterator(all.data() + all.size()); }
};

template <class T>
struct std::hash<Ref<T>> {
    size_t operator()(const Ref<T>& ref) const { return std::hash<T*>()(ref.Get()); }
};
