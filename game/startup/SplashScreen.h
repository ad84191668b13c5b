#pragma once

#include "engine/scene/Component.h"

// The way from the app's icon to the home screen.
class SplashScreen : public Component {
public:
    static inline Ref<SplashScreen> Instance;

    bool isExperimentFetched = false;
};
