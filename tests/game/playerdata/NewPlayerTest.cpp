#include "engine/data/Preferences.h"
#include "game/playerdata/GamePlayerPrefs.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/PowersData.h"
#include "tests/game/playerdata/PlayerDataTest.h"

using FirebaseData::SpecialPowers;
using ServerDataConfig::LoginType;

class NewPlayerTest : public PlayerDataTest {
protected:
    NewPlayerTest() {
        FirebaseData::BundleDetails& first = FirebaseConfig::Instance->AssetBundleData->Areas.emplace_back().BundleData;
        first.BundleIndex = 1;
        first.AreaId = 17;
    }
};

TEST_F(NewPlayerTest, ANewPlayerStartsWithWhatTheConfigGives) {
    Config().ConstantData->InitialCoins = 3000;
    Config().ConstantData->WildCardCounts = 2;
    ServerConfig::Instance->AddDefault(false);
    EXPECT_EQ(ServerDataConfig::TotalCoins(), 3000);
    EXPECT_EQ(ServerDataConfig::CurrentLevelIndex(), 1);
    EXPECT_EQ(ServerDataConfig::CurrentAreaUnlockedIndex(), 1);
    EXPECT_EQ(Record().Area->AreaId, 17);
    EXPECT_EQ(ServerDataConfig::Boosters().Count(), 17);
    EXPECT_EQ(ServerDataConfig::WildCardData()->Counts, 2);
    EXPECT_EQ(ServerDataConfig::SelectBoosters(SpecialPowers::x2)->Counts, 0);
    DateTime stamped = ServerDataConfig::ReadTimestamp(ServerDataConfig::DiceData()->LostTimes, {});
    EXPECT_LT((GameClock::Now() - stamped).TotalSeconds(), 60);
}

TEST_F(NewPlayerTest, AGuestIsKnownByTheDevice) {
    ServerConfig::Instance->OnDownloadAvailable();
    EXPECT_EQ(ServerDataConfig::GetUserLoginID(), ServerConfig::Instance->DeviceID);
    ServerConfig::Instance->SignIn(LoginType::Facebook, "Jo", "https://pictures/jo", "77");

    ServerConfig::Instance->LoginData = {};
    ServerConfig::Instance->OnDownloadAvailable();
    EXPECT_EQ(ServerDataConfig::GetLoginMode(), LoginType::Facebook);
    EXPECT_EQ(ServerConfig::Instance->LoginData.LastLogoutMedium, LoginType::Guest);
    EXPECT_EQ(ServerConfig::Instance->LoginData.Name, "Jo");
}

TEST_F(NewPlayerTest, AResetCarriesOverWhatBelongsToTheInstall) {
    Preferences::SetText("LastSessionDate", "2026-03-09");
    Preferences::SetInt("lastKnownBootCount", 7);
    GamePlayerPrefs kept = GamePlayerPrefs::Read();
    Preferences::DeleteAll();
    kept.Write();
    EXPECT_EQ(Preferences::GetText("LastSessionDate"), "2026-03-09");
    EXPECT_EQ(Preferences::GetInt("lastKnownBootCount"), 7);
}
