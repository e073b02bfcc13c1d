/*
 * Puts a MusicPlayer of its own behind the interface and converts between the interface's
 * milliseconds and the player's seconds. Each call of Make creates another player, so nothing done
 * here reaches the song in Sound::Music().
 */
#include "songs/audio/samples/NativeAudioLibrary.h"

#include "engine/base/Number.h"
#include "engine/sound/MusicPlayer.h"

namespace songs {
namespace {

class MixerLibrary : public NativeAudioLibrary {
public:
    void SetUp(int, int) override {}  // the mixer knows its output
    bool Load(const std::string& filePath) override { return player.Open(filePath); }
    void ReleaseData() override { player.Close(); }
    void BeginFrame() override { player.BeginFrame(); }

    void PlayPause(bool play) override { play ? player.Play() : player.Pause(); }
    void Seek(double milliseconds) override { player.Seek(milliseconds / 1000); }
    void ChangeVolume(float volume) override { player.SetVolume(volume); }
    // The interface's pitch is the player's speed; SetChangePitch decides whether the tone moves
    // with it.
    void ChangePitch(float pitch) override { player.SetSpeed(pitch); }
    void SetChangePitch(bool noChange) override { player.SetKeepPitch(noChange); }

    bool IsPlay() const override { return player.IsPlaying(); }
    // Rounded to whole milliseconds: 1.2346 seconds give 1235. The position below keeps its
    // fraction.
    int ClipLength() const override { return RoundToInt(player.Duration() * 1000); }
    float CurrentTimeInClip() const override { return float(player.Position() * 1000); }
    float CurrentVolume() const override { return player.Volume(); }

private:
    MusicPlayer player;
};

}  // namespace

std::shared_ptr<NativeAudioLibrary> NativeAudioLibrary::Make() { return std::make_shared<MixerLibrary>(); }

}  // namespace songs
