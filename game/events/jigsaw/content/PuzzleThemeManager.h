#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/content/IDownloadManager.h"

struct PuzzleThemePack;

// Knows which week's pictures the player needs, loads them and keeps them. It lives as long as the app.
class PuzzleThemeManager : public Component, public IDownloadManager {
public:
    static inline Ref<PuzzleThemeManager> Instance;

    Shared<PuzzleThemePack> CurrentPuzzlePack;
    std::string CurrentBundleName;  // the week that it belongs to
    Event<Shared<PuzzleThemePack>> OnThemePackLoaded;
    Event<> OnThemePackUpdated;

    void SetCurrentPuzzlePack(Shared<PuzzleThemePack> pack, std::string bundleName = "");

    struct Bundle {
        std::string Name, Version;
        bool IsJoined = false;  // the player's record names it
    };
    // The week that the player is in, for as long as it has something to give; else, from shortly before the event opens to them,
    // the one that runs or comes next.
    static std::optional<Bundle> ResolvePuzzleBundleToLoad();

    // ---- In the background; the events tell when it is there ----

    void LoadPuzzleThemePack();
    void LoadCurrentThemePack() { LoadPuzzleThemePack(); }
    Running Loading;

    // ---- To wait for ----

    Task<> LoadPuzzleThemePackAsync();  // the only one that throws
    Task<> LoadCurrentThemePackAsync();
    Task<> LoadCurrentThemePackWithProgress(std::function<void(float)> onProgress);  // only a week that was joined
    Task<bool> CheckIfDownloadRequiredAsync() override;                              // loads what is on the device
    Task<bool> DownloadWithProgress(std::function<void(float)> onProgress) override;

private:
    void OnCreate() override;
    Task<> Load(Bundle bundle);
    Task<> LoadInBackground(Bundle bundle);
};

// For those outside the event who show a token as a reward.
namespace JigsawThemeManager {

std::string GetDooberSprite();  // of the week, else a plain one

}
