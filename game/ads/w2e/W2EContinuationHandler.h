#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Shows on a button that its ad is still being loaded.
class W2EContinuationHandler : public Component {
public:
    void Subscribe() { NotBuiltYet(); }  // while its button is shown
    void Unsubscribe() { NotBuiltYet(); }
    void OnAdLoadingStateChanged(bool /*isLoading*/) { NotBuiltYet(); }
    void ShowNoInternetToast() { NotBuiltYet(); }
};
