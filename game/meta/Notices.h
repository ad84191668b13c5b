#pragma once

#include <functional>

// The home screen's notices, as the wheel and the daily bonus use them: each goes on with what the player had tried.
namespace Notices {

void ShowNoAds(std::function<void()> afterwards);  // after either of its buttons
void ShowNoInternet(std::function<void()> retry);

}
