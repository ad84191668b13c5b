#pragma once

#include <string>

#include "engine/scene/Component.h"

class EventTeaser;
namespace ServerDataConfig {
struct ConstantUpdatedData;
}

// Decides which places of the home screen show the teaser of their event, and which are there at all.
class EventTeasers : public Component {
public:
    // The first time one after the other, later all at once.
    Task<> Reveal();

    // When the header comes, and when it has gone
    void EnableEventIconParentsIfApplicable();
    void HideEventIconParents();
    static Task<> HideKlEventButton();

    Running previousToastRoutine;  // of the last tap on a teaser

private:
    using SeenFlag = bool ServerDataConfig::ConstantUpdatedData::*;

    Task<> RevealFirstEvents();
    Task<bool> Tease(Ref<EventTeaser> teaser, std::string eventId, double pause);
    Task<> TeaseLater(Ref<EventTeaser> teaser, std::string eventId, int fromLevel, SeenFlag hasSeen);
    void ShowZerirarCastleIfPlayed();

    Ref<EventTeaser> zuziruzUzazuEFS = InScene("zuziruzUzazuEFS"), leaderboardEFS = InScene("leaderboardEFS");
    Ref<EventTeaser> zerirarCastleEFS = InScene("zerirarCastleEFS"), monthlyPassEFS = InScene("monthlyPassEFS");
    Ref<EventTeaser> spinwheelEFS = InScene("spinwheelEFS"), skyDashEFS = InScene("skyDashEFS");
    Ref<EventTeaser> jigsawPuzzleEFS = InScene("jigsawPuzzleEFS"), stampCollectionEFS = InScene("stampCollectionEFS");
    Ref<EventTeaser> trainRaceEFS = InScene("trainRaceEFS");
};
