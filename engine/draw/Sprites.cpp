/*
 * Turns the files of pictures into pixels at the sizes that screens need, and picks for each use
 * the patch of the atlas that suits best. A call of At loads the file if need be, looks for a
 * raster of a fitting scale and asks for a new one where none serves. Small rasters are queued
 * with PageWork and drawn in Finish, while large or prepared ones go to Workers and are handed
 * back through Later. One store holds the pictures, the folders and the frame number, against
 * which the last use of each raster is measured. Finish belongs at the end of each frame, since it
 * moves that number on.
 */
#include "engine/draw/Sprites.h"

#include <fmt/format.h>

#include <pugixml.hpp>

#include <algorithm>
#include <cmath>
#include <sstream>
#include <unordered_map>
#include <utility>

#include "engine/content/Content.h"
#include "engine/data/Files.h"
#include "engine/data/LoadedAsset.h"
#include "engine/data/Log.h"
#include "engine/data/Problem.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/DrawnPictures.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/PageWork.h"
#include "engine/time/Workers.h"

namespace fs = std::filesystem;

// Where every picture is kept.
struct SpriteStore {
    // The list is made once, in AddRoot, and has to be sorted, as IsIn searches it by halves. A
    // file that is put into the folder later stays unknown to IsIn until the root is added again.
    struct Root {
        fs::path folder;
        std::vector<std::string> files;  // what it lacks is known without asking the disk
    };
    // No entry is ever erased, only emptied by Free or Forget. Work on other threads and the
    // references that Find gives out rely on that.
    std::unordered_map<std::string, std::unique_ptr<Sprite>> sprites;
    std::vector<Root> roots;
    int frame = 0;
    // The first is the number given out last, the second counts what Workers still have to hand
    // back: files being read as well as drawings.
    int orders = 0, openOrders = 0;
    bool isBlurred = false;  // a large picture in the latest frame

    Sprite& Find(const std::string& name);
    bool IsIn(const Root& root, const std::string& name) const;
    std::vector<fs::path> FoldersWith(const std::string& name) const;
    void Free(Sprite& sprite);
    void Forget(Sprite& sprite);
    void Ask(Sprite& sprite, const Patch& patch);
    void AskForCopy(Sprite& sprite, const Patch& whole, const Patch& patch);
    void Tidy(int mostPixels);
    static bool Draw(const Sprite& sprite, bool isMissing, const Patch& patch, int top, int rows);
};

namespace {

SpriteStore store;

constexpr float tooSmall = 0.9f, tooLarge = 2;  // a picture of 100 pixels serves for sizes from 50 to 111
constexpr int settled = 12;                     // frames after which a zoomed picture is worth drawing anew
constexpr int awaited = 90;                     // frames for which one that was made ready counts as seen
constexpr int idlePixels = 2 << 20;             // 8 MB
constexpr float manyPixels = 120000;            // about what is drawn in a few milliseconds
constexpr float fewPixels = 20000;              // and these in one

// This is a view and no copy, so the text has to outlive the use of the bytes.
std::span<const std::byte> Bytes(const std::string& text) { return std::as_bytes(std::span(text)); }

// Where a gradient begins and ends may be written as parts of its shape ("0.5"); the SVG reader only knows "50%".
void SpellOutGradient(pugi::xml_node gradient) {
    // These coordinates are in units of the drawing, not shares of the shape, so they stay as they
    // are.
    if (std::string_view(gradient.attribute("gradientUnits").value()) == "userSpaceOnUse") return;
    for (const char* name : {"x1", "y1", "x2", "y2", "cx", "cy", "r", "fx", "fy"}) {
        pugi::xml_attribute attribute = gradient.attribute(name);
        const std::string value = attribute.value();
        // An absent attribute reads as empty and is left out. "0.5" becomes "50%", and "50%"
        // stays.
        if (!value.empty() && value.back() != '%') attribute = fmt::format("{}%", attribute.as_double() * 100).c_str();
    }
}

Bitmap Chequered(int width, int height) {
    Bitmap picture(width, height);
    // A sixth of the shorter side, but at least 4 pixels: 100 by 60 gets squares of 10.
    const int square = std::max(4, std::min(width, height) / 6);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) picture.At(x, y) = (x / square + y / square) % 2 ? 0xffff00ff : 0xff000000;
    return picture;
}

}

