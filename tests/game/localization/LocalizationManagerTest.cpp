#include "game/localization/LocalizationManager.h"

#include <gtest/gtest.h>

#include <sstream>

#include "engine/content/Content.h"
#include "engine/content/Strings.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/outside/Attribution.h"
#include "engine/outside/LocalNotifications.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/AppsFlyerManager.h"
#include "game/device/NotificationManager.h"
#include "game/events/monthlypass/MonthlyPassThemeManager.h"
#include "game/events/monthlypass/MonthlyPassThemeSO.h"
#include "game/foundation/Settings.h"
#include "game/foundation/StaticData.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserProfile.h"
#include "game/screens/ProcessConfig.h"
#include "tests/game/dashboard/AtHome.h"

namespace {

using Manager = LocalizationManager;

auto& Profile() { return *ServerDataConfig::Data()->UserProfileData; }
int SavedId() { return Preferences::GetInt(StaticData::Localization, -1); }

void DeviceSpeaks(const char* language) {
    DeviceFacts facts = Device::Facts();
    facts.Language = language;
    Device::Change(facts);
}

std::multiset<std::string> TextsOn(const Game& game) {
    std::multiset<std::string> texts;
    std::istringstream seen(game.Seen());
    for (std::string line; std::getline(seen, line);) {
        std::erase_if(line, [](char letter) { return letter >= '0' && letter <= '9'; });  // countdowns go on
        if (line.find('"') != line.npos) texts.insert(line);
    }
    return texts;
}

}

TEST(LocalizationManager, KnowsTheTwelveByIdCodeAndName) {
    EXPECT_EQ(Manager::GetLanguageCode(4), "ja");
    EXPECT_EQ(Manager::GetLanguageCode(12), "en");
    EXPECT_EQ(Manager::GetLanguageName(12), "Language not found");
    EXPECT_EQ(Manager::GetLanguageIdFromDeviceCode("Ko"), 11);
    EXPECT_EQ(Manager::GetLanguageNameFromDeviceCode("NL"), "Dutch");
    EXPECT_EQ(Manager::GetLanguageNameFromDeviceCode("zh"), "Unknown");
    for (auto [name, code] : {std::pair{"German", "de"}, {"Chinese", "ch"}, {"X", "en"}})
        EXPECT_EQ(Manager::MapSystemLanguageToCode(name), code);
}

TEST(LocalizationManager, ADeviceOfAnotherLanguageIsReportedAndGetsEnglish) {
    AtHome home(12);
    const size_t before = AnalyticsSDK::Reported("dev_event").size();
    for (auto [tag, code] : {std::pair{"EN", "en"}, {"", "en"}, {"zh-Hans-CN", "en"}, {"pt-BR", "pt"}}) {
        DeviceSpeaks(tag);
        EXPECT_EQ(Manager::GetDeviceLanguageCode(), code);
    }
    const auto events = AnalyticsSDK::Reported("dev_event");
    ASSERT_EQ(events.size(), before + 1);
    EXPECT_EQ(events.back().Properties.phylum, "zh-Hans-CN");
    EXPECT_EQ(events.back().Properties.analyticsClass, "zh");

    AppsFlyerManager::SetDeviceLanguage();
    EXPECT_EQ(Attribution::TheDevice().DeviceLanguage, "Portuguese");
    EXPECT_EQ(AnalyticsSDK::Reported("appsflyer_device_language_set").back().Properties.kingdom, "Portuguese");
}

TEST(LocalizationManager, TheCodeChangesAtOnceAndTheTablesAndTheChoiceFollow) {
    AtHome home(12);
    Manager& manager = *Manager::Instance;
    int completed = 0;
    manager.ChangeLanguage("DE", false, [&] { ++completed; });
    EXPECT_EQ(std::tuple(manager.currentLanguageCode, Strings::Language(), SavedId(), completed), std::tuple("DE", "en", -1, 0));
    home.game.Pass(0.05);
    EXPECT_EQ(std::tuple(manager.currentLanguageCode, Strings::Language(), SavedId(), completed), std::tuple("de", "de", 3, 1));
    EXPECT_EQ(MonthlyPassThemeManager::GetDefaultTheme()->HeaderTitle.GetLocalizedString(),
              Strings::Find("monthly_pass/GrandBall"));

    manager.ChangeLanguage("xx", true, nullptr);
    EXPECT_EQ(SavedId(), 0);
    EXPECT_EQ(Profile().Language, "en");
    home.game.Pass(0.05);
    EXPECT_EQ(Strings::Language(), "en");
}

