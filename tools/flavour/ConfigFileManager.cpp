/*
 * Rewrites an Android project in place so that it builds as one flavour. ReplaceFileContents looks
 * up the flavour's ids and file names, then runs five steps: three set one XML attribute each, two
 * copy a file over another. A missing file or entry makes a step return false, and the run goes
 * on. XML that can't be parsed, a file that can't be written or a copy that fails throws instead
 * and ends the run, and what earlier steps wrote stays on disk.
 */
#include "tools/flavour/ConfigFileManager.h"

#include <pugixml.hpp>

#include <stdexcept>

#include "engine/data/Log.h"
#include "game/foundation/constants/AdNetworks.h"
#include "game/foundation/constants/Server.h"

namespace fs = std::filesystem;

static constexpr auto adsManifestFilePath = "Assets/Plugins/Android/GoogleMobileAdsPlugin.androidlib/AndroidManifest.xml";
static constexpr auto androidManifestFilePath = "Assets/Plugins/Android/AndroidManifest.xml";
// These two are relative to Assets, which ReplaceFileContent puts in front. The manifests above
// are relative to the project folder and so name Assets themselves.
static constexpr auto googleServicesFilePath = "google-services.json";
static constexpr auto googleServicesXMLFilePath = "Plugins/Android/FirebaseApp.androidlib/res/values/google-services.xml";

namespace {

// The two services entries are paths of source files below Assets; the others are values to write
// into the manifests.
struct Flavour {
    std::string package, adApplicationId, loginAppId;
    std::string servicesJson, servicesXml;
};

// Dev and Staging share the login id and differ in package and services files. The ad id is the
// same for all three.
Flavour FlavourOf(BuildType buildType) {
    using namespace Constants;
    const std::string& ads = AD_UNIT::ANDROID_IDENTIFIER::PROD();
    const std::string folder = "Scripts/Configuration/Resources/Firebase/";
    switch (buildType) {
        case BuildType::Dev:
            return {App::DEV_BUNDLE_ID, ads, Login::Facebook::DEV(), "google-services-dev.json",
                    folder + "google-services-dev.xml"};
        case BuildType::Staging:
            return {App::STAGE_BUNDLE_ID, ads, Login::Facebook::DEV(), "google-services-staging.json",
                    folder + "google-services-staging.xml"};
        case BuildType::Prod:
            return {App::PROD_BUNDLE_ID, ads, Login::Facebook::PROD(), "google-services-production.json",
                    folder + "google-services-prod.xml"};
    }
    // Only a value cast from outside the three enumerators gets here.
    throw std::invalid_argument("There is no such build type");
}

// Takes whatever isn't Dev or Staging for Prod. That holds because FlavourOf runs first and throws
// on an unknown value.
const char* NameOf(BuildType buildType) {
    return buildType == BuildType::Dev ? "Dev" : buildType == BuildType::Staging ? "Staging" : "Prod";
}

void Load(pugi::xml_document& document, const fs::path& file) {
    // parse_full keeps comments, processing instructions and the declaration in the document. With
    // the default flags they would be lost when Change writes the file back.
    const pugi::xml_parse_result result = document.load_file(file.c_str(), pugi::parse_full);
    if (!result) throw std::runtime_error(file.string() + " is no XML: " + result.description());
}

// The attribute is a handle into the document, so setting it changes what is saved. The callers
// check that it exists: a null handle would ignore the new value, and the log would still report a
// change.
void Change(pugi::xml_document& document, const fs::path& file, pugi::xml_attribute attribute, const std::string& newValue) {
    // Copied before the change, because value() points into the document's own memory.
    const std::string oldValue = attribute.value();
    attribute.set_value(newValue.c_str());
    // Writes the whole document anew, indented by four spaces. A declaration that was loaded is
    // still written; the flag only keeps pugixml from adding one to a file that had none.
    if (!document.save_file(file.c_str(), "    ", pugi::format_default | pugi::format_no_declaration))
        throw std::runtime_error(file.string() + " can't be written");
    Log::Info("[ConfigFileManager] {} in '{}': '{}' -> '{}'", attribute.name(), file.string(), oldValue, newValue);
}

}

