#pragma once

#include <string>

// The notification service of the player's desktop. The library that speaks to it is loaded only where a service can be, so that
// no other machine waits for it.
namespace DesktopNotices {

void LookForService();  // once, on another thread
bool AreShown();        // false until a service has answered

void Show(std::string title, std::string text, std::string picture);  // of content/sprites/reminders

}
