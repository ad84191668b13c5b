#pragma once

#include <string>

// The level that the play button would start.
namespace NextLevel {

bool IsBonus();
int CoinsForAd();  // also before the dog's puzzle

void LogTap(const std::string& screen, const char* button);  // for analytics

}
