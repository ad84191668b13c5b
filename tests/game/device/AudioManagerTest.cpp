/*
 * Runs the game from its first screen and compares the sounds that were started, their volumes and
 * the loaded clips with what AudioManager was asked for. Heard() hands over the names since its
 * last call, so each check sees only what came after the one before. Time moves only through Pass,
 * which lets the tests look into the middle of a fade or a delay. The last test leaves the fixture
 * behind and follows the music into the first level.
 */
#include "game/device/AudioManager.h"

#include "engine/content/Templates.h"
#include "engine/data/LoadedAsset.h"
#include "engine/data/Preferences.h"
#include "engine/device/Vibrator.h"
#include "game/device/AnimationAudioManager.h"
#include "game/device/BackgroundMusic.h"
#include "game/device/Clips.h"
#include "game/screens/ProcessConfig.h"
#include "tests/Heard.h"
#include "tests/game/startup/FirstScreenTest.h"

namespace {

// The order of the fields matters: music refers into audio, and atFirst takes the opening music
// out of the record, so that a test starts with an empty one.
struct AudioTest : FirstScreenTest {
    Ref<AudioManager> audio = AudioManager::Instance;
    SoundSource& music = audio->Background_AS;
    const SoundNames atFirst = Heard();

    static void SwitchSound(bool on) {
        // The stored number is the reverse of what its key suggests: 0 is on and 1 is off.
        // "music_on" works the same way.
        Preferences::SetInt("sound_on", !on);
        AudioManager::Instance->ApplySoundSetting();
    }
    static bool IsLoaded(const std::string& name) { return std::ranges::count(Sound::Loaded(), name, &LoadedAsset::Name) > 0; }
};

}

TEST_F(AudioTest, EveryClipHasItsFileAndEveryFileItsClip) {
    for (const Clip clip : ValuesOf<Clip>()) {
        // Relies on the order of the enum: everything up to TrainRaceBGM is music and must last
        // over a minute, everything after it is an effect.
        const bool isMusic = clip <= Clip::TrainRaceBGM;
        EXPECT_GT(Sound::Length(NameOf(clip)), isMusic ? 60 : 0.05) << NameOf(clip);
    }
    // The other direction: a file whose name without its extension is no Clip fails here.
    for (const auto& file : std::filesystem::directory_iterator("content/sounds"))
        EXPECT_TRUE(ByName<Clip>(file.path().stem().string())) << file.path();
}

TEST_F(AudioTest, MusicPlaysFromTheFirstScreenOnAndNeverEnds) {
    EXPECT_EQ(atFirst, SoundNames{"DashBoardMusic_Clip"});
    Sound::Pass(200);
    EXPECT_TRUE(music.IsPlaying());
}

TEST_F(AudioTest, EachIdHasItsPieceAndVolume) {
    // No entry asks for the piece that is already playing, so each one must start something; that
    // is why 1 comes before 0, whose piece opens the game. The unknown id 9 falls back to the
    // piece and volume of 0.
    const std::tuple<int, const char*, float> pieces[] = {{1, "GamePlayMusic_Clip", 1}, {0, "DashBoardMusic_Clip", 0.2f},
                                                          {2, "SkyDashBGM", 1},         {3, "DaviDailyPuzzleBGM", 1},
                                                          {4, "TrainRaceBGM", 1},       {9, "DashBoardMusic_Clip", 0.2f}};
    for (const auto& [id, name, volume] : pieces) {
        audio->Set_BackgroundClip(id, false);
        EXPECT_EQ(Heard(), SoundNames{name});
        EXPECT_EQ(music.Volume(), volume) << name;
    }
}

