/*
 * Opens a font over a file mapped into memory, and sets its size and outline as asked. At opens on
 * its first call and afterwards returns the same font, so a size and rim hold only until the next
 * call.
 */
#include "engine/draw/FontFile.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <map>
#include <mutex>
#include <stdexcept>
#include <string>
#include <utility>

#include "engine/data/Log.h"

static std::mutex opening;  // all fonts stand in one register

// A font reads a little for each of its letters, which takes long on a disk. All threads read the same memory; it stays.
static SDL_RWops* Mapped(const char* path) {
    // At holds `opening` whenever it comes here, which guards this map as well. A file that
    // couldn't be mapped stays null and is tried again for the next FontFile.
    static std::map<std::string, std::pair<void*, size_t>> files;
    auto& [data, size] = files[path];
    if (!data) {
        const int file = open(path, O_RDONLY | O_CLOEXEC);
        struct stat facts{};
        if (file >= 0 && fstat(file, &facts) == 0 && facts.st_size > 0) {
            void* all = mmap(nullptr, size_t(facts.st_size), PROT_READ, MAP_PRIVATE, file, 0);
            if (all != MAP_FAILED) data = all, size = size_t(facts.st_size);
        }
        if (file >= 0) close(file);
    }
    return SDL_RWFromConstMem(data, int(size));
}

FontFile::~FontFile() {
    const std::lock_guard lock(opening);
    if (font) TTF_CloseFont(font);
}

TTF_Font* FontFile::At(int size, int rim) {
    // Marked before the attempt, so a font that fails, even by the exception below, gives null
    // from then on.
    if (!std::exchange(opened, true)) {
        const std::lock_guard lock(opening);
        if (!TTF_WasInit() && TTF_Init() != 0) throw std::runtime_error(std::string("No text can be drawn: ") + TTF_GetError());
        // `true` lets SDL_ttf close the stream along with the font; the mapping itself remains.
        font = TTF_OpenFontRW(Mapped(path), true, size);
        if (font) TTF_SetFontHinting(font, TTF_HINTING_NONE);
        if (!font) Log::Error("The font {} can't be opened: {}", path, TTF_GetError());
        currentSize = size;
    }
    if (!font) return nullptr;
    // SDL_ttf drops its cached glyphs at each of these changes, so they are made only when
    // something differs.
    if (currentSize != size) TTF_SetFontSize(font, currentSize = size);
    if (currentRim != rim) TTF_SetFontOutline(font, currentRim = rim);
    return font;
}
