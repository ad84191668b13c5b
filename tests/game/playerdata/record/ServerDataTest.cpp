/*
 * The tests here guard the stored form of a player's record, from C++ objects to JSON and back.
 * Full builds a record with its parts present, which is compared with a stored document and sent
 * through a round trip. The other tests read hand-written documents that are older, newer or
 * damaged, and check which values, defaults and unknown keys come out. Reading changes an existing
 * record and returns a list of faults, so one bad value does not stop the rest.
 */
#include "game/playerdata/record/ServerData.h"

#include <gtest/gtest.h>

#include <fstream>
#include <sstream>

#include "engine/data/Json.h"
#include "game/experiments/StorePack.h"
#include "game/playerdata/record/AdvertismentData.h"
#include "game/playerdata/record/AllEventProgress.h"
#include "game/playerdata/record/AppInfo.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/DailyBonus.h"
#include "game/playerdata/record/EngagementWinTracking.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/playerdata/record/JigsawThemeProgress.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/SpinData.h"
#include "game/playerdata/record/StarterPackData.h"
#include "game/playerdata/record/UserProfile.h"
#include "game/playerdata/record/VozudChallengeProgress.h"
#include "game/playerdata/record/VozudChallengeV3Progress.h"
#include "game/social/UserProfileInfo.h"

using namespace ServerDataConfig;

namespace {

template <class T>
void Fill(Shared<T>& part) {
    // Whatever the pointer held before is replaced by a new object with its default values.
    part = MakeShared<T>();
}

// Every part there, each as it begins.
ServerData Full() {
    // A part must be filled before the parts inside it, because the later lines reach through its
    // pointer. Filling ConstantData after AdData would go through null and then drop what was set.
    ServerData record;
    Fill(record.CurrentData);
    Fill(record.ConstantData);
    Fill(record.CurrentUserProfileInfo);
    Fill(record.LivesData);
    Fill(record.Area);
    Fill(record.Area->AreaProgressData);
    Fill(record.InAppPurchaseData);
    Fill(record.SpinData);
    Fill(record.HarvestData);
    Fill(record.DailyBonusData);
    Fill(record.UserProfileData);
    Fill(record.AppInfo);
    Fill(record.VozudChallengeData);
    Fill(record.VozudChallengeV3Data);
    Fill(record.EngagementWinTracking);
    Fill(record.ConstantData->AdData);
    Fill(record.ConstantData->LevelEndProgressData);
    Fill(record.ConstantData->LevelEndProgressData->LevelPlayData);
    return record;
}

// A file that cannot be opened gives an empty text, so the comparison fails and does not pass by
// accident. The path is relative to the working directory.
std::string Text(const char* path) {
    std::ostringstream text;
    text << std::ifstream(path).rdbuf();
    return text.str();
}

}

// The game server and players' devices hold documents of this very form: a changed key loses what is stored under it.
TEST(ServerData, IsWrittenWithTheKeysThatStoredDocumentsHold) {
    // The stored file ends with a line break, which the written text lacks. As the whole text is
    // compared, a new field, a renamed key or a changed default also shows up here.
    EXPECT_EQ(ToDocument(Full()).Text(true) + "\n", Text("tests/game/playerdata/record/FreshRecord.json"));
}

