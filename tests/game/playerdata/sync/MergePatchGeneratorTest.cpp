/*
 * A merge patch holds only the differences between two JSON documents, and these tests check both
 * its exact text and its effect. The first test compares generated patches with expected ones, and
 * the second applies a patch to the old document and must arrive at the new one.
 */
#include "game/playerdata/sync/MergePatchGenerator.h"

#include <gtest/gtest.h>

#include "backend/MergePatch.h"

using namespace Dozarodev::Sync;

TEST(MergePatchGenerator, SendsOnlyWhatChanged) {
    struct Case {
        const char* before;
        const char* now;
        const char* patch;
    };
    // Removed keys are sent as null, and a list with any change is sent whole. CurrentLevelIndex
    // goes along unchanged whenever something else is sent, but two equal documents give an empty
    // patch. Without an old document everything is sent, and without a new one nothing is.
    const Case cases[] = {
        {R"({"a":1,"b":{"x":1,"y":[1,2]},"c":true})", R"({"a":1,"b":{"x":2,"y":[1,2]},"d":null})",
         R"({"b":{"x":2},"d":null,"c":null})"},
        {R"({"ConstantData":{"CurrentLevelIndex":7,"k":1}})", R"({"ConstantData":{"CurrentLevelIndex":7,"k":2}})",
         R"({"ConstantData":{"k":2,"CurrentLevelIndex":7}})"},
        {R"({"ConstantData":{"CurrentLevelIndex":7},"a":1})", R"({"ConstantData":{"CurrentLevelIndex":7},"a":2})",
         R"({"a":2,"ConstantData":{"CurrentLevelIndex":7}})"},
        {R"({"a":1})", R"({"a":1})", "{}"},
        {R"({"a":[1,{"b":1}]})", R"({"a":[1,{"b":2}]})", R"({"a":[1,{"b":2}]})"},
        {R"({"a":{"b":1,"c":2},"e":{}})", R"({"a":{},"e":{}})", R"({"a":{"b":null,"c":null}})"},
        {R"({"a":{"b":1},"c":"x","ConstantData":3})", R"({"a":[],"c":{"d":1},"ConstantData":3})", R"({"a":[],"c":{"d":1}})"},
        {R"({"a":1,"b":2})", R"({"b":2,"a":1})", "{}"},
        {"null", R"({"a":{"b":1}})", R"({"a":{"b":1}})"},
        {R"({"a":1})", "null", "{}"},
    };
    for (const Case& one : cases) {
        Json before = Json::Parse(one.before), now = Json::Parse(one.now);
        Json patch = MergePatchGenerator::Generate(before, now);
        // Texts are compared, so the order of keys in the patch counts as well, even though the
        // order in the two documents does not.
        EXPECT_EQ(patch.Text(), one.patch) << one.before << " -> " << one.now;
    }
}

TEST(MergePatchGenerator, TheServerGetsTheRecordFromThePatch) {
    Json before =
        Json::Parse(R"({"ConstantData":{"CurrentLevelIndex":7,"Coins":10,"Old":{"a":1}},"Area":{"Tasks":[1,2,3]},"Gone":"x"})");
    // The new record has changed, added and removed keys, a shortened list and a letter outside
    // ASCII. It has no null members, since a merge patch reads null as removal and could not carry
    // them over.
    Json now = Json::Parse(
        R"({"ConstantData":{"CurrentLevelIndex":8,"Coins":10,"New":{"b":[{}]}},"Area":{"Tasks":[1,2]},"Name":"Zoë"})");
    Json server = before;
    ApplyMergePatch(server, MergePatchGenerator::Generate(before, now));
    EXPECT_EQ(server, now);
}
