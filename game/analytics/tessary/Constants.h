#pragma once

// Settings of the analytics SDK.
namespace HM::Tessary::Constants::API {

inline int TIMEOUT_IN_SECONDS = 30;  // of a request

}
