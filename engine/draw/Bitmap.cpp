#include "engine/draw/Bitmap.h"

#include <SDL_image.h>

#include <algorithm>
#include <fstream>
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

// SDL keeps a thread's last error until it is told that the thread ends.
void FreeErrorsWithThread() {
    static thread_local const struct Leaving {
        ~Leaving() { SDL_TLSCleanup(); }
    } leaving;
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
    FreeErrorsWithThread();
    return Copied(Surface(IMG_Load_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1)));
}

Bitmap Bitmap::DrawSvg(std::span<const std::byte> file, int width, int height) {
    // Unlike IMG_Load_RW, this one leaves the stream to the caller.
    const std::unique_ptr<SDL_RWops, int (*)(SDL_RWops*)> stream(SDL_RWFromConstMem(file.data(), int(file.size())), SDL_RWclose);
    return Copied(Surface(IMG_LoadSizedSVG_RW(stream.get(), width, height)));
}

int64_t Bitmap::PixelsIn(std::span<const std::byte> file) {
    const auto number = [&](size_t at, size_t bytes) {
        int64_t value = 0;
        for (size_t i = at; i < at + bytes; ++i) value = value << 8 | (i < file.size() ? int(file[i]) : 0);
        return value;
    };
    constexpr int64_t PngMark = 0x89504e47, PngHead = 0x49484452, JpegMark = 0xffd8;
    if (number(0, 4) == PngMark && number(12, 4) == PngHead)
        return std::min<int64_t>(number(16, 4), INT32_MAX) * std::min<int64_t>(number(20, 4), INT32_MAX);
    if (number(0, 2) != JpegMark) return 0;
    // Segments follow each other with their kind and length; the size stands in the one that begins the frame.
    for (size_t at = 2; number(at, 1) == 0xff; at += 2 + number(at + 2, 2)) {
        const int64_t kind = number(at + 1, 1);
        if (kind >= 0xc0 && kind <= 0xc2) return number(at + 5, 2) * number(at + 7, 2);
        const bool hasLength = kind == 0xc4 || (kind >= 0xdb && kind < 0xff);
        if (!hasLength) break;
    }
    return 0;
}

Bitmap Bitmap::Shrunk(int toWidth, int toHeight) const {
    Bitmap to(toWidth, toHeight);
    for (int y = 0; y < toHeight; ++y) {
        const int top = int(int64_t(y) * height / toHeight), bottom = std::max(top + 1, int(int64_t(y + 1) * height / toHeight));
        for (int x = 0; x < toWidth; ++x) {
            const int left = int(int64_t(x) * width / toWidth), right = std::max(left + 1, int(int64_t(x + 1) * width / toWidth));
            uint32_t sum[4] = {};
            for (int v = top; v < bottom; ++v)
                for (int u = left; u < right; ++u)
                    for (int i = 0; i < 4; ++i) sum[i] += At(u, v) >> (8 * i) & 255;
            const uint32_t count = uint32_t(bottom - top) * uint32_t(right - left);
            uint32_t& pixel = to.At(x, y) = 0;
            for (int i = 0; i < 4; ++i) pixel |= (sum[i] + count / 2) / count << (8 * i);
        }
    }
    return to;
}

std::string Bitmap::ToPng() const {
    FreeErrorsWithThread();
    std::vector<uint32_t> plain(pixels.size());
    std::transform(pixels.begin(), pixels.end(), plain.begin(), Divided);
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(plain.data(), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32));

    std::string file;
    SDL_RWops stream{};
    stream.hidden.unknown.data1 = &file;
    stream.write = [](SDL_RWops* to, const void* data, size_t size, size_t count) {
        static_cast<std::string*>(to->hidden.unknown.data1)->append(static_cast<const char*>(data), size * count);
        return count;
    };
    if (!surface || IMG_SavePNG_RW(surface.get(), &stream, 0) != 0) throw std::runtime_error(SDL_GetError());
    return file;
}

void Bitmap::WritePng(const std::filesystem::path& path) const {
    if (!(std::ofstream(path, std::ios::binary) << ToPng() << std::flush))
        throw std::runtime_error("The picture " + path.string() + " can't be written");
}

uint32_t Packed(const Color& color, bool glows) {
    const float a = std::clamp(color.a, 0.0f, 1.0f);
    const auto part = [&](float value) { return uint32_t(std::clamp(value, 0.0f, 1.0f) * a * 255 + 0.5f); };
    return part(color.r) | part(color.g) << 8 | part(color.b) << 16 | (glows ? 0 : uint32_t(a * 255 + 0.5f)) << 24;
}
