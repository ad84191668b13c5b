#include "engine/sound/Sound.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/data/Log.h"
#include "engine/data/Problem.h"

namespace fs = std::filesystem;

namespace {

struct SoundTest : testing::Test {
    SoundTest() : folder(fs::temp_directory_path() / ("sounds" + std::to_string(::getpid()))) {
        fs::create_directories(folder);
        WriteSecond("Chime.wav");
        Sound::AddRoot(folder);
    }
    ~SoundTest() override { fs::remove_all(folder); }

    // One second of silence: 8000 samples of one byte.
    void WriteSecond(const std::string& name) {
        struct {
            char riff[4] = {'R', 'I', 'F', 'F'};
            uint32_t size = 36 + 8000;
            char kind[8] = {'W', 'A', 'V', 'E', 'f', 'm', 't', ' '};
            uint32_t formatSize = 16;
            uint16_t format = 1, channels = 1;
            uint32_t rate = 8000, bytesPerSecond = 8000;
            uint16_t bytesPerFrame = 1, bits = 8;
            char data[4] = {'d', 'a', 't', 'a'};
            uint32_t dataSize = 8000;
        } header;
        std::ofstream file(folder / name, std::ios::binary);
        file.write(reinterpret_cast<const char*>(&header), sizeof header) << std::string(8000, '\x80');
    }

    fs::path folder;
    SoundSource source;
};

}

TEST_F(SoundTest, ASoundEndsAfterItsLengthAndALoopDoesNot) {
    EXPECT_NEAR(Sound::Length("Chime"), 1, 0.01);
    source.SetClip("Chime");
    source.Play();
    Sound::Pass(0.9f);
    EXPECT_TRUE(source.IsPlaying());
    Sound::Pass(0.2f);
    EXPECT_FALSE(source.IsPlaying());

    source.SetLoops(true);
    source.Play();
    Sound::Pass(5);
    EXPECT_TRUE(source.IsPlaying());
    source.Stop();
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(SoundTest, APausedSoundGoesOnWhereItWas) {
    source.SetClip("Chime");
    source.Play();
    Sound::Pass(0.5f);
    source.Pause();
    EXPECT_FALSE(source.IsPlaying());
    Sound::Pass(5);
    source.Resume();
    Sound::Pass(0.4f);
    EXPECT_TRUE(source.IsPlaying());
    Sound::PauseAll(true);
    Sound::Pass(5);
    Sound::PauseAll(false);
    EXPECT_TRUE(source.IsPlaying());
    Sound::Pass(0.2f);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(SoundTest, TestsHearWhatWasPlayed) {
    Problems::Expect("The sound CardMatch");
    source.SetVolume(0.5f);
    source.SetClip("Chime");
    source.SetLoops(true);
    source.Play();
    source.PlayOnce("CardMatch", 0.5f);
    ASSERT_EQ(Sound::AllPlayed().size(), 2u);
    EXPECT_TRUE(Sound::AllPlayed()[0].loops);
    EXPECT_EQ(Sound::AllPlayed()[1].name, "CardMatch");
    EXPECT_EQ(Sound::AllPlayed()[1].volume, 0.25f);
    EXPECT_TRUE(source.IsPlaying());  // the one on top replaces nothing
}

TEST_F(SoundTest, AMissingSoundIsReportedOnceAndPlaysNothing) {
    Problems::Expect("The sound Nowhere");
    int reports = 0;
    Log::Listen([&](Log::Level, std::string_view line) { reports += line.find("Nowhere") != std::string_view::npos; });
    source.SetClip("Nowhere");
    for (int i = 0; i < 3; ++i) source.Play();
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_EQ(reports, 1);
    Log::Listen({});
}
