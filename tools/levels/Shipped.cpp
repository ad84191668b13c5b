/*
 * Gets hold of levels by number: hand-made ones from HandMadeLevels or their files, the others
 * composed anew from the variation and talons in the file of fits. ReadFits and AddFits read and
 * rewrite that file, the Document functions give the text of a level, and AllPacks divides the
 * levels that don't come with the game.
 */
#include "tools/levels/Shipped.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "game/foundation/constants/Limits.h"
#include "tools/levels/Layout.h"
#include "tools/levels/composing/Composer.h"

constexpr auto Heading = "level variation talon hard-talon";

Fits ReadFits(const char* path) {
    std::ifstream file(path);
    std::string heading;
    std::getline(file, heading);
    Fits fits;
    Fit fit;
    // Stops at the end or at the first entry that isn't four numbers; a file that can't be opened
    // gives no fits.
    for (int number; file >> number >> fit.Variation >> fit.Talon >> fit.HardTalon;) fits[number] = fit;
    return fits;
}

void AddFits(const Fits& more, const char* path) {
    // Locks the folder, since the rename below replaces the file and a lock on it would stay with
    // the old one. Reading waits for the lock, or entries added meanwhile would be lost.
    const int lock = open("tools/levels", O_RDONLY);
    flock(lock, LOCK_EX);
    Fits all = more;
    // Merging skips numbers that are already there, so the new fits win over the old.
    all.merge(ReadFits(path));
    const std::string draft = std::string(path) + ".new";
    {
        // The block closes the file, and so writes it out, before it is renamed.
        std::ofstream file(draft);
        file << Heading << '\n';
        for (const auto& [number, fit] : all)
            file << fmt::format("{} {} {} {}\n", number, fit.Variation, fit.Talon, fit.HardTalon);
    }
    std::filesystem::rename(draft, path);
    close(lock);
}

Level LevelAt(int number, const Fits& fits) {
    if (HandMadeLevels().contains(number)) return HandMadeLevels().at(number);
    const std::optional<Level> level = fits.contains(number) ? Compose(number, fits.at(number).Variation) : std::nullopt;
    if (!level) throw std::runtime_error(fmt::format("Level {} must be fitted: see tools/levels/Main.cpp", number));
    return *level;
}

std::string DocumentOf(const Level& level, int talon, int hardTalon) {
    Data layout = LayOut(level);
    layout.NumberOfDeckCards = talon;
    layout.hardDifficultyConfig = MakeShared<HardDifficultyConfig>(-1, hardTalon);
    return Document(level, layout);
}

std::string DocumentAt(int number, const Fits& fits) {
    if (!HandMadeLevels().contains(number)) {
        // Throws for a level without a fit, so the lookup below finds one.
        const Level level = LevelAt(number, fits);
        return DocumentOf(level, fits.at(number));
    }
    std::ostringstream text;
    text << std::ifstream(BuiltInPath(number)).rdbuf();
    return text.str();
}

std::string BuiltInPath(int number) { return fmt::format("content/levels/Level_{}.json", number); }

std::string Pack::Served() const { return fmt::format("levels/{}/{}-{}.zip", Folder, First, Last); }

std::vector<Pack> AllPacks() {
    constexpr int Size = 250;
    std::vector<Pack> packs;
    // Packs end at multiples of 250: 551 to 750, then 751 to 1000. The last isn't cut off at
    // MaxLevels.
    for (int first = LastBuiltIn + 1; first <= Constants::Limit::MaxLevels; first = packs.back().Last + 1)
        packs.push_back({first, (first / Size + 1) * Size});
    return packs;
}
