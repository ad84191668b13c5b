#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/data/Enum.h"
#include "engine/scene/Event.h"

// Both are numbered as on phones.
ENUM(ExitReason, Unknown, ExitSelf, Signaled, LowMemory, Crash, CrashNative, ANR, InititalizationFailure, PermissionChange,
     ExcessiveResourceUsage, UserRequested, UserStopped, DependencyDied, Other, Freezer, PackageStateChange, PackageUpdated)
ENUM(ProcessImportance, Foreground = 100, ForeGroundService = 125, Visible = 200, Perceptible = 230, Service = 300,
     TopSleeping = 325, CantSaveState = 350, Cached = 400, Gone = 1000)

// How a run of the program ended. A computer tells a clean quit, a crash, and Signaled for all that gave no warning.
struct ExitRecord {
    ExitReason Reason = ExitReason::Unknown;
    int Status = 0;  // the signal, if it was one
    ProcessImportance Importance = ProcessImportance::Foreground;
    int64_t Timestamp = 0;  // Unix milliseconds; of a sudden end, when the next run found it
    int64_t PssInKB = 0;    // 0: not measured
    int64_t RssInKB = 0;
    std::string Description;
};

struct UnhandledException {
    std::string Message;
    std::string StackTrace;
    std::string Source;  // its type
};

// Phones keep a record of why an app ended. Here each run keeps a marker on the disk that says how it would be found.
namespace ExitRecords {

bool AreKept();                           // older phones keep none
const std::optional<ExitRecord>& Last();  // of the run before this one

// Nothing caught this, and the program ends when the listeners return. They hear of it on the thread that threw.
inline Event<const UnhandledException&> OnUnhandledException;

// Reads the last run's marker and begins this one's. Belongs to the start of the program.
void Open(const std::string& folder);

// ---- For tests ----
void SetAreKept(bool areKept);

}
