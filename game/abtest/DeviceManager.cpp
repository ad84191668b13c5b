/*
 * Reads what is stored first, since that decides whether a new id is made.
 */
#include "game/abtest/DeviceManager.h"

#include "game/abtest/PreferenceKeys.h"

namespace ABTestSDK {

DeviceManager::DeviceManager() : Installation(Stored::UniqueInstanceId, Stored::HasServerSetIId) {
    ReadInstallation();
    if (!HasServerSetIId()) CreateInstallationId();
}

}
