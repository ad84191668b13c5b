#pragma once

#include <filesystem>
#include <string>

// Packs the sources of what the game downloads into the files that the content server hands out. The place of a folder tells
// what it is, and where it is served:
//   bundles/NAME/          a bundle that the game finds by keys and labels   content/bundles/NAME.zip
//   puzzles/NAME/VERSION/  the same with a catalog of its own                JigsawPuzzle/Android/Puzzles/NAME/VERSION/
//   areas/FOLDER/NAME/     a castle area, found by its address               content/FOLDER/NAME
//   levels/PATH/           a pack of the levels that lie in it               levels/PATH.zip
//   files/PATH             a file as it is                                   PATH
// A bundle of the first kind may have a bundle.json: {"Labels": ["TrainRace"], "Needs": ["another bundle"]}.
// The texts of records get their other languages here (engine/content/Translations.h).
struct Packer {
    std::filesystem::path Sources, Target;
    std::string Server;                      // the address at which the game finds Target
    std::string CatalogName = "catalog";     // content/NAME.json lists the bundles
    std::filesystem::path Game = "content";  // whose names no bundle may hide

    // Packs what has changed, removes what has no source any more, and tells how many files it wrote. Throws with the reason when
    // something is wrong in the sources, such as a name that two bundles use.
    int Run() const;
};
