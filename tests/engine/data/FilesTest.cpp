#include "engine/data/Files.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/data/Preferences.h"
#include "engine/data/Problem.h"
#include "tests/FullDisk.h"

namespace {

struct FilesTest : testing::Test {
    std::string folder = (std::filesystem::temp_directory_path() / ("dozarodev" + std::to_string(getpid()))).string();
    FilesTest() {
        Files::SetFolder(folder);
        Problems::Clear();
    }
    ~FilesTest() override { std::filesystem::remove_all(folder); }

    static bool Whole(const std::string& text) { return text.ends_with("."); }
    // As a disk or another program would, past all care.
    void Spoil(const std::string& name, const std::string& content) { std::ofstream(folder + "/" + name) << content; }
};

using PreferencesTest = FilesTest;

}

TEST_F(FilesTest, ADamagedFileGivesWayToTheLastGoodCopy) {
    Problems::Expect("its last good copy is used");
    Files::Write("Save/Data", "first.");
    Files::Flush();
    Files::Write("Save/Data", "second.");
    Files::Write("Save/Data", "third.");
    EXPECT_EQ(Files::Read("Save/Data", Whole), "third.");
    EXPECT_EQ(Files::FilesIn("Save"), (List<std::string>{"Data"}));

    Spoil("Save/Data", "thi");
    EXPECT_EQ(Files::Read("Save/Data", Whole), "first.");
    EXPECT_EQ(Problems::All().size(), 1u);
    EXPECT_EQ(Files::Read("Save/Data"), "first.");

    Files::Delete("Save/Data");
    EXPECT_EQ(Files::Read("Save/Data", Whole), std::nullopt);
}

TEST_F(FilesTest, AFileThatCantBeReadGivesWayToTheLastGoodCopy) {
    Problems::Expect("its last good copy is used");
    Files::Write("Data", "first.");
    Files::Flush();
    Files::Write("Data", "second.");
    std::filesystem::remove(folder + "/Data");
    Files::MakeFolder("Data");
    EXPECT_EQ(Files::Read("Data", Whole), "first.");
    EXPECT_EQ(Files::Read("Data", Whole), "first.") << "and it stays";
    EXPECT_THROW(Files::Read("Data", [](const std::string&) { return false; }), FileError);
}

TEST_F(FilesTest, AFullDiskCostsNeitherTheFileNorItsCopy) {
    Problems::Expect("its last good copy is used");
    Files::Write("Data", "first.");
    Files::Flush();
    FillDisk(3);
    EXPECT_THROW(Files::Write("Data", "second."), FileError);
    FillDisk();
    EXPECT_EQ(Files::Read("Data"), "first.");
    Files::Write("Data", "third.");
    Spoil("Data", "th");
    EXPECT_EQ(Files::Read("Data", Whole), "first.");
}

TEST(SmallDiskTest, OnAFullDiskTheReserveIsForWhatComesFirst) {
    const SmallDisk disk("8m");
    if (!disk) GTEST_SKIP() << "no disk can be made here";
    Files::SetFolder((std::filesystem::temp_directory_path() / "game").string());
    Files::Write("Record", std::string(50000, 'a'));
    Files::Flush();
    Files::WriteIfRoom("Cache", "old");
    EXPECT_THROW(Files::WriteIfRoom("Cache", std::string(5 << 20, 'x')), FileError) << "it leaves the last few MB";

    SmallDisk::Fill();
    for (int size = 50000; size < 90000; size += 1000) {
        const std::string record(size, 'b');
        Files::Write("Record", record);
        EXPECT_EQ(Files::Read("Record"), record);
        if (size % 3000 == 0) Files::Flush();
        SmallDisk::Fill();  // the room that the last one has left is gone at once
    }
    EXPECT_THROW(Files::WriteIfRoom("Cache", "new"), FileError);
    EXPECT_EQ(Files::Read("Cache"), "old");
}

