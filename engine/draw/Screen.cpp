#include "engine/draw/Screen.h"

#include <SDL.h>
#include <SDL_image.h>
#include <SDL_opengl.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <memory>
#include <stdexcept>
#include <thread>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/data/Log.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Sprites.h"
#include "engine/draw/WindowPlace.h"

namespace {

constexpr Vector2 design{1920, 1080};
constexpr Vector2 scenery{2640, 1440};  // what every background reaches, from the tallest window to the widest

struct Texture {
    std::weak_ptr<const Page> page;
    SDL_Texture* pixels = nullptr;
};

SDL_Window* window = nullptr;
SDL_Renderer* renderer = nullptr;  // none without a graphics card; the window is then painted like a picture
Vector2 size{1600, 900};
std::unordered_map<const Page*, Texture> textures;
DrawList shown;
bool isStale = true;
bool isSpared = false;  // the latest frame was hardly another picture
int lacking = 0;        // frames that went by without all their pictures
bool isNew = false;     // a window that has shown nothing yet; it doesn't begin with a coarse picture
WindowPlace place;      // of the player's own window
std::filesystem::path placeFile;

// The part of the window that the game fills, in pixels. Beyond the scenery there are dark bars.
Rect Stage() {
    const Vector2 filled{std::min(size.x, std::round(size.y * scenery.x / design.y)),
                         std::min(size.y, std::round(size.x * scenery.y / design.x))};
    return {std::floor((size.x - filled.x) / 2), std::floor((size.y - filled.y) / 2), filled.x, filled.y};
}

View ViewOf(Vector2 pixels) {
    const double density = std::min(double(pixels.x) / design.x, double(pixels.y) / design.y);
    return {Rect::Around({}, {float(pixels.x / density), float(pixels.y / density)}), float(density)};
}

Matrix ToPixels(const View& view) {
    return {{view.density, 0}, {0, -view.density}, {-view.area.x * view.density, view.area.Top() * view.density}};
}

// Colours come multiplied by their opacity, which lets light and paint share a stroke.
SDL_BlendMode Blending() {
    return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                      SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

// A new texture holds anything, so what stays clear is sent as well.
void Send(SDL_Texture* texture, const Page::Area& area, const Bitmap& picture) {
    const SDL_Rect whole{area.x, area.y, area.width, area.height};
    if (!picture.IsEmpty()) return void(SDL_UpdateTexture(texture, &whole, picture.pixels.data(), picture.width * 4));
    constexpr int strip = 64;
    const Bitmap clear(area.width, std::min(area.height, strip));
    for (int y = 0; y < area.height; y += strip) {
        const SDL_Rect rows{area.x, area.y + y, area.width, std::min(area.height - y, strip)};
        SDL_UpdateTexture(texture, &rows, clear.pixels.data(), clear.width * 4);
    }
}

SDL_Texture* Create(const Page& page) {
    SDL_Texture* texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, page.width, page.height);
    if (texture && SDL_SetTextureBlendMode(texture, Blending()) != 0) {
        SDL_DestroyTexture(texture);
        return nullptr;
    }
    if (!texture) return nullptr;
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    Bitmap white(Page::WhiteSpot.width, Page::WhiteSpot.height);
    std::ranges::fill(white.pixels, 0xffffffff);
    Send(texture, Page::WhiteSpot, white);
    return texture;
}

// Mesa's stand-in for a missing card or driver works on the processor, and draws the whole window each time. The painter does
// only what has changed; on X11, where the window takes that as it is.
bool IsCardImitated() {
    if (!SDL_GL_GetCurrentContext() || SDL_GetCurrentVideoDriver() != std::string_view("x11")) return false;
    const auto getString = reinterpret_cast<decltype(&glGetString)>(SDL_GL_GetProcAddress("glGetString"));
    const auto* name = getString ? reinterpret_cast<const char*>(getString(GL_RENDERER)) : nullptr;
    return name && std::string_view(name).starts_with("llvmpipe");
}

void UseRenderer() {
    renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC);
    if (!renderer) return;
    SDL_Texture* texture = Create(Atlas::First());
    if (texture) {
        SDL_DestroyTexture(texture);
        if (!IsCardImitated()) return;
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");  // or the window's surface would be a texture of that card
        Log::Info("There is no graphics card: the processor paints");
    } else {
        Log::Info("The graphics card can't draw the game's pictures: {}", SDL_GetError());
    }
    SDL_DestroyRenderer(std::exchange(renderer, nullptr));
}

