/*
 * Keeps the pixels of drawings in a folder, as gzip files named by the SHA-256 of the text they
 * are drawn from. Find reads such a file, or calls `draw` and writes the result. KeepIn sets the
 * folder and thins it out; the folder's name has no lock, so it has to be set before other threads
 * ask.
 */
#include "engine/draw/DrawnPictures.h"

#include <fmt/format.h>
#include <zlib.h>

#include <map>

#include "engine/data/Cipher.h"
#include "engine/draw/Bitmap.h"

namespace fs = std::filesystem;

namespace {

constexpr uintmax_t MostBytes = 200 << 20;

fs::path kept;

unsigned BytesOf(const Bitmap& picture) { return unsigned(picture.pixels.size() * sizeof(uint32_t)); }

// A file that is missing, cut short or damaged fails its check sum, and the picture is drawn anew.
Bitmap Read(const fs::path& path, int width, int height) {
    const gzFile file = gzopen(path.c_str(), "rb");
    if (!file) return {};
    Bitmap picture(width, height);
    char more;
    // Trying to read one byte more proves that nothing follows the pixels, and makes zlib reach
    // the check sum at the end. gzdirect turns away a file that isn't gzip, which gzread would
    // hand over unchanged.
    const bool isWhole = gzread(file, picture.pixels.data(), BytesOf(picture)) == int(BytesOf(picture)) && !gzdirect(file) &&
                         gzread(file, &more, 1) == 0 && gzeof(file);
    if (gzclose(file) != Z_OK || !isWhole) return {};
    std::error_code none;
    // KeepIn sorts by this time, so reading a file counts as using it.
    fs::last_write_time(path, fs::file_time_type::clock::now(), none);
    return picture;
}

void Write(const fs::path& path, const Bitmap& picture) {
    const gzFile file = gzopen(path.c_str(), "wb");
    if (!file) return;
    gzwrite(file, picture.pixels.data(), BytesOf(picture));
    gzclose(file);
}

}

void DrawnPictures::KeepIn(fs::path folder) {
    kept = std::move(folder);
    std::error_code none;
    fs::create_directories(kept, none);
    std::multimap<fs::file_time_type, fs::path, std::greater<>> latestFirst;
    for (const auto& file : fs::directory_iterator(kept, none)) latestFirst.emplace(file.last_write_time(none), file.path());
    uintmax_t bytes = 0;
    // Removed files stay in the sum, so with 150, 60 and 10 MiB the first stays and both others
    // go.
    for (const auto& [time, path] : latestFirst)
        if ((bytes += fs::file_size(path, none)) > MostBytes) fs::remove(path, none);
}

Bitmap DrawnPictures::Find(const std::string& svg, int width, int height, const std::function<Bitmap()>& draw) {
    if (kept.empty()) return draw();
    std::string name;
    for (const unsigned char byte : Cipher::Sha256(svg)) name += fmt::format("{:02x}", byte);
    Bitmap picture = Read(kept / name, width, height);
    if (picture.IsEmpty()) Write(kept / name, picture = draw());
    return picture;
}
