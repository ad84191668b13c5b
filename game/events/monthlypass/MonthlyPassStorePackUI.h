#pragma once

#include "engine/data/NotBuiltYet.h"
#include "game/store/StorePackUI.h"

// The tile of the pass in the store.
class MonthlyPassStorePackUI : public Component {
public:
    void Setup(const StorePack& /*storePack*/, const Purchases::Product* /*product*/, PackType /*packType*/) { NotBuiltYet(); }
};
