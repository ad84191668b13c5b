#pragma once

#include <optional>
#include <string>

#include "engine/draw/Bitmap.h"
#include "engine/time/Task.h"

// The photo of a social account. Its address, its bytes and its owner's id all come from strangers.
namespace ProfilePicture {

inline constexpr int MaxProfileTextureSize = 256;

// Decoded and scaled down. None when it can't be had, isn't on the web, is no PNG or JPEG, or is larger than any portrait.
Task<std::optional<Bitmap>> Download(std::string url);
std::optional<Bitmap> Decode(const std::string& file);

Bitmap ResizeTextureToMax(Bitmap texture, int maxSize);

// "<id>.png" for an ordinary id; any other still gets a name of its own that leads nowhere else.
std::string FileName(const std::string& userId);

}
