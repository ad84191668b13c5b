/*
 * Checks how objects, lists, pictures and preference texts travel to disk and back. An object
 * becomes JSON, is enciphered and then stored through Files; reading goes the other way, and the
 * tests compare both the stored form and the object that returns. Each test works in a temporary
 * folder that the fixture sets up and removes. Damaged, missing or unwritable files must end in an
 * older copy, a default value or a reported event, depending on the reader used.
 */
#include "game/foundation/FileHandler.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "engine/data/Fields.h"
#include "engine/data/Files.h"
#include "engine/data/Problem.h"
#include "engine/draw/Bitmap.h"
#include "engine/time/Running.h"
#include "engine/time/Workers.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/EncryptionandDecryption.h"
#include "game/foundation/Extends.h"
#include "game/foundation/FileSystemManager.h"
#include "game/foundation/SealedDocuments.h"
#include "game/foundation/utils/FileHandler.h"

// FIELDS names the members that go into the JSON, in that order, which the literal texts below
// rely on.
struct Purse {
    std::string Owner;
    int Coins = 0;
    FIELDS(Owner, Coins)
};

class FileHandlerTest : public testing::Test {
protected:
    // The process id keeps test processes that run side by side out of each other's files.
    std::string folder = std::filesystem::temp_directory_path() / ("files-" + std::to_string(getpid()));

    FileHandlerTest() { Files::SetFolder(folder); }
    ~FileHandlerTest() override { std::filesystem::remove_all(folder); }

    // Cuts the file to half its size, as a write that stopped midway would leave it.
    static void Damage(const std::string& path) { std::filesystem::resize_file(path, std::filesystem::file_size(path) / 2); }
    // Events may already be there from earlier tests in the process, so callers compare with a
    // count taken before their own step.
    static size_t Failures() { return AnalyticsSDK::Reported("dev_exception_event").size(); }
};

TEST_F(FileHandlerTest, ADocumentIsStoredAsBase64OfItsCipherAndReadBack) {
    // A document that was never saved gives an empty pointer, not a default Purse.
    EXPECT_FALSE(FileHandler::ReadFromJSON<Purse>("ServerData", "ServerData"));
    FileHandler::SaveToJSON(Purse{"Жанна", 70}, "ServerData", "ServerData");

    // Comparing with a second encryption works because the same text gives the same cipher each
    // time.
    EXPECT_EQ(FileHandler::ReadFile("ServerData", "ServerData"), Extends::Encrypt(R"({"Owner":"Жанна","Coins":70})"));
    const Shared<Purse> purse = FileHandler::ReadFromJSON<Purse>("ServerData", "ServerData");
    EXPECT_EQ(purse->Owner, "Жанна");
    EXPECT_EQ(purse->Coins, 70);
}

TEST_F(FileHandlerTest, ASaveThatWasCutShortCostsOnlyItself) {
    Problems::Expect("its last good copy is used");
    const std::string path = FileHandler::GetPath("ServerData", "ServerData");
    FileHandler::SaveToJSON(Purse{"Jo", 1}, "ServerData", "ServerData");
    // The first save is flushed before the second begins, so once the second is damaged there is a
    // complete copy with 1 coin to fall back on.
    Files::Flush();
    FileHandler::SaveToJSON(Purse{"Jo", 2}, "ServerData", "ServerData");
    Damage(path);
    EXPECT_EQ(FileHandler::ReadFromJSON<Purse>("ServerData", "ServerData")->Coins, 1);
}

TEST_F(FileHandlerTest, WhatCantBeDecipheredIsReportedWithoutItsContent) {
    Problems::Expect("Exception: Decrypt");
    const std::string secret = Extends::Encrypt("{\"Coins\":5}");
    // Eight characters are two whole groups of base64, so what is left still has the form of
    // base64 while the cipher in it is too short.
    const std::string cut = secret.substr(0, secret.size() - 8);
    const size_t before = Failures();
    EXPECT_EQ(Extends::Decrypt(cut, "{}"), "{}");
    EXPECT_EQ(Extends::Decrypt("", "none"), "none");
    EXPECT_EQ(Extends::Decrypt("{}", "none"), "none");

    const auto events = AnalyticsSDK::Reported("dev_exception_event");
    // Each of the three calls returns its fallback and reports once: the shortened cipher, the
    // empty text and the plain "{}".
    ASSERT_EQ(events.size(), before + 3);
    EXPECT_EQ(events[before].Properties.kingdom, "Decrypt");
    // The event must not carry the text that could not be read, as that may be a player's data.
    for (const auto& event : events) EXPECT_EQ(event.Properties.order, std::nullopt);
}

TEST_F(FileHandlerTest, ASaveThatFailsIsReportedAndLeavesTheFileAlone) {
    Problems::Expect("SaveToJSON");
    // A directory standing where the file should go makes the write fail.
    std::filesystem::create_directories(folder + "/Taken/ServerData");
    const size_t before = Failures();
    FileHandler::SaveToJSON(Purse{"Jo", 1}, "ServerData", "Taken");
    EXPECT_EQ(Failures(), before + 1);
    EXPECT_TRUE(std::filesystem::is_directory(folder + "/Taken/ServerData"));
}

TEST_F(FileHandlerTest, TimesAmongThePreferencesReadBackEvenWhenNeverEnciphered) {
    using namespace EncryptionandDecryption;
    EXPECT_EQ(getDecryptString(getEncryptString("5249876543210987654")), "5249876543210987654");
    // A value stored as plain digits comes back as it is, and an empty one reads as "0", so
    // callers can turn the result into a number.
    EXPECT_EQ(getDecryptString("5249876543210987654"), "5249876543210987654");
    EXPECT_EQ(getDecryptString(""), "0");
}

