// Knows which kinds of tile this song brings for the first time, and revives the player for free who loses on one:
// once for each kind, where its feature flag's config allows it. The scene controller tells it the kinds when a song is
// set up, and the chain of a loss asks it first. The panels that explain them are MusicalizationTut's.
#pragma once
#include "engine/base/Event.h"
#include "gameplay/Room.h"

namespace gameplay {

class TileBase;

// Numbers stand in GlobalService's music_tut_list and in the settings store.
enum class MusicTut : int {
    None = 0,
    SlideTile_Tutorial = 1,
    CompanionTile_Tutorial = 2,
    BigTile_Tutorial = 3,
    FlickTile_Tutorial = 4,
    WavyTile_Tutorial = 5,
    TraceNote_Tutorial = 6,
    SpamTile_Tutorial = 7,
    SpamTile_ZOD_Tutorial = 8,
    AllLaneFlickTile_Tutorial = 9,
};
void Describe(EnumBuilder<MusicTut>& e);

template <class Kind>
class ITutorialManager {
public:
    virtual ~ITutorialManager() = default;
    virtual void ShowTutorial(Kind tutorialType, const Callback<>& callBack) = 0;
    virtual bool CheckShowTutorial(const Ref<Tracked>& target, Kind& kind) const = 0;
    virtual void InitializeTutorials(const std::vector<Kind>& tutorials) = 0;
};

class GameplayTutorialManager : public Tracked, public ITutorialManager<MusicTut> {
public:
    GameplayTutorialManager() = default;
    explicit GameplayTutorialManager(const std::vector<MusicTut>& tutorials) { InitializeTutorials(tutorials); }

    void InitializeTutorials(const std::vector<MusicTut>& tutorials) override;
    // Whether a loss on this tile is free. `kind` is that of the tile either way.
    bool CheckShowTutorial(const Ref<Tracked>& target, MusicTut& kind) const override;
    bool CheckTileForTutorial(const TileBase& tile, MusicTut& kind) const;
    // Revives, and uses the kind's revive up.
    void ShowTutorial(MusicTut tutorialType, const Callback<>& callBack) override;
    void TutorialAction(MusicTut tutorialType, const Callback<>& callBack);

private:
    std::set<MusicTut> _tutorials;
};

}  // namespace gameplay
