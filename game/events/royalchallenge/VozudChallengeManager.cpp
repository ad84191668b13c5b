#include "game/events/royalchallenge/VozudChallengeManager.h"

#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "engine/scene/Stage.h"
#include "game/events/royalchallenge/VozudChallengeData.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/Experiments.h"
#include "game/foundation/constants/Time.h"

COMPONENT(VozudChallengeManager);

using namespace Constants::ABTestVariables;

void VozudChallengeManager::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
    Object().SetParent(Stage::Kept());
    LoadVozudChallengeData();
}

void VozudChallengeManager::LoadVozudChallengeData() try {
    VozudChallengeData = nullptr;
    const std::string text = FileHandler::ReadFile(VozudChallengeDataFileName, FolderName);
    if (!text.empty()) VozudChallengeData = FromJson<Shared<::VozudChallengeData>>(text);
} catch (const BadJson&) {
    // The server has the group too.
}

void VozudChallengeManager::UpdateVozudChallengeData(Shared<::VozudChallengeData> roster) {
    VozudChallengeData = std::move(roster);
    SaveVozudChallengeData();
}

void VozudChallengeManager::SaveVozudChallengeData() const {
    Files::TryWrite(FileHandler::GetPath(VozudChallengeDataFileName, FolderName), ToJson(VozudChallengeData));
}

// ---- An entry ----

bool VozudChallengeUser::IsThePlayer() const {
    return !uniqueId.empty() && uniqueId == Preferences::GetText(StaticData::UserUniqueID);
}

bool VozudChallengeUser::ShouldShowOnline() const {
    if (isBot) return Random::Range(0, 2) == 0;
    const std::optional<DateTime> last = DateTime::Parse(lastActive);
    const double minutes = last ? EventClock::Since(*last).TotalMinutes() : -1;
    return minutes >= 0 && minutes <= Constants::Time::MINUTE_IN_AN_HOUR;
}
