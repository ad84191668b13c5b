#include "game/foundation/FileHandler.h"

#include "engine/content/Content.h"
#include "engine/data/Files.h"
#include "engine/draw/Bitmap.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/ImageEncryption.h"
#include "game/foundation/constants/AnalyticsEvents.h"

namespace FileHandler {

std::string GetPath(const std::string& filename, const std::string& subFolderName) {
    return Files::Folder() + "/" + subFolderName + "/" + filename;
}

bool FileExits(const std::string& filename, const std::string& FolderName) {
    return Files::Exists(GetPath(filename, FolderName));
}

void SaveFile(std::string_view ToSave, const std::string& filename, const std::string& subFolderName) {
    Files::Write(GetPath(filename, subFolderName), ToSave);
}

std::string ReadFile(const std::string& filename, const std::string& subFolderName) {
    return ReadFile(GetPath(filename, subFolderName));
}

std::string ReadFile(const std::string& path) {
    std::string text = Files::Read(path).value_or("");
    if (text.starts_with("\uFEFF")) text.erase(0, 3);
    return text;
}

std::string ReadFileFromResources(const std::string& filePath) {
    for (const char* ending : {".json", ".csv", ".txt"})
        if (std::optional<std::string> text = Content::Read(filePath + ending)) return std::move(*text);
    throw MissingReference("There is no text " + filePath);
}

void ReportFailedSave(const std::exception& problem) {
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
        {.kingdom = "SaveToJSON", .phylum = "Exception", .analyticsClass = problem.what(), .order = AnalyticsSDK::NowText()});
}

bool SaveDocument(const std::string& json, const std::string& filename, const std::string& subFolderName) try {
    Files::Write(GetPath(filename, subFolderName), Extends::Encrypt(json));
    return true;
} catch (const std::exception& problem) {
    ReportFailedSave(problem);
    return false;
}

std::optional<Json> ReadDocument(const std::string& filename, const std::string& subFolderName) {
    std::optional<Json> document;
    const std::optional<std::string> content = Files::Read(GetPath(filename, subFolderName), [&](const std::string& text) {
        try {
            document = Json::Parse(Extends::Decipher(text));
            return true;
        } catch (const std::exception&) {
            return false;
        }
    });
    if (document || !content || content->empty() || *content == "{}") return document;
    return Json::Parse(Extends::Decrypt(*content, "{}"));
}

void StoreEncryptImage(const Bitmap& image, const std::string& filename, const std::string& subFolderName) {
    SaveFile(ImageEncryption::Encrypt(image.ToPng()), filename, subFolderName);
}

Bitmap FetchDecryptImage(const std::string& filename, const std::string& subFolderName) {
    const std::string png = ImageEncryption::Decrypt(Files::Read(GetPath(filename, subFolderName)).value_or(""));
    return Bitmap::Read(std::as_bytes(std::span(png)));
}

}