bool ConfigFileManager::ReplaceFileContents(BuildType buildType) {
    // Comes before any file is touched, so an unknown build type leaves the project as it was.
    const Flavour flavour = FlavourOf(buildType);
    Log::Info("[ConfigFileManager] ===== ReplaceFileContents START (buildType={}) =====", NameOf(buildType));
    Log::Info("[ConfigFileManager] project '{}', package '{}', ads '{}', login '{}', services '{}' and '{}'", project.string(),
              flavour.package, flavour.adApplicationId, flavour.loginAppId, flavour.servicesJson, flavour.servicesXml);

    bool complete = UpdateXmlAttributeValue(adsManifestFilePath, "android:name", "com.google.android.gms.ads.APPLICATION_ID",
                                            "android:value", flavour.adApplicationId);
    // &= always calls its right side, where && would skip the remaining steps after the first
    // failure. The next step loads this manifest again, which works because each step saves before
    // it returns.
    complete &= UpdateXmlAttributeValueForManifest(androidManifestFilePath, "package", flavour.package);
    // Android reads a value of digits alone as a number. The prefix keeps the id a text: 12345
    // becomes fb12345.
    complete &= UpdateXmlAttributeValue(androidManifestFilePath, "android:name", "com.facebook.sdk.ApplicationId",
                                        "android:value", "fb" + flavour.loginAppId);
    complete &= ReplaceFileContent(googleServicesFilePath, flavour.servicesJson);
    complete &= ReplaceFileContent(googleServicesXMLFilePath, flavour.servicesXml);

    Log::Info("[ConfigFileManager] ===== ReplaceFileContents END (buildType={}) =====", NameOf(buildType));
    return complete;
}

bool ConfigFileManager::UpdateXmlAttributeValue(const std::string& path, const std::string& key, const std::string& value,
                                                const std::string& attribute, const std::string& newValue) {
    if (!fs::exists(project / path)) {
        Log::Error("[ConfigFileManager] UpdateXmlAttributeValue: file does NOT exist: '{}'", path);
        return false;
    }
    pugi::xml_document document;
    Load(document, project / path);
    const pugi::xpath_node_set nodes = document.select_nodes(("//*[@" + key + "='" + value + "']").c_str());
    Log::Info("[ConfigFileManager] Found {} node(s) matching [{}='{}'] in '{}'", nodes.size(), key, value, path);
    // On an empty set first() gives a null node, which the check below catches.
    const pugi::xml_node node = nodes.first().node();
    if (!node) {
        Log::Error("[ConfigFileManager] No nodes matched in '{}' — XML not updated.", path);
        return false;
    }
    // A missing attribute is reported and not created.
    if (!node.attribute(attribute.c_str())) {
        Log::Error("[ConfigFileManager] Attribute '{}' not found on first matching node in '{}'", attribute, path);
        return false;
    }
    Change(document, project / path, node.attribute(attribute.c_str()), newValue);
    return true;
}

bool ConfigFileManager::UpdateXmlAttributeValueForManifest(const std::string& path, const std::string& attribute,
                                                           const std::string& newValue) {
    if (!fs::exists(project / path)) {
        Log::Error("[ConfigFileManager] UpdateXmlAttributeValueForManifest: file does NOT exist: '{}'", path);
        return false;
    }
    pugi::xml_document document;
    Load(document, project / path);
    // Looks only at the top level, so the element needs no key to be found by.
    const pugi::xml_node manifest = document.child("manifest");
    if (!manifest) {
        Log::Error("[ConfigFileManager] Manifest node not found in '{}'", path);
        return false;
    }
    if (!manifest.attribute(attribute.c_str())) {
        Log::Error("[ConfigFileManager] Manifest attribute '{}' not found on root node in '{}'", attribute, path);
        return false;
    }
    Change(document, project / path, manifest.attribute(attribute.c_str()), newValue);
    return true;
}

bool ConfigFileManager::ReplaceFileContent(const std::string& target, const std::string& source) {
    const fs::path to = project / "Assets" / target, from = project / "Assets" / source;
    // A folder of that name counts as missing too.
    const bool targetExists = fs::is_regular_file(to), sourceExists = fs::is_regular_file(from);
    Log::Info("[ConfigFileManager] ReplaceFileContent: target='{}' (exists={}), source='{}' (exists={})", to.string(),
              targetExists, from.string(), sourceExists);
    if (!targetExists || !sourceExists) {
        Log::Error("[ConfigFileManager] Skipping copy. targetExists={}, sourceExists={}. target='{}', source='{}'", targetExists,
                   sourceExists, to.string(), from.string());
        return false;
    }
    // The target exists by now, and without overwrite_existing copy_file would throw for that very
    // reason.
    fs::copy_file(from, to, fs::copy_options::overwrite_existing);
    Log::Info("[ConfigFileManager] Replaced content of {} with {}", to.string(), from.string());
    return true;
}
