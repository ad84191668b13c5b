#pragma once

#include <atomic>
#include <cstdint>
#include <filesystem>
#include <memory>

// A sound file's samples. Its length is known at once; the samples of an Ogg file are decoded beside the game, from the front
// and far faster than they are played.
struct Recording {
    size_t frames = 0;  // 0: there is no such sound
    int channels = 1;   // or 2
    int rate = 44100;

    std::unique_ptr<int16_t[]> samples;
    std::atomic<size_t> decoded = 0;  // frames

    // Without `withSamples` it only has a length. Throws what is wrong with the file.
    static std::shared_ptr<Recording> Open(const std::filesystem::path& path, bool withSamples);

    double Seconds() const { return double(frames) / rate; }
    float At(size_t frame, int side) const { return samples[frame * size_t(channels) + size_t(side % channels)]; }
};
