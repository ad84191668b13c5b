#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class ToastAppear;

// Turns a watch-ad button into a spinner while its ad is being loaded. When none comes the player is asked to try again; after
// the second time in a row there are none.
class W2EContinuationHandler : public Component {
public:
    static constexpr int MaxContinuationRetries = 2, ToastSortingOrder = 42;
    static constexpr double ToastMessageSeconds = 1;

    void Subscribe();  // while its button is shown
    void Unsubscribe();
    void OnAdLoadingStateChanged(bool isAdLoading);
    void Reset();
    bool IsLoading() const { return isLoading; }
    Event<> OnEnterLoading, OnExitLoading, OnMaxRetriesExhausted;

    void ShowNoInternetToast();
    void ShowRetryToast();
    void ShowToast(const std::string& text);

protected:
    virtual bool IsContinuationApplicable() const;

private:
    static float GetWaitTime();
    void EnterLoadingState();
    Task<> TimeoutRoutine();
    void EndLoadingState();
    void HandleFailure();
    void CleanupLoadingUI();

    Ref<SceneObject> spinnerObject = InScene("Spinner"), contentObject = InScene("Offer");
    Ref<ToastAppear> toast = InScene("AdToast");
    bool isLoading = false, isExhausted = false;
    int retryCount = 0;
    Running timeoutRoutine;
};

// That of a button with a badge, which waits whether ads are capped or not.
class W2EContinuationBadgeHandler : public W2EContinuationHandler {
    bool IsContinuationApplicable() const override;
};
