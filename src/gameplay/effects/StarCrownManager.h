// Decides when a run earns its stars (1 to 3) and, in later passes, its crowns (4 to 6). Some notes are marked: those
// that end a section of the song, else those at 30 %, 60 % and the last one. Each marked tile that is hit brings the
// next star; of the second pass its first and third mark bring a crown, of the third pass the last one. Bars, effects,
// themes and the scene controller follow onStarChange.
#pragma once
#include "engine/base/Event.h"
#include "gameplay/Room.h"
#include "gameplay/core/SceneSingleton.h"

namespace app {
class SignalBus;
struct ReplaySignal;
}  // namespace app
namespace songs {
class ConfigSongDataItem;
}

namespace gameplay {

class TileBase;

class StarCrownManager : public SceneSingleton<StarCrownManager> {
public:
    static constexpr int MIN_NOTE_CHANGE_STAR = 5;

    // Is told the new value, and whether the player's own play has brought it.
    using StarChangeHandler = Callback<int, bool>;
    [[clang::no_destroy]] static inline Event<int, bool> onStarChange;
    [[clang::no_destroy]] static inline Event<> onTileRemoved;  // a tile that counts was hit
    [[clang::no_destroy]] static inline Event<> onTileRemovedForSync;

    // The tiles at which stars and crowns are reached, the first entry being 0. Bars take the gaps as their segments.
    std::array<int, 7> pointToNextStar{};
    int currentStar = 0;
    int totalNote = 0;
    bool isAuto = false;

    // Marks in the notes where stars are earned. `duration` is that of the music, in seconds.
    void OnGameSetUp(const NoteList& noteDatas, const Shared<songs::ConfigSongDataItem>& songItem, float duration);
    void UpdateStar(int star, bool manual);

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<StarCrownManager>& t);

private:
    using Marks = std::vector<int>;  // places of notes in the song

    Marks ReadMarks(const NoteList& notes) const;
    Marks PlaceMarks(const NoteList& notes);
    void PlacePoints(const Marks& marks);
    void BeginAnew();
    void OnReplay(const app::ReplaySignal&) { BeginAnew(); }
    void OnTileHit(const Ref<TileBase>& tile, Vector3 position);
    void OnTileRemovedForSync(const Ref<TileBase>& tile);
    void OnStartFromCheckPoint(int star, int score);
    Routine AwardUpTo(int star);
    void PassMark();
    void Award();
    void CountForQuests() const;
    void CountForTournament() const;

    Ref<app::SignalBus> _signalBus;
    Marks changeStartIndex;        // those that the song did not have itself
    int cacheIndextileRemove = 0;  // a marked tile that was taken away before it could be hit; it counts all the same
    int indexTrack = 0;            // marks that were passed in this run
    int tileBefore = -1;           // the last one; two that lie close together count as one
};

}  // namespace gameplay
