#include "game/localization/LocalizationData.h"

#include <gtest/gtest.h>

using LocalizationData::GetLocalizedString;

TEST(LocalizationDataTest, TextsAreFoundByName) {
    EXPECT_EQ(GetLocalizedString(Localize::TRY_AGAIN_BTN), "Try Again");
    EXPECT_EQ(GetLocalizedString(Localize::PLAY_BTN), "Play");
    EXPECT_EQ(GetLocalizedString(Localize::LANGUAGE_BTN), "Language");
    EXPECT_EQ(GetLocalizedString(Localize::LOADING), "Loading...");
    EXPECT_EQ(GetLocalizedString(Localize::LOCK_EVENT_TOAST), "Keep playing levels, the event unlocks at level {0}");
    EXPECT_EQ(GetLocalizedString(Localize::COIN_HARVEST_HUNGRY_NOTIFICATION_TITLE), "Solitaire Dozarodev");

    // All but the castle's areas and tasks, which have tables of their own.
    int without = 0;
    for (Localize text : ValuesOf<Localize>()) without += GetLocalizedString(text) == NameOf(text);
    EXPECT_EQ(without, 167);
}