TEST(LocalizationManager, ALanguageWithoutTablesBecomesEnglishAndTheChangeCompletes) {
    AtHome home(12);
    const std::filesystem::path broken = Files::FullPath("broken");
    std::filesystem::create_directories(broken);
    std::filesystem::copy("content/strings", broken / "strings");
    std::filesystem::remove(broken / "strings/pl.json");
    Content::RemoveRoot("content");
    Content::AddRoot(broken);
    bool isComplete = false;
    Manager::Instance->ChangeLanguage("pl", true, [&] { isComplete = true; });
    home.game.Pass(0.02);
    Content::AddRoot("content");
    EXPECT_TRUE(isComplete);
    EXPECT_EQ(std::tuple(Manager::Instance->currentLanguageCode, Profile().Language, SavedId()), std::tuple("en", "en", 0));
}

TEST(LocalizationManager, TheFirstStartTakesTheDevicesLanguageAndKeepsIt) {
    for (const char* device : {"ru-RU", "de-DE"}) {
        DeviceSpeaks(device);
        Game::Live([](Game& game) {
            ASSERT_TRUE(game.Until(ProcessConfig::IsGameSceneActive, 30));
            EXPECT_EQ(Strings::Language(), "ru");
            EXPECT_EQ(Profile().Language, "ru");
            const auto& reminders = LocalNotifications::Scheduled();
            EXPECT_EQ(std::ranges::count(reminders, Strings::TableOf("ru").at("notifications/d13_slot_0_title"),
                                         &LocalNotifications::Notification::Title),
                      1);
        });
    }
}

TEST(LocalizationManager, RemindersThatArePlannedAfterAChangeAreInTheNewLanguage) {
    Game game;
    ASSERT_TRUE(game.Until(ProcessConfig::IsGameSceneActive, 30));
    Manager::Instance->ChangeLanguage("ja", true, [] {
        NotificationManager::ScheduleLocalNotifications();
        NotificationManager::ScheduleFirstOpenNotif();
    });
    game.Pass(0.1);
    for (const char* key : {"first_launch_1_title", "first_launch_2_title", "d13_slot_0_title"})
        EXPECT_EQ(
            std::ranges::count(LocalNotifications::Scheduled(), Strings::TableOf("ja").at(std::string("notifications/") + key),
                               &LocalNotifications::Notification::Title),
            1)
            << key;
}

TEST(LocalizationManager, TheDevelopersPanelSwitchesToTheLanguageThatItShows) {
    Settings::Set("internal_build", "yes");
    AtHome home(12);
    for (const char* name : {"NextLanguageBtn", "NextLanguageBtn", "ApplyLanguageBtn"}) {
        home.game.Tap(name);
        home.game.Pass(0.5);
    }
    EXPECT_EQ(std::tuple(Strings::Language(), Profile().Language, SavedId()), std::tuple("pt", "pt", 2));
    EXPECT_NE(home.game.Seen().find("Nível 12"), std::string::npos);
}

TEST(LocalizationManager, TheSettingsSwitchLeavesNoEnglishAtHome) {
    for (const int level : {12, 60})
        Game::Live(
            [level](Game& game) {
                AtHome home(game, level, [] { Profile().DeviceLanguage = "ru"; }, AtHome::WithPopups);
                Manager::Instance->SetLanguage(0, nullptr);  // whatever the last life chose
                FirebaseConfig::Instance->IsGameActivated = true;
                home.Rest();
                const auto english = TextsOn(game);
                for (const char* name : {"SettingsBtn", "LanguageToggleButton", "CloseBtn"}) {
                    game.Tap(name);
                    game.Pass(1);
                }
                home.Rest();
                const auto switched = TextsOn(game);
                home.Arrive();
                home.Rest();
                EXPECT_EQ(switched, TextsOn(game));
                EXPECT_NE(switched, english);
            },
            AtHome::Persistent);
}
