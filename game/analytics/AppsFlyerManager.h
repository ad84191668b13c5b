#pragma once

#include <string>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Tells the service that finds out which advertisement brought a player.
class AppsFlyerManager : public Component {
public:
    static inline Ref<AppsFlyerManager> Instance;

    void SetUninstallFCMToken(const std::string& /*token*/) { NotBuiltYet(); }
};