Sprite& SpriteStore::Find(const std::string& name) {
    // An unknown name gets an empty entry here, so Find succeeds for names without a file too;
    // loading tells later that it is missing.
    std::unique_ptr<Sprite>& sprite = sprites[name];
    if (!sprite) {
        sprite = std::make_unique<Sprite>();
        sprite->name = name;
    }
    return *sprite;
}

bool SpriteStore::IsIn(const Root& root, const std::string& name) const {
    const std::string svg = name + ".svg", png = name + ".png";
    return std::ranges::binary_search(root.files, svg) || std::ranges::binary_search(root.files, png);
}

// The game's own folder always counts: it tells best what is missing.
std::vector<fs::path> SpriteStore::FoldersWith(const std::string& name) const {
    // The folders keep the order of the roots, which SpriteFile::Read walks from the back. Prepare
    // also compares two such lists to learn whether the roots have changed meanwhile.
    std::vector<fs::path> folders;
    for (const Root& root : roots)
        if (&root == &roots.front() || IsIn(root, name)) folders.push_back(root.folder);
    return folders;
}

void SpriteStore::Free(Sprite& sprite) {
    // A raster with an order is still being written by another thread. Its patch is released when
    // that thread's result comes back and finds no raster with its number.
    for (auto& raster : sprite.rasters)
        if (!raster.order) raster.Release();
    sprite.rasters.clear();
}

void SpriteStore::Forget(Sprite& sprite) {
    Free(sprite);
    // With loaded unset, the next Load goes to the files again. Size and slices keep their old
    // values until then.
    sprite.loaded = sprite.missing = false;
    sprite.pixels = nullptr;
    sprite.drawing.clear();
}

// A large picture is drawn in strips, by several cores.
void SpriteStore::Ask(Sprite& sprite, const Patch& patch) {
    // The chequered pattern takes its squares from the height it is given, so a missing picture is
    // drawn in one piece.
    const int rows = sprite.missing ? patch.height : sprite.RowsAtOnce(patch);
    // Where another raster is already drawn, there is something to show in the meantime, and
    // PageWork is told so.
    const bool canWait = std::ranges::any_of(sprite.rasters, &Sprite::Raster::isDrawn);
    // Rounded up: 450 rows in strips of 200 make 3, the last with 50 rows. All strips share the
    // count, and only the last one to be done marks the patch as drawn.
    const auto left = std::make_shared<int>((patch.height + rows - 1) / rows);
    for (int top = 0; top < patch.height; top += rows) {
        const int height = std::min(rows, patch.height - top);
        // The length of the text counts towards the cost because each strip reads the whole
        // drawing again, however few rows it has.
        PageWork::Ask(
            {patch, patch.width * height + 2 * int(sprite.drawing.size()),
             [&sprite, isMissing = sprite.missing, patch, top, height] { return Draw(sprite, isMissing, patch, top, height); },
             [&sprite, patch, left](bool isDrawn) {
                 if (--*left == 0) sprite.NoteDrawn(patch);
                 if (!isDrawn) sprite.NoteMissing();
             },
             canWait});
    }
}

// The SVG reader would leave all outlines as thick as they were, so a narrower copy is made from the whole picture.
void SpriteStore::AskForCopy(Sprite& sprite, const Patch& whole, const Patch& patch) {
    // The cost is that of the whole picture, which is drawn in full before it is shrunk.
    PageWork::Ask({patch, whole.width * whole.height + 2 * int(sprite.drawing.size()),
                   [&sprite, whole, patch] {
                       const Bitmap drawn = sprite.pixels ? Bitmap() : sprite.Drawn(whole);
                       Atlas::Write(patch, (sprite.pixels ? *sprite.pixels : drawn).Shrunk(patch.width, patch.height));
                       return true;
                   },
                   [&sprite, patch](bool isDrawn) { isDrawn ? sprite.NoteDrawn(patch) : sprite.NoteMissing(); }, true});
}

