#include "engine/draw/Atlas.h"

#include <algorithm>
#include <utility>

#include "engine/time/Workers.h"

namespace {

constexpr int pageWidth = 2048, pageHeight = 1024;
constexpr int largest = 1000;  // anything longer gets a page of its own: it would waste too much of a shared one

// Until the program ends: then nobody is left to take a page back.
auto& pages = *new std::vector<std::shared_ptr<Page>>;

Page::Area WithRim(const Patch& patch) { return {patch.x - 1, patch.y - 1, patch.width + 2, patch.height + 2}; }

// Two areas that make one together
bool Join(Page::Area& area, const Page::Area& other) {
    if (area.y == other.y && area.height == other.height) {
        if (area.x + area.width != other.x && other.x + other.width != area.x) return false;
        area = {std::min(area.x, other.x), area.y, area.width + other.width, area.height};
        return true;
    }
    if (area.x != other.x || area.width != other.width) return false;
    if (area.y + area.height != other.y && other.y + other.height != area.y) return false;
    area = {area.x, std::min(area.y, other.y), area.width, area.height + other.height};
    return true;
}

}

bool Page::Area::Holds(const Area& other) const {
    return x <= other.x && y <= other.y && x + width >= other.x + other.width && y + height >= other.y + other.height;
}

Page::Page(int width, int height) : width(width), height(height) {
    const int left = WhiteSpot.width + 1;
    free = {{left, 0, width - left, height}};
}

// Where the least is left beside it
bool Page::Find(int w, int h, Area& found) {
    const auto spare = [&](const Area& area) {
        return area.width < w || area.height < h ? INT32_MAX : std::min(area.width - w, area.height - h);
    };
    const auto best = std::ranges::min_element(free, {}, spare);
    if (best == free.end() || spare(*best) == INT32_MAX) return false;
    const Area area = *best;
    free.erase(best);
    found = {area.x, area.y, w, h};
    const bool isWide = area.width - w > area.height - h;  // the larger rest stays in one piece
    const Area right{area.x + w, area.y, area.width - w, isWide ? area.height : h};
    const Area below{area.x, area.y + h, isWide ? w : area.width, area.height - h};
    for (const Area& rest : {right, below})
        if (rest.width > 0 && rest.height > 0) free.push_back(rest);
    return true;
}

void Page::Return(Area area) {
    const auto joins = [&](const Area& other) { return Join(area, other); };
    for (auto other = free.begin(); (other = std::ranges::find_if(free, joins)) != free.end();) free.erase(other);
    free.push_back(area);
}

void Page::Add(News one) const {
    const std::lock_guard lock(mutex);
    news.push_back(std::move(one));
}

std::vector<Page::News> Page::TakeNews() const {
    const std::lock_guard lock(mutex);
    return std::exchange(news, {});
}

bool Page::HasNews() const {
    const std::lock_guard lock(mutex);
    return !news.empty();
}

const uint32_t* Page::Pixels() const {
    if (pixels.empty()) {
        pixels.resize(size_t(width) * size_t(height));
        for (int y = 0; y < WhiteSpot.height; ++y) std::fill_n(&pixels[size_t(y * width)], WhiteSpot.width, 0xffffffff);
    }
    static int number = 0;  // of what has come to any page
    for (const auto& [area, picture] : TakeNews()) {
        latest = ++number;
        for (int y = 0; y < area.height; ++y) {
            uint32_t* const row = &pixels[size_t(area.y + y) * size_t(width) + size_t(area.x)];
            picture.IsEmpty() ? std::fill_n(row, area.width, 0)
                              : std::copy_n(&picture.pixels[size_t(y * picture.width)], area.width, row);
        }
    }
    return pixels.data();
}

Patch Atlas::ReserveAlone(int width, int height) {
    const int left = Page::WhiteSpot.width + 1;
    Page& page = *pages.emplace_back(std::make_shared<Page>(left + width + 2, std::max(height + 2, Page::WhiteSpot.height)));
    page.free.clear();
    page.isForOne = true;
    page.patches = 1;
    page.Add({{left, 0, width + 2, height + 2}, {}});
    return {&page, left + 1, 1, width, height};
}

Patch Atlas::Reserve(int width, int height) {
    if (width > largest || height > largest) return ReserveAlone(width, height);
    Page::Area area;
    const auto hasRoom = [&](const auto& page) { return page->Find(width + 2, height + 2, area); };
    auto page = std::ranges::find_if(pages, hasRoom);
    if (page == pages.end()) {
        page = pages.insert(page, std::make_shared<Page>(pageWidth, pageHeight));
        hasRoom(*page);
    }
    ++(*page)->patches;
    // Another picture may have lain there and beyond, where smoothing still reaches.
    const int left = area.x - 1, top = std::max(0, area.y - 1);
    const int right = std::min(pageWidth, area.x + area.width + 1), bottom = std::min(pageHeight, area.y + area.height + 1);
    (*page)->Add({{left, top, right - left, bottom - top}, {}});
    return {page->get(), area.x + 1, area.y + 1, width, height};
}

void Atlas::Write(const Patch& patch, Bitmap picture) {
    const int width = std::min(patch.width, picture.width), height = std::min(patch.height, picture.height);
    patch.page->Add({{patch.x, patch.y, width, height}, std::move(picture)});
}

void Atlas::Release(Patch& patch) {
    if (!patch) return;
    Page& page = *patch.page;
    const Page::Area area = WithRim(patch);
    if (--page.patches == 0) {
        // Whoever still draws from the page keeps it until then.
        const auto gone = std::ranges::find(pages, &page, &std::shared_ptr<Page>::get);
        Workers::Do([page = std::move(*gone)] {});  // giving back that much memory takes a while
        pages.erase(gone);
    } else {
        const std::lock_guard lock(page.mutex);
        std::erase_if(page.news, [&](const auto& news) { return area.Holds(news.area); });
        page.Return(area);
    }
    patch = {};
}

const Page& Atlas::First() {
    const auto first = std::ranges::find_if(pages, [](const auto& page) { return !page->IsForOne(); });
    return first != pages.end() ? **first : *pages.emplace_back(std::make_shared<Page>(pageWidth, pageHeight));
}

const std::vector<std::shared_ptr<Page>>& Atlas::Pages() { return pages; }
