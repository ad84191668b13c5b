#include "engine/sound/Sound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <mutex>
#include <unordered_map>
#include <utility>

#include "engine/data/LoadedAsset.h"
#include "engine/data/Log.h"
#include "engine/data/Problem.h"
#include "engine/sound/Recording.h"

namespace fs = std::filesystem;

static constexpr int rate = 44100;  // frames a second, each of two samples

struct SoundSource::Voice {
    std::shared_ptr<Recording> clip;
    double position = 0;
    float volume = 1;
    bool isOwn = false;  // the source's own sound
};

// Adds up what all sources play. The sound card asks for it on a thread of its own.
struct Mixer {
    using Voice = SoundSource::Voice;
    // How a voice is to sound during the frames that are being made. Volumes change in small steps: jumps would click.
    struct Manner {
        float from, to;
        bool loops;
    };

    std::mutex mutex;
    std::vector<SoundSource*> sources;
    std::vector<std::pair<Voice, Manner>> ending;  // stopped, and heard once more while they fade
    std::vector<float> sum;
    float headroom = 1;  // below 1 while there is more than the sound card can take
    bool hasDevice = false, isPaused = false;

    void Add(int frames);
    void Mix(Voice& voice, Manner manner, int frames);
    void Write(int16_t* samples);
    void End(SoundSource& source, bool onlyItsOwn);
};

namespace {

Mixer& mixer = *new Mixer;  // never destroyed: the sound card may ask until the very end
std::vector<fs::path> roots;
std::unordered_map<std::string, std::shared_ptr<Recording>> clips;
std::vector<Sound::Played> played;
bool isForEars = false;  // and not for tests, which want to know what has played

void Deliver(void*, Uint8* stream, int bytes) {
    const std::lock_guard lock(mixer.mutex);
    mixer.Add(bytes / 4);
    mixer.Write(reinterpret_cast<int16_t*>(stream));
}

// A disk that fails has no sound; nobody who plays one has to stop for that.
bool IsThere(const fs::path& file) {
    std::error_code none;
    return fs::exists(file, none);
}

bool IsIn(const fs::path& folder, const std::string& name) {
    return IsThere(folder / (name + ".ogg")) || IsThere(folder / (name + ".wav"));
}

bool IsMissing(const Recording& clip) { return clip.frames == 0; }

std::shared_ptr<Recording> Find(const std::string& name) {
    std::shared_ptr<Recording>& clip = clips[name];
    if (clip) return clip;
    clip = std::make_shared<Recording>();
    for (auto root = roots.rbegin(); root != roots.rend(); ++root)
        for (const char* ending : {".ogg", ".wav"}) {
            const fs::path path = *root / (name + ending);
            if (!IsThere(path)) continue;
            try {
                clip = Recording::Open(path, mixer.hasDevice);
            } catch (const std::exception& error) {
                ReportProblem(path.string(), error.what());
            }
            return clip;
        }
    if (!name.empty()) ReportProblem("The sound " + name, "there is no such file");
    return clip;
}

}

void Mixer::Add(int frames) {
    if (hasDevice) sum.assign(size_t(frames) * 2, 0);
    if (isPaused) return;
    for (auto& [voice, manner] : ending) Mix(voice, manner, frames);
    ending.clear();
    for (SoundSource* source : sources) {
        const auto loops = [&](const auto& voice) { return voice->isOwn && source->loops; };
        const float volume = source->isPaused ? 0 : source->volume;
        if (!source->isPaused || (hasDevice && source->heardVolume > 0))
            for (auto& voice : source->voices) Mix(*voice, {source->heardVolume, volume, loops(voice)}, frames);
        source->heardVolume = volume;
        std::erase_if(source->voices,
                      [&](const auto& voice) { return !loops(voice) && voice->position >= double(voice->clip->frames); });
    }
}

void Mixer::Mix(Voice& voice, Manner manner, int frames) {
    const Recording& clip = *voice.clip;
    const double length = double(clip.frames), step = double(clip.rate) / rate;
    if (!hasDevice) {
        voice.position += step * frames;
        if (manner.loops) voice.position = std::fmod(voice.position, length);
        return;
    }
    const size_t decoded = clip.decoded;
    if (decoded < clip.frames && voice.position + step * frames + 1 >= double(decoded)) return;  // its turn comes a moment later

    // A loop has its own end ringing into its beginning, which would click after silence.
    if (manner.loops && voice.position == 0) manner.from = 0;
    float volume = manner.from * voice.volume;
    const float volumeStep = (manner.to - manner.from) * voice.volume / float(frames);
    for (int i = 0; i < frames; ++i, voice.position += step, volume += volumeStep) {
        if (voice.position >= length) {
            if (!manner.loops) break;
            voice.position = std::fmod(voice.position, length);
        }
        const size_t at = size_t(voice.position), next = at + 1 < clip.frames ? at + 1 : manner.loops ? 0 : at;
        const float part = float(voice.position - double(at));
        for (int side : {0, 1}) sum[size_t(i * 2 + side)] += std::lerp(clip.At(at, side), clip.At(next, side), part) * volume;
    }
}

