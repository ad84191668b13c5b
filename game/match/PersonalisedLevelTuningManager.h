#pragma once

#include <optional>
#include <string>

#include "engine/data/Enum.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "game/match/ZoneAction.h"

struct ActionConfigData;
struct ActionDetails;
struct PersonalizerConfigValue;
struct PersonalizerDetails;

// The player's mood, guessed from the share of levels that they won without much help.
ENUM(Personalizer, Inflow, Anxiety, Boredom)
// A few levels in a row that are easier or harder because of something the player did.
ENUM(Zone, Breeze, Choke)
ENUM(PersonalizerZone, None, Breeze, Choke)

// Makes levels easier or harder for a player: by how the last ones went, and for a while after certain actions.
class PersonalisedLevelTuningManager : public Component {
public:
    static inline Ref<PersonalisedLevelTuningManager> Instance;

    // ---- Before a level ----

    void SetUserLevelTuning(bool fromTapOnPlayButton);  // finds the mood, and the talon that goes with it
    float GetNextLevelTalonChange();                    // a fraction of the talon; below 0 it takes cards away
    // What else changes, for what the player owns at this moment. Nothing where no tuning applies.
    Shared<PersonalizerConfigValue> GetNextLevelConfigChange();
    std::string GetCurrentPersonalizerName() const;
    static bool ShouldStartApplyingPersonalizedLevelTuning();

    Personalizer CurrentPersonalizer = Personalizer::Inflow;
    float LSI = 0;  // the share of wins in the long window
    int SEI = 0;    // the number of clean wins in the short one
    int SEIWindowSize = 0;
    std::string NextLevelConfigId;

    // ---- After it ----

    void RecordResult();  // the level is won

    // ---- Zones: PersonalisedLevelTuningManager.Zones.cpp ----

    void ZoneActionOccurred(ZoneAction action, std::optional<int> value = {});
    void OnWildRushStreakBreak();
    void OnPersonalisedLevelTunningExperimentInitialized();  // until then actions wait
    static PersonalizerZone GetCurrentZone();

private:
    struct ZoneActionCall {
        ZoneAction Action;
        std::optional<int> Value;
    };

    void OnCreate() override;

    void UpdateNextLevelTalonChange();
    const PersonalizerDetails& GetCurrentPersonalizerDetails() const;

    static std::optional<float> GetCurrentZoneValue();
    static void RemoveCompletedLevelsZoneDetails();
    void ProcessQueue();
    static void ProcessZoneAction(ZoneAction action, std::optional<int> value);
    static void HandleZoneAction(ActionDetails& details, const ActionConfigData& config, Zone zone, ZoneAction action);

    float NextLevelTalonChange = 0;
    List<ZoneActionCall> _zoneActionQueue;
    bool _isPersonalisedLevelTunningExperimentInitialized = false;
};
