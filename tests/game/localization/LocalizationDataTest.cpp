#include "game/localization/LocalizationData.h"

#include <gtest/gtest.h>

#include "engine/content/Strings.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/Rewards.h"
#include "game/localization/AreaTexts.h"
#include "game/localization/LocalizationManager.h"
#include "game/rewards/RewardHelper.h"
#include "game/store/NoAdsToggle.h"
#include "tests/Game.h"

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

TEST(LocalizationDataTest, SoDoTheUnitsOfTime) {
    Strings::SetLanguage("ja");
    EXPECT_EQ(RewardHelper::GetDisplayCount(Constants::Rewards::INFINITE_LIFE, 7200), "120分");
    EXPECT_EQ(NoAdsBenefitService::FormatDuration(TimeSpan::FromHours(26)), "1日 2時間");
}

TEST(LocalizationDataTest, SoDoesThePercentSign) {
    Game game("Startup/Persistent");
    EXPECT_EQ(Extensions::InPercent("12.50"), "12.50%");
    for (const auto [language, text] : {std::pair{"de", "12,50\u202F%"}, {"tr", "%12,50"}, {"ko", "12.50%"}}) {
        LocalizationManager::Instance->currentLanguageCode = language;
        Strings::SetLanguage(language);
        EXPECT_EQ(Extensions::InPercent("12.50"), text);
    }
}

// Otherwise the first table would answer in place of the right one.
TEST(LocalizationDataTest, AKeyStandsInOneTableOnly) {
    EXPECT_EQ(LocalizationData::GetIndex(Localize::ACCEPT_BTN), "btn_accept");
    EXPECT_EQ(LocalizationData::GetIndex(Localize::BTN_USE), "BTN_USE");
    std::multiset<std::string> keys;
    for (const auto& [path, text] : Strings::TableOf("en")) keys.insert(path.substr(path.find('/') + 1));
    for (const Localize text : ValuesOf<Localize>()) EXPECT_LE(keys.count(LocalizationData::GetIndex(text)), 1u) << NameOf(text);
}

TEST(LocalizationDataTest, EveryAreaTaskAndTutorialHasItsEnglish) {
    Strings::SetLanguage("ru");
    for (auto [area, name] : {std::pair{5, "Garden"}, {77, "Solitaire Garden"}, {35, "King's Chamber"}, {0, ""}})
        EXPECT_EQ(LocalizationData::GetEnglishFallback(area), name);
    for (auto [area, task] : UpgradeTaskMapping::GetAllUpgradeTasks())
        EXPECT_FALSE(LocalizationData::GetUpgradeTaskEnglishFallback(area, task).starts_with("Task ")) << area << " " << task;
    EXPECT_EQ(LocalizationData::GetUpgradeTaskEnglishFallback(1, 1), "Build Castle");
    EXPECT_EQ(LocalizationData::GetUpgradeTaskDescription(82, 14), "Show the crown");

    EXPECT_GE(FTUEMapping::GetAllFTUENames().size(), 26u);
    for (const FTUENames tutorial : FTUEMapping::GetAllFTUENames())
        EXPECT_NE(LocalizationData::GetFTUEEnglishFallback(tutorial), LocalizationData::GetFTUEText(tutorial));
    EXPECT_EQ(LocalizationData::GetFTUEText(FTUENames::DRAW_CARD), "");
}
