/*
 * Keeps the identity and the place of one playback and hands itself to AnalyticsTrackingPlayback
 * for each event. The place is the one that the last Refresh stored, so Refresh has to come before
 * Pause or Stop if the event is to tell the current one.
 */
#include "songs/Session.h"

#include "engine/base/Random.h"
#include "songs/AnalyticsTrackingPlayback.h"
#include "songs/audio/SP.h"

namespace songs {

// Until a Refresh finds music, the place is the start time: 12.5 gives 12500 milliseconds for both
// offset and position.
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

void Session::Start(const std::string& startType) { AnalyticsTrackingPlayback::Log_Session_Start(*this, startType); }
void Session::Stop(const std::string& reason) { AnalyticsTrackingPlayback::Log_Session_End(*this, reason); }
void Session::Pause(const std::string& reason) { AnalyticsTrackingPlayback::Log_SessionPause(*this, reason); }
void Session::Resume(const std::string& reason) { AnalyticsTrackingPlayback::Log_SessionResume(*this, reason); }
void Session::HitThreshold(int milliseconds) { AnalyticsTrackingPlayback::Log_ThresholdHit(*this, milliseconds); }

void Session::Refresh() {
    if (Source) {
        // A source that is not playing leaves the last place standing.
        if (Source->IsPlaying()) _playbackPosition = float(Source->Time());
    } else if (SP::duration() > 0) {
        _playbackPosition = SP::playingPosition();
    }
}

}  // namespace songs
