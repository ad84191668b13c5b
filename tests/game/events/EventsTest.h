#pragma once

#include "engine/data/Json.h"
#include "game/events/EventManager.h"
#include "game/events/IEvent.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/TimeManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/ServerData.h"
#include "tests/Payloads.h"
#include "tests/game/startup/FirstScreenTest.h"

using ServerDataConfig::Player;

// The catalogue on a trusted clock, with only the events that a test gives it. 9 March 2026 is a Monday.
struct EventsTest : FirstScreenTest {
    EventManager& catalogue = *EventManager::Instance;

    void SetUp() override {
        FirstScreenTest::SetUp();
        UseBuiltInRemoteConfig();
        TimeManager::Instance->SetTestingMode(true);
        SetClock(9, 12);
    }

    static DateTime March(int day, int hour, int minute = 0) {
        return DateTime(2026, 3, day, hour, minute, 0, DateTime::Kind::Utc);
    }
    static void SetClock(int day, int hour, int minute = 0) { GameClock::SetTime(March(day, hour, minute)); }

    // From Monday at ten for two days, unless `members` say otherwise
    template <class Kind>
    Shared<Kind> Define(const char* id, const std::string& members = "{}") {
        const auto event = MakeShared<Kind>();
        FromJson(R"({"IsEnabled": true, "StartDay": "Monday", "StartTime": "10:00", "StartTz": "UTC", "Duration": 48,
                     "PlayableDuration": 48, "IconSide": "Left"})",
                 *event);
        FromJson(members, *event);
        event->Id = id;
        catalogue.AllEvents.Add(event);
        return event;
    }
    std::string RunningNow() {
        catalogue.VerifyRunningEvents();
        return IdsOf(catalogue.CurrentRunningEvents);
    }
    static std::string IdsOf(const EventManager::Events& events) {
        std::string ids;
        for (const auto& event : events) ids += (ids.empty() ? "" : " ") + event->Id;
        return ids;
    }
};