// What isn't shown any more stays for a while, as its screen may come back; those that were shown last may fill this much.
void SpriteStore::Tidy(int mostPixels) {
    std::vector<Sprite::Raster*> idle;
    for (auto& [name, sprite] : sprites)
        for (auto& raster : sprite->rasters)
            if (raster.isDrawn && raster.lastUse < frame - 1) idle.push_back(&raster);
    // The latest come first, and the sum goes on growing past the limit. With room for 2000000
    // pixels, idle ones of 1500000, 600000 and 100000 leave only the first.
    std::ranges::sort(idle, std::greater(), &Sprite::Raster::lastUse);
    int pixels = 0;
    for (Sprite::Raster* raster : idle)
        if ((pixels += raster->patch.width * raster->patch.height) > mostPixels) raster->Release();
    // Erasing comes last, as the pointers in the list of idle ones lead into these vectors. A
    // released raster is known by its empty patch.
    for (auto& [name, sprite] : sprites) std::erase_if(sprite->rasters, [](const auto& raster) { return !raster.patch; });
}

// Runs on any thread, while the main one may find out that the picture is missing.
bool SpriteStore::Draw(const Sprite& sprite, bool isMissing, const Patch& patch, int top, int rows) {
    Patch strip = patch;
    strip.y += top;
    strip.height = rows;
    if (sprite.pixels) {
        // Pixels are only ever shrunk, as Possible keeps their scale at 1 or below. Their strip is
        // the whole patch, because RowsAtOnce doesn't divide them.
        const bool smaller = strip.width < sprite.pixels->width || strip.height < sprite.pixels->height;
        Atlas::Write(strip, smaller ? sprite.pixels->Shrunk(strip.width, strip.height) : *sprite.pixels);
        return true;
    }
    if (!isMissing) try {
            const std::string drawing = sprite.Sized(patch, top, rows);
            const auto draw = [&] { return Bitmap::DrawSvg(Bytes(drawing), strip.width, strip.height); };
            // The whole patch decides, not the strip: 800 by 300 comes as strips of 250 and 50
            // rows, and the second goes through DrawnPictures too, though it has only 40000
            // pixels.
            const bool isLarge = float(patch.width) * float(patch.height) > manyPixels;
            Atlas::Write(strip, isLarge ? DrawnPictures::Find(drawing, strip.width, strip.height, draw) : draw());
            return true;
        } catch (const std::exception&) {
            // Shown as missing.
        }
    Atlas::Write(strip, Chequered(strip.width, strip.height));
    // For a picture known to be missing, the pattern is what was asked for. False means that a
    // drawing has failed just now, which leads to NoteMissing.
    return isMissing;
}

std::string SpriteFile::Sized(const Patch& whole, int top, int rows) const {
    // The viewBox is cut down to the rows of the strip. For a drawing of 100 by 100 on a patch of
    // 200 by 200, top 50 and 50 rows give a unit of 0.5 and the box "0 25 100 25". All strips must
    // be given the same whole patch, or they wouldn't meet.
    const float unit = size.y / float(whole.height);  // of the drawing, in a pixel
    return fmt::format("<svg width='{}' height='{}' viewBox='{} {} {} {}' preserveAspectRatio='none'{}", whole.width, rows,
                       corner.x, corner.y + float(top) * unit, size.x, float(rows) * unit,
                       std::string_view(drawing).substr(drawing.find("<svg") + 4));
}

int SpriteFile::RowsAtOnce(const Patch& whole) const {
    constexpr int fewPixels = 200000;
    // At 1000 pixels wide that is 200 rows. Shares would be taken of the strip's own box instead
    // of the whole one, so such a drawing isn't divided.
    return pixels || isMeasuredInShares ? whole.height : std::max(16, fewPixels / whole.width);
}

// Only for an SVG, as it needs the text; callers look at pixels first. It draws the same strips as
// Ask, but one after another on the calling thread.
Bitmap SpriteFile::Drawn(const Patch& whole) const {
    Bitmap picture(whole.width, whole.height);
    for (int top = 0, rows = RowsAtOnce(whole); top < whole.height; top += rows) {
        rows = std::min(rows, whole.height - top);
        const Bitmap strip = Bitmap::DrawSvg(Bytes(Sized(whole, top, rows)), whole.width, rows);
        std::copy_n(strip.pixels.begin(), std::min(strip.pixels.size(), size_t(whole.width) * rows), &picture.At(0, top));
    }
    return picture;
}

