/*
 * Plays the consent service on one small JSON file, which queries read anew through Recall and
 * changes rewrite whole through Remember. Update takes the status from Unknown to NotRequired or
 * Required, depending on the region, and an answered form takes it to Obtained. Update has to come
 * before ShowFormIfRequired, which asks nothing while the status is still Unknown.
 */
#include "engine/outside/Consent.h"

#include "engine/data/Fields.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Problem.h"
#include "engine/device/Device.h"
#include "engine/outside/Question.h"
#include "engine/time/Wait.h"

namespace Consent {

namespace {

struct Memory {
    PrivacyRegion Region = PrivacyRegion::ConsentRequired;
    ConsentStatus Status = ConsentStatus::Unknown;
    bool Agrees = false;

    FIELDS(Region, Status, Agrees)
};

// Like any service's memory, it isn't among the game's own files.
std::string Path() { return Files::Folder() + "/../outside/consent.json"; }

// A missing file is read as an empty object. One that can't be parsed is reported and gives the
// defaults, so its answer counts as not given.
Memory Recall() try { return FromJson<Memory>(Files::Read(Path()).value_or("{}")); } catch (const std::exception& error) {
    ReportProblem("Consent", error.what());
    return {};
}

void Remember(const Memory& memory) { Files::TryWrite(Path(), ToJson(memory)); }

Task<Error> Ask(std::string title) {
    co_await NextFrame();
    if (FormsStillLoading > 0) {
        --FormsStillLoading;
        co_return "The form is being loaded";
    }
    const bool isAboutSale = Recall().Region == PrivacyRegion::DoNotSell;
    const char* question = isAboutSale ? "Adverts keep this game free. May their makers sell or share what they learn about you?"
                                       : "Adverts keep this game free. May their makers store and use data on this device to "
                                         "choose them for you? You can change your mind in the settings.";
    // A result of 0 stands for the first button and is a yes; any other is stored as a no.
    Answer(co_await Question::Ask(std::move(title), question, {"Consent", isAboutSale ? "Don't sell" : "Decline"},
                                  "outside/Privacy") == 0);
    co_return std::nullopt;
}

}

Task<Error> Update() {
    co_await NextFrame();
    if (!Device::HasInternet()) co_return "Error making request: no connection";
    Memory memory = Recall();
    // A status that is already known is left alone, so calling Update at each start doesn't wipe
    // the player's answer.
    if (memory.Status != ConsentStatus::Unknown) co_return std::nullopt;
    memory.Status = memory.Region == PrivacyRegion::NotRequired ? ConsentStatus::NotRequired : ConsentStatus::Required;
    Remember(memory);
    co_return std::nullopt;
}

ConsentStatus Status() { return Recall().Status; }

PrivacyOptionsRequirement PrivacyOptions() {
    const ConsentStatus status = Status();
    if (status == ConsentStatus::Unknown) return PrivacyOptionsRequirement::Unknown;
    // Obtained counts as Required too, so that a player who has answered can open the form again
    // and change their mind.
    return status == ConsentStatus::NotRequired ? PrivacyOptionsRequirement::NotRequired : PrivacyOptionsRequirement::Required;
}

bool CanRequestAds() {
    const ConsentStatus status = Status();
    // A no is enough as well, since Obtained says only that the form was answered.
    return status == ConsentStatus::NotRequired || status == ConsentStatus::Obtained;
}

void Reset() { MoveTo(Recall().Region); }

Task<Error> ShowFormIfRequired() {
    static Gate gate;  // who comes second finds it answered
    const Gate::Pass pass = co_await gate.Enter();
    // Has to be read after the gate is entered: a caller who waited there while the form was open
    // would otherwise still go by Required and ask again.
    if (Status() != ConsentStatus::Required) co_return std::nullopt;
    co_return co_await Ask("Your privacy");
}

Task<Error> ShowPrivacyOptionsForm() {
    if (PrivacyOptions() != PrivacyOptionsRequirement::Required) co_return "Privacy options form is not required";
    co_return co_await Ask("Privacy options");
}

// Where the question is about the sale of data, nobody needs consent to store some.
bool HasPurposeConsent(int) {
    const Memory memory = Recall();
    // In a DoNotSell region a no also gives true here; it shows in IsSaleOrShareOptOut instead.
    // The number of the purpose makes no difference.
    return memory.Status == ConsentStatus::Obtained && (memory.Agrees || memory.Region == PrivacyRegion::DoNotSell);
}

bool IsSaleOrShareOptOut() {
    const Memory memory = Recall();
    return memory.Status == ConsentStatus::Obtained && !memory.Agrees && memory.Region == PrivacyRegion::DoNotSell;
}

// The fields not named take their defaults, so the status goes back to Unknown and the old answer
// is dropped.
void MoveTo(PrivacyRegion region) { Remember({.Region = region}); }
void Answer(bool agrees) { Remember({Recall().Region, ConsentStatus::Obtained, agrees}); }

}
