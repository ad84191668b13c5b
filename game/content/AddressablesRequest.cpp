/*
 * Formats a request's error as text and keeps the two times from which its duration is worked out.
 */
#include "game/content/AddressablesRequest.h"

#include <fmt/format.h>

std::string AddressablesRequestError::ToString() const {
    return fmt::format("AddressablesRequestError [RequestId: {}, Address: {}, ErrorCode: {}, Message: {}]", RequestId, Address,
                       ErrorCode, Message);
}

void AddressablesRequest::SetStatus(AddressablesRequestStatus status) {
    using enum AddressablesRequestStatus;
    Status = status;
    if (status == Downloading) StartedAt = DateTime::UtcNow();
    if (status == Completed || status == Failed) CompletedAt = DateTime::UtcNow();
}

// Gives 0 unless both times are set, as for a request that failed before its download or load
// began.
int64_t AddressablesRequest::GetDurationMs() const {
    return StartedAt && CompletedAt ? static_cast<int64_t>((*CompletedAt - *StartedAt).TotalMilliseconds()) : 0;
}
