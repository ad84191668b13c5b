/*
 * Writes an English and a German table into a folder of its own, adds that as a content root and
 * looks texts up in both languages. A lookup goes from the chosen language to English and ends
 * with the key itself.
 */
#include "engine/content/Strings.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <fstream>

#include "engine/content/Content.h"
#include "engine/data/Problem.h"

TEST(Strings, WhatALanguageLacksIsSaidInEnglish) {
    Problems::Expect("Strings");
    const auto folder = std::filesystem::temp_directory_path() / ("strings-" + std::to_string(getpid()));
    std::filesystem::create_directories(folder / "strings");
    std::ofstream(folder / "strings/en.json") << R"({"btn": {"play": "Play", "stop": "Stop"}})";
    std::ofstream(folder / "strings/de.json") << R"({"btn": {"play": "Spielen", "stop": ""}})";
    Content::AddRoot(folder);

    int changes = 0;
    Strings::Changed.Add([&] { ++changes; });
    EXPECT_EQ(Strings::Find("btn/play"), "Play");
    Strings::SetLanguage("de");
    EXPECT_EQ(Strings::Find("btn/play"), "Spielen");
    // An empty text counts as missing, so the German "" gives way to the English Stop.
    EXPECT_EQ(Strings::Find("btn/stop"), "Stop");
    Strings::SetLanguage("de");
    // Choosing the language already in use tells nobody.
    EXPECT_EQ(changes, 1);

    EXPECT_FALSE(Strings::Has("btn/pause"));
    EXPECT_EQ(Strings::Find("btn/pause"), "btn/pause");
    EXPECT_EQ(Strings::Find("btn/pause"), "btn/pause");
    // The missing key was asked for twice but is reported once.
    EXPECT_EQ(Problems::All().size(), 1u);
    Content::RemoveRoot(folder);
    std::filesystem::remove_all(folder);
}
