#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/scene/Component.h"

// Asks the player for the consent without which no ads start, and lets them change their mind in the settings.
class GoogleMobileAdsConsentController : public Component {
public:
    using Error = std::optional<std::string>;  // none: all went well
    using Completion = std::function<void(Error)>;

    // A consent holds for 13 months. True when this one was older.
    bool CheckAndResetIfConsentExpired();
    void ResetConsentInformation();

    // Shows the form if the player has to answer it.
    void GatherConsent(Completion onComplete);
    static bool CanRequestAds();

    // From now on this button of the settings is shown exactly where the law asks for it.
    void IsPrivacyOptionsRequired(Ref<SceneObject> privacyOptionsButton);
    void UpdatePrivacyButton() { needsPrivacyButtonUpdate = true; }
    void EnsureConsentInfoUpdatedThenShowPrivacyForm(Completion onComplete = nullptr);

private:
    void OnFrame() override;

    Task<Error> Gather();
    Task<Error> ShowConsentFormIfRequired();
    Task<> UpdateForPrivacyButton();
    Task<Error> WaitAndShowPrivacyForm();
    Task<Error> ShowPrivacyOptionsForm();

    Ref<SceneObject> privacyOptionsButton_;
    bool isPrivacyOptionsRequiredCached = false, needsPrivacyButtonUpdate = false;
};
