#pragma once

#include "engine/data/Fields.h"
#include "engine/data/List.h"

// A reward is given after all when the system ended the game during its ad.
struct W2ERecoveryVariableValue {
    bool IsEnabled = false;
    int MaxRecoveriesPerDay = 3;
    int RecoveryWindowMinutes = 3;
    List<int> OsKillReasonCodes{2, 3, 8, 9, 12, 13, 14};  // a payload can add to these, but not take any away

    void AddOsKillReasonCodes(List<int> codes) {
        for (int code : codes)
            if (!OsKillReasonCodes.Contains(code)) OsKillReasonCodes.Add(code);
    }

    FIELDS((IsEnabled, Key("w2e_recovery_enabled")), (MaxRecoveriesPerDay, Key("w2e_recovery_max_per_day")),
           (RecoveryWindowMinutes, Key("w2e_recovery_window_minutes")),
           (OsKillReasonCodes, Key("w2e_recovery_os_kill_reason_codes"), Via(&W2ERecoveryVariableValue::AddOsKillReasonCodes)))
};
