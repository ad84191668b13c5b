/*
 * Looks up a text by table and key and gives the caller's fallback where there is none; the
 * asynchronous form does the same after a wait.
 */
#include "game/localization/LocalizationHelper.h"

#include "engine/content/Strings.h"
#include "engine/time/Wait.h"

std::string LocalizationHelper::GetString(const std::string& tableName, const std::string& key, const std::string& fallback) {
    const std::string path = tableName + "/" + key;
    return Strings::Has(path) ? Strings::Find(path) : fallback;
}

Task<> LocalizationHelper::WaitForInitialization() { co_await NextFrame(); }

// The strings are taken by value, since the caller's own may be gone when the routine resumes.
Task<> LocalizationHelper::GetStringAsync(std::string tableName, std::string key, std::string fallback,
                                          std::function<void(std::string)> callback) {
    co_await WaitForInitialization();
    if (callback) callback(GetString(tableName, key, fallback));
}