TEST_F(FilesTest, AFailedWriteLeavesTheOldFile) {
    Files::Write("a", "old");
    Files::MakeFolder("b/c");
    EXPECT_THROW(Files::Write("b", "new"), FileError);
    EXPECT_THROW(Files::Write("a/x", "new"), FileError);
    EXPECT_THROW(Files::Read("b"), FileError);
    EXPECT_EQ(Files::Read("a"), "old");
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 2);
}

TEST_F(FilesTest, NamesFromOutsideStayInTheirFolder) {
    EXPECT_EQ(Files::Inside("Levels", "pack/./Level_1.json"), "Levels/pack/Level_1.json");
    EXPECT_EQ(Files::Inside("Levels", "a/../b"), "Levels/b");
    for (const char* name : {"../x", "a/../../x", "/etc/x", "..", ".", "", "..\\x", "a/.."})
        EXPECT_THROW(Files::Inside("Levels", name), FileError) << name;
}

TEST_F(FilesTest, WhatWasPutAsideIsGoneAtTheNextStartAtTheLatest) {
    for (const bool isKilled : {false, true}) {
        Files::Write("Save/Data", "old");
        Files::PutAllAside();
        EXPECT_FALSE(Files::FolderExists("Save"));
        EXPECT_TRUE(std::filesystem::exists(folder + "~/Save/Data"));
        Files::Write("Save/Data", "new");
        isKilled ? Files::SetFolder(folder) : Files::ClearAside();
        EXPECT_FALSE(std::filesystem::exists(folder + "~"));
        EXPECT_EQ(Files::Read("Save/Data"), "new");
    }
}

TEST_F(PreferencesTest, ValuesAreThereAfterTheProgramWasKilled) {
    Preferences::Open("preferences");
    Preferences::SetInt("coins", 5);
    Preferences::SetInt("coins", -12);
    Preferences::SetFloat("volume", 2);
    Preferences::SetText("name", "Zoë \"Z\"\nline");
    Preferences::SetText("gone", "x");
    Preferences::Delete("gone");
    Preferences::Open("preferences");
    EXPECT_EQ(Preferences::GetInt("coins"), -12);
    EXPECT_EQ(Preferences::GetFloat("volume"), 2);
    EXPECT_EQ(Preferences::GetText("name"), "Zoë \"Z\"\nline");
    EXPECT_FALSE(Preferences::Has("gone"));
    EXPECT_EQ(Preferences::GetInt("name", 7), 7);  // another kind

    Preferences::DeleteAll();
    Preferences::SetInt("after", 1);
    Preferences::Open("preferences");
    EXPECT_FALSE(Preferences::Has("coins"));
    EXPECT_EQ(Preferences::GetInt("after"), 1);
}

TEST_F(PreferencesTest, ChangesThatBelongTogetherAreInTheFileTogetherOrNotAtAll) {
    Preferences::Open("preferences");
    Preferences::SetText("name", "Zoë");
    Preferences::SetInt("coins", 5);
    const std::string before = *Files::Read("preferences");
    Preferences::Together([&] {
        Preferences::DeleteAll();
        Preferences::SetText("name", "Zoë");
        EXPECT_EQ(*Files::Read("preferences"), before);
    });
    Preferences::SetInt("after", 1);
    Preferences::Open("preferences");
    EXPECT_EQ(Preferences::GetText("name"), "Zoë");
    EXPECT_EQ(Preferences::GetInt("after"), 1);
    EXPECT_FALSE(Preferences::Has("coins"));
}