void SpriteFile::ReadDrawing(const std::string& text) {
    pugi::xml_document document;
    const auto result = document.load_buffer(text.data(), text.size());
    if (!result) throw std::runtime_error(result.description());
    pugi::xml_node svg = document.child("svg");
    std::istringstream box(svg.attribute("viewBox").value());
    Vector2 newSize;
    if (!(box >> corner.x >> corner.y >> newSize.x >> newSize.y)) {
        // Some of the numbers may have been read before it failed, so the corner is set back as
        // well.
        corner = {};
        newSize = {svg.attribute("width").as_float(), svg.attribute("height").as_float()};
    }
    // Scales are found by dividing by the size, so it has to be above zero. Read turns the
    // exception into the fault of the file.
    if (newSize.x <= 0 || newSize.y <= 0) throw std::runtime_error("it has no size");
    size = newSize;
    std::istringstream(svg.attribute("data-slice").value()) >> slices.left >> slices.top >> slices.right >> slices.bottom;

    // What has no edges shows nothing more in more pixels.
    mostPixels = svg.attribute("data-soft").as_float(mostPixels);

    // Sized writes these four itself, and an attribute may stand only once in a tag. They go
    // before the search for shares below, so a width of "100%" doesn't count as one.
    for (const char* attribute : {"width", "height", "viewBox", "preserveAspectRatio"}) svg.remove_attribute(attribute);
    // Any value ending in "%" outside of gradients sets the flag, even one that has nothing to do
    // with size; that costs no more than the strips.
    const auto read = [&](auto&& self, pugi::xml_node node) -> void {
        const std::string_view kind = node.name();
        if (kind == "linearGradient" || kind == "radialGradient") return SpellOutGradient(node);
        for (const pugi::xml_attribute attribute : node.attributes())
            isMeasuredInShares |= std::string_view(attribute.value()).ends_with('%');
        for (const pugi::xml_node child : node.children()) self(self, child);
    };
    read(read, svg);
    std::ostringstream whole;
    svg.print(whole, "", pugi::format_raw);
    drawing = std::move(whole).str();
}

SpriteFile SpriteFile::Read(const std::vector<fs::path>& roots, const std::string& name) {
    // From the back, so the root added last wins. Within one folder an SVG comes before a PNG.
    for (auto root = roots.rbegin(); root != roots.rend(); ++root) {
        SpriteFile file;
        try {
            const std::string path = (*root / name).string();
            if (const auto text = Files::Read(path + ".svg")) {
                file.ReadDrawing(*text);
                return file;
            }
            if (const auto bytes = Files::Read(path + ".png")) {
                file.pixels = std::make_shared<Bitmap>(Bitmap::Read(Bytes(*bytes)));
                file.size = {float(file.pixels->width), float(file.pixels->height)};
                return file;
            }
        } catch (const std::exception& error) {
            // An unreadable file ends the search, and older roots aren't tried. The result is a
            // new object, so nothing half read remains and the size is the default, which gives
            // the pattern its shape.
            return {.fault = error.what()};
        }
    }
    return {.fault = "there is no such file"};
}

void Sprite::Load() {
    if (!loaded) Take(SpriteFile::Read(store.FoldersWith(name), name));
}

void Sprite::Take(SpriteFile file) {
    // Only what came from the file is replaced; the name and the rasters stay. Both callers make
    // sure that nothing is loaded yet, so a slow read can't overwrite newer content.
    static_cast<SpriteFile&>(*this) = std::move(file);
    loaded = true;
    missing = !fault.empty();
    if (missing) ReportProblem("The picture " + name, fault);
}

bool Sprite::IsMissing() {
    Load();
    return missing;
}

void Sprite::ReportIfAbsent() {
    // The folders are asked once for each picture. Loading one that isn't there is what reports
    // it, through Take.
    if (!std::exchange(isLookedFor, true) && !Sprites::Exists(name)) Load();
}

