#include <cstdio>
#include <exception>
#include <map>
#include <string>

#include "engine/data/Log.h"
#include "tools/flavour/ConfigFileManager.h"

// flavour PROJECT development|staging|production: prepares the Android project in that folder for one flavour of the game.
int main(int count, char** arguments) {
    static const std::map<std::string, BuildType> types = {
        {"development", BuildType::Dev}, {"staging", BuildType::Staging}, {"production", BuildType::Prod}};
    if (count != 3 || !types.contains(arguments[2])) {
        std::fputs("flavour PROJECT development|staging|production\n", stderr);
        return 2;
    }
    try {
        return ConfigFileManager(arguments[1]).ReplaceFileContents(types.at(arguments[2])) ? 0 : 1;
    } catch (const std::exception& problem) {
        Log::Error("[ConfigFileManager] {}", problem.what());
        return 1;
    }
}
