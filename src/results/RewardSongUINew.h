// Locked songs in a row, of which the first is opened piece by piece: each video lights one. When it is whole the row
// moves on. Left alone, the popup closes; the pieces that are lit are kept for the next time.
#pragma once
#include "engine/motion/After.h"
#include "results/Room.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/navigation/viewstack/SVView.h"

namespace app {
struct Message;
}
namespace engine {
class Image;
class Label;
}  // namespace engine

namespace results {

struct RewardSongDataComponent {
    int ads = 3;               // videos for a song
    int songs = 7;             // in the row
    float close = 5;           // seconds until it closes by itself
    int rewardSongs = 12;      // how many of the next songs can be won
    float AutoMatchTimer = 2;  // seconds until the row moves on
    static void Describe(TypeBuilder<RewardSongDataComponent>& t);
};

class RewardSongUINew : public navigation::SVView {
public:
    static int CurrentWatched();  // videos for the first song

    void OnWatchClicked();

    void OnCreate() override;
    void OnSet(const Value&) override;
    void OnClose() override;
    static void Describe(TypeBuilder<RewardSongUINew>& t);

private:
    void ShowRow();
    void ShowSongOfTheDay(const Shared<songs::ConfigSongDataItem>& song);
    void ShowPieces(int lit);
    void OnVideoEnded(const app::Message& message);
    void CloseLater();

    RewardSongDataComponent settings;
    Ref<Label> title, progress;
    Ref<Image> light;        // over the first cover, filled piece by piece
    Ref<SceneObject> next;   // inactive; copied for each song that follows
    Ref<SceneObject> today;  // the song of the day, while a party celebrates it
    Ref<Label> todayName;

    std::vector<Shared<songs::ConfigSongDataItem>> row;
    std::vector<Ref<SceneObject>> covers;
    bool isWatching = false;
    DelayedCall timer;
};

}  // namespace results
