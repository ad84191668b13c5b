#pragma once

// Settings of the A/B-test SDK.
namespace ABTestSDK::Constants::API {

inline int TIMEOUT_IN_SECONDS = 30;  // of a request

}
