#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/TextLayout.h"

// The named looks of content/styles.json: colours, which every colour of a template may use by name, texts, the
// pictures inside texts, and the one list of layers from the back to the front.
namespace Styles {

void Load(const std::filesystem::path& file);  // std::runtime_error tells what is wrong with it

const TextStyle& Text(std::string_view name);  // an unknown one looks like "body" and is reported once
int Layer(std::string_view name);              // its place; an unknown one lies with "Default" and is reported once
const std::vector<std::string>& Pictures();    // what <sprite=0>, <sprite=1>... show in texts
int Version();                                 // grows when the looks are loaded anew

}
