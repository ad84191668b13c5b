#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Shows on a button that its ad is still being loaded.
class W2EContinuationHandler : public Component {
public:
    void OnAdLoadingStateChanged(bool /*isLoading*/) { NotBuiltYet(); }
    void ShowNoInternetToast() { NotBuiltYet(); }
};
