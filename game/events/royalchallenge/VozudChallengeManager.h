#pragma once

#include "engine/data/Shared.h"
#include "engine/scene/Component.h"

struct VozudChallengeData;

// Keeps the player's group in a file, so that the icon and the board work without the server. It lives as long as the app.
class VozudChallengeManager : public Component {
public:
    static inline Ref<VozudChallengeManager> Instance;

    Shared<::VozudChallengeData> VozudChallengeData;  // may be absent

    void LoadVozudChallengeData();
    void UpdateVozudChallengeData(Shared<::VozudChallengeData> roster);
    void SaveVozudChallengeData() const;

private:
    void OnCreate() override;
};
