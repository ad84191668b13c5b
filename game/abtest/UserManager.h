#pragma once

#include "game/abtest/UserService.h"

namespace ABTestSDK {

class DeviceManager;
class ExperimentFileManager;

// Decides when the service is asked for variables, what it is told about those the device holds, and what is kept of its answer.
// It also tells the service who is playing.
class UserManager {
public:
    UserManager(UserService& service, ExperimentFileManager& files, const DeviceManager& deviceManager);

    Task<bool> SetUId(std::string uId);
    Task<> SetAnalyticsIId(std::string analyticsIId);
    void ReadIdentity();  // anew from the preferences, after those were changed

    Task<bool> GetVariablesV2(GetAllVeriableRequest request, bool shouldRefresh, bool shouldRefreshSegment);
    Task<Shared<VariableDetails>> GetVariable(std::string slug, bool shouldRefresh, int version);
    // Those that are held and that the game asked for in its last batch.
    Task<> RefreshAllVariables();

    int64_t LastFetchTimestamp = 0;  // the server's time at the last fetch of all, in Unix milliseconds

private:
    Task<Variables> WithLocalValues(Variables answered, GetAllVeriableRequest request);

    UserService& service_;
    ExperimentFileManager& files_;
    const DeviceManager& deviceManager_;
    bool shouldCallSetUIdToServer_ = false;
    std::string analyticsIId_;  // the last that the service took
    std::string uid_;
};

}
