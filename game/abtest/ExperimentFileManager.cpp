/*
 * Keeps the variables in memory and brings them to and from the enciphered file on worker threads,
 * which work on copies. Each use first waits for Load, which reads the file once for all who are
 * waiting. StoreVariables merges what is new and starts a write unless one is running; that one
 * then takes the newer state along. No two held variables share a slug, and none is null.
 */
#include "game/abtest/ExperimentFileManager.h"

#include "engine/data/DateTime.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/time/Workers.h"
#include "game/abtest/Experiment.h"
#include "game/abtest/PayloadCoding.h"

namespace ABTestSDK {

static constexpr auto VariablesFilePath = "Variables.dat";

static auto HasSlug(const std::string& slug) {
    // Keeps a reference to the slug, which must outlive the search, and expects no null in the
    // list.
    return [&slug](const Shared<VariableDetails>& variable) { return variable->Slug == slug; };
}

// Those that have a slug, and of each slug the last.
static Variables OnePerSlug(const Variables& variables) {
    Variables kept;
    for (const Shared<VariableDetails>& variable : variables) {
        if (!variable || variable->Slug.empty()) continue;
        // Removing before adding makes the last one win, at its own place: [A1, B, A2] gives [B,
        // A2].
        kept.RemoveWhere(HasSlug(variable->Slug));
        kept.Add(variable);
    }
    return kept;
}

// Old and new take turns: [A, B, C] and [B', D] give [A, B', D, C].
static Variables Merged(const Variables& existing, const Variables& fresh) {
    Variables merged;
    // Goes on until the longer list ends. In the example, B is left out at i = 1 because B'
    // replaces it, and C follows alone at i = 2.
    for (int i = 0; existing.Has(i) || fresh.Has(i); ++i) {
        if (existing.Has(i) && !fresh.Find(HasSlug(existing[i]->Slug))) merged.Add(existing[i]);
        if (fresh.Has(i)) merged.Add(fresh[i]);
    }
    return merged;
}

static Variables ReadVariablesFromFile() try {
    Variables variables;
    Files::Read(VariablesFilePath, [&](const std::string& cipherText) {
        try {
            // Assigned only when both deciphering and parsing succeed, so a damaged text leaves
            // the list empty.
            variables = FromJson<Variables>(EncryptionManager::Decrypt(cipherText));
            return true;
        } catch (const std::exception&) {
            return false;
        }
    });
    return OnePerSlug(variables);
} catch (const FileError&) {
    return {};
}

static void WriteVariablesToFile(const Variables& variables) {
    Files::WriteIfRoom(VariablesFilePath, EncryptionManager::Encrypt(ToDocument(variables).Text(true)));
}

Task<> ExperimentFileManager::Load() {
    // Asks again after waiting, since ReadAgain may have dropped the variables meanwhile.
    // Afterwards they are there to be used.
    while (!variables_) {
        if (!reading_) reading_ = Start(Read());
        co_await reading_;
    }
}

Task<> ExperimentFileManager::Read() {
    co_await writing_;  // or this would bring back what is being replaced
    variables_ = co_await OnWorker(ReadVariablesFromFile);
}

void ExperimentFileManager::ReadAgain() {
    variables_.reset();
    // What wasn't written yet is given up too; a running write would otherwise go on to variables
    // that are gone.
    isFileBehind_ = false;
}

Shared<VariableDetails> ExperimentFileManager::Held(const std::string& slug) const { return variables_->Find(HasSlug(slug)); }

Task<Variables> ExperimentFileManager::GetAllVariables() {
    co_await Load();
    co_return *variables_;
}

Task<Shared<VariableDetails>> ExperimentFileManager::GetVariableBySlug(std::string slug) {
    co_await Load();
    co_return Held(slug);
}

Task<> ExperimentFileManager::StoreVariables(Variables variables) {
    co_await Load();
    variables = OnePerSlug(variables);
    // Most answers bring nothing new, and the file is large.
    const auto isNew = [this](const Shared<VariableDetails>& variable) {
        const Shared<VariableDetails> held = Held(variable->Slug);
        // Compares the contents, since a fresh answer brings new objects even when nothing has
        // changed.
        return !held || *held != *variable;
    };
    if (variables.Find(isNew)) {
        variables_ = Merged(*variables_, variables);
        isFileBehind_ = true;
    }
    // After a failed write the file is still behind, so the next store tries again even if it
    // brings nothing new.
    if (isFileBehind_ && !writing_) writing_ = Start(Write());
    co_await writing_;
}

// What is stored during one write goes into the next, all together.
Task<> ExperimentFileManager::Write() try {
    while (std::exchange(isFileBehind_, false)) co_await OnWorker([variables = *variables_] { WriteVariablesToFile(variables); });
} catch (const std::exception& error) {
    // Nothing remains to be written if ReadAgain dropped the variables during the write.
    isFileBehind_ = variables_.has_value();
    Experiment::Instance().HandleLogEvent("dev_exception_event",
                                          {.kingdom = "ABTestSDK.StoreVariables",
                                           .phylum = "failed",
                                           .analyticsClass = error.what(),
                                           .order = std::to_string(DateTime::UtcNow().ToUnixMilliseconds())});
}

}
