#include "engine/data/Json.h"

#include <gtest/gtest.h>

#include "engine/data/DateTime.h"

ENUM(Effort, None, Easy, Medium = 5, Hard, Same = Easy)

namespace {

struct Prize {
    std::string Name;
    int Coins = 10;
    FIELDS(Name, Coins)
};

struct Bonus {
    int Day = 1;
    std::string LastDay = "None";
    float Rate = 0.8f;
    bool Claimed = false;
    Effort Mode = Effort::None;
    Shared<Prize> Today;
    List<int> Days;
    std::optional<double> Share;
    std::map<int, Prize> Shelf;
    FIELDS(Day, (LastDay, Key("ld"), Older("last_day")), Rate, Claimed, Mode, Today, Days, Share, Shelf)
};

}

TEST(Json, ARecordIsWrittenInDeclaredOrder) {
    Bonus bonus;
    bonus.Today = MakeShared<Prize>("Stars");
    bonus.Days = {1, 2};
    bonus.Mode = Effort::Hard;
    bonus.Shelf[3].Name = "a\"b";
    EXPECT_EQ(ToJson(bonus), R"({"Day":1,"ld":"None","Rate":0.8,"Claimed":false,"Mode":6,"Today":{"Name":"Stars","Coins":10},)"
                             R"("Days":[1,2],"Share":null,"Shelf":{"3":{"Name":"a\"b","Coins":10}}})");
}

TEST(Json, WhatIsWrongOrMissingKeepsItsDefault) {
    Bonus bonus;
    auto faults =
        FromJson(R"({"day":"7","last_day":"x","Rate":"fast","Claimed":1,"Mode":"hard","Today":{"Coins":[]},"Days":[1,"x",3],
                               "Share":null,"New":{"a":[1.5]}})",
                 bonus);
    EXPECT_EQ(bonus.Day, 7);
    EXPECT_EQ(bonus.LastDay, "x");
    EXPECT_EQ(bonus.Rate, 0.8f);
    EXPECT_TRUE(bonus.Claimed);
    EXPECT_EQ(bonus.Mode, Effort::Hard);
    EXPECT_EQ(bonus.Today->Coins, 10);
    EXPECT_EQ(bonus.Days, (List<int>{1, 0, 3}));
    EXPECT_EQ(faults, (std::vector<std::string>{"Rate is a text", "Today.Coins is a list", "Days[1] is a text"}));
    EXPECT_TRUE(ToJson(bonus).ends_with(R"("New":{"a":[1.5]}})"));
}

namespace {

struct Node {
    std::string Name;
    List<Shared<Node>> Next;
    std::set<int> Seen;
    std::string Note;
    FIELDS(Name, Next, Seen, (Note, Style(EmptyAsNull)))
};

struct Special : Bonus {
    int64_t Big = 0;
    uint64_t Bigger = 0;
    int Level = 0;
    void SetLevel(int level) { Level = std::min(level, 100); }
    FIELDS_AFTER(Bonus, Big, Bigger, (Level, Key("lv"), Via(&Special::SetLevel)))
};

}

TEST(Json, ADerivedRecordReadsThroughItsSetterAndKeepsWholeNumbersExact) {
    auto special =
        FromJson<Special>(R"({"Big":9223372036854775807,"Bigger":18446744073709551615,"lv":500,"Day":3,"Level":1,"BIG":0})");
    EXPECT_EQ(special.Big, INT64_MAX);
    EXPECT_EQ(special.Bigger, UINT64_MAX);
    EXPECT_EQ(special.Level, 100);
    EXPECT_TRUE(ToJson(special).ends_with(R"("Big":9223372036854775807,"Bigger":18446744073709551615,"lv":100,"Level":1})"));
}

