#pragma once

#include <optional>
#include <string>

#include "engine/data/Shared.h"

struct W2ERecoveryDailyData;
struct W2ERecoveryRecord;

struct W2ERecoveryValidationResult {
    std::string DenialReason;           // empty when it is valid
    std::optional<int> ExitReasonCode;  // when that is the reason
    bool IsValid() const { return DenialReason.empty(); }
};

// Whether the reward of a record is owed: only if the system ended the game during the ad, a moment ago, and not too often a day.
namespace W2ERecoveryValidator {

W2ERecoveryValidationResult Validate(const Shared<W2ERecoveryRecord>& record, const Shared<W2ERecoveryDailyData>& counter);

double ElapsedMinutes(const W2ERecoveryRecord& record);
void RollToToday(W2ERecoveryDailyData& counter);

}
