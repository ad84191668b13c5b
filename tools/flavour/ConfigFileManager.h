#pragma once

#include <filesystem>
#include <string>

enum class BuildType { Dev, Staging, Prod };

// Prepares the files of an Android project for one flavour of the game: its package, the ids it has with the ad network and the
// social login, and the accounts of the push and analytics services.
// A step whose file or entry is missing is logged and left out; the others still run. Every operation tells whether it was
// complete.
class ConfigFileManager {
public:
    explicit ConfigFileManager(std::filesystem::path project) : project(std::move(project)) {}

    bool ReplaceFileContents(BuildType buildType);

    // Changes `attribute` on the first element whose `key` is `value`.
    bool UpdateXmlAttributeValue(const std::string& path, const std::string& key, const std::string& value,
                                 const std::string& attribute, const std::string& newValue);
    bool UpdateXmlAttributeValueForManifest(const std::string& path, const std::string& attribute, const std::string& newValue);
    // Puts the source's content into the target. Both lie in the project's asset folder, and both must exist.
    bool ReplaceFileContent(const std::string& target, const std::string& source);

private:
    std::filesystem::path project;
};
