#pragma once

#include <string>

#include "engine/data/Fields.h"

namespace Zadivavor {

// Which version of a live event a player met.
struct EventVersionDetails {
    std::string id;
    int instanceId = 0;
    int experimentId = 0;
    int variantId = 0;
    int version = 0;
    std::string variantStatus;
    std::string variantName;
    int segmentId = 0;
    int segmentVariantId = 0;
    int segmentVersion = 0;

    // Of a definition or a progress record.
    bool IsVersionOf(const auto& other) const {
        return experimentId == other.ExperimentId && variantId == other.Variant && version == other.Version &&
               segmentId == other.SegmentId && segmentVariantId == other.SegmentVariantId &&
               segmentVersion == other.SegmentVersion;
    }
    void WriteTo(auto& run) const {
        run.ExperimentId = experimentId;
        run.Variant = variantId;
        run.Version = version;
        run.SegmentId = segmentId;
        run.SegmentVariantId = segmentVariantId;
        run.SegmentVersion = segmentVersion;
    }
    static EventVersionDetails Of(const auto& event) {
        return {.id = event.Id,
                .instanceId = event.EventInstanceId,
                .experimentId = event.ExperimentId,
                .variantId = event.Variant,
                .version = event.Version,
                .segmentId = event.SegmentId,
                .segmentVariantId = event.SegmentVariantId,
                .segmentVersion = event.SegmentVersion};
    }

    FIELDS((id, Style(EmptyAsNull)), instanceId, experimentId, variantId, version, (variantStatus, Style(EmptyAsNull)),
           (variantName, Style(EmptyAsNull)), segmentId, segmentVariantId, segmentVersion)
};

}