TEST_F(AudioTest, ACrossfadeSwitchesInSilenceWhateverTheEffectsDo) {
    audio->Set_BackgroundClip(1, true);
    game.Pass(0.2);
    // Stopping an effect in the middle of the fade must leave the music's volume alone.
    audio->Stop_GameWinClip();
    // Goes in steps of 0.01 seconds until the clip changes. The volume has to fall at each step,
    // the one with the change included, so the new piece can't come in louder than the old one
    // went out.
    for (float last = music.Volume(); music.Clip() == "DashBoardMusic_Clip"; last = music.Volume()) {
        game.Pass(0.01);
        ASSERT_LT(music.Volume(), last);
    }
    EXPECT_LE(music.Volume(), 0.01f);
    game.Pass(1);
    // A second after the change the new piece is still rising; one more second brings it to full
    // volume.
    EXPECT_GT(music.Volume(), 0.3f);
    EXPECT_LT(music.Volume(), 0.9f);
    game.Pass(1);
    EXPECT_EQ(music.Volume(), 1);
    EXPECT_EQ(Heard(), SoundNames{"GamePlayMusic_Clip"});
}

TEST_F(AudioTest, ALaterPieceCancelsTheFade) {
    audio->Set_BackgroundClip(1, true);
    game.Pass(0.5);
    audio->Set_BackgroundClip(2, false);
    // Long enough for the cancelled fade to have finished, had it gone on; GamePlayMusic_Clip
    // would then be in the record as well.
    game.Pass(4);
    EXPECT_EQ(Heard(), SoundNames{"SkyDashBGM"});
    EXPECT_EQ(music.Volume(), 1);
}

TEST_F(AudioTest, WithMusicOffNobodyCanStartIt) {
    Preferences::SetInt("music_on", 1);
    // With the switch off, neither a crossfade nor a direct start may bring the music back.
    audio->Set_BackgroundClip(1, true);
    game.Pass(3.2);
    EXPECT_EQ(music.Volume(), 0);
    audio->Play_BackgroundClip();
    EXPECT_FALSE(music.IsPlaying());
    EXPECT_EQ(Heard(), SoundNames{});
}

TEST_F(AudioTest, ADuplicateDoesNothing) {
    const Ref<SceneObject> second = SceneObject::Create("AudioManager");
    second->Add<AudioManager>();
    // The second manager removes its own object, which empties the reference to it; Instance stays
    // with the first.
    EXPECT_FALSE(second);
    EXPECT_EQ(AudioManager::Instance, audio);
    EXPECT_EQ(Heard(), SoundNames{});
}

TEST_F(AudioTest, AScenesClipsAreUnloadedUnlessTheyPlay) {
    audio->PlaySkyDashDogIdleSound();
    audio->PlayRankUpSound();
    audio->OnButtonClick();
    audio->UnloadAudioClips(AudioManager::GetDashboardOnlyClips());
    EXPECT_TRUE(IsLoaded("SkyDashDogIdle"));
    EXPECT_TRUE(IsLoaded("DashBoardMusic_Clip"));
    EXPECT_TRUE(IsLoaded("ButtonClick_Clip"));
    // Having been asked for is not enough to stay loaded: this clip was, just as the three above
    // were.
    EXPECT_FALSE(IsLoaded("RankUp"));
}

TEST_F(AudioTest, ADelayedSoundAsksTheSwitchWhenItIsDueButTheTickWhenItIsAskedFor) {
    // The closing sound is due at 0.1 seconds, the opening one at 0.3, and the switch goes off at
    // 0.2. So the first is heard and the second is not, while the tick, asked for with sound still
    // on, comes through.
    audio->OnPopupCloseSound(0.1f);
    audio->OnPopupOpenSound(0.3f);
    audio->Play_RightTickSignInTastPopUpClip();
    EXPECT_EQ(Heard(), SoundNames{});
    game.Pass(0.2);
    SwitchSound(false);
    game.Pass(0.4);
    EXPECT_EQ(Heard(), (SoundNames{"PanelPopUpClose_Clip", "RightTickSignInTastPopUp_Clip"}));
}

