/*
 * Follows the position of a player and reports it through the SDK's LogService. StartSession and
 * the manager's OnFrame bring the position up to date; ending, pausing and resuming send the last
 * one found. On a frame the manager turns the position into seconds since the start and has
 * CountingTime report the next threshold, whose index is kept in the session.
 */
#include "content/reports/Session.h"

#include "content/client/LykSDK.h"
#include "content/reports/LogService.h"
#include "engine/base/Number.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioSource.h"

namespace content::playback {

namespace {

class SourceAsPlayer : public ISuperPowered {
public:
    explicit SourceAsPlayer(Ref<AudioSource> source) : source(std::move(source)) {}
    float clipLength() const override { return source && source->Clip() ? float(source->Clip()->Length()) : 0; }
    bool isPlaying() const override { return source && source->IsPlaying(); }
    // Needs a source, which UpdatePlaybackPosition makes sure of by asking isPlaying first.
    float time() const override { return float(source->Time()); }

private:
    Ref<AudioSource> source;
};

const LogService& Reports() { return LykSDK::Instance()->LogService(); }

}  // namespace

Session::Session(std::string contentId, std::string contentUrl, std::string songName, Shared<ISuperPowered> player,
                 float startTime)
    : _guid(Random::Guid()),
      _lykId(std::move(contentId)),
      _contentUrl(std::move(contentUrl)),
      _songName(std::move(songName)),
      player(player),
      _startOffset(ToInt(startTime * 1000)),
      _length(player ? player->clipLength() : 0) {}

Session::Session(std::string contentId, std::string contentUrl, std::string songName, const Ref<AudioSource>& source,
                 float startTime)
    : Session(std::move(contentId), std::move(contentUrl), std::move(songName),
              Shared<ISuperPowered>(MakeShared<SourceAsPlayer>(source)), startTime) {}

void Session::StartSession(const std::string& startType) {
    UpdatePlaybackPosition();
    Reports().SendEvent_Session_Start(*this, startType);
}

void Session::EndSession(const std::string& reason) const { Reports().SendEvent_Session_End(*this, reason); }
void Session::PauseSession(const std::string& reason) const { Reports().SendEvent_Session_Pause(*this, reason); }
void Session::ResumeSession(const std::string& reason) const { Reports().SendEvent_Session_Resume(*this, reason); }
void Session::Thredshold_Hit(int thresholdMs) const { Reports().SendEvent_Session_ThresholdHit(*this, thresholdMs); }

float Session::UpdatePlaybackPosition() {
    // The maximum keeps a listener who goes back from lowering the position.
    if (IsPlaying()) _playbackPosition = std::max(_playbackPosition, player->time());
    return _playbackPosition;
}

int Session::PlaybackPosition() const { return ToInt(_playbackPosition * 1000); }

REGISTER_COMPONENT(SessionManager);

void SessionManager::Describe(TypeBuilder<SessionManager>& t) {
    t.Base<Component>();
    t.Field<&SessionManager::_thresholds>();
}

void SessionManager::OnFrame() {
    if (!_session || !_session->IsPlaying()) return;
    const float position = _session->UpdatePlaybackPosition();
    // Thresholds are looked at after at least one more second of progress, not on each frame.
    if (position - _lastTime < 1) return;
    _lastTime = position;
    CountingTime(ToInt(position - _startTime));
}

void SessionManager::CountingTime(int seconds) {
    if (!_session) return;
    int& next = _session->ThresholdIndex;
    // Reports one threshold a call, even if several are passed; the next waits for a later call.
    // The index grows with the report, so none is told twice.
    if (next < std::ssize(_thresholds) && seconds >= _thresholds[next])
        _session->Thredshold_Hit(_thresholds[next++] * 1000);
}

}  // namespace content::playback
