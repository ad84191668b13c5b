#pragma once

#include <optional>
#include <string>

#include "engine/data/Enum.h"
#include "engine/time/Task.h"

ENUM(ConsentStatus, Unknown, NotRequired, Required, Obtained)  // Obtained: the form was answered, with yes or with no
ENUM(PrivacyOptionsRequirement, Unknown, NotRequired, Required)

// Which law holds where the device is: none, one that asks for consent, or one that lets people forbid the sale of their data.
ENUM(PrivacyRegion, NotRequired, ConsentRequired, DoNotSell)

// The service that asks players what may be done with their data, and keeps their answer on the device. On a computer it asks
// with a Question, and needs the internet connection to learn the region.
namespace Consent {

using Error = std::optional<std::string>;  // none: all went well

Task<Error> Update();  // finds out whether the player has to be asked
ConsentStatus Status();
PrivacyOptionsRequirement PrivacyOptions();  // whether the game has to offer the second form
bool CanRequestAds();
void Reset();

Task<Error> ShowFormIfRequired();
Task<Error> ShowPrivacyOptionsForm();

// What the player answered
bool HasPurposeConsent(int purposeId);
bool IsSaleOrShareOptOut();

// ---- For tests and stories ----
void MoveTo(PrivacyRegion region);  // with nothing known or answered there yet
void Answer(bool agrees);           // as if the form had been shown
inline int FormsStillLoading = 0;   // so many times a form says that it isn't there yet

}
