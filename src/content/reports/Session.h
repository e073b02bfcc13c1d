// Reports how far somebody has listened to a piece of content. A host makes a session through a SessionManager and
// starts, pauses and ends it; the manager tells of the thresholds that are passed. The game's own songs are followed
// by songs::Session instead.
#pragma once
#include "content/Room.h"
#include "engine/scene/Component.h"

namespace engine {
class AudioSource;
}

namespace content::playback {

// A player of music that is no AudioSource. Times are seconds.
class ISuperPowered {
public:
    virtual ~ISuperPowered() = default;
    virtual float clipLength() const = 0;
    virtual bool isPlaying() const = 0;
    virtual float time() const = 0;
};

class Session {
public:
    Session(std::string contentId, std::string contentUrl, std::string songName, Shared<ISuperPowered> player,
            float startTime);
    Session(std::string contentId, std::string contentUrl, std::string songName, const Ref<AudioSource>& source,
            float startTime);

    void StartSession(const std::string& startType);
    void EndSession(const std::string& reason) const;
    void PauseSession(const std::string& reason) const;
    void ResumeSession(const std::string& reason) const;
    void Thredshold_Hit(int thresholdMs) const;
    // The furthest that has been heard, in seconds.
    float UpdatePlaybackPosition();

    const std::string& Guid() const { return _guid; }
    const std::string& LykId() const { return _lykId; }
    const std::string& ContentUrl() const { return _contentUrl; }
    const std::string& SongName() const { return _songName; }
    int PlaybackOffset() const { return _startOffset; }  // milliseconds
    int PlaybackPosition() const;                        // likewise
    float AudioLength() const { return _length; }
    bool IsPlaying() const { return player && player->isPlaying(); }

    int ThresholdIndex = 0;  // how many have been reported

private:
    std::string _guid, _lykId, _contentUrl, _songName;
    Shared<ISuperPowered> player;
    int _startOffset;
    float _length, _playbackPosition = 0;
};

class SessionManager : public Component {
public:
    // It takes the place of the current one, which is not ended. The player is an AudioSource or an ISuperPowered.
    template <class Player>
    Shared<Session> NewSession(std::string contentId, std::string contentUrl, std::string songName, Player player,
                               float startTime) {
        _startTime = startTime;
        _lastTime = 0;
        return _session = MakeShared<Session>(contentId, contentUrl, songName, player, startTime);
    }
    // Reports the next threshold when so many seconds reach it.
    void CountingTime(int seconds);

    std::vector<int> _thresholds{15, 30, 50};  // seconds

    void OnFrame() override;
    static void Describe(TypeBuilder<SessionManager>& t);

private:
    Shared<Session> _session;
    float _startTime = 0, _lastTime = 0;
};

}  // namespace content::playback