// When many sounds fall together, all are turned down for a moment in place of being clipped.
void Mixer::Write(int16_t* samples) {
    constexpr float loudest = 32000, recovery = 1.0f / rate;
    for (const float sample : sum) {
        headroom = std::min({headroom + recovery, 1.0f, loudest / std::max(std::abs(sample), 1.0f)});
        *samples++ = int16_t(sample * headroom);
    }
}

void Mixer::End(SoundSource& source, bool onlyItsOwn) {
    std::erase_if(source.voices, [&](const auto& voice) {
        if (onlyItsOwn && !voice->isOwn) return false;
        const bool isHeard = hasDevice && voice->position > 0;
        if (isHeard) ending.push_back({*voice, {source.heardVolume, 0, voice->isOwn && source.loops}});
        return true;
    });
}

void Sound::AddRoot(const fs::path& folder) {
    RemoveRoot(folder);
    roots.push_back(folder);
    std::erase_if(clips, [&](const auto& clip) { return IsMissing(*clip.second) || IsIn(folder, clip.first); });
}

void Sound::RemoveRoot(const fs::path& folder) {
    if (std::erase(roots, folder) > 0) std::erase_if(clips, [&](const auto& clip) { return IsIn(folder, clip.first); });
}

void Sound::UseDevice() {
    isForEars = true;
    // Without a sound card there may be a sound server, as on a remote desktop. The other drivers would complain at length.
    const bool hasCard = fs::exists("/dev/snd") || std::getenv("SDL_AUDIODRIVER");
    if (!hasCard) SDL_SetHint(SDL_HINT_AUDIODRIVER, "pulseaudio");
    // What SDL asks of a sound server lasts 17 ms; on a busy machine that runs dry, and it crackles.
    SDL_setenv("PULSE_LATENCY_MSEC", "60", 0);
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0 || Mix_OpenAudioDevice(rate, AUDIO_S16SYS, 2, 1024, nullptr, 0) != 0)
        return hasCard ? Log::Warn("There is no sound: {}", Mix_GetError()) : Log::Info("This device has no sound");
    clips.clear();  // they have no samples
    mixer.hasDevice = true;
    Mix_SetPostMix(Deliver, nullptr);
}

void Sound::Pass(float seconds) {
    if (mixer.hasDevice) return;
    const std::lock_guard lock(mixer.mutex);
    mixer.Add(int(std::lround(seconds * rate)));
}

void Sound::PauseAll(bool paused) {
    const std::lock_guard lock(mixer.mutex);
    mixer.isPaused = paused;
}

void Sound::Unload(const std::string& name) { clips.erase(name); }

float Sound::Length(const std::string& name) { return float(Find(name)->Seconds()); }

std::vector<LoadedAsset> Sound::Loaded() {
    std::vector<LoadedAsset> all;
    for (const auto& [name, clip] : clips)
        if (!IsMissing(*clip))
            all.push_back(
                {name, clip->frames * size_t(clip->channels) * sizeof(int16_t), fmt::format("{:.1f}s", clip->Seconds())});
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
    mixer.End(*this, false);
    std::erase(mixer.sources, this);
}

void SoundSource::SetEnabled(bool on) {
    isEnabled = on;
    if (!on) Stop();
}

void SoundSource::SetClip(const std::string& name) {
    if (name == clip) return;
    const std::lock_guard lock(mixer.mutex);
    clip = name;
    mixer.End(*this, true);
}

void SoundSource::SetLoops(bool on) {
    const std::lock_guard lock(mixer.mutex);
    loops = on;
}

void SoundSource::SetVolume(float newVolume) {
    const std::lock_guard lock(mixer.mutex);
    volume = std::clamp(newVolume, 0.0f, 1.0f);
}

void SoundSource::Play() {
    if (!isEnabled || clip.empty()) return;
    const auto found = Find(clip);
    if (!isForEars) played.push_back({clip, volume, loops});
    const std::lock_guard lock(mixer.mutex);
    mixer.End(*this, true);
    if (voices.empty()) heardVolume = volume;
    isPaused = false;
    if (!IsMissing(*found)) voices.push_back(std::make_unique<Voice>(Voice{found, 0, 1, true}));
}

void SoundSource::PlayOnce(const std::string& name, float ownVolume) {
    if (!isEnabled) return;
    const auto found = Find(name);
    if (!isForEars) played.push_back({name, volume * ownVolume, false});
    const std::lock_guard lock(mixer.mutex);
    if (voices.empty()) heardVolume = volume;
    if (!IsMissing(*found)) voices.push_back(std::make_unique<Voice>(Voice{found, 0, ownVolume, false}));
}

void SoundSource::Stop() {
    const std::lock_guard lock(mixer.mutex);
    mixer.End(*this, false);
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
