#include "engine/draw/Painter.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstddef>
#include <functional>
#include <string_view>
#include <system_error>
#include <thread>
#include <utility>

#include "engine/draw/Bitmap.h"
#include "engine/draw/DrawList.h"

namespace {

constexpr uint32_t odd = 0x00ff00ff;  // two colour parts at a time, with room for their products

// `part` of 256 from a to b, each part of the colour by itself.
uint32_t Mixed(uint32_t a, uint32_t b, uint32_t part) {
    const uint32_t low = ((a & odd) * (256 - part) + (b & odd) * part) >> 8 & odd;
    const uint32_t high = ((a >> 8 & odd) * (256 - part) + (b >> 8 & odd) * part) & ~odd;
    return low | high;
}

uint32_t Tinted(uint32_t pixel, uint32_t by) {
    if (by == 0xffffffff) return pixel;
    uint32_t result = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        const uint32_t product = (pixel >> shift & 255) * (by >> shift & 255) + 128;
        result |= (product + (product >> 8)) >> 8 << shift;
    }
    return result;
}

uint32_t Over(uint32_t below, uint32_t above) {
    const uint32_t keep = 255 - (above >> 24);
    if (keep == 0) return above;
    const auto pair = [&](int shift) {
        uint32_t sum = (below >> shift & odd) * keep + 0x00800080;
        sum = ((sum + (sum >> 8 & odd)) >> 8 & odd) + (above >> shift & odd);
        const uint32_t tooBright = sum & 0x01000100;
        return (sum | (tooBright - (tooBright >> 8))) & odd;
    };
    return pair(0) | pair(8) << 8;
}

// The colour between four neighbouring pixels; x and y have 16 bits of fraction.
uint32_t Sample(const uint32_t* pixels, int width, int height, int x, int y) {
    x = std::clamp(x - 0x8000, 0, ((width - 1) << 16) - 1);
    y = std::clamp(y - 0x8000, 0, ((height - 1) << 16) - 1);
    const uint32_t* at = pixels + size_t(y >> 16) * size_t(width) + size_t(x >> 16);
    const uint32_t u = uint32_t(x >> 8) & 255, v = uint32_t(y >> 8) & 255;
    if ((at[0] | at[1] | at[width] | at[width + 1]) == 0) return 0;
    return Mixed(Mixed(at[0], at[1], u), Mixed(at[width], at[width + 1], u), v);
}

struct Triangle {
    const Page* page;
    const uint32_t* pixels;
    Vector2 at[3], on[3];  // in pixels
    uint32_t color[3];
    int top, bottom, left, right;  // the first and the last row and column that it touches
};

// A pixel belongs to the triangle that covers its middle; on a shared edge, to the one on its right.
void Paint(const Triangle& t, Bitmap& picture, const Page::Area& within) {
    const Vector2 ab = t.at[1] - t.at[0], ac = t.at[2] - t.at[0];
    const float area = ab.x * ac.y - ab.y * ac.x;
    if (area == 0) return;
    const Vector2 uvb = t.on[1] - t.on[0], uvc = t.on[2] - t.on[0];
    const Vector2 stepX = (uvb * ac.y - uvc * ab.y) / area, stepY = (uvc * ab.x - uvb * ac.x) / area;
    const bool plain = t.color[0] == t.color[1] && t.color[0] == t.color[2];

    for (int y = std::max(t.top, within.y); y <= std::min(t.bottom, within.y + within.height - 1); ++y) {
        const float middle = float(y) + 0.5f;
        float left = 1e9f, right = -1e9f;
        for (int i = 0; i < 3; ++i) {
            Vector2 a = t.at[i], b = t.at[(i + 1) % 3];
            if (a.y > b.y || (a.y == b.y && a.x > b.x)) std::swap(a, b);  // both neighbours compute the same place
            if (middle < a.y || middle >= b.y) continue;
            const float x = a.x + (b.x - a.x) * ((middle - a.y) / (b.y - a.y));
            left = std::min(left, x);
            right = std::max(right, x);
        }
        const int from = std::max(0, int(std::ceil(std::max(left, -1.0f) - 0.5f)));
        const int to = std::min(picture.width, int(std::ceil(std::min(right, float(picture.width)) - 0.5f)));
        const int first = std::max(from, within.x), end = std::min(to, within.x + within.width);
        if (first >= end) continue;

        const Vector2 away{float(from) + 0.5f - t.at[0].x, middle - t.at[0].y};
        const Vector2 start = t.on[0] + stepX * away.x + stepY * away.y;
        const int du = int(stepX.x * 65536), dv = int(stepX.y * 65536);
        int u = int(start.x * 65536) + (first - from) * du, v = int(start.y * 65536) + (first - from) * dv;
        uint32_t* pixel = &picture.At(first, y);
        for (int x = first; x < end; ++x, ++pixel, u += du, v += dv) {
            uint32_t color = Sample(t.pixels, t.page->width, t.page->height, u, v);
            if (color == 0) continue;
            if (plain) {
                color = Tinted(color, t.color[0]);
            } else {
                const Vector2 p = Vector2{float(x) + 0.5f, middle} - t.at[0];
                const float b = std::clamp((p.x * ac.y - p.y * ac.x) / area, 0.0f, 1.0f);
                const float c = std::clamp((p.y * ab.x - p.x * ab.y) / area, 0.0f, 1.0f - b);
                const uint32_t toB = uint32_t(b * 256), toC = b < 1 ? uint32_t(c / (1 - b) * 256) : 0;
                color = Tinted(color, Mixed(Mixed(t.color[0], t.color[2], toC), t.color[1], toB));
            }
            *pixel = Over(*pixel, color);
        }
    }
}

