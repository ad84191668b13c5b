#pragma once

#include <string>

// What the player has allowed, as the ad networks and the analytics need to know it.
namespace AdPrivacy {

// To store and use data on the device
bool HasUserConsent();

// The player has forbidden the sale of their data. The answer is kept; after a form it must be asked for anew.
bool ResolveDoNotSell(bool forceRefresh);

// Tells the makers what a network was given.
void LogPrivacyOptions(bool hasUserConsent, bool doNotSell);

// As analytics name them
std::string GetPrivacyOptionsRequirementStatusValue();
std::string GetConsentStatus();
inline const char* TextOf(bool flag) { return flag ? "True" : "False"; }

}
