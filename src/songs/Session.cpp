#include "songs/Session.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"

namespace songs {

Session::Session(std::string contentId, std::string contentUrl, std::string songName, Ref<AudioSource> source,
                 float startTime, float length, int noteCount)
    : Source(std::move(source)),
      _guid(Random::Guid()),
      _lykId(std::move(contentId)),
      _contentUrl(std::move(contentUrl)),
      _songName(std::move(songName)),
      _startOffset(int(startTime * 1000)),
      _length(length),
      _playbackPosition(startTime),
      _noteCount(noteCount) {}

void Session::Log(std::string_view event, std::string_view reason) const {
    engine::Log::Info(Format("content_playback_session_{0} {1} {2}", event, _songName, reason));
}

void Session::Start(std::string_view startType) { Log("start", startType); }
void Session::Stop(std::string_view reason) { Log("end", reason); }
void Session::Pause(std::string_view reason) { Log("pause", reason); }
void Session::Resume(std::string_view reason) { Log("resume", reason); }
void Session::HitThreshold(int milliseconds) { Log("threshold_hit", ToText(milliseconds)); }
void Session::Refresh() {}

}  // namespace songs
