#pragma once

#include <algorithm>
#include <cstddef>
#include <type_traits>
#include <vector>

#include "engine/data/MissingReference.h"

[[noreturn]] void ThrowMissingEntry(std::ptrdiff_t index, std::size_t count);

// A std::vector whose entries are checked: asking for one that isn't there throws MissingReference.
template <class T>
class List : public std::vector<T> {
    using Base = std::vector<T>;
    // Entries that can be empty themselves (Shared, Ref, optional, pointers) are found as a copy, others as a pointer into the
    // list.
    static constexpr bool CanBeEmpty = std::is_pointer_v<T> || requires(const T& entry) { entry.operator->(); };

public:
    using Base::Base;
    List() = default;
    List(Base entries) : Base(std::move(entries)) {}

    typename Base::reference operator[](std::ptrdiff_t index) { return Base::operator[](Checked(index)); }
    typename Base::const_reference operator[](std::ptrdiff_t index) const { return Base::operator[](Checked(index)); }
    typename Base::reference front() { return (*this)[0]; }
    typename Base::const_reference front() const { return (*this)[0]; }
    typename Base::reference back() { return (*this)[Count() - 1]; }
    typename Base::const_reference back() const { return (*this)[Count() - 1]; }

    // The size as the game counts: `i < list.Count()` and `list.Count() - 1` hold for whole numbers with a sign.
    int Count() const { return static_cast<int>(this->size()); }
    bool Has(std::ptrdiff_t index) const { return index >= 0 && static_cast<std::size_t>(index) < this->size(); }

    void Add(T entry) { this->push_back(std::move(entry)); }
    template <class Entries>
    void AddAll(const Entries& entries) {
        const std::vector<T> copy(entries.begin(), entries.end());  // it may be this very list
        this->insert(this->end(), copy.begin(), copy.end());
    }
    void Insert(std::ptrdiff_t index, T entry) {
        if (index != Count()) Checked(index);
        this->insert(this->begin() + index, std::move(entry));
    }

    bool Contains(const T& entry) const { return IndexOf(entry) >= 0; }
    // -1 when it isn't there.
    int IndexOf(const T& entry) const {
        auto found = std::find(this->begin(), this->end(), entry);
        return found == this->end() ? -1 : static_cast<int>(found - this->begin());
    }
    template <class Test>
    int IndexWhere(Test test) const {
        auto found = std::find_if(this->begin(), this->end(), test);
        return found == this->end() ? -1 : static_cast<int>(found - this->begin());
    }
    // The first entry that passes the test, or an empty one.
    template <class Test>
    auto Find(Test test) const {
        int index = IndexWhere(test);
        if constexpr (CanBeEmpty) {
            return index < 0 ? T() : (*this)[index];
        } else {
            return index < 0 ? nullptr : &(*this)[index];
        }
    }
    template <class Test>
    auto Find(Test test) {
        int index = IndexWhere(test);
        if constexpr (CanBeEmpty) {
            return index < 0 ? T() : (*this)[index];
        } else {
            return index < 0 ? nullptr : &(*this)[index];
        }
    }

    // Removes the first that equals `entry`; tells whether there was one.
    bool Remove(const T& entry) {
        int index = IndexOf(entry);
        if (index >= 0) this->erase(this->begin() + index);
        return index >= 0;
    }
    void RemoveAt(std::ptrdiff_t index) { this->erase(this->begin() + Checked(index)); }
    // Removes all that pass the test and tells how many.
    template <class Test>
    int RemoveWhere(Test test) {
        return static_cast<int>(std::erase_if(static_cast<Base&>(*this), test));
    }

private:
    std::size_t Checked(std::ptrdiff_t index) const {
        if (!Has(index)) ThrowMissingEntry(index, this->size());
        return static_cast<std::size_t>(index);
    }
};
