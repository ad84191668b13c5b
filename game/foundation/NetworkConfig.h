#pragma once

#include <string>

#include "engine/scene/Component.h"

// Asks the game server what time it is.
class NetworkConfig : public Component {
public:
    static inline Ref<NetworkConfig> Instance;

    // Empty when there is no answer.
    Task<std::string> FetchCurrentServerTime();
    Task<std::string> CreateWebRequest(std::string body);

private:
    void OnCreate() override;
};
