/*
 * Plays a tone through the native player and through an AudioSource, and reads in the log what
 * Session tells analytics. A second test checks that song clicks are told only in ordinary play.
 */
#include "songs/Session.h"

#include "engine/data/Files.h"
#include "engine/testing/TestApp.h"
#include "engine/testing/TestSounds.h"
#include "player/session/GlobalService.h"
#include "songs/LykAnalyticsHelper.h"
#include "songs/audio/CantivoNativeAudio.h"

namespace songs {
namespace {

TEST(Session, TellsWhereInTheMusicSomethingHappens) {
    TestApp game;
    const auto file = Files::Temporary("tone.wav");
    Files::Write(file, engine::test_sounds::WavFile(*engine::test_sounds::Tone(440, 20)));
    const auto source = game.Owner()->AddComponent<AudioSource>();
    source->SetClip(Asset<AudioClip>(new AudioClip(engine::test_sounds::Tone(440, 20))));
    // Without a source Refresh asks SP, with one it asks the source; both ways must lead to the
    // same places.
    for (const bool isNative : {true, false}) {
        Session session("", "https://songs.invalid/moon.mid", "Moon", isNative ? nullptr : source, 12.5f, 20, 40);
        // Made anew in each pass, because both passes write the same start text and are each to
        // count it once.
        LogLines lines;
        session.Start();
        // Nothing has been refreshed yet, so the position is still the start time of 12.5 seconds.
        EXPECT_EQ(lines.Count("playback_position = 12500, playback_start_offset = 12500, song_name = Moon, "
                              "start_type = song_start_first"),
                  1);
        if (isNative) {
            CantivoNativeAudio::Instance()->OpenAudio(file);
            CantivoNativeAudio::Instance()->Seek(3);
        } else {
            source->Play();
            source->SetTime(3);
        }
        session.Refresh();
        session.Pause("app_pause_popup");
        EXPECT_EQ(lines.Count("session_pause: playback_session_GUID = " + session.GUID()), 1);
        // The position has moved to 3 seconds, while the offset stays where the playback began.
        EXPECT_EQ(lines.Count("playback_position = 3000, playback_start_offset = 12500, song_name = Moon, "
                              "pause_reason = app_pause_popup"),
                  1);
    }
}

TEST(LykAnalyticsHelper, CountsOnlyOrdinaryPlay) {
    const TestApp game;
    const LogLines lines;
    for (const auto mode : {player::GAME_PLAY_MODE::NORMAL, player::GAME_PLAY_MODE::ONLINE}) {
        player::GlobalService::Instance()->SetPlayMode(mode);
        LykAnalyticsHelper::SongClick("Moon", "UNLOCK_BY_VIDEO", "Pop");
    }
    // The same click is made in both modes, so a count of 2 would mean that ONLINE was let
    // through.
    EXPECT_EQ(lines.Count("song_click: song_name = Moon, unlock_type = UNLOCK_BY_VIDEO, location = Pop"), 1);
}

}  // namespace
}  // namespace songs
