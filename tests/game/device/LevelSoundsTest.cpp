/*
 * Plays real levels at a simulated table and checks which sounds and vibrations come with winning,
 * losing and the switches of the pause panel. Heard() and the vibrator's Felt gather everything
 * since they were last emptied, so a test that cares only about what follows empties them first.
 */
#include <gtest/gtest.h>

#include "engine/data/Preferences.h"
#include "engine/device/Vibrator.h"
#include "engine/ui/Button.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "tests/Heard.h"
#include "tests/game/board/Table.h"

// Plays the level out and waits for the button that ends the celebration, so its sounds are in the
// record too. A failed ASSERT here leaves only this helper; the calling test goes on.
static void Win(Table& table) {
    ASSERT_TRUE(table.PlayToTheEnd());
    ASSERT_TRUE(table.game.Until([&] { return table.game.Sees("NextBtn"); }, 30));
}

static void OpenPause(Table& table) {
    table.game.Back();
    // Gives the panel time to open before its buttons are tapped.
    table.game.Pass(0.6);
}

TEST(LevelSounds, AWonLevelIsHeardAndFeltFromTheDealToTheCoins) {
    Table table(5);
    Win(table);
    const SoundNames heard = Heard();
    // Only the presence of each name is checked, not the order or how often it comes.
    for (const char* name : {"CardEnter_Clip", "Cardopen_Clip", "CardMatch_Clip1", "CardMatch_Clip2", "CardMatch_Clip3",
                             "StreakFill_Clip", "CoinAdded_Clip", "DynamicText_Clip", "WinBast_Clip", "Firework_Clip",
                             "WinTrumpet_Clip", "WinPopup", "CoinOutFromTreasureBox_Clip"})
        EXPECT_GT(std::ranges::count(heard, name), 0) << name;
    EXPECT_GT(Vibrator::TheDevice().Felt.size(), 10u);
}

TEST(LevelSounds, ALostLevelSaysSoInPlaceOfTheMusic) {
    Table table(12);
    while (table.Board().Deck_Cards.Count() > 1) table.Board().Deck_Cards.RemoveAt(0);
    // Takes the last card of the deck. After that the loop plays hints for as long as there are
    // any, and with nothing left to draw the level is lost.
    table.Draw();
    while (table.game.Until([&] { return table.IsReady(); }, 3) && table.PlayHint()) continue;
    ASSERT_TRUE(table.game.Until([] { return !AudioManager::Instance->Background_AS.IsPlaying(); }));
    table.game.Pass(3);
    EXPECT_EQ(std::ranges::count(Heard(), "GameOverTrimmed_Clip"), 1);
}

TEST(LevelSounds, WithAllSwitchesOffNothingIsHeardOrFelt) {
    Table table(5);
    OpenPause(table);
    // The switches start out on, so one tap each turns them off.
    for (const char* toggle : {"MusicToggle", "SoundToggle", "HapticsToggle"}) table.game.Tap(toggle);
    // Drops what the deal and the taps left behind; from here to the end of the level nothing may
    // be added.
    Heard();
    Vibrator::TheDevice().Felt.clear();
    table.game.Tap("pauseKeepPlayingBtn");
    table.game.Pass(1);
    Win(table);
    EXPECT_EQ(Heard(), SoundNames{});
    EXPECT_FALSE(AudioManager::Instance->Background_AS.IsPlaying());
    EXPECT_TRUE(Vibrator::TheDevice().Felt.empty());
}

TEST(LevelSounds, TheSwitchesShowStoreApplyAndReportWhatThePlayerChose) {
    Table table(12, [] {
        Preferences::SetInt("music_on", 1);
        Preferences::SetInt("sound_on", 1);
    });
    OpenPause(table);
    const auto isOn = [&](const char* name) { return table.game.Find(name)->Get<Toggle>()->IsChosen(); };
    // Looks at the latest report only, so it has to be called right after the tap it is about. The
    // "12" is the level of this table.
    const auto said = [](const char* setting, bool on) {
        const std::string attempt = std::to_string(ServerDataConfig::CurrentLevelAttempts());
        return AnalyticsSDK::Reported("ui_action").back().Properties == EventProperties{.kingdom = "pause",
                                                                                        .phylum = setting,
                                                                                        .analyticsClass = on ? "on" : "off",
                                                                                        .order = "12",
                                                                                        .family = attempt,
                                                                                        .value = on,
                                                                                        .value3 = "toggle"};
    };
    // The stored 1 means off, so both switches must show that.
    EXPECT_FALSE(isOn("MusicToggle") || isOn("SoundToggle"));
    Heard();

    table.game.Tap("MusicToggle");
    // The music starts, but the tap makes no click, because sound is still off.
    EXPECT_EQ(Heard(), SoundNames{"GamePlayMusic_Clip"});
    EXPECT_TRUE(said("bg_music", true));
    table.game.Tap("SoundToggle");
    // Here the click is heard and at the second tap below it is not: the new setting already holds
    // when the click is due.
    EXPECT_EQ(Heard(), SoundNames{"ButtonClick_Clip"});
    EXPECT_TRUE(said("sound_fx", true));
    EXPECT_TRUE(isOn("MusicToggle") && isOn("SoundToggle"));
    EXPECT_EQ(AudioManager::Instance->PanelPopSounds_AS.Volume(), 0.5f);
    table.game.Pass(0.3);
    table.game.Picture("pause-switches.png");

    table.game.Tap("SoundToggle");
    EXPECT_EQ(Heard(), SoundNames{});
    EXPECT_TRUE(said("sound_fx", false));
    EXPECT_EQ(Preferences::GetInt("sound_on"), 1);
    // The default of -1 tells a stored 0, which means on, from a key that was never written.
    EXPECT_EQ(Preferences::GetInt("music_on", -1), 0);
}