TEST(Json, ARecordThatLeadsBackToItselfLeavesTheLoopOut) {
    auto first = MakeShared<Node>("a");
    auto second = MakeShared<Node>("b");
    first->Next = {second, second};
    second->Next = {first};
    EXPECT_EQ(ToJson(first),
              R"({"Name":"a","Next":[{"Name":"b","Next":[],"Seen":[],"Note":null},{"Name":"b","Next":[],"Seen":[],"Note":null}],)"
              R"("Seen":[],"Note":null})");
    second->Next.clear();
}

namespace {

struct Details {
    int UserId = 1, IId = 2, HasServerSetIId = 3, URL = 4, plain = 5;
    std::map<std::string, int> Map = {{"DeviceName", 6}};
    int Explicit = 7;
    FIELDS(UserId, IId, HasServerSetIId, URL, plain, Map, (Explicit, Key("Explicit")))
};

}

TEST(Json, NamesCanBeWrittenInCamelCase) {
    EXPECT_EQ(ToJson(Details(), JsonNames::CamelCase),
              R"({"userId":1,"iId":2,"hasServerSetIId":3,"url":4,"plain":5,"map":{"deviceName":6},"Explicit":7})");
}

TEST(Json, DocumentsAreReadAsTheyComeAndRefusedWhenTheyAreNone) {
    struct Case {
        const char* Text;
        const char* Written;
    };
    for (auto [text, written] :
         {Case{" [1, -0.5, 1e3, 1E-7, 1.0, 0.1, 123456789012345678] ", "[1,-0.5,1000.0,1e-07,1.0,0.1,123456789012345678]"},
          {R"({"a":"\u00e9\n\/\ud83d\ude00"})", "{\"a\":\"é\\n/😀\"}"},
          {R"("cut \ud83d")", "\"cut \xEF\xBF\xBD\""},
          {R"({"a":1,"b":2,"a":3})", R"({"a":3,"b":2})"},
          {"\xEF\xBB\xBFnull", "null"}})
        EXPECT_EQ(Json::Parse(text).Text(), written);

    std::string deep(100'000, '[');
    for (std::string text :
         {"", "{", "[1,]", "{\"a\"}", "{'a':1}", "01", "1.", "-", "nul", "\"a", "\"\\x\"", "[] []", "<html>", deep.c_str()})
        EXPECT_THROW(Json::Parse(text), BadJson) << text.substr(0, 20);
    EXPECT_THROW(FromJson<Bonus>("[1]"), BadJson);
}

TEST(Json, ANameCutInTheMiddleOfALetterIsStillAReadableDocument) {
    EXPECT_EQ(Json::Parse(Json("Zo\xC3").Text()).AsText(), "Zo\xEF\xBF\xBD");
}

TEST(Json, ComparingIgnoresTheOrderOfMembersOnly) {
    auto same = [](const char* a, const char* b) { return Json::Parse(a) == Json::Parse(b); };
    EXPECT_TRUE(same(R"({"a":1,"b":{"c":[1,2],"d":null}})", R"({"b":{"d":null,"c":[1,2]},"a":1.0})"));
    EXPECT_FALSE(same("[1,2]", "[2,1]"));
    EXPECT_FALSE(same(R"({"a":null})", R"({"b":null})"));
    EXPECT_FALSE(same("1", "\"1\""));
    EXPECT_FALSE(same("0", "false"));
}

TEST(Json, LongObjectsFindTheirMembersAfterChanges) {
    Json object;
    for (int i = 0; i < 100; ++i) object.Set("member" + std::to_string(i), i);
    object.Set("member7", "seven");
    EXPECT_TRUE(object.Remove("member3"));
    EXPECT_EQ(object.Count(), 99);
    EXPECT_EQ(object["member7"].AsText(), "seven");
    EXPECT_EQ(object["member99"].AsInt(), 99);
    EXPECT_TRUE(object["member3"]["deeper"][2].IsNull());
    object = object["member98"];  // a part takes the place of the whole
    EXPECT_EQ(object.AsInt(), 98);
}
