#include "engine/draw/Atlas.h"

#include <sys/mman.h>

#include <algorithm>
#include <cstring>
#include <utility>

#include "engine/Heap.h"
#include "engine/draw/Bitmap.h"
#include "engine/time/Workers.h"

namespace {

constexpr int pageWidth = 2048, pageHeight = 1024;
constexpr int largest = 1000;  // anything longer gets a page of its own: it would waste too much of a shared one

// Until the program ends: then nobody is left to take a page back.
auto& pages = *new std::vector<std::shared_ptr<Page>>;

}

// Such large memory is the system's own: it is clear, costs nothing until it is used, and leaves no holes behind.
Page::Page(int width, int height)
    : width(width),
      height(height),
      pixels(static_cast<uint32_t*>(mmap(nullptr, Bytes(), PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0))) {
    if (pixels == MAP_FAILED) throw std::bad_alloc();
    for (int y = 0; y < 3; ++y) std::fill_n(&pixels[size_t(y) * width], 3, 0xffffffff);
    changes.push_back({0, 0, 3, 3});
    skyline = {{0, 4, 4}, {4, 0, width - 4}};
}

Page::~Page() {
    Workers::Do([pixels = pixels, bytes = Bytes()] {
        // While the system takes memory back, the main thread gets none: it shall never wait for long.
        constexpr size_t step = 256 << 10;
        for (size_t at = 0; at < bytes; at += step)
            madvise(reinterpret_cast<char*>(pixels) + at, std::min(step, bytes - at), MADV_DONTNEED);
        munmap(pixels, bytes);
    });
}

std::vector<Page::Area> Page::TakeChanges() const { return std::exchange(changes, {}); }

void Page::LetGo() const {
    madvise(pixels, Bytes(), MADV_DONTNEED);  // it reads as clear from now on
    isLetGo = true;
}

// The lowest place where a picture of that size fits.
bool Page::Find(int w, int h, Area& found) {
    for (auto area = returned.begin(); area != returned.end(); ++area) {
        if (area->width < w || area->height < h || area->width * area->height > w * h * 3 / 2) continue;
        found = *area;
        returned.erase(area);
        return true;
    }
    int bestTop = height + 1, bestX = 0, bestY = 0;
    for (size_t i = 0; i < skyline.size() && skyline[i].x + w <= width; ++i) {
        int y = 0;
        for (size_t j = i; j < skyline.size() && skyline[j].x < skyline[i].x + w; ++j) y = std::max(y, skyline[j].y);
        if (y + h < bestTop) bestTop = y + h, bestX = skyline[i].x, bestY = y;
    }
    if (bestTop > height) return false;
    found = {bestX, bestY, w, h};

    std::vector<Step> next;
    const int end = bestX + w;
    bool placed = false;
    for (const Step& step : skyline) {
        const int stepEnd = step.x + step.width;
        if (step.x < bestX) next.push_back({step.x, step.y, std::min(stepEnd, bestX) - step.x});
        if (!placed && stepEnd > bestX) next.push_back({bestX, bestTop, w}), placed = true;
        if (stepEnd > end) next.push_back({std::max(step.x, end), step.y, stepEnd - std::max(step.x, end)});
    }
    skyline = std::move(next);
    return true;
}

Patch Atlas::ReserveAlone(int width, int height) {
    Page& page = *pages.emplace_back(std::make_shared<Page>(width + 6, std::max(height + 2, 3)));
    page.skyline.clear();
    page.patches = 1;
    return {&page, 5, 1, width, height};
}

Patch Atlas::Reserve(int width, int height) {
    if (width > largest || height > largest) return ReserveAlone(width, height);
    Page::Area area;
    const auto take = [&](Page& page) {
        ++page.patches;
        return Patch{&page, area.x + 1, area.y + 1, width, height};
    };
    for (const auto& page : pages)
        if (page->Find(width + 2, height + 2, area)) return take(*page);
    pages.push_back(std::make_shared<Page>(pageWidth, pageHeight));
    pages.back()->Find(width + 2, height + 2, area);
    return take(*pages.back());
}

void Atlas::Write(const Patch& patch, const Bitmap& picture) {
    const int rows = std::min(patch.height, picture.height), columns = std::min(patch.width, picture.width);
    uint32_t* pixels = patch.page->pixels;
    for (int y = 0; y < rows; ++y)
        std::memcpy(pixels + size_t(patch.y + y) * patch.page->width + patch.x, &picture.pixels[size_t(y) * picture.width],
                    size_t(columns) * 4);
}

void Atlas::Changed(const Patch& patch) {
    patch.page->changes.push_back({patch.x - 1, patch.y - 1, patch.width + 2, patch.height + 2});
}

void Atlas::FetchMemory() {
    for (const auto& page : pages)
        if (!page->IsForOne() && !std::exchange(page->isFetched, true))
            Workers::Do([page] {
                Heap::Use(reinterpret_cast<char*>(page->pixels), reinterpret_cast<char*>(page->pixels) + page->Bytes());
            });
}

void Atlas::ChangedAll() {
    for (const auto& page : pages) page->changes = {{0, 0, page->width, page->height}};
}

void Atlas::Release(Patch& patch) {
    if (!patch) return;
    Page& page = *patch.page;
    if (--page.patches == 0) {
        // Whoever still draws from the page keeps it until then.
        std::erase_if(pages, [&](const auto& p) { return p.get() == &page; });
    } else {
        for (int y = patch.y; y < patch.y + patch.height; ++y)
            std::fill_n(&page.pixels[size_t(y) * page.width + patch.x], patch.width, 0);
        Changed(patch);  // else the graphics card keeps the old picture, and the edge of a smaller one that moves in shows it
        page.returned.push_back({patch.x - 1, patch.y - 1, patch.width + 2, patch.height + 2});
    }
    patch = {};
}

const Page& Atlas::First() {
    const auto first = std::ranges::find_if(pages, [](const auto& page) { return !page->IsForOne(); });  // those let go
    return first != pages.end() ? **first : *pages.emplace_back(std::make_shared<Page>(pageWidth, pageHeight));
}

const std::vector<std::shared_ptr<Page>>& Atlas::Pages() { return pages; }
