/*
 * Chooses the catalog URLs and request headers of the environment fixed at compile time, and
 * builds the CDN base from a setting. The lists start empty: a URL added after
 * RemoteAddressablesLayer::InitializeAsync has read them is not loaded by it.
 */
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "game/foundation/Settings.h"

// What RemoteAddressablesLayer starts with in each environment.
namespace RemoteAddressablesConstants {

enum class Env { Dev, Staging, Prod };
inline constexpr Env CurrentEnv = Env::Prod;

inline std::vector<std::string> DevCatalogs, StagingCatalogs, ProdCatalogs;
inline std::vector<std::pair<std::string, std::string>> DevHeaders, StagingHeaders, ProdHeaders;

inline const auto& CatalogUrls() {
    return CurrentEnv == Env::Dev ? DevCatalogs : CurrentEnv == Env::Staging ? StagingCatalogs : ProdCatalogs;
}
inline const auto& Headers() {
    return CurrentEnv == Env::Dev ? DevHeaders : CurrentEnv == Env::Staging ? StagingHeaders : ProdHeaders;
}

inline std::string GetCdnBase() { return Settings::Text("content_server") + "/JigsawPuzzle"; }

}
