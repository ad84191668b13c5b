#pragma once

#include <functional>
#include <optional>
#include <string>

// Where a feature's notice differs from the plain one.
struct RetryNotice {
    std::function<void()> onClose = nullptr;     // follows when the player closes it
    bool staysWhileOffline = false;              // "Try again" closes it only once the device is connected
    bool waitsWhileBusy = false;                 // its buttons do nothing while the game is busy
    bool isReported = true;                      // analytics hear of "Try again"
    std::optional<std::string> screenName = {};  // the screen on which it appears, where analytics know that by another name
};

// Tells the player at home that there is no connection. "Try again" closes the notice and then does `again`, which may find the
// same and ask anew.
void OfferRetryWithoutInternet(std::function<void()> again, RetryNotice notice = {});
