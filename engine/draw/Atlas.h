#pragma once

#include <cstdint>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/draw/Bitmap.h"
#include "engine/draw/Geometry.h"

// One large picture that holds many small ones, so that a whole screen is drawn in a few strokes. Its pixels are kept once: by
// the graphics card, or here where there is none.
class Page : public std::enable_shared_from_this<Page> {
public:
    struct Area {
        int x = 0, y = 0, width = 0, height = 0;
        bool Holds(const Area& other) const;
    };
    struct News {
        Area area;
        Bitmap pixels;  // none: it is clear
    };

    Page(int width, int height);
    Page(const Page&) = delete;

    const int width, height;

    // A spot that is white all over: plain shapes are drawn with it, in one stroke with the pictures around them.
    static constexpr Area WhiteSpot{0, 0, 3, 3};
    Vector2 White() const { return {1.5f / float(width), 1.5f / float(height)}; }

    // What has come since the last call, for the graphics card. Nobody else has it then.
    std::vector<News> TakeNews() const;
    bool HasNews() const;
    // All that has come, for painting without a card
    const uint32_t* Pixels() const;
    int Latest() const { return latest; }  // the number of what came last; as long as it stays, so do the pixels

    bool IsForOne() const { return isForOne; }  // one large picture and nothing else

private:
    friend class Atlas;

    bool Find(int w, int h, Area& found);
    void Return(Area area);
    void Add(News news) const;

    std::vector<Area> free;
    int patches = 0;
    bool isForOne = false;
    mutable std::mutex mutex;
    mutable std::vector<News> news;
    mutable std::vector<uint32_t> pixels;
    mutable int latest = 0;
};

// Where a picture lies on its page, in pixels. A clear pixel surrounds it, which keeps its edges smooth when it is turned.
struct Patch {
    Page* page = nullptr;
    int x = 0, y = 0, width = 0, height = 0;

    explicit operator bool() const { return page != nullptr; }
    bool operator==(const Patch&) const = default;
};

// All pages, and the room on them.
class Atlas {
public:
    static Patch Reserve(int width, int height);            // clear at first
    static Patch ReserveAlone(int width, int height);       // on a page of its own
    static void Write(const Patch& patch, Bitmap picture);  // any thread may write to its own patch
    static void Release(Patch& patch);

    static const Page& First();  // for what needs no picture
    static const std::vector<std::shared_ptr<Page>>& Pages();
};
