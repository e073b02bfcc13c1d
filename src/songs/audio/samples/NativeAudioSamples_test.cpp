#include "songs/audio/samples/NativeAudioSamples.h"

#include "assets/files/FileUtilities.h"
#include "engine/data/Files.h"
#include "engine/draw/Camera.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "songs/audio/samples/AudioScript.h"
#include "songs/audio/samples/CorNativeAudio.h"
#include "songs/audio/samples/CorSoundControl.h"
#include "standin/testing/StandInForTests.h"

namespace songs {
namespace {

class AudioSamplesTest : public ::testing::Test {
protected:
    // What the screen says afterwards.
    std::string Click(const std::string& name) {
        // A name that belongs to no button, such as Info, taps nothing, so the call just waits and
        // reads the label.
        for (const auto& button : Scenes::FindAll<Button>())
            if (button->Object()->Name() == name) Tap(button->Object());
        game.RunSeconds(0.5);
        for (const auto& label : Scenes::FindAll<Label>())
            if (label->Object()->Name() == "Info") return label->Text();
        return "";
    }
    void Tap(const Ref<SceneObject>& object) {
        game.Step();
        const auto place = object->GetComponent<RectTransform>()->WorldCenter();
        game.Tap(Canvas::Of(object)->SeenBy()->WorldToScreen(WithZ(place, 0)).XY());
    }

    // Members are built in this order and destroyed in reverse, so the servers and the log capture
    // are there before the scene starts and until it has ended.
    standin::StandInForTests servers;
    const LogLines lines;
    TestApp game{{.scene = "NativeAudioSamples"}};
};

TEST_F(AudioSamplesTest, ButtonsDriveTheSourceTheSecondPlayerAndTheFilter) {
    EXPECT_EQ(Click("Load the copy"), "Load_Fail");
    EXPECT_EQ(Click("Packaged"), "Load_Success");
    const auto control = CorSoundControl::Instance();
    EXPECT_TRUE(control->IsPlaying() && control->audioSource->Volume() == 0) << "ready, without a sound";
    Click("From 10 s");
    // Starting at 10 s and waiting 0.5 s in Click gives 10.5.
    EXPECT_NEAR(control->GetTimeInPlayNow(), 10.5, 0.1);
    Click("Pause");
    EXPECT_FALSE(control->IsPlaying());
    Click("Pause");
    Click("Stop");
    // Stopping leaves the source playing at volume 0; the status is what tells it from a song that
    // is heard.
    EXPECT_TRUE(control->IsPlaying() && control->audioSource->Volume() == 0);
    EXPECT_EQ(control->GetStatus(), CorSoundStatus::STOP);

    servers.Fault("songs", {.status = 404, .times = 1});
    EXPECT_EQ(Click("From the server"), "Load_Fail");
    // The click before met the 404, the next one fetches the song and the last finds it in the
    // cache, so the server sees two calls.
    for (int time = 0; time < 2; ++time) EXPECT_EQ(Click("From the server"), "Load_Success");
    EXPECT_EQ(servers.Calls("songs").size(), 2u) << "the last one came from the cache";
    Click("Set up");
    EXPECT_EQ(Click("Load the copy"), "Load_Success");
    Click("Start");
    EXPECT_THAT(Click("Info"), ::testing::MatchesRegex("Info:5[0-9.]+,1,True"));

    Click("Fast");
    // 0.75 s of music in the 0.5 s that Click waits is a speed of 1.5.
    EXPECT_NEAR(Scenes::FindFirst<Corvelle::AudioScript>()->time(), 0.75, 0.1);
}

TEST_F(AudioSamplesTest, TheSecondPlayerNeedsAFile) {
    const auto player = CorNativeAudio::Instance();
    const auto load = [&](const std::string& path) {
        // Empty until the callback has run, so a load without an answer equals neither true nor
        // false.
        std::optional<bool> answer;
        CorSoundControl::Instance()->LoadNativeMusicFromPath(path, {game.Owner(), [&](bool is) { answer = is; }});
        game.RunUntil([&] { return answer.has_value(); });
        return answer;
    };
    const auto packaged = "jar:file://" + Files::Packaged("cached_songs/first-light.ogg");
    player->SetActiveLog(true);
    assets::FileUtilities::SaveFile("no music", "damaged.mp3");
    for (const std::string& bad : {packaged + "x", std::string("/some/gone.mp3"), std::string("damaged.mp3")})
        EXPECT_EQ(load(bad), false) << bad;
    EXPECT_FALSE(assets::FileUtilities::IsFileExist("Cor_Native_first-light.oggx"));
    // With no file loaded this starts nothing, and length and volume both read 1.
    player->PlayAtPostion(1000, 0.5f, 2);
    EXPECT_EQ(std::tuple(player->IsPlay(), player->GetClipLength(), player->GetCurrentVolume()),
              std::tuple(false, 1.f, 1.f));
    EXPECT_EQ(lines.Count("CorNativeAudio->IsPlay() Not load audio file by Native"), 1);

    EXPECT_EQ(load(packaged), true);
    EXPECT_EQ(load("gone.mp3"), false);
    EXPECT_EQ(load(packaged), true);
    player->PlayAtPostion(1000, 0.5f, 2);
    game.RunSeconds(1);
    EXPECT_NEAR(player->GetCurrentTimeInClip(), 3, 0.1);
    EXPECT_EQ(player->GetCurrentVolume(), 0.5f);
    EXPECT_GT(player->GetClipLength(), 20);

    player->PlayMuteAtStart();
    game.RunSeconds(0.5);
    EXPECT_NEAR(player->GetCurrentTimeInClip(), 0.5, 0.1);
    EXPECT_EQ(player->GetCurrentVolume(), 0);
    player->NativeSetOnChangePitch(true);
    player->NativeChangePitch(2);
    player->NativeChangeVolume(0.3f);
    player->Seek(10);
    game.RunSeconds(1);
    // Ten seconds plus one second at pitch 2 makes 12.
    EXPECT_NEAR(player->GetCurrentTimeInClip(), 12, 0.2);
    EXPECT_EQ(player->GetCurrentVolume(), 0.3f);
}

}  // namespace
}  // namespace songs
