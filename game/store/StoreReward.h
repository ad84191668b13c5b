#pragma once

#include "engine/scene/Component.h"

// One reward in a pack of the store.
class StoreReward : public Component {};
