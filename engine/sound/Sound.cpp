#include "engine/sound/Sound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstdlib>
#include <future>
#include <mutex>
#include <unordered_map>

#include "engine/data/LoadedAsset.h"
#include "engine/data/Log.h"
#include "engine/data/Problem.h"

namespace fs = std::filesystem;

namespace {

constexpr int rate = 44100;  // frames a second, each of two samples

// A sound's samples. They are read beside the game; until then it waits to begin.
struct Recording {
    std::vector<int16_t> samples;
    std::atomic<bool> isReady = false;
    std::future<void> reading;

    size_t Frames() const { return samples.size() / 2; }
    bool IsMissing() const { return isReady && samples.empty(); }
};

}

struct SoundSource::Voice {
    std::shared_ptr<Recording> clip;
    double position = 0;
    float volume = 1, pitch = 1;
    bool isOwn = false;  // the source's own sound
};

// Adds up what all sources play. The sound card asks for it on a thread of its own.
struct Mixer {
    std::mutex mutex;
    std::vector<SoundSource*> sources;
    std::vector<float> sum;
    bool isPaused = false;

    void Add(int frames);
    void Mix(SoundSource& source, SoundSource::Voice& voice, int frames, float volumeStep);
};

namespace {

Mixer& mixer = *new Mixer;  // never destroyed: the sound card may ask until the very end
std::vector<fs::path> roots;
std::unordered_map<std::string, std::shared_ptr<Recording>> clips;
std::vector<Sound::Played> played;
bool hasDevice = false;

void Deliver(void*, Uint8* stream, int bytes) {
    const std::lock_guard lock(mixer.mutex);
    const int frames = bytes / 4;
    mixer.Add(frames);
    auto* samples = reinterpret_cast<int16_t*>(stream);
    for (int i = 0; i < frames * 2; ++i)
        samples[i] = int16_t(std::clamp(float(samples[i]) + mixer.sum[size_t(i)], -32768.0f, 32767.0f));
}

// Files are decoded by the sound library, which wants a device for it: one that plays nothing will do.
bool OpenLibrary() {
    static const bool isOpen = [] {
        if (!hasDevice) SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
        if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudioDevice(rate, AUDIO_S16SYS, 2, 1024, nullptr, 0) == 0)
            return true;
        Log::Warn("There is no sound: {}", Mix_GetError());
        return false;
    }();
    return isOpen;
}

void Read(Recording& clip, const fs::path& path) {
    static std::mutex one;
    {
        const std::lock_guard lock(one);
        if (Mix_Chunk* chunk = Mix_LoadWAV(path.c_str())) {
            const auto* samples = reinterpret_cast<const int16_t*>(chunk->abuf);
            clip.samples.assign(samples, samples + chunk->alen / 4 * 2);
            Mix_FreeChunk(chunk);
        } else {
            Log::Warn("The sound {} can't be read: {}", path.string(), Mix_GetError());
        }
    }
    clip.isReady = true;
}

bool IsIn(const fs::path& folder, const std::string& name) {
    return fs::exists(folder / (name + ".ogg")) || fs::exists(folder / (name + ".wav"));
}

std::shared_ptr<Recording> Find(const std::string& name) {
    std::shared_ptr<Recording>& clip = clips[name];
    if (clip) return clip;
    clip = std::make_shared<Recording>();
    for (auto root = roots.rbegin(); root != roots.rend(); ++root)
        for (const char* ending : {".ogg", ".wav"}) {
            const fs::path path = *root / (name + ending);
            if (!fs::exists(path)) continue;
            if (!OpenLibrary()) {
                clip->isReady = true;
            } else if (hasDevice) {
                clip->reading = std::async(std::launch::async, [clip = clip.get(), path] { Read(*clip, path); });
            } else {
                Read(*clip, path);
            }
            return clip;
        }
    if (!name.empty()) ReportProblem("The sound " + name, "there is no such file");
    clip->isReady = true;
    return clip;
}

}

void Mixer::Add(int frames) {
    sum.assign(size_t(frames) * 2, 0);
    if (isPaused) return;
    for (SoundSource* source : sources) {
        // From one volume to the next in small steps: jumps would click.
        const float step = (source->volume - source->heardVolume) / float(frames);
        if (!source->isPaused)
            for (auto& voice : source->voices) Mix(*source, *voice, frames, step);
        source->heardVolume = source->volume;
        std::erase_if(source->voices, [&](const auto& voice) {
            const bool loops = voice->isOwn && source->loops && !voice->clip->IsMissing();
            return !loops && voice->clip->isReady && voice->position >= double(voice->clip->Frames());
        });
    }
}

