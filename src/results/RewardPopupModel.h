// What the reward popup shows, one reward after the other, and what its buttons do.
#pragma once
#include <deque>

#include "engine/base/Event.h"
#include "engine/ui/Image.h"
#include "results/Room.h"
#include "songs/ConfigSongDataItem.h"

namespace results {

struct RewardModel {
    std::string Title;
    std::string SubText;
    std::string Difficulty;
    Shared<songs::ConfigSongDataItem> SongData;
    Callback<Ref<Image>> GetCoverImageAction;
};

struct RewardPopupModel {
    std::deque<RewardModel> Rewards;
    Callback<bool> ResultAction;  // false once all have been seen
    Callback<> ClaimAction;
    Callback<> CloseAction;
    Callback<Ref<Image>> GetCoverImageAction;
};

}  // namespace results
