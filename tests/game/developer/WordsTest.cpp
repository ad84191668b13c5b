/*
 * Plays short stories, the scripts that Journey runs, and checks that they fail, with a message
 * that names the cause, when something in the game goes wrong. FaultOf writes a story to a file,
 * plays it and returns what it printed, or an empty string on success; ExpectFault looks for a
 * text in that. Each test makes its Game before the first story, and what one story changes in the
 * game is still there for the next.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <fstream>
#include <set>

#include "engine/Journey.h"
#include "engine/content/Strings.h"
#include "engine/device/Device.h"
#include "engine/draw/Sprites.h"
#include "engine/net/Http.h"
#include "engine/sound/Sound.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/developer/Words.h"
#include "game/foundation/constants/Server.h"
#include "tests/Game.h"

// A story that can't fail guards nothing: each word must notice what it is there to notice.

namespace {

// What the story says when it fails; nothing when it passes.
std::string FaultOf(const std::string& story) {
    // The process id keeps test programs that run side by side from overwriting each other's
    // story.
    const auto file = std::filesystem::temp_directory_path() / ("story-" + std::to_string(getpid()));
    // The unnamed stream closes at the end of this statement, so the text is in the file before
    // Play opens it.
    std::ofstream(file) << story;
    testing::internal::CaptureStderr();
    const int result = Journey::Play(file, "build/pictures");
    const std::string told = testing::internal::GetCapturedStderr();
    std::filesystem::remove(file);
    // Problems that are still recorded would count against the next story.
    Problems::Clear();
    // Cuts off whatever was printed before the file's path, so that a fault begins with the path,
    // followed by the line number and the command.
    return result == 0 ? "" : told.substr(told.find(file));
}

void ExpectFault(const std::string& story, const std::string& text) {
    const std::string fault = FaultOf(story);
    EXPECT_NE(fault.find(text), fault.npos) << story << "\nshould fail with \"" << text << "\", but says:\n" << fault;
}

// Becomes the story word "break"; its argument picks one kind of trouble, and an unknown one does
// nothing. The text is taken by value, so the coroutine owns it for as long as it runs.
Task<> Break(std::string what) {
    if (what == "routine") AnalyticsSDK::LogException(std::runtime_error("it broke"), "Some.routine");
    if (what == "step") AnalyticsSDK::LogActivityEvent("dev_exception_event", {.kingdom = "Some.step", .phylum = "Exception"});
    if (what == "picture") Sprites::Find("no/picture").Size();
    if (what == "sound") Sound::Length("no/sound");
    if (what == "text") Strings::Find("no/text");
    co_return;
}

}

TEST(Words, WhateverBreaksFailsTheStoryUnlessItIsAllowed) {
    Game game("");
    Journey::Register("break", Break);
    ExpectFault("break routine", "Unexpected problem: Some.routine");
    ExpectFault("break step", "Some.step");
    for (const std::string missing : {"picture", "sound", "text"}) ExpectFault("break " + missing, "no/" + missing);

    EXPECT_EQ(FaultOf("allow Some.routine\nbreak routine"), "");
    ExpectFault("allow Some.routine\nbreak routine\nbreak step", ":3: break step");

    // A problem from before the story fails it too, though its only command does nothing wrong. It
    // has to be reported again for the second story, because FaultOf clears the record.
    ReportProblem("The start", "it broke");
    ExpectFault("language de", "Unexpected problem: The start");
    ReportProblem("The start", "it broke");
    ExpectFault("kill", "Unexpected problem: The start");
}

TEST(Words, ExpectAndSetMindTheRecord) {
    Game game;
    EXPECT_EQ(FaultOf("set ConstantData.TotolCoins 77\nexpect ConstantData.TotolCoins 77"), "");
    ExpectFault("expect ConstantData.TotolCoins 78", "it is 77");
    // The quotes make it a text, which doesn't equal the number 77.
    ExpectFault("expect ConstantData.TotolCoins \"77\"", "it is 77");
    ExpectFault("expect ConstantData.Gold 77", "has no \"Gold\"");
    ExpectFault("set ConstantData.Gold 1", "has no \"Gold\"");
    ExpectFault("set ConstantData.TotolCoins \"many\"", "holds no such value");
    ExpectFault("moves 3", "there were 0");
}

TEST(Words, WanderNoticesAPlayerWhoIsStuck) {
    Game game("");
    ExpectFault("wander 1 70", "nothing can be tapped");
    ExpectFault("show kit/Button\nwander 1 70", "nothing changes");
    ExpectFault("home", "doesn't come to rest");
}

TEST(Words, DateSetsTheClockOrSaysWhatIsWrong) {
    Game game("");
    EXPECT_EQ(FaultOf("date 2027-03-01 10:30"), "");
    EXPECT_EQ(Device::UtcNow().ToText("yyyy-MM-dd HH:mm"), "2027-03-01 10:30");
    ExpectFault("date tomorrow", "a date is written");
    ExpectFault("date 2027-13-01", ":1: date");
    ExpectFault("dance 3", "no such command");
}

TEST(Words, AStormSpoilsManyAnswersInManyWays) {
    Game game("");
    Words::LearnStorm(game.Backend());
    EXPECT_EQ(FaultOf("storm 5"), "");
    int sound = 0;
    std::set<std::string> spoiled;
    for (int i = 0; i < 120; ++i) {
        const HttpCall call = Http::Send({.Url = Constants::API::BASE_URL() + "/event/get-current-time"});
        ASSERT_TRUE(game.Until([&] { return call.IsDone(); }, 30));
        // Error and text are joined so that each outcome, a failed call or a garbled answer, is
        // one string that the set can tell from the others.
        const std::string heard = call.Answer().Error + call.Answer().Text;
        if (heard.starts_with(R"({"status":"Success","data":"20)"))
            ++sound;
        else
            spoiled.insert(heard);
    }
    // More than half of the 120 calls must still come through, and the rest must show at least
    // seven different faults.
    EXPECT_GT(sound, 60);
    EXPECT_GT(spoiled.size(), 6u);
}
