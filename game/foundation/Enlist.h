#pragma once

#include <vector>

// How the lower floors learn what only a feature knows, without knowing the feature. They keep a place, and the feature enlists
// there from its own folder, for as long as the program runs:
//   ENLIST(ProcessConfig::BusyReasons, [] { return UndoManager::Instance && UndoManager::Instance->Is_Undo_Task_Running; });
// A static Event is such a place too. Those who enlist at one place must not count on an order among themselves.
#define ENLIST(place, ...) [[maybe_unused]] static const bool ENLISTED_AT(__LINE__) = ((place).Add(__VA_ARGS__), true)
#define ENLISTED_AT(line) ENLISTED_NAME(line)
#define ENLISTED_NAME(line) enlisted##line

// Holds when any of the features says so.
template <class... Values>
class Reasons {
public:
    void Add(bool (*reason)(Values...)) { reasons_.push_back(reason); }
    bool Any(Values... values) const {
        for (const auto reason : reasons_)
            if (reason(values...)) return true;
        return false;
    }

private:
    std::vector<bool (*)(Values...)> reasons_;
};

// One feature knows the answer.
template <class Answer, class... Values>
class Query {
public:
    void Add(Answer (*answer)(Values...)) { answer_ = answer; }
    Answer operator()(Values... values) const { return answer_(values...); }

private:
    Answer (*answer_)(Values...) = nullptr;
};
