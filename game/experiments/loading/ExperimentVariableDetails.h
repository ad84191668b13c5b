#pragma once

#include <optional>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/JsonDocument.h"

// What the device keeps of an experiment: the player's assignment and its payload. It reads the copies of all loaders, and the
// built-in defaults, which have nothing but a payload.
struct ExperimentVariableDetails {
    std::string Status;
    int Version = 0;
    int VariantId = 0;
    std::string VariantName;
    int SegmentVersion = 0;
    int SegmentVariantId = 0;
    Json variableValue;
    std::optional<std::string> Value;  // the payload as text, in a copy of the service's own answer
    bool ShouldApplyExperiment = true;

    // Throws BadJson.
    static ExperimentVariableDetails Parse(std::string_view text);
    Json Payload() const;

    FIELDS(Status, Version, VariantId, VariantName, SegmentVersion, SegmentVariantId, variableValue, Value, ShouldApplyExperiment)
};

// An empty text is no payload. Throws BadJson.
Json ParsePayload(std::string_view text);
