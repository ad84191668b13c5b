#pragma once

#include <functional>
#include <vector>

#include "engine/scene/Ref.h"

// Something that others listen to. Listeners hear of it in the order in which they joined; those that belong to an object
// leave with it.
template <class... Values>
class Event {
public:
    using Listener = std::function<void(Values...)>;

    // The answer is for Remove.
    int Add(Listener listener) { return Join({}, false, std::move(listener)); }
    template <class Owner>
    int Add(Owner* owner, Listener listener) {
        RefBase reference;
        reference.Bind(owner, owner);
        return Join(std::move(reference), true, std::move(listener));
    }
    template <class Owner, class Class>
    int Add(Owner* owner, void (Class::*listener)(Values...)) {
        return Add(owner, [owner, listener](Values... values) { (owner->*listener)(values...); });
    }
    void Remove(int id) {
        for (Entry& entry : entries_)
            if (entry.id == id) entry.listener = nullptr;
    }
    void RemoveOf(const Referable* owner) {
        for (Entry& entry : entries_)
            if (entry.owned && entry.owner.Target() == owner) entry.listener = nullptr;
    }
    void Clear() {
        for (Entry& entry : entries_) entry.listener = nullptr;
    }
    bool IsEmpty() const {
        for (const Entry& entry : entries_)
            if (entry.IsThere()) return false;
        return true;
    }

    void operator()(Values... values) {
        // Who joins meanwhile hears of the next time.
        ++rounds_;
        struct Round {
            Event& event;
            ~Round() {
                if (--event.rounds_ == 0) event.ForgetGone();
            }
        } round{*this};
        for (size_t i = 0, count = entries_.size(); i < count; ++i)
            if (entries_[i].IsThere()) {
                Listener listener = entries_[i].listener;
                listener(values...);
            }
    }

private:
    struct Entry {
        int id;
        RefBase owner;
        bool owned;
        Listener listener;
        bool IsThere() const { return listener && (!owned || owner); }
    };
    void ForgetGone() {
        std::erase_if(entries_, [](const Entry& entry) { return !entry.IsThere(); });
    }
    int Join(RefBase owner, bool owned, Listener listener) {
        // Some events are hardly ever raised, but joined by each new screen.
        if (rounds_ == 0 && entries_.size() == entries_.capacity()) {
            ForgetGone();
            entries_.reserve(entries_.size() * 2 + 1);
        }
        entries_.push_back({++lastId_, std::move(owner), owned, std::move(listener)});
        return lastId_;
    }

    std::vector<Entry> entries_;
    int lastId_ = 0;
    int rounds_ = 0;
};