void Measure() {
    int width = 0, height = 0;
    if (renderer) {
        SDL_GetRendererOutputSize(renderer, &width, &height);
    } else {
        SDL_GetWindowSizeInPixels(window, &width, &height);
    }
    size = {float(std::max(1, width)), float(std::max(1, height))};
}

// A window counts in points, which are larger than a pixel on fine screens.
Vector2 PixelsOfPoint() {
    if (!window) return {1, 1};
    int width = 0, height = 0;
    SDL_GetWindowSize(window, &width, &height);
    return {size.x / float(std::max(1, width)), size.y / float(std::max(1, height))};
}

SDL_Texture* TextureOf(const std::shared_ptr<const Page>& page) {
    Texture& texture = textures[page.get()];
    if (!texture.pixels || texture.page.lock() != page) {
        if (texture.pixels) SDL_DestroyTexture(texture.pixels);
        texture = {page, Create(*page)};
    }
    if (!texture.pixels) return nullptr;  // the graphics card is full: what is new is sent once it has room
    for (const auto& [area, picture] : page->TakeNews()) Send(texture.pixels, area, picture);
    return texture.pixels;
}

void ForgetTextures() {
    for (auto& [page, texture] : textures) SDL_DestroyTexture(texture.pixels);
    textures.clear();
    Sprites::DrawAnew();
}

void DrawStrokes(const DrawList& list) {
    static std::vector<Vector2> places;
    const Matrix toPixels = ToPixels(list.GetView());
    const auto corners = list.Corners();
    places.resize(corners.size());
    std::transform(corners.begin(), corners.end(), places.begin(), [&](const auto& corner) { return toPixels * corner.at; });
    const auto strokes = list.Strokes();
    for (size_t i = 0; i < strokes.size(); ++i) {
        const auto& stroke = strokes[i];
        const bool isLast = i + 1 == strokes.size();
        const int corner = stroke.firstCorner, cornerEnd = isLast ? int(corners.size()) : strokes[i + 1].firstCorner;
        const int index = stroke.firstIndex, indexEnd = isLast ? int(list.Indices().size()) : strokes[i + 1].firstIndex;
        const auto* first = &corners[size_t(corner)];
        SDL_Texture* texture = TextureOf(stroke.page);
        if (!texture) continue;  // else plain white shapes would stand there
        SDL_RenderGeometryRaw(renderer, texture, &places[size_t(corner)].x, sizeof(Vector2),
                              reinterpret_cast<const SDL_Color*>(&first->color), sizeof(*first), &first->on.x, sizeof(*first),
                              cornerEnd - corner, &list.Indices()[size_t(index)], indexEnd - index, sizeof(int));
    }
}

void DrawWithCard(const DrawList& list) {
    std::erase_if(textures, [](auto& entry) {
        if (!entry.second.page.expired()) return false;
        SDL_DestroyTexture(entry.second.pixels);
        return true;
    });
    SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
    SDL_RenderClear(renderer);
    const Rect stage = Stage();
    const SDL_Rect viewport{int(stage.x), int(stage.y), int(stage.width), int(stage.height)};
    SDL_RenderSetViewport(renderer, &viewport);
    DrawStrokes(list);
    SDL_RenderPresent(renderer);
}

// The card alone has the pictures then.
void PaintWithCard(const DrawList& list, Bitmap& picture) {
    SDL_Texture* canvas =
        SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, picture.width, picture.height);
    SDL_SetRenderTarget(renderer, canvas);
    SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
    SDL_RenderClear(renderer);
    DrawStrokes(list);
    SDL_RenderReadPixels(renderer, nullptr, SDL_PIXELFORMAT_RGBA32, picture.pixels.data(), picture.width * 4);
    SDL_SetRenderTarget(renderer, nullptr);
    SDL_DestroyTexture(canvas);
}

