#pragma once

#include <functional>
#include <string>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

class Text;

// Offers lives to a player who has none left.
class NoLivesPopup : public Component {
public:
    Ref<SceneObject> NoLivesPopupObject;
    Ref<Text> NoLivesPopupTimerText = Maybe("NoLivesPopupTimerText");
    Ref<Text> NoLivesPopupRefillCoinCostText = Maybe("NoLivesPopupRefillCoinCostText");

    void SetWatchAdsActive(bool /*isActive*/) { NotBuiltYet(); }
    void SetWatchAdsText(const std::string& /*text*/) { NotBuiltYet(); }

    void OnNoLivesPopupCloseAction(std::function<void()> /*action*/) { NotBuiltYet(); }
};
