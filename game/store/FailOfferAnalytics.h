#pragma once

#include "engine/data/NotBuiltYet.h"

// What players make of the offer on a lost level.
namespace FailOfferAnalytics {

inline void LogRejection(const char* /*rejectionClass*/) { NotBuiltYet(); }

}
