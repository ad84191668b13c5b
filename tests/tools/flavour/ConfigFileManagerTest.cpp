#include "tools/flavour/ConfigFileManager.h"

#include <gtest/gtest.h>

#include <fstream>
#include <sstream>

#include "game/foundation/constants/AdNetworks.h"
#include "game/foundation/constants/Server.h"

namespace fs = std::filesystem;

class ConfigFileManagerTest : public testing::Test {
protected:
    fs::path project = fs::temp_directory_path() / ("android-project-" + std::to_string(::getpid()));
    fs::path assets = project / "Assets";
    fs::path ads = assets / "Plugins/Android/GoogleMobileAdsPlugin.androidlib/AndroidManifest.xml";
    fs::path app = assets / "Plugins/Android/AndroidManifest.xml";

    ~ConfigFileManagerTest() override { fs::remove_all(project); }

    static void Write(const fs::path& file, const std::string& text) {
        fs::create_directories(file.parent_path());
        std::ofstream(file) << text;
    }
    static std::string Read(const fs::path& file) {
        std::ostringstream text;
        text << std::ifstream(file).rdbuf();
        return text.str();
    }
    static std::string Ads(const std::string& first) {
        const auto entry = [](const std::string& value) {
            return R"(<meta-data android:name="com.google.android.gms.ads.APPLICATION_ID" android:value=")" + value + "\" />";
        };
        return "<?xml version=\"1.0\"?>\n<manifest>\n    <!-- ads -->\n    " + entry(first) + "\n    " + entry("second") +
               "\n</manifest>\n";
    }
    static std::string App(const std::string& package, const std::string& login) {
        return "<manifest package=\"" + package +
               "\">\n    <meta-data android:name=\"com.facebook.sdk.ApplicationId\" android:value=\"" + login +
               "\" />\n</manifest>\n";
    }
};

TEST_F(ConfigFileManagerTest, AFlavourChangesItsValuesAndNothingElse) {
    Write(ads, Ads("old"));
    Write(app, App("old", "old"));
    const fs::path json = assets / "google-services.json";
    const fs::path xml = assets / "Plugins/Android/FirebaseApp.androidlib/res/values/google-services.xml";
    Write(json, "old and longer");
    Write(xml, "old");
    Write(assets / "google-services-staging.json", "staging json");
    Write(assets / "Scripts/Configuration/Resources/Firebase/google-services-staging.xml", "staging xml");

    EXPECT_TRUE(ConfigFileManager(project).ReplaceFileContents(BuildType::Staging));

    EXPECT_EQ(Read(ads), Ads(Constants::AD_UNIT::ANDROID_IDENTIFIER::PROD()));
    EXPECT_EQ(Read(app), App("com.hollowmint.apps.staging.dozarodev", "fb" + Constants::Login::Facebook::DEV()));
    EXPECT_EQ(Read(json), "staging json");
    EXPECT_EQ(Read(xml), "staging xml");
}

TEST_F(ConfigFileManagerTest, WhatIsMissingIsReportedAndTheRestStillDone) {
    Write(app, App("old", "old"));
    Write(assets / "google-services-production.json", "production");

    EXPECT_FALSE(ConfigFileManager(project).ReplaceFileContents(BuildType::Prod));

    EXPECT_EQ(Read(app), App("com.hollowmint.apps.dozarodev", "fb" + Constants::Login::Facebook::PROD()));
    EXPECT_FALSE(fs::exists(assets / "google-services.json"));
}