Bitmap Painted(const DrawList& list) {
    const View& view = list.GetView();
    Bitmap picture(std::max(1, int(std::lround(view.area.width * view.density))),
                   std::max(1, int(std::lround(view.area.height * view.density))));
    std::fill(picture.pixels.begin(), picture.pixels.end(), 0xff000000);
    std::vector<size_t> looks;
    renderer ? PaintWithCard(list, picture) : void(::Paint(list, ToPixels(view), picture, looks));
    return picture;
}

// Only what has changed since the latest frame is painted and sent, unless all is to be anew.
void DrawWithoutCard(const DrawList& list, bool isAnew) {
    SDL_Surface* surface = SDL_GetWindowSurface(window);
    if (!surface) return;
    static Bitmap picture;
    static std::vector<size_t> looks;
    const Rect stage = Stage();
    isAnew |= !std::exchange(surface->userdata, window);  // SDL makes a new one now and then, which is empty
    if (isAnew) {
        picture = Bitmap(int(stage.width), int(stage.height));
        looks.clear();
        SDL_FillRect(surface, nullptr, 0);
    }
    const std::vector<Page::Area> areas = ::Paint(list, ToPixels(list.GetView()), picture, looks);
    SDL_Surface* painted = SDL_CreateRGBSurfaceWithFormatFrom(picture.pixels.data(), picture.width, picture.height, 32,
                                                              picture.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetSurfaceBlendMode(painted, SDL_BLENDMODE_NONE);
    std::vector<SDL_Rect> places;
    for (const Page::Area& area : areas) {
        const SDL_Rect from{area.x, area.y, area.width, area.height};
        SDL_Rect& place = places.emplace_back(from.x + int(stage.x), from.y + int(stage.y), from.w, from.h);
        SDL_BlitSurface(painted, &from, surface, &place);
    }
    SDL_FreeSurface(painted);
    isAnew ? SDL_UpdateWindowSurface(window) : SDL_UpdateWindowSurfaceRects(window, places.data(), int(places.size()));
}

// Sixty frames a second, also on a faster display: some of the game's movements count frames. The beat goes on by itself, so that
// waiting for a display of that rate and waiting here don't add up.
void WaitForNextFrame() {
    using Time = std::chrono::steady_clock;
    constexpr std::chrono::nanoseconds frame(1'000'000'000 / 60);
    static Time::time_point beat;
    beat = std::max(beat + frame, Time::now() - frame / 4);
    std::this_thread::sleep_until(beat);
}

[[noreturn]] void FailToOpen(const std::string& reason) {
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    throw std::runtime_error("The game's window can't be opened: " + reason);
}

void StartVideo() {
    Screen::Close();
    // Without a display SDL complains at length, or settles for a window that nobody can see.
    const auto isSet = [](const char* name) { return SDL_getenv(name) && *SDL_getenv(name); };
    if (!isSet("DISPLAY") && !isSet("WAYLAND_DISPLAY") && !isSet("SDL_VIDEODRIVER")) FailToOpen("there is no display");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) FailToOpen(SDL_GetError());
    if (SDL_GetCurrentVideoDriver() == std::string_view("offscreen") && !isSet("SDL_VIDEODRIVER"))
        FailToOpen("no display answers");
}

void MakeWindow(const std::string& title, const SDL_Rect& at, Uint32 flags = 0) {
    window = SDL_CreateWindow(title.c_str(), at.x, at.y, at.w, at.h, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | flags);
    if (!window) FailToOpen(SDL_GetError());
    SDL_StopTextInput();  // on a desktop it starts by itself
    UseRenderer();
    Measure();
    isStale = isNew = true;
    lacking = 0;
}

// Only pages that are drawn from: what is new on the others can wait.
bool HasNewPixels(const DrawList& list) {
    return std::ranges::any_of(list.Strokes(), [](const DrawList::Stroke& stroke) { return stroke.page->HasNews(); });
}

}

void Screen::Open(const std::string& title, int width, int height) {
    StartVideo();
    MakeWindow(title, {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height});
}

