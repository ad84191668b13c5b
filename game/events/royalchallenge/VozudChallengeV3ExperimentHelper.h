#pragma once

#include <cstdint>
#include <string>

#include "engine/data/DateTime.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"

struct VozudChallengeData;
struct VozudChallengeV3VariableValue;

// The tuning of the challenge's third protocol, and its small rules.
namespace VozudChallengeV3ExperimentHelper {

bool IsVozudChallengeV3Enabled();                                  // for new groups
Shared<VozudChallengeV3VariableValue> GetVozudChallengeV3Value();  // may be absent
int64_t GameClockUnixSeconds();

// ---- Who the player is, for the server and for analytics ----
std::string GetInstallDateString();
std::string ResolveLocaleTag();
std::string ResolveLocaleTagForAnalytics();
std::string EngTagKey(const std::string& serverTag);  // "A" to "D" or "NA", as the tuning names them
std::string NormalizeEngTagForAnalytics(const std::string& serverTag);
bool IsEligibleFromEngTag(const std::string& serverTag);
std::string ClassifyPlayerPoolError(const std::string& message);

// ---- Bots ----
std::string AssignBasicFrameIfMissing(const std::string& currentFrameId);
bool EnsureBotFramesStamped(VozudChallengeData& data);  // tells whether any got one
bool IsBotOnlineNow(const std::string& uniqueId);
int Step1OffsetForPlayerScore(int playerScore);
int RollIncrementIndex(const List<float>& probabilities);  // so many trophies
bool IsPastScoringCutoff(DateTime lbEndUtc, int cutoffHours);

}
