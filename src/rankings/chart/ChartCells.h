// The chart in the older song list: the cell above or below it ("rankings/chart_header"), and the mark on a song's cell
// that tells its place and how it has moved ("rankings/chart_mark").
#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "rankings/chart/ChartRankingManager.h"
#include "ui/songs/ItemInSongList.h"

namespace rankings {

struct lblChartData {
    bool top = true;
};

class lblChart : public songcards::ItemInSongList {
public:
    static constexpr float CellSize = 260;

    void SetUp(const lblChartData& data);
    static void Describe(TypeBuilder<lblChart>& t);

private:
    Ref<SceneObject> top, bottom;
    Ref<Label> lbltop;
};

class ItemChartControll : public Component {
public:
    void SetData(const ChartDataParseItem& item);
    static void Describe(TypeBuilder<ItemChartControll>& t);

private:
    std::vector<Ref<SceneObject>> lStatus;  // new, up, down, unchanged; up and down hold a label
    Ref<Image> imgRank;
    std::vector<Asset<Sprite>> rankSprites;  // for ranks 1 to 3, and for all others
    Ref<Label> lblRank;
};

}  // namespace rankings