void Screen::OpenAsLeft(const std::string& title, const std::filesystem::path& icon, const std::filesystem::path& file) {
    StartVideo();
    place = WindowPlace::Read(placeFile = file);
    SDL_Rect room{0, 0, 1600, 900};
    SDL_GetDisplayUsableBounds(0, &room);
    const Rect at = place.In({float(room.x), float(room.y), float(room.w), float(room.h)});
    MakeWindow(title, {int(at.x), int(at.y), int(at.width), int(at.height)},
               (place.isMaximized ? SDL_WINDOW_MAXIMIZED : 0) | (place.isFullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0));
    SDL_Surface* picture = IMG_Load(icon.c_str());
    if (picture) SDL_SetWindowIcon(window, picture);
    SDL_FreeSurface(picture);
}

void Screen::KeepPlace() {
    if (!window || placeFile.empty()) return;
    const Uint32 flags = SDL_GetWindowFlags(window);
    place.isFullScreen = flags & SDL_WINDOW_FULLSCREEN_DESKTOP;
    if (!place.isFullScreen) place.isMaximized = flags & SDL_WINDOW_MAXIMIZED;  // which a full screen hides
    if (!place.isFullScreen && !place.isMaximized) SDL_GetWindowSize(window, &place.width, &place.height);
    place.Write(placeFile);
}

void Screen::ToggleFullScreen() {
    if (!window) return;
    const bool isFull = SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN_DESKTOP;
    if (!isFull) KeepPlace();
    SDL_SetWindowFullscreen(window, isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
    if (isFull && place.isMaximized) SDL_MaximizeWindow(window);
}

void Screen::OpenHidden(int width, int height) {
    Close();
    size = {float(width), float(height)};
}

void Screen::Resize(int width, int height) {
    if (!window) return OpenHidden(width, height);
    SDL_SetWindowSize(window, width, height);
    Measure();
}

void Screen::Close() {
    if (!window) return;
    ForgetTextures();
    if (renderer) SDL_DestroyRenderer(std::exchange(renderer, nullptr));
    SDL_DestroyWindow(std::exchange(window, nullptr));
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Screen::HasWindow() { return window != nullptr; }

View Screen::GetView() {
    View view = ViewOf(Stage().Size());
    view.still = isNew;
    return view;
}

View Screen::PictureView(int width) {
    View view = GetView();
    view.density = float(width) / view.area.width;
    view.still = true;
    return view;
}

Vector2 Screen::Size() { return size; }

Vector2 Screen::ToDesign(Vector2 inWindow) {
    const Rect stage = Stage();
    return ToPixels(GetView()).Inverse() * (inWindow * PixelsOfPoint() - Vector2(stage.x, stage.y));
}

Vector2 Screen::FromDesign(Vector2 place) {
    const Rect stage = Stage();
    const Vector2 pixels = ToPixels(GetView()) * place + Vector2(stage.x, stage.y), scale = PixelsOfPoint();
    return {pixels.x / scale.x, pixels.y / scale.y};
}

void Screen::Show(const DrawList& list) {
    const double share = lacking ? 14 : 5;  // milliseconds of this frame
    const bool isWhole = list.GetView().still ? Sprites::Finish() : Sprites::Finish(share);
    if (!window) return;
    constexpr int patience = 20;
    lacking = isWhole ? 0 : lacking + 1;
    if (0 < lacking && lacking <= patience) return WaitForNextFrame();
    const bool isAnew = std::exchange(isStale, false), mustShow = isAnew || HasNewPixels(list);
    // Clouds that drift and lights that breathe are as good in every other frame.
    isSpared = !mustShow && !isSpared && list.LooksLike(shown);
    if (mustShow || (!isSpared && list != shown)) {
        renderer ? DrawWithCard(list) : DrawWithoutCard(list, isAnew);
        shown = list;
        isNew &= list.Strokes().empty();
    }
    WaitForNextFrame();
}

bool Screen::IsWhole() { return lacking == 0; }

Bitmap Screen::Paint(const DrawList& list) {
    Sprites::Finish();
    return Painted(list);
}

void Screen::WritePicture(const std::filesystem::path& path, const DrawList& list) { Paint(list).WritePng(path); }

void Screen::OnWindowEvent(const void* event) {
    const auto& e = *static_cast<const SDL_Event*>(event);
    if (!window) return;
    if (e.type == SDL_RENDER_TARGETS_RESET || e.type == SDL_RENDER_DEVICE_RESET) ForgetTextures();
    if (e.type == SDL_WINDOWEVENT && e.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) Measure();
    isStale = true;
}
