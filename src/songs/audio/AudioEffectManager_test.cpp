/*
 * Checks the sound manager mostly by ear: a listener collects the samples that the game puts out,
 * and Level measures how strong one frequency is in them. Sounds that have to be told apart
 * therefore get tones of different pitch. Time moves on when a test runs the game, and Level
 * itself runs it for half a second, so the order and number of measurements belong to the timing
 * of a test. The fixture starts in a menu with the idle music already stopped. The later tests
 * cover helpers that play effects, and the packaged template with its real clips.
 */
#include "songs/audio/AudioEffectManager.h"

#include "app/Message.h"
#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "content/downloads/DownloadInfo.h"
#include "engine/data/Files.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "engine/sound/Sound.h"
#include "engine/testing/TestApp.h"
#include "engine/testing/TestSounds.h"
#include "player/session/GlobalService.h"
#include "songs/audio/MultipleAudioSource.h"
#include "songs/audio/PlaySongPreviewManager.h"
#include "songs/audio/SFXTrigger.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/navigation/SceneManager.h"

namespace songs {
namespace {

using engine::test_sounds::Tone;
using navigation::Scenes;

class AudioEffectManagerTest : public ::testing::Test {
protected:
    AudioEffectManagerTest() {
        // Before the first step, because in a play scene the idle music expected below would stay
        // silent.
        GoTo(Scenes::MergeSceneUI_3);
        game.Step();
        EXPECT_TRUE(audio->bgAu->IsPlaying());  // the idle music
        // Without a fade, so that stopping is already false and a test can start music at once.
        audio->StopBG(true, false);
        Sound::Listen([this](std::span<const float> stereo) {
            // The samples of left and right alternate, so a step of two keeps one channel.
            for (size_t i = 0; i < stereo.size(); i += 2) heard.push_back(stereo[i]);
        });
    }

    // Just the field is set and no scene is loaded; the manager looks at nothing else to know
    // whether a song is played.
    static void GoTo(Scenes scene) { navigation::SceneManager::Instance()->CurrentScene = scene; }
    static Asset<AudioClip> Clip(double hertz, double seconds = 10) {
        return Asset<AudioClip>(new AudioClip(Tone(hertz, seconds)));
    }
    // Its music lies on this device.
    static Shared<ConfigSongDataItem> Song(int id, const std::string& name, double hertz) {
        auto song = MakeShared<ConfigSongDataItem>();
        song->id = id;
        song->songName = name;
        // This address leads nowhere, so the music can only come from the file written below.
        song->urlAudioFile = "https://songs.invalid/" + name + ".wav";
        Files::Write(song->GetLocalAudioFilePath(), engine::test_sounds::WavFile(*Tone(hertz, 10)));
        return song;
    }
    // How loud tones of this frequency are within the next half second; 1 is the clips' own loudness.
    float Level(double hertz) {
        // What sounded before the call must not count.
        heard.clear();
        game.RunSeconds(0.5);
        // A clip at volume 1 measures 0.5, and dividing by that gives back the volume: one played
        // at 0.4 measures 0.2 and comes out as 0.4.
        return float(engine::test_sounds::LevelAt(hertz, heard)) / 0.5f;
    }

