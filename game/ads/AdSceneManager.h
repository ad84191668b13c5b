#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "game/ads/InterstitialAdPlacement.h"
#include "game/foundation/constants/Screens.h"

// The scene "AdScene", between a level and the home screen: with the level gone, the ad has the device's memory to itself.
class AdSceneManager : public Component {
public:
    // Set by whoever loads the scene
    static inline std::string Destination = Constants::SceneName::DASHBOARD;
    static inline InterstitialAdPlacement Placement = InterstitialAdPlacement::OnLevelSuccess;

private:
    void OnStart() override { Run(PrepareAndShowAd()); }
    Task<> PrepareAndShowAd();
    void Proceed();

    bool _completed = false;
};
