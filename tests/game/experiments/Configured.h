#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/data/JsonDocument.h"
#include "game/analytics/EventProperties.h"
#include "tests/game/Await.h"

// The start of the game as far as the experiments take part in it, with the real service.
namespace Configured {

void Live(const std::function<void(Game&)>& life);

// Up to the moment before they are configured. A device without their files is at its first launch.
void Prepare(Game& game, bool isOnline = true);
// Tells what the task throws, or nothing.
std::string Finish(Game& game, Task<> task);
// Both, and then the splash screen is gone.
std::string Start(Game& game, bool isOnline = true);
void InstallVersion(const char* appVersion);
void FirstLife();  // a first launch that goes well

// The device's copy of an experiment
std::string PathOf(const std::string& slug);
Json Copy(const std::string& slug);
void ReplaceCopy(const std::string& slug, const std::string& text);
void ForgetVariables();  // those that the A/B client holds; before Prepare

// The experiment as the service has it on file, to be changed and added again
Json Definition(const std::string& slug);
void Publish(Game& game, const std::string& slug, int version, const std::string& patch);

std::optional<EventProperties> Reported(const char* event, const std::string& kingdom, const std::string& phylum);
std::optional<EventProperties> Assignment(const std::string& slug, const std::string& kingdom, const char* event = "experiment");

}
