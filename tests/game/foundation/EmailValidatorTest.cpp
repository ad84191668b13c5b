/*
 * Checks accepted and refused addresses; spaces around one are allowed, and letters such as ü only
 * after the @.
 */
#include "game/foundation/EmailValidator.h"

#include <gtest/gtest.h>

TEST(EmailValidatorTest, TakesWhatCanBeAnAddress) {
    // 64 characters are the most that may stand before the @; one more is refused at the end.
    const std::string longest(64, 'a');
    for (const std::string good :
         {"a@b.de", " jo.do+cards@mail.example.com ", "o'neil@x-y.org", "jo@münchen.de", "jo@ab--cd.com", "A1@1a.Com"})
        EXPECT_TRUE(EmailValidator::IsValid(good)) << good;
    EXPECT_TRUE(EmailValidator::IsValid(longest + "@b.de"));
    for (const std::string bad :
         {"", "  ", "jo", "@b.de", "jo@", ".jo@b.de", "jo.@b.de", "j..o@b.de", "jo@b", "jo@b.c", "jo@b.c0m", "jo@b_c.de",
          "jo@-b.de", "jo@b-.de", "jo@b..de", "jo@b.de.", "a@b@c.de", "j o@b.de", "jö@b.de"})
        EXPECT_FALSE(EmailValidator::IsValid(bad)) << bad;
    EXPECT_FALSE(EmailValidator::IsValid(longest + "a@b.de"));
}
