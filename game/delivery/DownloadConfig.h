#pragma once

#include <functional>
#include <string>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

// Brings the content that doesn't come with the game: castle areas, levels, pictures.
class DownloadConfig : public Component {
public:
    static inline Ref<DownloadConfig> Instance;
    static inline Event<float> DownloadingAction;  // how far a download has come
    static inline Event<int> OnDownloadComplete;

    static inline std::string DefaultSprite = "profile/default";  // for a player without a picture
    bool ShouldRestoreAreaRewards = false;

    void LoadData() { NotBuiltYet(); }
    void ResetLoginData() { NotBuiltYet(); }
    // From the start on to an unfinished level or the home screen
    static void LoadGame();
    // Gives the sprite of the picture at an address, or of a picture written as Base64 text.
    void DownloadProfile(std::function<void(std::string)> /*loaded*/, const std::string& /*url*/) { NotBuiltYet(); }
    void RestoreRewards() { NotBuiltYet(); }
    static void ClearDownloads() { NotBuiltYet(); }
};
