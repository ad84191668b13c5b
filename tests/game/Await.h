/*
 * Bridges coroutines and plain test code: the task runs inside a wrapper that stores its value or
 * its exception in locals of Await, while the game is stepped until the wrapper ends.
 */
#pragma once

#include <gtest/gtest.h>

#include <optional>

#include "engine/time/Wait.h"
#include "tests/Game.h"

// Lets the game run until the task is over, and gives its result or throws what it threw.
template <class T>
T Await(Game& game, Task<T> task, double seconds = 120) {
    std::optional<std::conditional_t<std::is_void_v<T>, bool, T>> result;
    std::exception_ptr error;
    const auto keep = [](Task<T> inner, decltype(result)* into, std::exception_ptr* thrown) -> Task<> {
        try {
            if constexpr (std::is_void_v<T>)
                co_await std::move(inner), *into = true;
            else
                into->emplace(co_await std::move(inner));
        } catch (...) {
            *thrown = std::current_exception();
        }
    };
    Running running = Start(keep(std::move(task), &result, &error));
    EXPECT_TRUE(game.Until([&] { return !running; }, seconds)) << "the task doesn't end";
    // After a timeout the wrapper still points at the locals above, so it is stopped before they
    // go. With no value stored, value() then throws.
    running.Stop();
    if (error) std::rethrow_exception(error);
    if constexpr (!std::is_void_v<T>) return std::move(result.value());
}
