#pragma once

#include "engine/data/Fields.h"

namespace FirebaseData {

// When the player last took or turned down the offer after a lost level. 0: never.
struct FailOfferUserState {
    int LastPurchaseLevel = 0;
    int LastRejectionLevel = 0;
    int LastRejectionAttemptNumber = 0;

    FIELDS(LastPurchaseLevel, LastRejectionLevel, LastRejectionAttemptNumber)
};

}