TEST_F(AudioTest, ALoopStopsAlsoWhileSoundIsOff) {
    using M = AudioManager;
    for (const auto stop : {&M::Stop_DogWalkClip, &M::Stop_DogSleepClip, &M::PlayDaviStopEating, &M::Stop_ObjectBuild_Clip,
                            &M::Stop_GameWinClip, &M::Stop_TrumpateClip, &M::StopFireworkAndSfxAudio}) {
        SwitchSound(true);
        audio->PlayDaviSnoring();
        // Still playing after ten seconds, the snoring is a loop and won't end without the stop
        // under test.
        Sound::Pass(10);
        ASSERT_TRUE(audio->Sounds_AS.IsPlaying());
        SwitchSound(false);
        (audio.Get()->*stop)();
        game.Pass(0.9);
        EXPECT_FALSE(audio->Sounds_AS.IsPlaying());
        EXPECT_EQ(audio->Sounds_AS.Volume(), 0);
    }
}

TEST_F(AudioTest, EverySoundOfAnimationsIsHeardOnlyWithSoundOn) {
    const Ref<SceneObject> figure = SceneObject::Create("Figure");
    figure->Add<AnimationAudioManager>();
    for (const bool on : {true, false})
        for (const Audio sound : ValuesOf<Audio>()) {
            SwitchSound(on);
            // Calls the method through its text form, with the name of the sound in the brackets.
            CallOperation(*figure, "PlayAnimSound(" + NameOf(sound) + ")");
            game.Pass(0.1);
            // The condition counts as 1 or 0: one sound with the switch on, none with it off.
            // HARP_REVEAL_OUT is silent in both cases.
            EXPECT_EQ(Heard().size(), on && sound != Audio::HARP_REVEAL_OUT) << NameOf(sound);
        }
    EXPECT_EQ(Vibrator::TheDevice().Felt.size(), 2u);  // the button, both times
    EXPECT_FALSE(music.IsPlaying());                   // the celebration has taken its place
}

TEST_F(AudioTest, ASoundFromAnAnimationsListNeedsItsTarget) {
    const Ref<SceneObject> figure = SceneObject::Create("Figure");
    SceneObject::Create("Shown", figure);
    SceneObject::Create("Hidden", figure)->SetActive(false);
    const Ref<AnimationAudioManager> animation = figure->Add<AnimationAudioManager>();
    animation->sounds = {{Audio::POP, "Shown"}, {Audio::DAVI_BARK, "Hidden"}, {Audio::VAULT_OPEN}};
    // Runs one past both ends of the list: -1 and 3 must be ignored. Of the three entries, the one
    // with a hidden target stays silent, and the one without a target plays unconditionally.
    for (int index = -1; index <= 3; ++index) animation->PlayAnimSoundIfActive(index);
    EXPECT_EQ(Heard(), (SoundNames{"Pop", "VaultOpen"}));
}

TEST_F(AudioTest, BackgroundMusicFollowsTheSwitchAndGoesOnWhereItWas) {
    const Ref<SceneObject> object = SceneObject::Create("Music");
    // Kept inactive until the piece is set, so that the player doesn't wake without one.
    object->SetActive(false);
    const Ref<BackgroundMusic> player = object->Add<BackgroundMusic>();
    player->BackgroundSoundData = "SkyDashBGM";
    object->SetActive(true);
    for (const int isOff : {1, 0}) {
        Preferences::SetInt("music_on", isOff);
        player->CheckBackgroundMusic();
        EXPECT_EQ(player->m_audioSource.IsPlaying(), !isOff);
    }
    // One entry for the whole test: switching back on resumes the piece and doesn't start it a
    // second time.
    EXPECT_EQ(Heard(), SoundNames{"SkyDashBGM"});
}

TEST(AudioInTheGame, TheFirstLevelBringsItsOwnManagerAndMusic) {
    Game game;
    const Ref<AudioManager> first = AudioManager::Instance;
    ASSERT_TRUE(game.Until(ProcessConfig::IsGameSceneActive, 30));
    game.Pass(3.5);
    // The manager of the first screen is gone, so Instance has to be read again here.
    EXPECT_FALSE(first);
    const SoundSource& music = AudioManager::Instance->Background_AS;
    EXPECT_TRUE(music.IsPlaying());
    EXPECT_EQ(music.Clip(), "GamePlayMusic_Clip");
    EXPECT_EQ(music.Volume(), 1);
}