Vector2 Sprite::Size() {
    Load();
    return size;
}

const Sprite::Borders& Sprite::Slices() {
    Load();
    return slices;
}

static bool Serves(float made, float wanted) { return made >= wanted * tooSmall && made <= wanted * tooLarge; }

// A spark that grows or shrinks isn't worth a drawing of its own for each of its smallest sizes.
static float ScaleFor(const View& view, Vector2 shown, Vector2 size) {
    constexpr float smallest = 24;  // pixels
    // The larger ratio counts, so that neither side gets too few pixels: 100 by 50 shown as 200 by
    // 50 at density 1 needs scale 2. A picture of 100 units shown 10 large gets 0.24 instead of
    // 0.1.
    return std::max(std::max(shown.x / size.x, shown.y / size.y) * view.density, smallest / std::max(size.x, size.y));
}

Sprite::Raster* Sprite::Best(float scale) {
    Raster* best = nullptr;
    for (Raster& raster : rasters) {
        if (raster.order) continue;
        // While the best is too small, a larger one is better; after that, a smaller one that
        // still suffices. For a wanted 1, the scales 0.5, 1 and 3 lead from 0.5 to 1 and stay
        // there. Whether it is drawn comes before all this.
        const bool better =
            !best || (best->scale < scale * tooSmall ? raster.scale > best->scale
                                                     : raster.scale < best->scale && raster.scale >= scale * tooSmall);
        if (!best || (raster.isDrawn == best->isDrawn ? better : raster.isDrawn)) best = &raster;
    }
    return best;
}

void Sprite::NoteDrawn(const Patch& patch) {
    for (Raster& raster : rasters) {
        if (raster.patch == patch) raster.isDrawn = true;
        for (Copy& copy : raster.copies)
            if (copy.patch == patch) copy.isDrawn = true;
    }
}

void Sprite::NoteMissing() {
    // Several strips may fail, but the first one reports it. From then on Ask has the pattern
    // drawn.
    if (!std::exchange(missing, true)) ReportProblem("The picture " + name, "it can't be drawn");
}

void Sprite::Raster::Release() {
    PageWork::Release(patch);
    for (Copy& copy : copies) PageWork::Release(copy.patch);
}

Patch Sprite::At(const View& view, Vector2 shown, float zoom, Vector2 foreshortened) {
    const Patch whole = Whole(view, shown, zoom);
    // This is where Narrowed begins to ask for copies: the negative logarithm of 0.84 to base 2 is
    // just over 0.25, which with its 0.75 reaches 1.
    constexpr float noticed = 0.84f;
    return std::min(foreshortened.x, foreshortened.y) > noticed ? whole : Narrowed(whole, foreshortened, view.still);
}

// The next smaller copy is asked for in time, since a turn takes few frames; until it is there, the most similar one serves.
Patch Sprite::Narrowed(const Patch& whole, Vector2 foreshortened, bool still) {
    static constexpr float mostHalvings = 3, early = 0.75f;
    // The patch must be one that Whole has just returned, as the raster it belongs to is used
    // without a check.
    const auto raster = std::ranges::find(rasters, whole, &Raster::patch);
    if (missing || IsLarge(raster->scale) || (!raster->isDrawn && !still)) return whole;
    // A share of 0.5 is one halving and 0.25 is two. A share of 0 would be infinitely many and is
    // held at 3.
    const auto halvings = [](float share) { return std::clamp(-std::log2(share), 0.0f, mostHalvings); };
    const float narrower = halvings(foreshortened.x), lower = halvings(foreshortened.y);
    // Cutting off after adding 0.75 asks ahead: a share of 0.4 is 1.32 halvings, so the copy with
    // two is already ordered.
    const Copy next{{}, int(narrower + early), int(lower + early)};
    const auto isNext = [&](const Copy& copy) { return copy.narrower == next.narrower && copy.lower == next.lower; };
    if ((next.narrower || next.lower) && std::ranges::none_of(raster->copies, isNext)) {
        Copy& copy = raster->copies.emplace_back(next);
        copy.patch = Atlas::Reserve(std::max(1, whole.width >> copy.narrower), std::max(1, whole.height >> copy.lower));
        store.AskForCopy(*this, whole, copy.patch);
    }
    const auto difference = [&](const Copy& copy) {
        return std::abs(float(copy.narrower) - narrower) + std::abs(float(copy.lower) - lower);
    };
    // The whole picture takes part with no halvings. At 1.32 halvings it is 1.32 away, a copy
    // halved twice 0.68 and one halved once 0.32, so the last is taken. A still picture may choose
    // a copy that isn't drawn yet.
    Copy best{whole};
    for (const Copy& copy : raster->copies)
        if ((copy.isDrawn || still) && difference(copy) < difference(best)) best = copy;
    return best.patch;
}

