#pragma once

#include "engine/scene/Ref.h"

class CloudPatchObject;
class KiteObject;

// What a played card took off the table besides itself.
struct KiteBlockerUndoData {
    Ref<KiteObject> Kite;
    Ref<CloudPatchObject> Cloud;
};
