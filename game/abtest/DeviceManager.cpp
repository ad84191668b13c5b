#include "game/abtest/DeviceManager.h"

#include "engine/device/Device.h"
#include "game/abtest/PreferenceKeys.h"
#include "game/foundation/sdk/UniqueId.h"

namespace ABTestSDK {

DeviceManager::DeviceManager()
    : hasServerSetIId_(Stored::HasServerSetIId.Get()), installationId_(Stored::UniqueInstanceId.Get()) {
    if (!hasServerSetIId_) CreateInstallationId();
}

void DeviceManager::SetInstallationId(const std::string& instanceId) {
    Stored::UniqueInstanceId.Set(instanceId);
    installationId_ = instanceId;
}

void DeviceManager::CreateInstallationId() { SetInstallationId(NewUniqueId(Device::Facts().Id)); }

void DeviceManager::SetHasServerSetIId(bool has) {
    Stored::HasServerSetIId.Set(has);
    hasServerSetIId_ = has;
}

}