TEST_F(PreferencesTest, DamageCostsOnlyTheEntriesItHits) {
    Problems::Expect("Preferences");
    Preferences::Open("preferences");
    for (int i = 0; i < 10; ++i) Preferences::SetInt("key" + std::to_string(i), i);
    std::string journal = *Files::Read("preferences");
    journal[journal.find("key3") + 1] ^= 1;
    journal.resize(journal.size() - 4);  // the last line was cut short
    Spoil("preferences", journal);

    Preferences::Open("preferences");
    EXPECT_EQ(Problems::All().size(), 1u);
    for (int i = 0; i < 10; ++i) EXPECT_EQ(Preferences::GetInt("key" + std::to_string(i), -1), i == 3 || i == 9 ? -1 : i);

    Preferences::SetInt("key9", 99);
    Preferences::Open("preferences");
    EXPECT_EQ(Preferences::GetInt("key9"), 99);
    EXPECT_EQ(Preferences::GetInt("key8"), 8);
    EXPECT_EQ(Problems::All().size(), 1u);
}

TEST_F(PreferencesTest, AChangeThatWasCutShortNeverWas) {
    Preferences::Open("preferences");
    Preferences::SetInt("coins", 5);
    const std::string before = *Files::Read("preferences");
    Preferences::SetInt("coins", 6);
    const std::string after = *Files::Read("preferences");
    for (size_t size = before.size(); size < after.size(); ++size) {
        Spoil("preferences", after.substr(0, size));
        Preferences::Open("preferences");
        EXPECT_EQ(Preferences::GetInt("coins"), 5) << size;
        Preferences::SetInt("stars", 1);
        Preferences::Open("preferences");
        EXPECT_EQ(Preferences::GetInt("stars"), 1) << size;
    }
    EXPECT_TRUE(Problems::All().empty());
}

TEST_F(FilesTest, WhatTheGameCanGoOnWithoutIsReportedOnceWhileTheDiskIsFull) {
    Problems::Expect("Can't write");
    FillDisk(0);
    for (int i = 0; i < 3; ++i) EXPECT_FALSE(Files::TryWrite("Data", "one."));
    FillDisk();
    EXPECT_EQ(Problems::All().size(), 1u);
    EXPECT_TRUE(Files::TryWrite("Data", "two."));
    EXPECT_EQ(Files::Read("Data"), "two.");
}

TEST_F(PreferencesTest, WhatAFullDiskRefusedIsWrittenLater) {
    Problems::Expect("Preferences");
    Preferences::Open("preferences");
    for (int i = 0; i < 10; ++i) Preferences::SetInt("key" + std::to_string(i), i);
    FillDisk(Files::Read("preferences")->size() + 5);  // too little even for the values alone
    Preferences::SetText("token", "abc");
    Preferences::SetInt("key5", 55);
    Preferences::Delete("key6");
    EXPECT_EQ(Preferences::GetText("token"), "abc");
    EXPECT_EQ(Problems::All().size(), 1u);
    FillDisk();
    Preferences::Save();
    Preferences::SetInt("after", 1);

    Preferences::Open("preferences");
    EXPECT_EQ(Preferences::GetText("token"), "abc");
    EXPECT_EQ(Preferences::GetInt("key5"), 55);
    EXPECT_FALSE(Preferences::Has("key6"));
    EXPECT_EQ(Preferences::GetInt("key9"), 9);
    EXPECT_EQ(Preferences::GetInt("after"), 1);
    EXPECT_EQ(Problems::All().size(), 1u);
}

TEST_F(PreferencesTest, ALongTrailIsShortenedAtTheStart) {
    Preferences::Open("preferences");
    for (int i = 0; i < 5000; ++i) Preferences::SetInt("ticks", i);
    Preferences::Open("preferences");
    EXPECT_EQ(Preferences::GetInt("ticks"), 4999);
    EXPECT_LT(Files::Read("preferences")->size(), 100u);
}

// As on a disk that has become read-only or knows no links: what the game can go on without must not end it.
TEST_F(FilesTest, TryWriteOutlivesACopyThatCannotBeMade) {
    Problems::Expect("reminders~");
    Files::Write("reminders", "old");
    Files::Flush();
    Files::MakeFolder("reminders~");
    EXPECT_FALSE(Files::TryWrite("reminders", "new"));
}
