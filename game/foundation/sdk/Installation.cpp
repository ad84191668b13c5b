/*
 * Keeps an id and a flag in memory beside their stored copies: the setters write both, the getters
 * read memory alone.
 */
#include "game/foundation/sdk/Installation.h"

#include "engine/device/Device.h"
#include "game/foundation/sdk/UniqueId.h"

Installation::Installation(Preference<std::string> id, Preference<bool> hasServerSetIId)
    : storedId_(id), storedHasServerSetIId_(hasServerSetIId) {}

// Until this has run, the id is empty and the flag false, whatever the preferences hold.
void Installation::ReadInstallation() {
    id_ = storedId_.Get();
    hasServerSetIId_ = storedHasServerSetIId_.Get();
}

void Installation::SetInstallationId(const std::string& id) {
    storedId_.Set(id);
    id_ = id;
}

void Installation::CreateInstallationId() { SetInstallationId(NewUniqueId(Device::Facts().Id)); }

void Installation::SetHasServerSetIId(bool has) {
    storedHasServerSetIId_.Set(has);
    hasServerSetIId_ = has;
}
