#include "engine/sound/Recording.h"

#include <gtest/gtest.h>

#include <thread>

static constexpr auto Note = "content/sounds/CardMatch_Clip5.ogg";

TEST(Recording, HasItsLengthAtOnceAndItsSamplesSoonAfter) {
    const auto silent = Recording::Open(Note, false), note = Recording::Open(Note, true);
    EXPECT_FALSE(silent->samples);
    EXPECT_EQ(silent->frames, note->frames);
    while (note->decoded < note->frames) std::this_thread::yield();

    const auto strengthAt = [&](double hertz) {
        double sine = 0, cosine = 0;
        for (size_t frame = 0; frame < note->frames / 4; ++frame) {
            const double angle = 2 * M_PI * hertz * double(frame) / note->rate;
            sine += note->At(frame, 1) * std::sin(angle);
            cosine += note->At(frame, 1) * std::cos(angle);
        }
        return std::hypot(sine, cosine);
    };
    EXPECT_GT(strengthAt(880), 10 * strengthAt(784));  // it is an A, and no G
}

TEST(Recording, RefusesWhatIsNoSound) { EXPECT_THROW(Recording::Open("README.md", true), std::runtime_error); }