void Mixer::Mix(SoundSource& source, SoundSource::Voice& voice, int frames, float volumeStep) {
    if (!voice.clip->isReady) return;
    const auto& samples = voice.clip->samples;
    const size_t length = voice.clip->Frames();
    const double step = std::max(0.01, double(voice.pitch * source.pitch));
    const bool loops = voice.isOwn && source.loops && length > 0;
    float volume = source.heardVolume * voice.volume;
    for (int i = 0; i < frames; ++i, voice.position += step, volume += volumeStep * voice.volume) {
        if (voice.position >= double(length)) {
            if (!loops) break;
            voice.position = std::fmod(voice.position, double(length));
        }
        const size_t at = size_t(voice.position), next = at + 1 < length ? at + 1 : loops ? 0 : at;
        const float part = float(voice.position - double(at));
        for (size_t side = 0; side < 2; ++side) {
            const float a = samples[at * 2 + side], b = samples[next * 2 + side];
            sum[size_t(i) * 2 + side] += (a + (b - a) * part) * volume;
        }
    }
}

void Sound::AddRoot(const fs::path& folder) {
    RemoveRoot(folder);
    roots.push_back(folder);
    std::erase_if(clips, [&](const auto& clip) { return clip.second->IsMissing() || IsIn(folder, clip.first); });
}

void Sound::RemoveRoot(const fs::path& folder) {
    if (std::erase(roots, folder) > 0) std::erase_if(clips, [&](const auto& clip) { return IsIn(folder, clip.first); });
}

void Sound::UseDevice() {
    // Without any sound card the system's library complains at length.
    if (!fs::exists("/dev/snd") && !std::getenv("PULSE_SERVER") && !std::getenv("SDL_AUDIODRIVER")) {
        Log::Info("This device has no sound");
        return;
    }
    hasDevice = true;
    if (OpenLibrary()) {
        Mix_SetPostMix(Deliver, nullptr);
    } else {
        hasDevice = false;
    }
}

void Sound::Pass(float seconds) {
    if (hasDevice) return;
    const std::lock_guard lock(mixer.mutex);
    mixer.Add(int(std::lround(seconds * rate)));
}

void Sound::PauseAll(bool paused) {
    const std::lock_guard lock(mixer.mutex);
    mixer.isPaused = paused;
}

void Sound::Unload(const std::string& name) { clips.erase(name); }

float Sound::Length(const std::string& name) {
    const auto clip = Find(name);
    if (clip->reading.valid()) clip->reading.wait();
    return float(clip->Frames()) / rate;
}

std::vector<LoadedAsset> Sound::Loaded() {
    std::vector<LoadedAsset> all;
    for (const auto& [name, clip] : clips)
        if (clip->isReady && !clip->IsMissing())
            all.push_back({name, clip->samples.size() * 2, fmt::format("{:.1f}s", double(clip->Frames()) / rate)});
    return all;
}

const std::vector<Sound::Played>& Sound::AllPlayed() { return played; }

void Sound::ForgetPlayed() { played.clear(); }

SoundSource::SoundSource() {
    const std::lock_guard lock(mixer.mutex);
    mixer.sources.push_back(this);
}

SoundSource::~SoundSource() {
    const std::lock_guard lock(mixer.mutex);
    std::erase(mixer.sources, this);
}

void SoundSource::SetClip(const std::string& name) {
    if (name == clip) return;
    const std::lock_guard lock(mixer.mutex);
    clip = name;
    std::erase_if(voices, [](const auto& voice) { return voice->isOwn; });
}

void SoundSource::SetLoops(bool on) {
    const std::lock_guard lock(mixer.mutex);
    loops = on;
}

void SoundSource::SetVolume(float newVolume) {
    const std::lock_guard lock(mixer.mutex);
    volume = std::clamp(newVolume, 0.0f, 1.0f);
}

void SoundSource::SetPitch(float newPitch) {
    const std::lock_guard lock(mixer.mutex);
    pitch = newPitch;
}

void SoundSource::Play() {
    if (clip.empty()) return;
    const auto found = Find(clip);
    if (!hasDevice) played.push_back({clip, volume, pitch, loops});
    const std::lock_guard lock(mixer.mutex);
    std::erase_if(voices, [](const auto& voice) { return voice->isOwn; });
    if (voices.empty()) heardVolume = volume;
    isPaused = false;
    if (!found->IsMissing()) voices.push_back(std::make_unique<Voice>(Voice{found, 0, 1, 1, true}));
}

void SoundSource::PlayOnce(const std::string& name, float ownVolume, float ownPitch) {
    const auto found = Find(name);
    if (!hasDevice) played.push_back({name, volume * ownVolume, pitch * ownPitch, false});
    const std::lock_guard lock(mixer.mutex);
    if (voices.empty()) heardVolume = volume;
    if (!found->IsMissing()) voices.push_back(std::make_unique<Voice>(Voice{found, 0, ownVolume, ownPitch, false}));
}

void SoundSource::Stop() {
    const std::lock_guard lock(mixer.mutex);
    voices.clear();
    isPaused = false;
}

void SoundSource::Pause() {
    const std::lock_guard lock(mixer.mutex);
    isPaused = true;
}

void SoundSource::Resume() {
    const std::lock_guard lock(mixer.mutex);
    isPaused = false;
}

bool SoundSource::IsPlaying() const {
    const std::lock_guard lock(mixer.mutex);
    return !isPaused && std::any_of(voices.begin(), voices.end(), [](const auto& voice) { return voice->isOwn; });
}
