#pragma once

#include <functional>

// The home screen's notice, as the wheel and the daily bonus use it
namespace Notices {

void ShowNoAds(std::function<void()> afterwards);  // which follow either of its buttons

}
