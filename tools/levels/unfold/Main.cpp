// Unfolds the levels that aren't built in, and the dog's puzzles, into the packs that the content server hands out. The build
// runs it in the repository's root whenever the recipe or the fits have changed.

#include <fmt/format.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <future>

#include "engine/data/Packing.h"
#include "tools/levels/Puzzles.h"
#include "tools/levels/Shipped.h"

static void Unfold(const Pack& pack, const Fits& fits, std::string (*documentAt)(int, const Fits&)) {
    List<ZipEntry> entries;
    for (int number = pack.First; number <= pack.Last; number++)
        entries.Add({fmt::format("Level_{}.json", number), documentAt(number, fits)});

    const std::filesystem::path path = std::filesystem::path(PacksFolder) / pack.Served();
    std::filesystem::create_directories(path.parent_path());
    std::ofstream file(path, std::ios::binary);
    if (!(file << Zip(entries) << std::flush)) throw std::runtime_error(path.string() + " can't be written");
}

int main() try {
    const Fits fits = ReadFits();
    std::filesystem::remove_all(PacksFolder);
    std::vector<std::future<void>> work;
    for (const Pack& pack : AllPacks()) work.push_back(std::async(std::launch::async, Unfold, pack, std::cref(fits), DocumentAt));
    for (const Pack& pack : PuzzlePacks()) Unfold(pack, ReadFits(PuzzleFitsPath), PuzzleDocumentAt);
    for (auto& one : work) one.get();
    return 0;
} catch (const std::exception& error) {
    return std::fprintf(stderr, "The levels can't be unfolded: %s\n", error.what()), 1;
}
