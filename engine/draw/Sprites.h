#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/draw/Atlas.h"
#include "engine/draw/Geometry.h"

struct Bitmap;
struct LoadedAsset;
struct View;

// What stands in the file of a picture.
struct SpriteFile {
    struct Borders {
        float left = 0, top = 0, right = 0, bottom = 0;
        bool operator==(const Borders&) const = default;
    };

    Vector2 size{100, 100};
    Borders slices;
    std::string drawing;                   // the text of an SVG, without its size
    Vector2 corner;                        // where it begins, in its own units
    float mostPixels = 4090;               // on its longer side. With its page's rim, any graphics card takes that
    bool isMeasuredInShares = false;       // "50%" of its size: then it can only be drawn in one piece
    std::shared_ptr<const Bitmap> pixels;  // of any other picture
    std::string fault;                     // why there is nothing

    // On any thread
    static SpriteFile Read(const std::vector<std::filesystem::path>& roots, const std::string& name);
    std::string Sized(const Patch& whole, int top, int rows) const;  // the drawing, as some rows of that patch
    int RowsAtOnce(const Patch& whole) const;                        // so few that drawing them is soon done
    Bitmap Drawn(const Patch& whole) const;                          // throws what Bitmap::DrawSvg throws

private:
    void ReadDrawing(const std::string& text);
};

// A picture by its name, as it is drawn on screens. It stays valid for the whole run; its pixels come and go.
class Sprite : SpriteFile {
public:
    using SpriteFile::Borders;

    const std::string& Name() const { return name; }
    bool IsMissing();         // nothing of that name, or unreadable: a loud chequered pattern is drawn instead
    void ReportIfAbsent();    // at once and without reading it, so that it is noticed where nothing is drawn
    Vector2 Size();           // in design units, as its file says
    const Borders& Slices();  // how much of each side keeps its shape when a panel is stretched (data-slice in its file)

    // Its pixels, for being shown `size` large (design units) and then zoomed. No frame waits for a large drawing: another thread
    // makes that, and a coarser one serves meanwhile. What turns away from the eye gets a narrower copy, as every other column of
    // the whole one would be left out: it would glitter.
    Patch At(const View& view, Vector2 size, float zoom, Vector2 foreshortened = {1, 1});
    // Has other threads read and draw it before it is shown. One that is tiled repeats at its own size.
    void Prepare(const View& view, Vector2 size, bool isTiled = false);

private:
    friend class Sprites;
    friend struct SpriteStore;
    struct Copy {
        Patch patch;
        int narrower = 0, lower = 0;  // how often its width and its height were halved
        bool isDrawn = false;
    };
    struct Raster {
        Patch patch;
        float scale = 0;  // pixels in a unit of the picture
        int lastUse = 0;
        int order = 0;  // its number while another thread draws it
        bool isDrawn = false;
        std::vector<Copy> copies;

        void Release();
    };

    void Load();
    void Take(SpriteFile file);
    // The smallest that is large enough, or else the largest; one that waits to be drawn only where there is no other.
    Raster* Best(float scale);
    Patch Whole(const View& view, Vector2 size, float zoom);
    Patch Narrowed(const Patch& whole, Vector2 foreshortened, bool still);
    float Possible(float scale) const;
    bool IsLarge(float scale) const;
    Patch Make(float scale);
    Patch MakeSoon(float scale);
    void Order(float scale);
    void NoteDrawn(const Patch& patch);
    void NoteMissing();
    Raster& AddRaster(float scale, Patch (*reserve)(int, int));

    std::string name;
    bool loaded = false, missing = false, isLookedFor = false;
    std::vector<Raster> rasters;
    int unsharpFrames = 0, unsharpSince = 0;
};

// All pictures. "kit/popup" is kit/popup.svg or .png below one of the roots.
class Sprites {
public:
    // The latest folder is searched first, so that downloaded content comes before built-in.
    static void AddRoot(const std::filesystem::path& folder);
    static void RemoveRoot(const std::filesystem::path& folder);

    static Sprite& Find(const std::string& name);
    static bool Exists(const std::string& name);

    // Downloaded pictures: from the bytes of a file. An unreadable one gives false and keeps what was there.
    static bool Add(const std::string& name, std::span<const std::byte> file);
    static void Add(const std::string& name, Bitmap pixels);

    // An added picture is missing from then on; one with a file is read again when it is needed.
    static void Unload(const std::string& name);
    static void UnloadUnused();  // frees the pixels of everything that wasn't in the latest frame
    static void DrawAnew();      // the graphics card has lost them

    static std::vector<LoadedAsset> Loaded();

    static bool AreAllDrawn();  // that other threads were asked for

    // Draws the pictures that the latest frame has asked for, on all cores. Whoever paints a draw list calls it first. With a
    // limit, what takes longer appears a frame or two later; false: until then there is nothing in the place of some, or a room
    // is blurred.
    static bool Finish(std::optional<double> atMostMilliseconds = {});
};