Patch Sprite::Whole(const View& view, Vector2 shown, float zoom) {
    Load();
    const float resting = Possible(ScaleFor(view, shown, size)), wanted = Possible(resting * zoom);
    Raster* best = Best(wanted);
    // This comes before anything is made: AddRaster drops only what wasn't used in this frame, so
    // the patch about to be returned can't be lost.
    if (best) best->lastUse = store.frame;
    if (best && Serves(best->scale, wanted)) return best->patch;
    if (view.still) return Make(wanted);
    // The frame may end before a new one is drawn: the old one stays until then, or the picture would vanish for a moment.
    const Patch before = best && best->isDrawn ? best->patch : Patch();
    const auto made = [&](const Patch& patch) { return before ? before : patch; };
    // If none serves the size without zoom, one is made for it, ahead of need where the picture
    // grows: with 1.0 at hand and 1.2 needed, 1.68 is made, which serves up to about 1.86.
    const auto rests = std::ranges::find_if(rasters, [&](const Raster& one) { return !one.order && Serves(one.scale, resting); });
    // A picture that grows goes by large steps, and one that is only zoomed for a moment stays as it is.
    if (rests == rasters.end())
        return made(IsLarge(resting) ? MakeSoon(resting) : Make(best && best->scale < resting ? resting * 1.4f : resting));
    if (!rests->isDrawn) return made(rests->patch);
    // A picture may be shown several times in a frame, which counts once. A frame without this
    // need starts the count again at 1.
    if (unsharpSince != store.frame) {
        unsharpFrames = unsharpSince == store.frame - 1 ? unsharpFrames + 1 : 1;
        unsharpSince = store.frame;
    }
    if (unsharpFrames > settled) return unsharpFrames = 0, made(MakeSoon(wanted));
    // There is a best one here, since the resting raster was among those it was chosen from.
    return best->patch;
}

void Sprite::Prepare(const View& view, Vector2 shown, bool isTiled) {
    if (loaded) {
        // A panel is stretched from a small picture.
        if (!pixels && !missing) Order(ScaleFor(view, isTiled || slices != Borders() ? size : shown, size));
        return;
    }
    ++store.openOrders;
    // The folders are worked out before the other thread starts, so it never touches the store.
    Workers::Do([this, view, shown, isTiled, folders = store.FoldersWith(name)] {
        Later([this, view, shown, isTiled, folders, file = SpriteFile::Read(folders, name)]() mutable {
            --store.openOrders;
            // What was read is dropped if the picture was loaded meanwhile or its folders have
            // changed. In the second case nothing is tried again here, and the first use loads it.
            if (!loaded && folders == store.FoldersWith(name)) Take(std::move(file));
            if (loaded) Prepare(view, shown, isTiled);
        });
    });
}

// Pixels aren't enlarged beyond their own size. A drawing of 200 by 100 may reach 4090 / 200, a
// scale of 20.45.
float Sprite::Possible(float scale) const { return std::min(scale, pixels ? 1 : mostPixels / std::max(size.x, size.y)); }

// The scale counts twice, for width and height: 100 by 100 is large at 4, with 160000 pixels, but
// not at 3, with 90000.
bool Sprite::IsLarge(float scale) const { return !pixels && !missing && size.x * size.y * scale * scale > manyPixels; }