TEST(ServerData, WhatIsWrittenReadsBackTheSame) {
    // The values cover the kinds that a document has to carry: an enum, a number too large for 32
    // bits, lists within lists, a set, a map with days as keys, a price and a moment in time.
    ServerData record = Full();
    record.ConstantData->TotolCoins = 7200;
    record.ConstantData->BoosterData.Add(MakeShared<PowersData>());
    record.ConstantData->BoosterData[0]->Powers = FirebaseData::SpecialPowers::WindMill;
    record.ConstantData->BoosterData[0]->LostTimes = "None";
    record.ConstantData->LastLevelCompletedAt = 1773144000123;
    record.ConstantData->PendingPurchasePack.Add(MakeShared<StorePack>());
    record.ConstantData->PendingPurchasePack[0]->items.emplace_back().quantity = 3;
    // The same object is put in two places, as a running event and in the history. JSON has no
    // shared objects, so it is written out twice.
    auto puzzle = MakeShared<JigsawPuzzleEventUserProgress>();
    puzzle->Id = "008";
    puzzle->CurrentPuzzleProgress = {{0, 1}, {1, 0}};
    record.ConstantData->UserEventProgressList->JigsawPuzzle = puzzle;
    record.ConstantData->JigsawThemeProgress->GetFrameProgress("France").PuzzleSetsCompleted.insert("Paris");
    record.PendingPuzzleHistories = {puzzle};
    record.InAppPurchaseData->RecentTransactions.emplace_back().LocalPrice = 4.99;
    record.EngagementWinTracking->DailyWins["2026-03-10"] = 4;
    record.LivesData->LastTimeLivesDecreasedFromMaxTimeStamp = DateTime(2026, 3, 10, 9, 30, 5, DateTime::Kind::Utc);

    std::string text = ToJson(record);
    // The price must keep its short form. A float widened to double could be written as 4.9899997.
    EXPECT_NE(text.find(R"("LocalPrice":4.99,)"), std::string::npos);
    ServerData read;
    EXPECT_TRUE(FromJson(text, read).empty());
    // Writing the result again and comparing the texts checks every written field at once, without
    // an equality operator for each type.
    EXPECT_EQ(ToJson(read), text);
    EXPECT_EQ(read.ConstantData->BoosterData[0]->Powers, FirebaseData::SpecialPowers::WindMill);
    EXPECT_EQ(read.ConstantData->LapserV2LevelsPlayed, -1);
}

TEST(ServerData, AnOlderDocumentGainsTheDefaultsOfWhatItLacks) {
    ServerData record;
    // TotolCoins is the key in use. TotalCoins is a different, unknown one, and its 99 must not
    // end up in the coins.
    FromJson(R"({"ConstantData":{"TotolCoins":40,"TotalCoins":99,"BoosterData":null},"HarvestData":null,"StarterPackData":null})",
             record);
    EXPECT_EQ(record.ConstantData->TotolCoins, 40);
    EXPECT_TRUE(record.ConstantData->IsFirstAttemptOfTheDay);
    EXPECT_EQ(record.ConstantData->LapserV2LevelsPlayed, -1);
    // A part that ConstantData lacks is made with its defaults. At the top level a missing part
    // such as LivesData stays null.
    EXPECT_TRUE(record.ConstantData->UserEventProgressList);
    EXPECT_FALSE(record.StarterPackData);  // written as absent, although a new record has one
    EXPECT_FALSE(record.LivesData);
    EXPECT_FALSE(record.CurrentData);

    // An empty document changes nothing, so the record stays as constructed, with starter pack
    // data but without constant data. Above, an explicit null removed that same part.
    ServerData empty;
    FromJson("{}", empty);
    EXPECT_FALSE(empty.ConstantData);
    EXPECT_EQ(empty.StarterPackData->StarterPackLastPopupShownLevel, -1);
}

TEST(ServerData, WhatANewerGameStoredSurvivesThisOne) {
    // There is an unknown key inside a known part and a whole unknown part beside it. Both must be
    // kept through reading and written out again.
    std::string stored = R"({"ConstantData":{"TotolCoins":5,"PetName":"Rex"},"Garden":{"Flowers":[1,2]}})";
    ServerData record;
    FromJson(stored, record);
    record.ConstantData->TotolCoins = 6;
    Json written = ToDocument(record);
    EXPECT_EQ(written["ConstantData"]["PetName"].AsText(), "Rex");
    EXPECT_EQ(written["Garden"]["Flowers"][1].AsInt(), 2);
    // The kept keys must not bring back old values of known fields: the 6 set in between wins over
    // the stored 5.
    EXPECT_EQ(written["ConstantData"]["TotolCoins"].AsInt(), 6);
}

// One damaged value must not cost a player everything else.
TEST(ServerData, AForeignDocumentKeepsWhatCanBeRead) {
    ServerData record;
    // Each misfit is one fault: a word for a number, an object for a list, and a number for an
    // object. The stars beside them are still read, and the coins keep their default of 0.
    auto faults = FromJson(R"({"ConstantData":{"TotolCoins":"many","TotolStars":12,"BoosterData":{"a":1}},"Area":7})", record);
    EXPECT_EQ(record.ConstantData->TotolStars, 12);
    EXPECT_EQ(record.ConstantData->TotolCoins, 0);
    EXPECT_EQ(faults.size(), 3u);
    // A document that is not an object at all has nothing to keep, so this is thrown and not
    // listed as a fault.
    EXPECT_THROW(FromJson("[1,2]", record), BadJson);
}