std::vector<Triangle> TrianglesOf(const DrawList& list, const Matrix& toPixels, const Bitmap& picture) {
    std::vector<Triangle> triangles;
    triangles.reserve(list.Indices().size() / 3);
    const auto strokes = list.Strokes();
    for (size_t s = 0; s < strokes.size(); ++s) {
        const Page& page = *strokes[s].page;
        const uint32_t* const pixels = page.Pixels();
        const size_t end = s + 1 < strokes.size() ? size_t(strokes[s + 1].firstIndex) : list.Indices().size();
        for (size_t i = size_t(strokes[s].firstIndex); i < end; i += 3) {
            Triangle t{&page, pixels, {}, {}, {}, 0, 0, 0, 0};
            for (size_t k = 0; k < 3; ++k) {
                const auto& corner = list.Corners()[size_t(strokes[s].firstCorner + list.Indices()[i + k])];
                t.at[k] = toPixels * corner.at;
                t.on[k] = corner.on * Vector2{float(page.width), float(page.height)};
                t.color[k] = corner.color;
            }
            const auto [left, right] = std::minmax({t.at[0].x, t.at[1].x, t.at[2].x});
            const auto [low, high] = std::minmax({t.at[0].y, t.at[1].y, t.at[2].y});
            t.left = std::max(0, int(std::max(left, 0.0f)));
            t.right = int(std::min(right, float(picture.width - 1)));
            t.top = std::max(0, int(std::max(low, 0.0f)));
            t.bottom = int(std::min(high, float(picture.height - 1)));
            if (t.top <= t.bottom && t.left <= t.right) triangles.push_back(t);
        }
    }
    return triangles;
}

constexpr int side = 32;  // of a tile, in pixels

// A number for each tile, made of all that lies there, in its order
std::vector<size_t> LooksOf(const std::vector<Triangle>& triangles, int columns, int rows) {
    std::vector<size_t> looks(size_t(columns * rows), 1);
    for (const Triangle& t : triangles) {
        const std::string_view bytes(reinterpret_cast<const char*>(&t), offsetof(Triangle, top));
        const size_t own = std::hash<std::string_view>()(bytes) + size_t(t.page->Latest());
        for (int row = t.top / side; row <= t.bottom / side; ++row)
            for (int column = t.left / side; column <= t.right / side; ++column) {
                size_t& look = looks[size_t(row * columns + column)];
                look = (look + own) * 0x9e3779b97f4a7c15;
            }
    }
    return looks;
}

}

std::vector<Page::Area> Paint(const DrawList& list, const Matrix& toPixels, Bitmap& picture, std::vector<size_t>& looks) {
    const std::vector<Triangle> triangles = TrianglesOf(list, toPixels, picture);
    const int columns = (picture.width + side - 1) / side, rows = (picture.height + side - 1) / side;
    std::vector<size_t> before = std::exchange(looks, LooksOf(triangles, columns, rows));
    before.resize(looks.size());
    std::vector<Page::Area> areas;
    for (int i = 0; i < std::ssize(looks); ++i) {
        if (looks[size_t(i)] == before[size_t(i)]) continue;
        const int x = i % columns * side, y = i / columns * side, width = std::min(side, picture.width - x);
        if (!areas.empty() && areas.back().y == y && areas.back().x + areas.back().width == x)
            areas.back().width += width;
        else
            areas.push_back({x, y, width, std::min(side, picture.height - y)});
    }

    // Areas are independent of each other.
    std::atomic<size_t> next = 0;
    const auto work = [&] {
        for (size_t i; (i = next++) < areas.size();) {
            const Page::Area& a = areas[i];
            for (int y = a.y; y < a.y + a.height; ++y) std::fill_n(&picture.At(a.x, y), a.width, 0xff000000);
            for (const Triangle& t : triangles)
                if (t.top < a.y + a.height && t.bottom >= a.y && t.left < a.x + a.width && t.right >= a.x) Paint(t, picture, a);
        }
    };
    static const int cores = int(std::thread::hardware_concurrency());
    const int helpful = std::min(cores, int(areas.size())) - 1;
    std::vector<std::jthread> helpers;
    try {
        while (std::ssize(helpers) < helpful) helpers.emplace_back(work);
    } catch (const std::system_error&) {
        // The system gives no more threads: those it gave will do.
    }
    work();
    return areas;
}
