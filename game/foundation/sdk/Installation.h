#pragma once

#include <string>

#include "game/foundation/sdk/Preference.h"

// Who this installation is to a service: the game makes up an id, until the service assigns one of its own. The analytics and the
// experiments each know it by another.
class Installation {
public:
    const std::string& GetInstallationId() const { return id_; }
    void SetInstallationId(const std::string& id);
    void CreateInstallationId();

    bool HasServerSetIId() const { return hasServerSetIId_; }
    void SetHasServerSetIId(bool has);

protected:
    Installation(Preference<std::string> id, Preference<bool> hasServerSetIId);
    void ReadInstallation();  // from the preferences

private:
    Preference<std::string> storedId_;
    Preference<bool> storedHasServerSetIId_;
    std::string id_;
    bool hasServerSetIId_ = false;
};
