#include "engine/draw/DrawnPictures.h"

#include <fmt/format.h>

#include <cstring>
#include <fstream>
#include <map>
#include <sstream>

#include "engine/data/Cipher.h"
#include "engine/data/Packing.h"
#include "engine/draw/Bitmap.h"

namespace fs = std::filesystem;

namespace {

constexpr uintmax_t MostBytes = 200 << 20;

fs::path kept;

// A file that is missing, cut short or damaged fails its check sum, and the picture is drawn anew.
Bitmap Read(const fs::path& path, int width, int height) try {
    std::ostringstream packed;
    packed << std::ifstream(path, std::ios::binary).rdbuf();
    const size_t size = size_t(width) * height * sizeof(uint32_t);
    const std::string bytes = Gunzip(packed.view(), size);
    if (bytes.size() != size) return {};
    Bitmap picture(width, height);
    std::memcpy(picture.pixels.data(), bytes.data(), size);
    std::error_code none;
    fs::last_write_time(path, fs::file_time_type::clock::now(), none);
    return picture;
} catch (const PackingError&) {
    return {};
}

void Write(const fs::path& path, const Bitmap& picture) {
    const std::string_view bytes(reinterpret_cast<const char*>(picture.pixels.data()), picture.pixels.size() * sizeof(uint32_t));
    std::ofstream(path, std::ios::binary) << Gzip(bytes);
}

}

void DrawnPictures::KeepIn(fs::path folder) {
    kept = std::move(folder);
    std::error_code none;
    fs::create_directories(kept, none);
    std::multimap<fs::file_time_type, fs::path, std::greater<>> latestFirst;
    for (const auto& file : fs::directory_iterator(kept, none)) latestFirst.emplace(file.last_write_time(none), file.path());
    uintmax_t bytes = 0;
    for (const auto& [time, path] : latestFirst)
        if ((bytes += fs::file_size(path, none)) > MostBytes) fs::remove(path, none);
}

Bitmap DrawnPictures::Draw(const std::string& svg, int width, int height) {
    const auto draw = [&] { return Bitmap::DrawSvg(std::as_bytes(std::span(svg)), width, height); };
    if (kept.empty()) return draw();
    std::string name;
    for (const unsigned char byte : Cipher::Sha256(svg)) name += fmt::format("{:02x}", byte);
    Bitmap picture = Read(kept / name, width, height);
    if (picture.IsEmpty()) Write(kept / name, picture = draw());
    return picture;
}
