#include "game/playerdata/sync/SyncSnapshotStore.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

using namespace Dozarodev::Sync;

class SyncSnapshotStoreTest : public testing::Test {
protected:
    void SetUp() override {
        folder = std::filesystem::temp_directory_path() / ("snapshot-test-" + std::to_string(getpid()));
        std::filesystem::remove_all(folder);
        SyncSnapshotStore::OverrideRootPath = folder;
        SyncSnapshotStore::KEY = std::string(32, 'k');
        SyncSnapshotStore::IV = std::string(16, 'i');
    }
    void TearDown() override { std::filesystem::remove_all(folder); }
    void WriteFile(const std::string& text) {
        std::filesystem::create_directories(folder / "ServerData");
        std::ofstream(folder / "ServerData/ServerData_Snapshot") << text;
    }
    std::filesystem::path folder;
};

TEST_F(SyncSnapshotStoreTest, GivesBackWhatWasSaved) {
    Json record = Json::Parse(R"({"Name":"Zoë \"Z\"","Coins":5})");
    int version = 7;
    EXPECT_TRUE(SyncSnapshotStore::LoadSnapshotJObject(version).IsNull());
    EXPECT_EQ(version, 0);

    SyncSnapshotStore::Save(record, 12);
    SyncSnapshotStore::Save(Json(), 13);
    SyncSnapshotStore::Save(std::string(), 14);
    EXPECT_EQ(SyncSnapshotStore::LoadSnapshotJObject(version), record);
    EXPECT_EQ(version, 12);
    EXPECT_EQ(SyncSnapshotStore::Load()->SnapshotJson, record.Text());

    std::ifstream file(SyncSnapshotStore::GetFullPath());
    std::string text(std::istreambuf_iterator<char>(file), {});
    EXPECT_EQ(text.find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/="), text.npos) << text;

    SyncSnapshotStore::Delete();
    SyncSnapshotStore::Delete();
    EXPECT_FALSE(SyncSnapshotStore::Load());
}

TEST_F(SyncSnapshotStoreTest, ReadsPlainTextAndTakesNonsenseForNothing) {
    int version = 0;
    WriteFile(R"({"SnapshotJson":"{\"a\":1}","Version":3})");
    EXPECT_EQ(SyncSnapshotStore::LoadSnapshotJObject(version), Json::Parse(R"({"a":1})"));
    EXPECT_EQ(version, 3);
    for (const char* text :
         {"", "nonsense", "AAAA", R"({"SnapshotJson":"","Version":3})", R"({"SnapshotJson":"[1]","Version":3})", "[]"}) {
        WriteFile(text);
        EXPECT_TRUE(SyncSnapshotStore::LoadSnapshotJObject(version).IsNull()) << text;
        EXPECT_EQ(version, 0) << text;
    }
}
