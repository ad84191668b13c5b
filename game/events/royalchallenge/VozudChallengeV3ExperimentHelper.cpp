#include "game/events/royalchallenge/VozudChallengeV3ExperimentHelper.h"

#include <cmath>
#include <regex>

#include "engine/data/Names.h"
#include "engine/data/Random.h"
#include "engine/device/Device.h"
#include "game/events/royalchallenge/Challenge.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/VozudChallengeV3VariableValue.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Languages.h"
#include "game/foundation/constants/Resources.h"

using namespace Constants::AnalyticsConstants::VozudChallengeV3;
namespace Code = Constants::LanguageCodes;
using Challenge::V3;

namespace VozudChallengeV3ExperimentHelper {

Shared<VozudChallengeV3VariableValue> GetVozudChallengeV3Value() try {
    if (!ExperimentHelper::VozudChallengeV3Value()) ExperimentHelper::LoadVozudChallengeV3ValueFromCache();
    return ExperimentHelper::VozudChallengeV3Value();
} catch (...) {
    AnalyticsSDK::LogException("VozudChallengeV3ExperimentHelper.GetVozudChallengeV3Value");
    return nullptr;
}

bool IsVozudChallengeV3Enabled() {
    const auto tuning = GetVozudChallengeV3Value();
    return tuning && tuning->IsEnabled;
}

int64_t GameClockUnixSeconds() { return EventClock::UtcNow().As(DateTime::Kind::Utc).ToUnixSeconds(); }

// ---- Who the player is ----

static const char* ByLanguage(const char* english, const char* iberian, const char* other) {
    const std::string& tag = Device::Facts().Language;
    const std::string language = tag.substr(0, tag.find_first_of("-_"));
    return language == Code::ENGLISH ? english : language == Code::SPANISH || language == Code::PORTUGUESE ? iberian : other;
}

std::string GetInstallDateString() { return Preferences::GetText(Constants::PlayerPrefsKeys::SIGN_UP_DATE); }
std::string ResolveLocaleTag() { return ByLanguage("English", "SP", "GFIO"); }
std::string ResolveLocaleTagForAnalytics() { return ByLanguage(LOCALE_EN, LOCALE_SP, LOCALE_GFIO); }

std::string EngTagKey(const std::string& serverTag) {
    if (serverTag.empty()) return "NA";
    std::string key(Trimmed(serverTag));
    for (char& letter : key) letter = char(std::toupper(static_cast<unsigned char>(letter)));
    return key;
}

std::string NormalizeEngTagForAnalytics(const std::string& serverTag) {
    const std::string key = EngTagKey(serverTag);
    return EngagementTagGenus.at(EngagementTagGenus.contains(key) ? key : "NA");
}

bool IsEligibleFromEngTag(const std::string& serverTag) { return EngTagKey(serverTag) != "NA"; }

std::string ClassifyPlayerPoolError(const std::string& message) {
    const auto holds = [&](const char* pattern) { return std::regex_search(message, std::regex(pattern, std::regex::icase)); };
    if (holds("timeout|timed out")) return ERR_TIMEOUT;
    if (holds(R"(\b5\d\d\b)")) return ERR_SERVER_5XX;
    return holds(R"(\b4\d\d\b)") ? ERR_SERVER_4XX : ERR_NETWORK;
}

// ---- Bots ----

std::string AssignBasicFrameIfMissing(const std::string& currentFrameId) {
    if (!currentFrameId.empty()) return currentFrameId;
    return Random::Pick(Constants::Resources::Images::Social::BASIC_FRAMES::AllBasicFrames);
}

bool EnsureBotFramesStamped(VozudChallengeData& data) {
    bool hasChanged = false;
    for (VozudChallengeUser& user : data.users) {
        if (!user.isBot || !user.frameId.empty()) continue;
        user.frameId = AssignBasicFrameIfMissing("");
        hasChanged = true;
    }
    return hasChanged;
}

bool IsBotOnlineNow(const std::string& uniqueId) {
    if (uniqueId.empty() || !V3().IsActive) return false;
    const auto* bot = V3().Bots.Find([&](const VozudChallengeV3BotState& one) { return one.uniqueId == uniqueId; });
    const auto tuning = GetVozudChallengeV3Value();
    if (!bot || !tuning || bot->botType == VozudChallengeV3BotType::Backfill || bot->onlineStartedAtUnix <= 0) return false;
    const int64_t seconds = GameClockUnixSeconds() - bot->onlineStartedAtUnix;
    return seconds >= 0 && seconds < int64_t(tuning->BotOnlineDurationMins) * 60;
}

int Step1OffsetForPlayerScore(int playerScore) { return std::clamp(int(std::floor(float(playerScore) * 0.1f)), 1, 10); }

int RollIncrementIndex(const List<float>& probabilities) {
    if (probabilities.empty()) return 0;
    const float drawn = Random::Between(0, 1);
    float sum = 0;
    for (int index = 0; index < probabilities.Count(); index++)
        if (drawn < (sum += probabilities[index])) return index;
    return probabilities.Count() - 1;
}

bool IsPastScoringCutoff(DateTime lbEndUtc, int cutoffHours) {
    return lbEndUtc.As(DateTime::Kind::Utc).ToUnixSeconds() - GameClockUnixSeconds() <= int64_t(cutoffHours) * 3600;
}

}
