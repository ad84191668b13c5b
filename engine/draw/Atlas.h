#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/draw/Geometry.h"

struct Bitmap;

// One large picture that holds many small ones, so that a whole screen is drawn in a few strokes.
class Page : public std::enable_shared_from_this<Page> {
public:
    struct Area {
        int x = 0, y = 0, width = 0, height = 0;
    };

    Page(int width, int height);
    ~Page();
    Page(const Page&) = delete;

    const int width, height;
    const uint32_t* Pixels() const { return pixels; }

    // A spot that is white all over: plain shapes are drawn with it, in one stroke with the pictures around them.
    Vector2 White() const { return {1.5f / width, 1.5f / height}; }

    // What has changed since the last call; the window sends it to the graphics card.
    std::vector<Area> TakeChanges() const;
    bool HasChanges() const { return !changes.empty(); }

    // One large picture and nothing else
    bool IsForOne() const { return skyline.empty(); }
    // Once the graphics card has such a picture, the memory is free for others. Whoever needs the pixels has it drawn anew.
    void LetGo() const;
    bool IsLetGo() const { return isLetGo; }

private:
    friend class Atlas;
    struct Step {
        int x, y, width;
    };

    bool Find(int width, int height, Area& found);
    size_t Bytes() const { return size_t(width) * height * sizeof(uint32_t); }

    uint32_t* const pixels;
    std::vector<Step> skyline;   // what is free above the patches, from left to right
    std::vector<Area> returned;  // free again, below the skyline
    int patches = 0;
    mutable std::vector<Area> changes;
    mutable bool isLetGo = false;
    bool isFetched = false;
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
    static Patch Reserve(int width, int height);                   // clear at first
    static Patch ReserveAlone(int width, int height);              // on a page of its own
    static void Write(const Patch& patch, const Bitmap& picture);  // any thread may write to its own patch
    static void Changed(const Patch& patch);                       // after writing, on the main thread
    static void FetchMemory();                                     // ahead of writing: fresh memory would hold up the frame
    static void ChangedAll();                                      // the graphics card has lost them
    static void Release(Patch& patch);

    static const Page& First();  // for what needs no picture
    static const std::vector<std::shared_ptr<Page>>& Pages();
};
