#pragma once

#include <cstdint>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"

// A bundle as a catalog lists it. Each of its records, templates, sprites and sounds is an asset, whose name is its key.
struct CatalogEntry {
    std::string Name;
    std::string Address;
    int Version = 0;
    int64_t Size = 0;
    std::string Sha256;
    List<std::string> Needs;   // the names of bundles in the same catalog that are downloaded and opened with it
    List<std::string> Labels;  // more keys, each of which stands for all its assets
    List<std::string> Records, Templates, Sprites, Sounds;

    FIELDS(Name, Address, Version, Size, Sha256, Needs, Labels, Records, Templates, Sprites, Sounds)
};

// Tells what there is to download. The build writes them; the game reads them through Addressables.
struct Catalog {
    List<CatalogEntry> Bundles;

    FIELDS(Bundles)
};
