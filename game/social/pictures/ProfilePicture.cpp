/*
 * Fetches a picture over HTTP and turns it into a bitmap small enough for a profile. Download
 * checks the scheme, waits for the bytes and hands them to a worker, where Decode counts the
 * pixels before it reads and shrinks the picture. A refused address, a failed request or a
 * runtime_error while decoding ends as an empty optional.
 */
#include "game/social/pictures/ProfilePicture.h"

#include "engine/data/Names.h"
#include "engine/net/Http.h"
#include "engine/time/Workers.h"

namespace ProfilePicture {

constexpr size_t MostBytes = 4 << 20;
constexpr int64_t MostPixels = 4096 * 4096;
constexpr double PatienceInSeconds = 15;

static bool IsOnTheWeb(std::string_view url) {
    return SameIgnoringCase(url.substr(0, 7), "http://") || SameIgnoringCase(url.substr(0, 8), "https://");
}

Task<std::optional<Bitmap>> Download(std::string url) {
    if (!IsOnTheWeb(url)) co_return std::nullopt;
    HttpAnswer answer = co_await Http::Send({.Url = url, .TimeoutSeconds = PatienceInSeconds, .MostBytes = MostBytes});
    if (!answer) co_return std::nullopt;
    // The bytes move into the lambda, so the worker owns them for as long as it decodes.
    co_return co_await OnWorker([file = std::move(answer.Text)] { return Decode(file); });
}

std::optional<Bitmap> Decode(const std::string& file) try {
    const auto bytes = std::as_bytes(std::span(file));
    const int64_t pixels = Bitmap::PixelsIn(bytes);
    // The count is checked before Read, so that an oversized picture is never unpacked; zero is
    // refused too.
    if (pixels == 0 || pixels > MostPixels) return {};
    return ResizeTextureToMax(Bitmap::Read(bytes), MaxProfileTextureSize);
} catch (const std::runtime_error&) {
    return {};
}

Bitmap ResizeTextureToMax(Bitmap texture, int maxSize) {
    const int width = texture.width, height = texture.height;
    if (width <= maxSize && height <= maxSize) return texture;
    // With a limit of 256, 1024x512 gives 256 / 1024 * 512 = 128. For 4000x10 the result 0.64
    // would be cut to 0, hence the minimum of 1.
    const auto shorter = [&](int longSide, int side) { return std::max(1, int(float(maxSize) / float(longSide) * float(side))); };
    if (width == height) return texture.Shrunk(maxSize, maxSize);
    return width > height ? texture.Shrunk(maxSize, shorter(width, height)) : texture.Shrunk(shorter(height, width), maxSize);
}

std::string FileName(const std::string& userId) {
    constexpr size_t Longest = 100;
    std::string name = Http::Escape(userId);
    // A long escaped id is cut to 100 characters; the hash of the whole id tells apart those that
    // begin alike.
    if (name.size() > Longest) name = fmt::format("{}+{:x}", name.substr(0, Longest), std::hash<std::string>()(userId));
    return name + ".png";
}

}
