#pragma once

#include <string>

namespace Dozarodev::Sync {

// How one push of the player's record to the server ended.
struct PushResult {
    bool Ok = false;       // the server holds the current record
    bool Skipped = false;  // no request was needed
    std::string Reason;    // why it did not end in an accepted request; empty after one
    std::string Mode;      // "patch" or "full", as last sent; empty when nothing was
    int Version = 0;
    int Status = 0;       // of the last answer; 0 when none came
    int ServerLevel = 0;  // both from a server that ignored the push
    int ServerVersion = 0;
};

}
