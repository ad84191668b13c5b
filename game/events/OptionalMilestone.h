#pragma once

#include <optional>
#include <string>

#include "engine/data/Enum.h"
#include "engine/data/Fields.h"
#include "game/events/Milestone.h"

ENUM(OptionalMilestoneBehaviour, Add, Replace)
ENUM(OptionalMilestoneConditionType, Event)

struct OptionalMilestoneCondition {
    OptionalMilestoneConditionType Type = OptionalMilestoneConditionType::Event;
    std::string EventId;

    FIELDS(Type, (EventId, Style(EmptyAsNull)))
};

// A step or reward that is there only while another live event runs.
struct OptionalMilestone : Milestone {
    std::optional<OptionalMilestoneCondition> Condition;
    float MilestoneRequirementInPercentage = 0;
    OptionalMilestoneBehaviour Behaviour = OptionalMilestoneBehaviour::Add;

    OptionalMilestone() { IsOptional = true; }

    FIELDS_AFTER(Milestone, Condition, MilestoneRequirementInPercentage, Behaviour)
};
