#pragma once

#include <optional>
#include <string>

#include "engine/data/Fields.h"

namespace ABTestSDK {

// One variable: what an experiment holds for this player. A text that the service left out is empty.
struct VariableDetails {
    std::string Status;
    int Version = 0;
    std::optional<int> VariantId;
    std::string VariantName;
    int Id = 0;  // of the experiment
    std::string Slug;
    std::optional<std::string> Value;  // the payload, as JSON text
    std::string ValueEncoding;         // "gzip" while the value is still packed
    std::string Type;
    std::string Message;
    std::optional<bool> IsLocalVersion;  // the value is the device's own copy or a built-in one
    std::optional<int> SegmentId;
    std::optional<int> SegmentVersion;
    std::optional<int> SegmentVariantId;

    bool operator==(const VariableDetails&) const = default;

    FIELDS((Status, Style(EmptyAsNull)), Version, VariantId, (VariantName, Style(EmptyAsNull)), Id, Slug, Value,
           (ValueEncoding, Style(EmptyAsNull)), (Type, Style(EmptyAsNull)), (Message, Style(EmptyAsNull)), IsLocalVersion,
           SegmentId, SegmentVersion, SegmentVariantId)
};

}
