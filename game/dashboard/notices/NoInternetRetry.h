#pragma once

#include <functional>

// Tells the player at home that there is no connection. "Try again" closes the notice and then does `again`, which may find the
// same and ask anew.
void OfferRetryWithoutInternet(std::function<void()> again);
