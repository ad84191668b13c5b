#pragma once

#include <map>
#include <string>

#include "engine/content/LoadHandle.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"

struct PuzzleThemePack;

// Loads the pictures of past weeks when the player asks for them in the album, and keeps them for as long as the app lives.
class AlbumThemeManager : public Component {
public:
    static inline Ref<AlbumThemeManager> Instance;

    bool IsPuzzleThemePackLoaded(const std::string& bundleName) const { return bool(GetPuzzleThemePack(bundleName)); }
    Shared<PuzzleThemePack> GetPuzzleThemePack(const std::string& bundleName) const;
    // Whether it is there now. The download goes on when nobody waits for it any more.
    Task<bool> LoadPuzzleThemePack(std::string bundleName);

private:
    void OnCreate() override;
    Task<> Download(std::string bundleName);
    static std::string GetPuzzleBundleVersionByThemeName(const std::string& bundleName);

    std::map<std::string, LoadHandleOf<PuzzleThemePack>> puzzleThemePacks;
    std::map<std::string, Running> loadingPuzzles;
};
