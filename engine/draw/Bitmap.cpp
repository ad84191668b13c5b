#include "engine/draw/Bitmap.h"

#include <SDL_image.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

namespace {

struct FreeSurface {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

uint32_t Multiplied(uint32_t pixel) {
    const uint32_t a = pixel >> 24;
    if (a == 255) return pixel;
    if (a == 0) return 0;
    const auto part = [&](int shift) { return (((pixel >> shift) & 255) * a + 127) / 255 << shift; };
    return part(0) | part(8) | part(16) | a << 24;
}

uint32_t Divided(uint32_t pixel) {
    const uint32_t a = pixel >> 24;
    if (a == 255 || a == 0) return pixel;
    const auto part = [&](int shift) { return std::min(255u, (((pixel >> shift) & 255) * 255 + a / 2) / a) << shift; };
    return part(0) | part(8) | part(16) | a << 24;
}

Bitmap Copied(Surface surface) {
    if (!surface) throw std::runtime_error(IMG_GetError());
    if (surface->format->format != SDL_PIXELFORMAT_RGBA32) {
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
        if (!surface) throw std::runtime_error(SDL_GetError());
    }
    Bitmap bitmap(surface->w, surface->h);
    for (int y = 0; y < bitmap.height; ++y) {
        const auto* row =
            reinterpret_cast<const uint32_t*>(static_cast<const char*>(surface->pixels) + size_t(y) * surface->pitch);
        std::transform(row, row + bitmap.width, &bitmap.At(0, y), Multiplied);
    }
    return bitmap;
}

}

Bitmap Bitmap::Read(std::span<const std::byte> file) {
    // SDL keeps a thread's last error until it is told that the thread ends.
    static thread_local const struct Leaving {
        ~Leaving() { SDL_TLSCleanup(); }
    } leaving;
    return Copied(Surface(IMG_Load_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1)));
}

Bitmap Bitmap::DrawSvg(std::span<const std::byte> file, int width, int height) {
    // Unlike IMG_Load_RW, this one leaves the stream to the caller.
    const std::unique_ptr<SDL_RWops, int (*)(SDL_RWops*)> stream(SDL_RWFromConstMem(file.data(), int(file.size())), SDL_RWclose);
    return Copied(Surface(IMG_LoadSizedSVG_RW(stream.get(), width, height)));
}

void Bitmap::WritePng(const std::filesystem::path& path) const {
    std::vector<uint32_t> plain(pixels.size());
    std::transform(pixels.begin(), pixels.end(), plain.begin(), Divided);
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(plain.data(), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32));
    if (!surface || IMG_SavePNG(surface.get(), path.c_str()) != 0)
        throw std::runtime_error("The picture " + path.string() + " can't be written: " + SDL_GetError());
}

uint32_t Packed(const Color& color, bool glows) {
    const float a = std::clamp(color.a, 0.0f, 1.0f);
    const auto part = [&](float value) { return uint32_t(std::clamp(value, 0.0f, 1.0f) * a * 255 + 0.5f); };
    return part(color.r) | part(color.g) << 8 | part(color.b) << 16 | (glows ? 0 : uint32_t(a * 255 + 0.5f)) << 24;
}
