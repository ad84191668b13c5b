#pragma once

#include <string>

#include "engine/data/Fields.h"

// How many lost ad rewards were given again on a day ("yyyy-MM-dd").
struct W2ERecoveryDailyData {
    int RecoveriesGrantedToday = 0;
    std::string LastRecoveryDateStr;

    FIELDS(RecoveriesGrantedToday, LastRecoveryDateStr)
};
