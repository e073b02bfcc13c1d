// The shards on the result of a quick match: the bar in the own row, the song that enough of them open, and the popup
// that shows it. The result makes one when the own place is known, before the match adds that place's shards
// (AddShardsOfPlace); then come SaveSong and, with the final result, UpdateProgress.
#pragma once
#include "battle/Room.h"
#include "engine/base/Color.h"
#include "engine/scene/Component.h"

namespace engine {
class Image;
class Label;
class ParticleSystem;
class Slider;
}  // namespace engine
namespace navigation {
class LoadWebImage;
}
namespace songs {
class ConfigSongDataItem;
}

namespace battle {

class ResultOnlineControllerSyncOp3;

struct ResultSongShardComponent {
    std::vector<Ref<Slider>> sliderSongShards;  // one in each row
    std::vector<Ref<Label>> txtProgress1st;     // likewise
    Ref<SceneObject> PopupUnlock, btnClaim;
    Ref<Image> imgShard;
    Ref<navigation::LoadWebImage> imgSongClaim;
    Ref<Slider> sldInUnlock;
    Ref<Label> txtSongClaim, txtArtist;
    Ref<ParticleSystem> vfxBroken;
    static void Describe(TypeBuilder<ResultSongShardComponent>& t);
};

// Nothing reads these two.
struct ShardComponent {
    int ShardClaim = 0, MaxShard = 0, DailyShard = 0;
};
struct UIDisplayComponent {
    Color MaxDailyReward, NormalDailyReward;
};

enum class ProgressPlace : std::uint8_t { Result = 0, UnlockPopup = 1 };

class ResultSongShardSystem : public Tracked {
public:
    // `meIndex` is the own row, from 0.
    ResultSongShardSystem(ResultSongShardComponent parts, Ref<ResultOnlineControllerSyncOp3> result, int meIndex);

    // ConfigSongShard becomes the songs that coins would buy, and that are not open yet.
    static void FillCatalogue();

    void SaveSong();  // opens one of them when there are enough shards
    void UpdateProgress(ProgressPlace place);
    void ShowUnlockPopup();
    void OnClickPlay();

    Shared<songs::ConfigSongDataItem> songData;  // the one that this result has opened

private:
    void OnUpdateProgressDone() { ShowUnlockPopup(); }
    void OnProgressUnlockDone();
    void WriteProgress(int shards);

    ResultSongShardComponent resultSongShardComp;
    Ref<ResultOnlineControllerSyncOp3> result;
    int unlockShard;
    Ref<Slider> ownBar;  // none for a place that has no row
    Ref<Label> ownText;
};

}  // namespace battle
