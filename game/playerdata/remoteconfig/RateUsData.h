#pragma once

#include "engine/data/Fields.h"

namespace FirebaseData {

// How many stars lead to the app store, and how few to the feedback form.
struct RateUsData {
    int upperRatingThreshold = 5;
    int lowerRatingThreshold = 3;

    FIELDS(upperRatingThreshold, lowerRatingThreshold)
};

}