    // Members are built in the order they are declared, so the app exists before the manager is
    // asked for.
    TestApp game;
    const Ref<AudioEffectManager> audio = AudioEffectManager::Instance();
    std::vector<float> heard;
};

TEST_F(AudioEffectManagerTest, EffectsNeitherCutNorChangeEachOther) {
    audio->PlaySound(Clip(300), 0.4f);
    audio->PlaySoundOneShot(Clip(500, 0.3), 0.2f);
    // Twelve tones from 1000 to 2100 hertz, which with the two before make fourteen sounds at
    // once.
    for (int i = 0; i < 12; ++i) audio->PlaySoundOneShot(Clip(1000 + 100 * i), 0.1f);
    game.RunSeconds(0.5);
    // By now the 500 hertz clip of 0.3 seconds has ended and its source is free. The new sound may
    // take it, but must not cut or change the others.
    audio->PlaySoundOneShot(Clip(700), 0.6f);
    game.RunSeconds(0.1);
    heard.clear();
    game.RunSeconds(0.5);
    // Unlike Level this does not run the game, so all five tones are measured in the same half
    // second.
    const auto level = [this](double hertz) { return engine::test_sounds::LevelAt(hertz, heard) / 0.5; };
    EXPECT_NEAR(level(300), 0.4, 0.02);
    EXPECT_NEAR(level(500), 0, 0.02);
    EXPECT_NEAR(level(700), 0.6, 0.02);
    EXPECT_NEAR(level(1000), 0.1, 0.02);
    EXPECT_NEAR(level(2100), 0.1, 0.02);
}

TEST_F(AudioEffectManagerTest, WhatMadeEffectsSofterEndsWithThem) {
    const auto tap = Clip(440, 1);
    // The clip lasts one second: its first half sounds at full volume, and from 0.5 on it glides
    // to 0. The second half thus averages about 0.5, below the limit of 0.6.
    audio->PlaySoundOneShot(tap, 1, 1, FadeAudioData{0.5f, 0});
    EXPECT_NEAR(Level(440), 1, 0.05);
    EXPECT_LT(Level(440), 0.6);
    // Carries the game past the end of the clip, so that its source is idle again.
    game.RunSeconds(0.1);
    audio->PlaySound(tap);
    // Silences the effect that sounds now. The last sound below has to be loud again although it
    // gets the same source.
    audio->FadeVolumeBGMusic(0, 1, false, 0.5f);
    EXPECT_LT(Level(440), 0.05);
    game.RunSeconds(0.7);
    audio->PlaySoundOneShot(tap);
    EXPECT_NEAR(Level(440), 1, 0.05);
    // Three sounds in turn needed one source, so the last one did play on the source that had been
    // faded and silenced.
    EXPECT_EQ(audio->_audioSourcesPool.size(), 1);
}

TEST_F(AudioEffectManagerTest, MusicOfTheMenusKnowsWhenToBeSilent) {
    const auto music = Clip(440, 60);
    // Reads the state right after the start and then stops without a fade, so each case begins
    // from silence and none is refused because of stopping.
    const auto sounds = [&] {
        audio->PlayBGWithSong(music);
        const bool plays = audio->bgAu->IsPlaying();
        audio->StopBG(true, false);
        return plays;
    };
    EXPECT_TRUE(sounds());
    GoTo(Scenes::GamePlay);
    EXPECT_FALSE(sounds());
    GoTo(Scenes::ResultUI);
    EXPECT_TRUE(sounds());
    audio->PlayPreviewSong(Clip(600), 1);
    audio->PlayBGWithSong(music);
    EXPECT_FALSE(audio->bgAu->IsPlaying());
    // The preview has to end first, or the silence below could be due to it and not to the switch.
    audio->ForceStopPreviewSong();
    audio->MuteBGSound(true);
    EXPECT_FALSE(sounds());
}

TEST_F(AudioEffectManagerTest, PreviewsKnowTheirKindOfFileAndTheirVolume) {
    using enum AudioType;
    // Capital letters make no difference, and a link without an ending counts as MPEG.
    for (const auto& [link, type] : {std::pair("https://a/b.MP3", MPEG), std::pair("b.OGG", OggVorbis),
                                     std::pair("b.wav", WAV), std::pair("b.aif", AIFF), std::pair("b", MPEG)})
        EXPECT_EQ(PlaySongPreviewManager::GetAudioType(link), type) << link;
    const auto song = Song(3, "third", 440);
    const auto previews = PlaySongPreviewManager::Instance();
    EXPECT_EQ(previews->SetPreviewVolume(0.4f), 0.4f);
    GoTo(Scenes::MergeSceneUI_3);
    previews->PlayPreview(song);
    game.RunSeconds(0.5);
    // The song has no preview of its own, so what sounds at 0.4 is its full file.
    EXPECT_NEAR(Level(440), 0.4, 0.04);
}

TEST_F(AudioEffectManagerTest, AFadeEndsInSilenceAndNothingElse) {
    const auto music = Clip(440, 60);
    audio->PlayBGWithSong(music);
    EXPECT_NEAR(Level(440), 0.5, 0.05);
    audio->StopBG(true, true);
    // Refused while the fade runs; otherwise the music would be loud again after the second is
    // over.
    audio->PlayBGWithSong(music);
    EXPECT_TRUE(audio->stopping);
    game.RunSeconds(1.1);
    EXPECT_LT(Level(440), 0.001);

    audio->PlayBGWithSong(music);
    audio->StopBG(true, true);
    game.RunSeconds(0.3);
    // Comes 0.3 seconds into the fade. Killing the fade completes the stop, so the volume of 1
    // meets a source that no longer plays.
    audio->SetVolumBGmusic(1, false);  // cuts the fade short
    EXPECT_FALSE(audio->bgAu->IsPlaying());
    audio->PlayBGWithSong(music);
    // The next start uses forceVolume, 0.5, and not the 1 that was set last.
    EXPECT_NEAR(Level(440), 0.5, 0.05);
}

TEST_F(AudioEffectManagerTest, MenusPlayTheSongThatWasChosenLast) {
    const auto first = Song(1, "first", 440), second = Song(2, "second", 660);
    player::GlobalService::Instance()->SetCurrentSongPlay(first);
    audio->PlayBGwithCache(nullptr, 3);
    audio->PlayBGwithCache(second, 0.5f);  // takes the place of the other request
    game.RunSeconds(1);
    EXPECT_NEAR(Level(660), 0.5, 0.05);
    // The first request would have been due after 3 seconds. More than 4 have passed by the next
    // measurement, so it was replaced and not merely late.
    game.RunSeconds(3);
    EXPECT_NEAR(Level(660), 0.5, 0.05);

    const LogLines lines;
    // The clip at hand is that of the second song, so the first one has to be loaded while the
    // second can start directly. When the first arrives it is no longer wanted, which leaves the
    // one line in the log.
    audio->PlayDelayBG(first);
    audio->PlayDelayBG(second);  // is there before the first one
    game.RunSeconds(1);
    EXPECT_EQ(lines.Count("trying to load complete another song: first"), 1);
    EXPECT_NEAR(Level(660), 0.5, 0.05);

    Settings::SetInt("soundbackground", 0);
    audio->MuteBGSound(true);
    // The fade takes one second. After it, silence is due to the switch and not to stopping.
    game.RunSeconds(1.2);
    audio->PlayBGwithCache(second, 0);
    EXPECT_LT(Level(660), 0.001);
    Settings::SetInt("soundbackground", 1);
    audio->MuteBGSound(false);
    game.RunSeconds(0.3);
    // Switching on asks for no particular song, so the chosen one at 440 hertz plays and not the
    // one heard last.
    EXPECT_NEAR(Level(440), 0.5, 0.05);
}

TEST_F(AudioEffectManagerTest, EffectsCanBeForcedToOneVolume) {
    const auto sound = Clip(440);
    audio->PlaySound(sound, 1);
    audio->SetVolumeEffect(0.2f, true);
    EXPECT_NEAR(Level(440), 0.2, 0.03);
    // Asked for at 1 but heard at 0.2, as the forced volume also holds for sounds that begin
    // later.
    audio->PlaySound(Clip(660), 1);
    EXPECT_NEAR(Level(660), 0.2, 0.03);
    // The fade finds its sources by the clip of this field, so the field is given the tone that
    // already sounds.
    audio->actionPhaseBackgroundIdle = sound;
    audio->FadeActionPhaseBackgroundIdle(0);
    game.RunSeconds(0.3);
    EXPECT_LT(Level(440), 0.01);
}

TEST_F(AudioEffectManagerTest, TheIntroHasAMusicOfItsOwnOrTheIdleOne) {
    const auto tests = config::ConfigManager::Instance();
    const auto intro = Song(4, "intro", 660);
    intro->lykID = "intro";
    const auto catalogue = MakeShared<ConfigSongData>();
    catalogue->SetData({intro});
    tests->SetConfigSongData(catalogue);
    // Offline, so the intro is looked for on the device and no download is tried.
    Device().reachability = Reachability::None;
    for (const bool isThere : {true, false}) {
        // Neither the unknown id nor the default one is in the catalogue, so the second round ends
        // with the idle music.
        tests->configsFrb->introSongIds = {isThere ? "intro" : "unknown"};
        // A song left from the last round would be used again without a look at the ids.
        audio->introSong = nullptr;
        audio->PlaySoundIntro();
        audio->PlayBGWithSong(Clip(440));
        // In the second round this request would bring the 660 hertz tone if it got through, and
        // the check below would fail.
        audio->PlayBGwithCache(intro, 0);  // refused meanwhile
        game.RunSeconds(1);
        EXPECT_FALSE(audio->InIntro);
        EXPECT_EQ(Level(660) > 0.3, isThere);
        audio->ResetIntro();
        // Longer than the one-second fade, so that the next round is not refused while the music
        // is stopping.
        game.RunSeconds(1.2);
    }

    // One that is downloaded takes its place, and an advert is followed by the music's beginning.
    audio->abtestSongClipBg = audio->abtestWantLoading = intro;
    audio->OnLykSoundTrackSuccess({.localPath = intro->GetLocalAudioFilePath()});
    game.RunSeconds(0.5);
    EXPECT_EQ(audio->introSong->Name(), "intro");
    player::GlobalService::Instance()->SetCurrentSongPlay(intro);
    // Puts the music well beyond its beginning, so the time near 0 below can only come from the
    // reset. Wanted and chosen song are the same here, so the clip at hand starts again.
    game.RunSeconds(2);
    audio->ResetBGMusic();
    EXPECT_LT(audio->bgAu->Time(), 0.1);
    EXPECT_TRUE(audio->bgAu->IsPlaying());
}

TEST_F(AudioEffectManagerTest, SomeSoundsCanBeSwitchedOff) {
    auto& feature = app::Singleton::FeatureConfig()->ActionPhaseSound;
    const auto start = Clip(440, 0.5);
    feature.Set(true, {.EnableSfxStartBtn = true});
    audio->PlayStartBtnSound(start, 1);
    // Asked for at 1, this sound comes out at 0.3.
    EXPECT_NEAR(Level(440), 0.3, 0.03);
    audio->PlaySongFinishSound(start, 1);
    // The finish sound was not switched on and the start sound now is switched off, so the silence
    // below covers both.
    feature.Set(false);
    audio->PlayStartBtnSound(start, 1);
    EXPECT_LT(Level(440), 0.001);
}

TEST_F(AudioEffectManagerTest, AnimationsNameTheirEffects) {
    const auto trigger = game.Owner()->AddComponent<SFXTrigger>();
    trigger->_audioDataMap = {{"star", {Clip(440), 0.7f}}};
    // A name that is not in the map is passed over and plays nothing.
    trigger->PlayAudioClip("moon");
    game.Owner()->Call("PlayAudioClip", "star");
    EXPECT_NEAR(Level(440), 0.7, 0.05);
}

TEST_F(AudioEffectManagerTest, OfTooManySoundsInTurnTheOldestGivesWay) {
    const auto turns = game.Owner()->AddComponent<MultipleAudioSource>();
    turns->maxSFXStream = 3;
    turns->MakeAudioSource();
    turns->SetVolume(0.4f);
    for (const double hertz : {300, 500, 700}) turns->PlayClip(Clip(hertz));
    // Three sources are busy when this one starts after 0.1 seconds, so it takes the place of the
    // 300 hertz tone, the oldest, and 500 plays on.
    turns->PlayClipWitdDelay(Clip(900), 0.1f);
    game.RunSeconds(0.2);
    EXPECT_LT(Level(300), 0.01);
    EXPECT_NEAR(Level(500), 0.4, 0.03);
    EXPECT_NEAR(Level(900), 0.4, 0.03);
    turns->ReleaseClips();
    game.RunSeconds(0.1);
    EXPECT_LT(Level(900), 0.01);
}

TEST_F(AudioEffectManagerTest, PackagedEffectsAreThere) {
    const LogLines lines;
    const auto packaged = game.Instantiate<AudioEffectManager>("services/audio");
    EXPECT_EQ(lines.Count(""), 0);
    // Goes through the fields by reflection, so a clip added to the type later is checked as well.
    // Lists of clips are of another kind and are tried by index further down.
    for (const auto& field : packaged->ComponentType().Fields())
        if (field.type->kind == Kind::Asset)
            EXPECT_TRUE(*static_cast<AudioEffectManager::Clip*>(field.In(dynamic_cast<void*>(packaged.Get()))))
                << field.name;
    using A = AudioEffectManager;
    size_t heardAtOnce = 0;
    for (const auto play : {&A::PlayOnlineWinResult, &A::PlayNewRecordSound, &A::PlayScrollSound, &A::PlayOpenBoxEffect,
                            &A::PlayOpenChestEffect, &A::PlayOpenChestTap, &A::PlayDemographicClicked,
                            &A::PlayDemographicUnClicked, &A::PlayFSProgressionSound}) {
        ((*packaged).*play)();
        // The game does not run between the calls, so no source becomes free and each effect adds
        // exactly one to the pool.
        EXPECT_EQ(packaged->_audioSourcesPool.size(), ++heardAtOnce);
    }
    packaged->PlayChestSoundEffect(2);
    packaged->PlayOpenChestSongPackReward(9);  // the last one, for more than there are
    EXPECT_EQ(packaged->_audioSourcesPool.size(), heardAtOnce + 2);
    for (const auto& source : packaged->_audioSourcesPool) source->Stop();
    // One idle source is left. A second sound would make the pool grow, so a size of 1 at the end
    // shows that at most one of the three indices began to play.
    packaged->_audioSourcesPool.resize(1);
    packaged->PlayStarAndCrowSound(5);
    packaged->PlayStarAndCrowSound(6);
    packaged->PlayStarAndCrowSound(-1);
    EXPECT_EQ(packaged->_audioSourcesPool.size(), 1);
}

}  // namespace
}  // namespace songs
