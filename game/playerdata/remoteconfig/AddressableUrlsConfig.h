/*
 * Lists of content addresses kept separately for the two platforms; the configuration counts as
 * usable once the Android list has an entry.
 */
#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"

namespace FirebaseData {

struct PlatformAddressableUrls {
    List<std::string> URLs;

    FIELDS(URLs)
};

// Where the catalogues of downloadable content are.
struct AddressableUrlsConfig {
    PlatformAddressableUrls Android;
    PlatformAddressableUrls iOS;

    bool IsUsable() const { return !Android.URLs.empty(); }

    FIELDS(Android, iOS)
};

}
