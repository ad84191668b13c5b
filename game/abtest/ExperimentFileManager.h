#pragma once

#include "engine/time/Running.h"
#include "game/abtest/WireRecords.h"

namespace ABTestSDK {

// The variables that the device holds: in memory, and in one enciphered file that other threads read and write. A file that
// can't be read counts as empty.
class ExperimentFileManager {
public:
    Task<Variables> GetAllVariables();
    Task<Shared<VariableDetails>> GetVariableBySlug(std::string slug);  // nothing when it isn't held

    // Each takes the place of the one with its slug; of two with one slug the last counts. When the file can't be written, that
    // is reported, and they are held for this run all the same.
    Task<> StoreVariables(Variables variables);
    void ReadAgain();  // at the next use: the app's data may have been wiped

private:
    Task<> Load();
    Task<> Read();
    Task<> Write();
    Shared<VariableDetails> Held(const std::string& slug) const;

    std::optional<Variables> variables_;  // nothing until the file has been read
    bool isFileBehind_ = false;
    Running reading_;
    Running writing_;
};

}
