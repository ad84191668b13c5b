#include "game/localization/LocalizationData.h"

#include <gtest/gtest.h>

#include "engine/content/Strings.h"

using LocalizationData::GetLocalizedString;

TEST(LocalizationDataTest, TextsComeFromTheTables) {
    EXPECT_EQ(GetLocalizedString(Localize::LOADING), "Loading...");
    EXPECT_EQ(GetLocalizedString(Localize::ACCEPT_BTN), Strings::Find("btn/btn_accept"));
    EXPECT_EQ(GetLocalizedString(Localize::BOOSTER_TIP_H), Strings::Find("text/booster_tip_superhard"));
    EXPECT_EQ(GetLocalizedString(Localize::AREA_CASTLE_TASK_01), "AREA_CASTLE_TASK_01");

    int found = 0;
    for (const Localize text : ValuesOf<Localize>()) found += GetLocalizedString(text) != NameOf(text);
    EXPECT_EQ(found, 448);  // the others are asked for by their area or task
}

TEST(LocalizationDataTest, TheyFollowTheLanguage) {
    EXPECT_EQ(GetLocalizedString(Localize::TIME_DAYS), "days");
    Strings::SetLanguage("de");
    EXPECT_EQ(GetLocalizedString(Localize::TIME_DAYS), "Tage");
}