TEST_F(FileHandlerTest, DataFilesHoldTheBareCipher) {
    const std::string path = folder + "/ABTestData/lives.dat";
    EXPECT_EQ(FileSystemManager::DecryptFile(path), "");
    for (const std::string& text : {std::string(), std::string(16, 'x'), std::string("žluťoučký")}) {
        FileSystemManager::EncryptStringToFile(path, text);
        // Padding adds 1 to 16 bytes and nothing else is stored: 0 bytes become 16, 16 become 32,
        // and the 13 bytes of the last word become 16.
        EXPECT_EQ(std::filesystem::file_size(path), text.size() / 16 * 16 + 16);
        EXPECT_EQ(FileSystemManager::DecryptFile(path), text);
    }

    // Path and coins are taken by value because the coroutine may go on after the call that
    // started it has returned.
    const auto write = [](std::string path, int coins) -> Task<> {
        EXPECT_TRUE(co_await FileSystemManager::WriteObjectsToBinaryFileAsync(path, std::vector<Purse>{{"Jo", coins}}));
    };
    // Starts 98 writes to one path without waiting between them. The last one started, with 3
    // coins, must be what remains, so writes to the same file may not overtake each other.
    for (int coins = 100; coins >= 3; coins--) Start(write(path, coins));
    Workers::Finish();
    EXPECT_EQ(FileSystemManager::DecryptFile(path), R"([{"Owner":"Jo","Coins":3}])");
    const auto coins = [&] {
        int sum = 0;
        const auto count = [](std::string path, int* sum) -> Task<> {
            for (const Purse& purse : co_await FileSystemManager::ReadObjectsFromBinaryFileAsync<Purse>(path))
                *sum += purse.Coins;
        };
        // The coroutine writes through a pointer to the local sum, so Finish has to complete it
        // before the lambda returns.
        const Running reading = Start(count(path, &sum));
        Workers::Finish();
        return sum;
    };
    EXPECT_EQ(coins(), 3);
    // The 26 characters of JSON fill 32 bytes, of which 16 are left. The asynchronous reader turns
    // that into an empty list, while DecryptFile throws.
    Damage(path);
    EXPECT_EQ(coins(), 0);
    EXPECT_ANY_THROW(FileSystemManager::DecryptFile(path));
}

TEST_F(FileHandlerTest, ListsAndDocumentsInEachCipherComeBack) {
    const List<Purse> purses = {{"Жанна", 70}, {"Jo", 1}};
    // A list is wrapped in an object under "Items", and the list readers expect that shape.
    EXPECT_EQ(JsonHelper::ToJson(purses), R"({"Items":[{"Owner":"Жанна","Coins":70},{"Owner":"Jo","Coins":1}]})");

    EXPECT_TRUE(FileHandler::ReadListFromJSON<Purse>("Purses", "LocalData").empty());
    FileHandler::SaveToJSON(purses, "Purses", "LocalData");
    EXPECT_EQ(FileHandler::ReadFile("Purses", "LocalData"), Extends::Encrypt(JsonHelper::ToJson(purses)));
    EXPECT_EQ(FileHandler::ReadListFromJSON<Purse>("Purses", "LocalData")[0].Owner, "Жанна");

    // Utils::FileHandler uses another cipher than FileHandler: the same list gives different file
    // contents, so a file must be read by the class that wrote it.
    EXPECT_TRUE(Utils::FileHandler::ReadListFromJSON<Purse>("Others", "LocalData").empty());
    Utils::FileHandler::SaveListToJSON(purses, "Others", "LocalData");
    EXPECT_NE(FileHandler::ReadFile("Others", "LocalData"), FileHandler::ReadFile("Purses", "LocalData"));
    EXPECT_EQ(Utils::FileHandler::ReadListFromJSON<Purse>("Others", "LocalData")[0].Owner, "Жанна");

    EXPECT_EQ(Extends::ReadFromJSON<Purse>("purse").Coins, 0);
    Extends::SaveToJSON(purses[0], "purse");
    EXPECT_EQ(Extends::GetFileText("purse"), ToJson(purses[0]));
    EXPECT_EQ(Extends::ReadFromJSON<Purse>("purse").Coins, 70);
}

TEST_F(FileHandlerTest, APlainDocumentThatCantBeReadIsAFreshOne) {
    const auto coins = [] { return JsonUtilityHelper::LoadJsonFromFile<Purse>("purse.json").Coins; };
    EXPECT_EQ(coins(), 0);
    Files::Write("purse.json", R"({"Coins":7})");
    EXPECT_EQ(coins(), 7);
    // The closing brace is missing. The 7 before it must not slip through: the result is a fresh
    // Purse with 0 coins.
    Files::Write("purse.json", R"({"Coins":7)");
    EXPECT_EQ(coins(), 0);
}

TEST_F(FileHandlerTest, PicturesAreKeptEnciphered) {
    Bitmap picture(3, 2);
    // One coloured pixel in the last corner makes swapped rows or columns show up in the
    // comparison.
    picture.At(2, 1) = 0xFF0000FF;
    FileHandler::StoreEncryptImage(picture, "Face", "Faces");
    const std::string file = FileHandler::ReadFile("Face", "Faces");
    // The stored bytes must not open as a picture without being deciphered first.
    EXPECT_ANY_THROW(Bitmap::Read(std::as_bytes(std::span(file))));
    EXPECT_EQ(FileHandler::FetchDecryptImage("Face", "Faces").pixels, picture.pixels);

    const std::string asset = Extends::EncryptAssets(picture.ToPng());
    EXPECT_EQ(asset.size() % 16, 0u);
    EXPECT_EQ(Extends::DecryptSprites(asset).pixels, picture.pixels);
}
