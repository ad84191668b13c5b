#pragma once

#include <string>

// The level that the play button would start.
namespace NextLevel {

bool IsBonus();
int CoinsForAd();  // also before the dog's puzzle

// For analytics
std::string Number();
std::string Attempt();
void LogTap(const std::string& screen, const char* button);

}