Sprite::Raster& Sprite::AddRaster(float scale, Patch (*reserve)(int, int)) {
    // No strict limit: if the oldest is in use or being drawn, the list grows. The reference
    // returned holds only until the list changes again.
    constexpr size_t enough = 5;
    if (rasters.size() >= enough) {
        const auto oldest = std::ranges::min_element(rasters, {}, &Raster::lastUse);
        if (oldest->lastUse < store.frame && !oldest->order) {
            oldest->Release();
            rasters.erase(oldest);
        }
    }
    const auto pixelsOf = [&](float side) { return std::max(1, int(std::lround(side * scale))); };
    return rasters.emplace_back(reserve(pixelsOf(size.x), pixelsOf(size.y)), scale, store.frame);
}

// By the end of this frame
Patch Sprite::Make(float scale) {
    scale = Possible(scale);
    // Asking twice for the same scale in a frame must not draw it twice. One that another thread
    // is drawing doesn't count, as it may not be there by the end of the frame.
    for (Raster& raster : rasters)
        if (raster.scale == scale && !raster.order) {
            raster.lastUse = store.frame;
            return raster.patch;
        }
    const Patch patch = AddRaster(scale, Atlas::Reserve).patch;
    store.Ask(*this, patch);
    return patch;
}

Patch Sprite::MakeSoon(float scale) {
    if (!IsLarge(scale)) return Make(scale);
    // Before Best, because ordering may remove rasters and move the others, which would leave the
    // pointer to the meantime one dangling.
    Order(scale);
    // The scale at which the picture has 20000 pixels: 1000 by 500 gives 0.2, thus 200 by 100.
    const float coarse = std::sqrt(fewPixels / (size.x * size.y));
    const Raster* meanwhile = Best(scale);
    // Blurred means that the sharp one is over five times finer and nothing better than the coarse
    // one is at hand. Finish then returns false.
    store.isBlurred |= scale > coarse * 5 && (!meanwhile || meanwhile->scale <= coarse);
    return meanwhile ? meanwhile->patch : Make(coarse);
}

// One at a time. The other thread keeps the page alive, and its place on it, whatever becomes of the picture meanwhile.
void Sprite::Order(float scale) {
    scale = Possible(scale);
    // An order under way holds back any other, even for another scale. The date lies ahead so that
    // Tidy and UnloadUnused spare the raster until it is shown.
    for (Raster& raster : rasters)
        if (raster.order || Serves(raster.scale, scale)) return void(raster.lastUse = store.frame + awaited);
    const bool isLarge = IsLarge(scale);
    if (isLarge) store.Tidy(idlePixels / 4);  // makes room
    Raster& raster = AddRaster(scale, isLarge ? Atlas::ReserveAlone : Atlas::Reserve);
    // The number finds the raster again when the work is done; a pointer wouldn't do, as rasters
    // move and vanish meanwhile.
    raster.order = ++store.orders;
    ++store.openOrders;
    // The thread works on its own copy of the file, since the picture may be forgotten or loaded
    // anew in the meantime.
    Workers::Do([this, isLarge, order = raster.order, patch = raster.patch, page = raster.patch.page->shared_from_this(),
                 file = SpriteFile(*this)] {
        bool failed = false;
        try {
            const auto draw = [&] { return file.Drawn(patch); };
            const auto findOrDraw = [&] {
                return DrawnPictures::Find(file.Sized(patch, 0, patch.height), patch.width, patch.height, draw);
            };
            Atlas::Write(patch, isLarge ? findOrDraw() : draw());
        } catch (const std::exception&) {
            failed = true;
            Atlas::Write(patch, Chequered(patch.width, patch.height));
        }
        Later([this, order, failed, patch, page]() mutable {
            --store.openOrders;
            const auto done = std::ranges::find(rasters, order, &Raster::order);
            // The raster was freed while it was being drawn, and Free left the patch to be
            // released here.
            if (done == rasters.end()) return PageWork::Release(patch);
            done->order = 0;
            done->lastUse = store.frame + awaited;
            NoteDrawn(done->patch);
            if (failed) NoteMissing();
        });
    });
}

bool Sprites::AreAllDrawn() { return store.openOrders == 0; }

