// What the recycling song list shows in each of its rows. Cells are shared: a card that unfolds writes its state into
// the cell, where the list finds it when the row comes back into view.
#pragma once
#include "songs/ConfigSongDataItem.h"
#include "ui/navigation/viewstack/SVTypes.h"

namespace navigation {

enum class TypeCell : int { Header = 0, SongSotd = 1, SongNormal = 2, SOTDBanner = 7, LevelJourneyMark = 9 };
void Describe(EnumBuilder<TypeCell>& e);

struct BaseCellData {
    virtual ~BaseCellData() = default;

    TypeCell Type = TypeCell::Header;
    bool IsExpanded = false;
    bool CollapseOthers = false;  // when this one unfolds
    float CollapsedSize = 0;
    float SizeDifference = 0;  // added while unfolded
    TweenType tweenType = TweenType::EaseOut;
};

struct DataCellSong : BaseCellData {
    Shared<songs::ConfigSongDataItem> configSongDataItem;
};

}  // namespace navigation
