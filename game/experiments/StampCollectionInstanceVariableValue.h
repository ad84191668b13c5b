#pragma once

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "game/events/stamps/StampCollectionInstance.h"

// The seasons of the stamp album.
struct StampCollectionInstanceVariableValue {
    List<Shared<StampCollectionInstance>> Instances;

    FIELDS(Instances)
};
