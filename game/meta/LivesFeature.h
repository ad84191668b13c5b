#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/data/TimeSpan.h"
#include "engine/scene/Component.h"
#include "game/meta/NoLivesPopup.h"

class Text;

// The player's lives.
class LivesFeature : public Component {
public:
    static inline Ref<LivesFeature> Instance;

    Ref<NoLivesPopup> NoLivesPopup_;
    Ref<SceneObject> LivesHUD = Maybe("LivesHUD"), LivesHUDInfiniteIcon = Maybe("LivesHUDInfiniteIcon");  // the counter
    Ref<Text> LivesHUDLivesText = Maybe("LivesHUDLivesText"), LivesHUDTimerText = Maybe("LivesHUDTimerText");

    Ref<SceneObject> AddLivesIconObject = Maybe("AddLivesIconObject");

    void DecrementLives() { NotBuiltYet(); }
    void SubscribeTimeUpdateForLives() { NotBuiltYet(); }  // they grow back from now on, unless they do already
    TimeSpan TimeTillRegenTimeForLives() { return NotBuiltYet(); }
    Ref<NoLivesPopup> GetOrCreateNoLivesPopup() { return NotBuiltYet(); }
    void LogNoLivesPopupViewed() { NotBuiltYet(); }
};
