#pragma once

#include <functional>
#include <string>
#include <string_view>

// Small settings and flags under text keys. A value outlives a killed program as soon as the call returns, and costs
// microseconds. Reading a key that isn't there, or that holds a value of another kind, gives `otherwise`.
namespace Preferences {

int GetInt(std::string_view key, int otherwise = 0);
float GetFloat(std::string_view key, float otherwise = 0);
std::string GetText(std::string_view key, std::string_view otherwise = "");
bool Has(std::string_view key);

void SetInt(std::string_view key, int value);
void SetFloat(std::string_view key, float value);
void SetText(std::string_view key, std::string_view value);
void Delete(std::string_view key);
void DeleteAll();
// Several changes that reach the file together or not at all, wherever the program ends.
void Together(const std::function<void()>& changes);

// Brings all values to the disk, so that they outlive an empty battery as well. The engine calls it when the app pauses.
void Save();

// Reads the values of this file from now on. Belongs to the start of the program.
void Open(std::string_view path);

}
