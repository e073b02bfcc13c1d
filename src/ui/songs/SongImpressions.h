// Tells analytics of each song below it that has stayed on the screen for two seconds: those of cards, and those of
// pictures that are PicturedSongs. It stands on lists of songs and, with isReward, on each popup in which songs are
// won. While one of these shows, GlobalService::isInRewardScreen is set, and events tell that a song comes from there.
#pragma once
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/songs/Room.h"

namespace engine {
class RectTransform;
}

namespace songcards {

class SongImpressions : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<SongImpressions>& t);

private:
    using Song = Shared<songs::ConfigSongDataItem>;
    struct Sight {
        Song song;
        double due = 0;
        bool isTold = false;
    };

    void Look(const std::vector<Sight>& before, const Ref<RectTransform>& rect, const Song& song, int place,
              const std::string& list);

    bool isReward = false;
    std::vector<Sight> seen;
    double nextLook = 0;

    static inline Static<int> shownRewards{0};
};

class PicturedSong : public Component {
public:
    // `place` is its number among those that are shown together, from 1.
    static void Put(const Ref<SceneObject>& picture, Shared<songs::ConfigSongDataItem> song, int place = 1);
    static void Describe(TypeBuilder<PicturedSong>& t) { t.Base<Component>(); }

    Shared<songs::ConfigSongDataItem> song;
    int place = 1;
};

}  // namespace songcards
