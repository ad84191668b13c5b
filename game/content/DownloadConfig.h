#pragma once

#include <functional>
#include <string>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

// Brings the content that doesn't come with the game: castle areas, levels, pictures. When the player's castle area is there, it
// opens the game.
class DownloadConfig : public Component {
public:
    static inline Ref<DownloadConfig> Instance;
    static inline Event<float> DownloadingAction;  // how far a download has come
    static inline Event<int> OnDownloadComplete;

    // ---- From the player's record into the game: DownloadConfig.LoadGame.cpp ----

    void LoadData() { DownloadBundles(); }
    void DownloadBundles();  // the castle area, and then the game
    void ResetLoginData();   // the same for another account
    static void LoadGame();  // an unfinished level, or the home screen

    // ---- Castle areas ----

    Event<> Action;  // the player's area is there
    void DownloadCurrentArea();
    bool shouldAreaDownloadRequired = false;  // it has to wait until the start can ask the player
    bool ShouldRestoreAreaRewards = false;
    void RestoreRewards() { NotBuiltYet(); }

    // ---- Other content ----

    // Whether the player can't go on without a download
    Task<bool> CheckIfAnyDownloadRequired() { co_return NotBuiltYet(); }
    // A castle area, by its place from 0, and a level pack; without an address there is none. Tells whether both are there.
    Task<bool> DownloadAndTrackProgress(std::string /*levelPack*/, int /*area*/, bool /*shouldSetToCurrentArea*/,
                                        std::function<void(float)> /*onProgress*/) {
        co_return NotBuiltYet();
    }
    void StartBackgroundEventDownloads() { NotBuiltYet(); }
    static void ClearDownloads() { NotBuiltYet(); }

    static inline std::string DefaultSprite = "profile/default";  // for a player without a picture
    // Gives the sprite of the picture at an address, or of a picture written as Base64 text.
    void DownloadProfile(std::function<void(std::string)> /*loaded*/, const std::string& /*url*/) { NotBuiltYet(); }

private:
    void OnCreate() override;
    void OnStart() override;
};
