/*
 * Opens sound files as 16-bit samples. Ogg files are measured at once and decoded on a thread of
 * their own; wave files are loaded and converted in full before Open returns. The decoding thread
 * writes samples first and raises `decoded` afterwards, so frames below `decoded` can be read
 * while it still works.
 */
#include "engine/sound/Recording.h"

#include <SDL.h>
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cstring>
#include <stdexcept>
#include <thread>

namespace {

struct OggFile : OggVorbis_File {
    // When this throws, the destructor does not run, so ov_clear is called only on a file that was
    // opened.
    explicit OggFile(const std::filesystem::path& path) {
        if (ov_fopen(path.c_str(), this) != 0) throw std::runtime_error("it is no Ogg Vorbis file");
    }
    OggFile(const OggFile&) = delete;
    ~OggFile() { ov_clear(this); }
};

// A file that breaks off ends in silence.
void Decode(std::unique_ptr<OggFile> file, std::shared_ptr<Recording> recording) {
    const size_t frameSize = size_t(recording->channels) * sizeof(int16_t), size = recording->frames * frameSize;
    char* const bytes = reinterpret_cast<char*>(recording->samples.get());
    size_t done = 0;
    while (done < size) {
        // Small steps let `decoded` grow early: 16384 bytes are 4096 stereo frames.
        const int most = int(std::min<size_t>(size - done, 1 << 14));
        const long count = ov_read(file.get(), bytes + done, most, SDL_BYTEORDER == SDL_BIG_ENDIAN, sizeof(int16_t), 1, nullptr);
        if (count <= 0) break;
        done += size_t(count);
        recording->decoded = done / frameSize;
    }
    // The array is not zeroed when made, so the rest is filled before `decoded` jumps to the full
    // length.
    std::memset(bytes + done, 0, size - done);
    recording->decoded = recording->frames;
}

std::shared_ptr<Recording> OpenOgg(const std::filesystem::path& path, bool withSamples) {
    auto file = std::make_unique<OggFile>(path);
    const vorbis_info& format = *ov_info(file.get(), 0);
    const ogg_int64_t frames = ov_pcm_total(file.get(), 0);
    constexpr long longest = 600;  // seconds
    // The division drops the fraction: 600.9 seconds still pass, 601 do not.
    if (format.channels > 2 || frames <= 0 || frames / format.rate > longest)
        throw std::runtime_error("it has too many channels or no usable length");
    auto recording = std::make_shared<Recording>();
    recording->frames = size_t(frames);
    recording->channels = format.channels;
    recording->rate = int(format.rate);
    if (withSamples) {
        recording->samples.reset(new int16_t[recording->frames * size_t(format.channels)]);
        // The thread owns the file and shares the recording, which lives until decoding ends even
        // if the caller lets go of it.
        std::thread(Decode, std::move(file), recording).detach();
    }
    return recording;
}

std::shared_ptr<Recording> OpenWave(const std::filesystem::path& path) {
    SDL_AudioSpec format;
    Uint8* bytes;
    Uint32 size;
    if (!SDL_LoadWAV(path.c_str(), &format, &bytes, &size)) throw std::runtime_error(SDL_GetError());
    const std::unique_ptr<Uint8, decltype(&SDL_FreeWAV)> loaded(bytes, SDL_FreeWAV);
    SDL_AudioCVT change;
    if (SDL_BuildAudioCVT(&change, format.format, format.channels, format.freq, AUDIO_S16SYS, 2, format.freq) < 0)
        throw std::runtime_error(SDL_GetError());
    auto recording = std::make_shared<Recording>();
    // The conversion works in place and needs room for len_mult times the size; this is halved for
    // 16-bit elements, with one more for an odd byte.
    recording->samples.reset(new int16_t[size_t(size) * size_t(change.len_mult) / 2 + 1]);
    change.buf = static_cast<Uint8*>(std::memcpy(recording->samples.get(), bytes, size));
    change.len = int(size);
    SDL_ConvertAudio(&change);
    recording->channels = 2;
    recording->rate = format.freq;
    // A stereo frame has 4 bytes: 1000 bytes of 8-bit mono become 4000, which is again 1000
    // frames.
    recording->decoded = recording->frames = size_t(change.len_cvt) / 4;
    return recording;
}

}

std::shared_ptr<Recording> Recording::Open(const std::filesystem::path& path, bool withSamples) {
    // `withSamples` matters only for Ogg; a wave file brings its samples either way.
    return path.extension() == ".ogg" ? OpenOgg(path, withSamples) : OpenWave(path);
}
