#pragma once

#include <gtest/gtest.h>

#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/EventManager.h"
#include "game/events/stamps/StampCollectionEvent.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/TimeManager.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "tests/Payloads.h"
#include "tests/game/Watching.h"
#include "tests/game/dashboard/AtHome.h"

namespace Stamps {

inline DateTime March(int day) { return DateTime(2027, 3, day, 12, 0, 0, DateTime::Kind::Utc); }
inline StampCollectionEventController& Album() { return *StampCollectionEventController::Instance; }
inline StampCollectionEventUserProgress& Progress() { return *EventManager::AllProgress().StampCollection; }
using ServerDataConfig::Player;

// From the 1st to the 21st of March, and another one after it; today is the 2nd.
inline void UseSeasons() {
    TimeManager::Instance->SetTestingMode(true);
    GameClock::SetTime(March(2));
    FirebaseConfig::Instance->IsGameActivated = true;
    Player().TotolStars = 0;  // the castle's tasks keep out of the way
    UsePayload("stamp_collection_instance", R"({"Instances": [
        {"StartDate": "2027-03-01", "StartTime": "08:00", "Duration": 20, "CollectionName": "Kingdom Post"},
        {"StartDate": "2027-03-21", "StartTime": "08:00", "Duration": 20, "CollectionName": "Royal Fair"}]})");
}

// For AtHome's `prepare`: the player has joined the first of them and seen its guide, so that envelopes can be won and opened.
inline void Join() {
    UseSeasons();
    const auto event = FirebaseData::GetStampCollectionEvent();
    event->SetInstanceDetails();
    event->SetUserProgress();
    event->BeginRun();
    Progress().HasSeenEventStartPopup = Player().hasSeenStampFTUI = true;
}

inline void TapWhenThere(Game& game, std::string_view nameOrText) {
    ASSERT_TRUE(Meets(game, nameOrText)) << nameOrText << " never came";
    game.Pass(0.4);
    game.Tap(nameOrText);
}

inline void OpenEnvelope(Game& game) {
    TapWhenThere(game, "TapToOpenBtn");
    TapWhenThere(game, "TapToClaimBtn");
}

inline bool IsFree() {
    return !ProcessConfig::Instance->InProcess(false) && StackExtension::IsNullable() &&
           !DashboardAutoOpen::Instance->CheckAnyEventPending();
}

// A collector at home, with the album loaded.
struct Collector : testing::Test {
    AtHome home{40, Join};
    Game& game = home.game;

    void SetUp() override {
        ASSERT_TRUE(game.Until([] { return Album().GetCollection() && !Progress().CurrentCollectionProgress.empty(); }));
    }
    void OpenLobby() {
        game.Tap("StampIcon");
        game.Pass(0.3);
    }
};

}