void Sprites::AddRoot(const fs::path& folder) {
    // Adding a folder again lists its files afresh and moves it to the end, where it is searched
    // first.
    RemoveRoot(folder);
    const auto& root = store.roots.emplace_back(fs::absolute(folder), Content::AllBelow(folder, ""));
    // Missing ones are forgotten too, so that their next use looks for them again.
    for (auto& [name, sprite] : store.sprites)
        if (sprite->missing || store.IsIn(root, name)) store.Forget(*sprite);
}

void Sprites::RemoveRoot(const fs::path& folder) {
    const auto root = std::ranges::find(store.roots, fs::absolute(folder), &SpriteStore::Root::folder);
    if (root == store.roots.end()) return;
    // Before the root is erased, as its list tells which pictures may have come from it.
    for (auto& [name, sprite] : store.sprites)
        if (store.IsIn(*root, name)) store.Forget(*sprite);
    store.roots.erase(root);
}

Sprite& Sprites::Find(const std::string& name) { return store.Find(name); }

bool Sprites::Exists(const std::string& name) {
    // What is loaded answers for itself: an added picture is in no folder, and a file that is
    // there may be unreadable.
    if (const auto found = store.sprites.find(name); found != store.sprites.end() && found->second->loaded)
        return !found->second->missing;
    return std::ranges::any_of(store.roots, [&](const auto& root) { return store.IsIn(root, name); });
}

bool Sprites::Add(const std::string& name, std::span<const std::byte> file) try {
    // The bytes are read before the other Add forgets the old picture, so a failure leaves that
    // one untouched.
    Add(name, Bitmap::Read(file));
    return true;
} catch (const std::exception& e) {
    Log::Warn("The picture {} can't be shown: {}", name, e.what());
    return false;
}

void Sprites::Add(const std::string& name, Bitmap pixels) {
    Sprite& sprite = store.Find(name);
    store.Forget(sprite);
    sprite.loaded = true;
    sprite.size = {float(pixels.width), float(pixels.height)};
    // Forget leaves the slices of an earlier picture of this name, which wouldn't fit the new one.
    sprite.slices = {};
    sprite.pixels = std::make_shared<Bitmap>(std::move(pixels));
}

void Sprites::Unload(const std::string& name) { store.Forget(store.Find(name)); }

void Sprites::UnloadUnused() {
    for (auto& [name, sprite] : store.sprites) {
        // One raster in use, ordered or dated ahead keeps all of its picture's rasters. Free
        // leaves the file's content, so nothing has to be read again.
        const bool isUsed = std::ranges::any_of(
            sprite->rasters, [](const auto& raster) { return raster.order || raster.lastUse >= store.frame - 1; });
        if (!isUsed) store.Free(*sprite);
    }
}

void Sprites::DrawAnew() {
    for (auto& [name, sprite] : store.sprites) store.Free(*sprite);
    Fonts::DrawAnew();
}

std::vector<LoadedAsset> Sprites::Loaded() {
    std::vector<LoadedAsset> all;
    for (const auto& [name, sprite] : store.sprites) {
        size_t bytes = sprite->drawing.size() + (sprite->pixels ? sprite->pixels->pixels.size() * 4 : 0);
        const auto count = [&](const Patch& patch) { bytes += size_t(patch.width) * size_t(patch.height) * 4; };
        for (const auto& raster : sprite->rasters) {
            count(raster.patch);
            for (const auto& copy : raster.copies) count(copy.patch);
        }
        // Names that were only looked up hold nothing and are left out.
        if (bytes) all.push_back({name, bytes, fmt::format("{:.0f}x{:.0f}", sprite->size.x, sprite->size.y)});
    }
    return all;
}

bool Sprites::Finish(std::optional<double> atMostMilliseconds) {
    // Counted first, so what was shown in the frame just built now has a last use of one less.
    // That is why Tidy and UnloadUnused still count frame - 1 as in use.
    ++store.frame;
    if (store.frame % 60 == 0) store.Tidy(idlePixels);
    // Taken and reset for the next frame before the result is put together. PageWork::Finish
    // stands first below, so that a blurred frame has its work done too.
    const bool isSharp = !std::exchange(store.isBlurred, false);
    return PageWork::Finish(atMostMilliseconds) && isSharp;
}
