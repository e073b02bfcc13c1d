// What the classes of one game in the note mode share: the chart, how far the player has come through it, the speeds,
// and the theme, to which it passes on what the notes report. It lasts as long as the program; ResetNewGame begins a
// game. What the level loaders hand over is static.
#pragma once
#include "app/Singletons.h"
#include "engine/scene/Asset.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Touches.h"
#include "notemode/Room.h"
#include "songs/NoteData.h"
#include "songs/SongTypes.h"

namespace songs {
class ConfigSongDataItem;
}

namespace notemode {

class ActionPhaseBGMainGameController;
using songs::Cantivo::NoteData;

// One finger, as the notes know it.
struct TouchCover {
    explicit TouchCover(int _fingerId) : fingerId(_fingerId) {}

    TouchPhase phase = TouchPhase::Canceled;
    Vector3 position;  // on the screen
    int fingerId;
};

// A song's sections, whatever its row says: at least one, as many speeds as starts, and no speed below or at 0.
struct SongSections {
    std::vector<float> starts{0, 0, 0};  // seconds of the chart
    std::vector<float> speeds{1, 1, 1};  // seconds of the chart in one of the music

    static SongSections Of(songs::ConfigSongDataItem& song);
    float SpeedOf(int track) const { return speeds[static_cast<size_t>(track) % speeds.size()]; }
    float MusicTime(float chartTime) const;
};

class CantivoGameplayData : public app::plain::Singleton<CantivoGameplayData> {
public:
    static constexpr int MostStars = 6;  // 4 to 6 are crowns

    static inline Static<songs::Difficulty> difficult{songs::Difficulty::Advanced};
    static inline Static<std::vector<Shared<NoteData>>> notesData;
    static inline Static<Asset<AudioClip>> backgroundTrack;
    static inline Static<Ref<ActionPhaseBGMainGameController>> currentThemes;  // belongs to its scene

    float timeInGamePlay = 0;  // seconds
    int inGamePointPress = 0;  // notes of the chart, over all passes
    int inGameTrack = 0;       // finished sections, likewise
    std::array<int, MostStars + 1> pointToNextStar{};
    SongSections sections;

    int Star() const { return star; }
    void SetStar(int value) { star = std::min(value, MostStars); }
    float Speed() const { return speed; }
    void SetSpeed(float value);
    float CameraSpeed() const { return cameraSpeed; }
    void SetCameraSpeed(float value);
    void SetCameraSpeed();  // from song, speed, section and screen
    float GetSpeedSoundTrack() const { return sections.SpeedOf(inGameTrack) * speed; }
    int GetNumTileTillNextStar() const;  // -1: there is none to come
    void ResetNewGame();

    static bool IsChallengeMode();
    static int GetTotalNote();  // a pair counts twice
    static int GetIndexOfCouple(int index) { return index == 0 ? 2 : index == 1 ? 3 : index == 2 ? 0 : 1; }
    // 1 on a screen of 9 to 16, more on a taller one.
    static float ScreenFactor();

    // For the theme; dropped while there is none.
    static void NoteTouch(bool touchOn, bool endRoundMidi);
    static void NoteTouch(Vector3 wPos, int tileIndex, bool isLongNote);
    static void NoteTouch(const Ref<SceneObject>& target, int tileIndex, bool isLongNote);
    static void NoteEnded(int tileIndex);
    static void OnChangeCameraSpeed(float speed);

private:
    void BuildStarTable();

    int star = 0;
    float speed = 0;
    float cameraSpeed = 0;  // units of the camera's parent in a second
};

}  // namespace notemode
