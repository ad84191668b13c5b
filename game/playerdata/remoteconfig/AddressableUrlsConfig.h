#pragma once

#include "engine/data/Fields.h"

namespace FirebaseData {

struct PlatformAddressableUrls {
    List<std::string> URLs;

    FIELDS(URLs)
};

// Where the catalogues of downloadable content are.
struct AddressableUrlsConfig {
    PlatformAddressableUrls Android;
    PlatformAddressableUrls iOS;

    FIELDS(Android, iOS)
};

}
