#include "game/foundation/FileHandler.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "engine/data/Fields.h"
#include "engine/data/Files.h"
#include "engine/data/Problem.h"
#include "engine/time/Running.h"
#include "engine/time/Workers.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/EncryptionandDecryption.h"
#include "game/foundation/Extends.h"
#include "game/foundation/FileSystemManager.h"

struct Purse {
    std::string Owner;
    int Coins = 0;
    FIELDS(Owner, Coins)
};

class FileHandlerTest : public testing::Test {
protected:
    std::string folder = std::filesystem::temp_directory_path() / ("files-" + std::to_string(getpid()));

    FileHandlerTest() { Files::SetFolder(folder); }
    ~FileHandlerTest() override { std::filesystem::remove_all(folder); }

    static void Damage(const std::string& path) { std::filesystem::resize_file(path, std::filesystem::file_size(path) / 2); }
    static size_t Failures() { return AnalyticsSDK::Reported("dev_exception_event").size(); }
};

TEST_F(FileHandlerTest, ADocumentIsStoredAsBase64OfItsCipherAndReadBack) {
    EXPECT_FALSE(FileHandler::ReadFromJSON<Purse>("ServerData", "ServerData"));
    FileHandler::SaveToJSON(Purse{"Жанна", 70}, "ServerData", "ServerData");

    EXPECT_EQ(FileHandler::ReadFile("ServerData", "ServerData"), Extends::Encrypt(R"({"Owner":"Жанна","Coins":70})"));
    const Shared<Purse> purse = FileHandler::ReadFromJSON<Purse>("ServerData", "ServerData");
    EXPECT_EQ(purse->Owner, "Жанна");
    EXPECT_EQ(purse->Coins, 70);
}

TEST_F(FileHandlerTest, ASaveThatWasCutShortCostsOnlyItself) {
    Problems::Expect("its last good copy is used");
    const std::string path = FileHandler::GetPath("ServerData", "ServerData");
    FileHandler::SaveToJSON(Purse{"Jo", 1}, "ServerData", "ServerData");
    Files::Flush();
    FileHandler::SaveToJSON(Purse{"Jo", 2}, "ServerData", "ServerData");
    Damage(path);
    EXPECT_EQ(FileHandler::ReadFromJSON<Purse>("ServerData", "ServerData")->Coins, 1);
}

TEST_F(FileHandlerTest, WhatCantBeDecipheredIsReportedWithoutItsContent) {
    Problems::Expect("Exception: Decrypt");
    const std::string secret = Extends::Encrypt("{\"Coins\":5}");
    const std::string cut = secret.substr(0, secret.size() - 8);
    const size_t before = Failures();
    EXPECT_EQ(Extends::Decrypt(cut, "{}"), "{}");
    EXPECT_EQ(Extends::Decrypt("", "none"), "none");
    EXPECT_EQ(Extends::Decrypt("{}", "none"), "none");

    const auto events = AnalyticsSDK::Reported("dev_exception_event");
    ASSERT_EQ(events.size(), before + 3);
    EXPECT_EQ(events[before].Properties.kingdom, "Decrypt");
    for (const auto& event : events) EXPECT_EQ(event.Properties.order, std::nullopt);
}

TEST_F(FileHandlerTest, ASaveThatFailsIsReportedAndLeavesTheFileAlone) {
    Problems::Expect("SaveToJSON");
    std::filesystem::create_directories(folder + "/Taken/ServerData");
    const size_t before = Failures();
    FileHandler::SaveToJSON(Purse{"Jo", 1}, "ServerData", "Taken");
    EXPECT_EQ(Failures(), before + 1);
    EXPECT_TRUE(std::filesystem::is_directory(folder + "/Taken/ServerData"));
}

TEST_F(FileHandlerTest, TimesAmongThePreferencesReadBackEvenWhenNeverEnciphered) {
    using namespace EncryptionandDecryption;
    EXPECT_EQ(getDecryptString(getEncryptString("5249876543210987654")), "5249876543210987654");
    EXPECT_EQ(getDecryptString("5249876543210987654"), "5249876543210987654");
    EXPECT_EQ(getDecryptString(""), "0");
}

TEST_F(FileHandlerTest, DataFilesHoldTheBareCipher) {
    const std::string path = folder + "/ABTestData/lives.dat";
    EXPECT_EQ(FileSystemManager::DecryptFile(path), "");
    for (const std::string& text : {std::string(), std::string(16, 'x'), std::string("žluťoučký")}) {
        FileSystemManager::EncryptStringToFile(path, text);
        EXPECT_EQ(std::filesystem::file_size(path), text.size() / 16 * 16 + 16);
        EXPECT_EQ(FileSystemManager::DecryptFile(path), text);
    }

    for (int coins = 100; coins >= 3; coins--)
        Start(FileSystemManager::WriteObjectsToBinaryFileAsync(path, std::vector<Purse>{{"Jo", coins}}));
    Workers::Finish();
    EXPECT_EQ(FileSystemManager::DecryptFile(path), R"([{"Owner":"Jo","Coins":3}])");
    Damage(path);
    EXPECT_ANY_THROW(FileSystemManager::DecryptFile(path));
}
