#include "engine/data/Json.h"

#include <gtest/gtest.h>

#include "engine/data/DateTime.h"

ENUM(Ease, None, Easy, Medium = 5, Hard, Same = Easy)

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
    Ease Mode = Ease::None;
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
    bonus.Mode = Ease::Hard;
    bonus.Shelf[3].Name = "a\"b";
    EXPECT_EQ(ToJson(bonus), R"({"Day":1,"ld":"None","Rate":0.8,"Claimed":false,"Mode":6,"Today":{"Name":"Stars","Coins":10},)"
                             R"("Days":[1,2],"Share":null,"Shelf":{"3":{"Name":"a\"b","Coins":10}}})");
}

TEST(Json, WhatIsWrongOrMissingKeepsItsDefault) {
    Bonus bonus;
    auto faults = FromJson(R"({"day":"7","last_day":"x","Rate":"fast","Claimed":1,"Mode":"hard","Today":{"Coins":[]},"Days":[1,"x",3],
                               "Share":null,"New":{"a":[1.5]}})",
                           bonus);
    EXPECT_EQ(bonus.Day, 7);
    EXPECT_EQ(bonus.LastDay, "x");
    EXPECT_EQ(bonus.Rate, 0.8f);
    EXPECT_TRUE(bonus.Claimed);
    EXPECT_EQ(bonus.Mode, Ease::Hard);
    EXPECT_EQ(bonus.Today->Coins, 10);
    EXPECT_EQ(bonus.Days, (List<int>{1, 0, 3}));
    EXPECT_EQ(faults, (std::vector<std::string>{"Rate is a text", "Today.Coins is a list", "Days[1] is a text"}));
    EXPECT_TRUE(ToJson(bonus).ends_with(R"("New":{"a":[1.5]}})"));
}

namespace {

struct Node {
    std::string Name;
    List<Shared<Node>> Next;
    int Last = 0;
    FIELDS(Name, Next, Last)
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
    auto special = FromJson<Special>(R"({"Big":9223372036854775807,"Bigger":18446744073709551615,"lv":500,"Day":3,"Level":1,"BIG":0})");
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
    EXPECT_EQ(ToJson(first), R"({"Name":"a","Next":[{"Name":"b","Next":[],"Last":0},{"Name":"b","Next":[],"Last":0}],"Last":0})");
    second->Next.clear();
}
