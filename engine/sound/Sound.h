#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

struct LoadedAsset;

// Everything that sounds. A sound is found by its name: "Button" is Button.ogg or Button.wav below one of the folders.
namespace Sound {

void AddRoot(const std::filesystem::path& folder);  // the latest is searched first
void RemoveRoot(const std::filesystem::path& folder);
void UseDevice();  // sounds are heard from now on; without a sound card the game goes on in silence

// The game's clock goes on. Where nothing is heard, sounds get on and end by it, and none is decoded.
void Pass(float seconds);

void PauseAll(bool paused);             // while the game is put away
void Unload(const std::string& name);   // it is read again when it plays next
float Length(const std::string& name);  // in seconds; 0 for one that is missing

std::vector<LoadedAsset> Loaded();

// What was asked to play since the last ForgetPlayed, so that tests can listen. Only kept while there is no device.
struct Played {
    std::string name;
    float volume = 1;
    bool loops = false;
};
const std::vector<Played>& AllPlayed();
void ForgetPlayed();

}

// A place that sounds come from. It has one sound of its own, such as the music, and plays any number of others over it.
class SoundSource {
public:
    SoundSource();
    ~SoundSource();  // falls silent
    SoundSource(const SoundSource&) = delete;
    SoundSource& operator=(const SoundSource&) = delete;

    bool IsEnabled() const { return isEnabled; }
    void SetEnabled(bool on);  // switched off it stops, and plays nothing whoever asks
    const std::string& Clip() const { return clip; }
    void SetClip(const std::string& name);  // stops the one that plays
    bool Loops() const { return loops; }
    void SetLoops(bool on);
    float Volume() const { return volume; }
    void SetVolume(float newVolume);  // of all that comes from here; changes are smoothed, so a fade may simply set it each frame

    void Play();  // its own sound, from the beginning
    void PlayOnce(const std::string& name, float ownVolume = 1);
    void Stop();  // all of it
    void Pause();
    void Resume();
    bool IsPlaying() const;  // whether its own sound does

private:
    friend struct Mixer;
    struct Voice;

    std::string clip;
    bool isEnabled = true, loops = false, isPaused = false;
    float volume = 1, heardVolume = 1;
    std::vector<std::unique_ptr<Voice>> voices;
};
