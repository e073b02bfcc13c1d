// Values of single A/B tests that remote config sends beside the tests themselves, found by their ids.
#pragma once
#include "config/Room.h"

namespace config {

// The virtual destructor lets a typed record be deleted through this base and makes typeid report
// its real type, which ListRecords needs to tell it from an entry that has just an id.
struct ABModelData {
    virtual ~ABModelData() = default;
    std::string id;
    static void Describe(TypeBuilder<ABModelData>& t);
};

struct AB_VocalSongConfig : ABModelData {
    int op1_max_loop = 3;
    int op2_max_loop = 3;
    float op2_speed_add = 0.5f;
    int op3_max_loop = 5;
    float op3_loop_master_1st = 1.75f;
    float op3_loop_master_2nd = 2;
    float op4_loop_speed = 1.25f;
    float op4_end_position = 0.25f;
    float op4_move_time = 10;
    float op5_loop_speed = 2;
    float op5_end_position = 0.25f;
    float op5_move_time = 10;
    static void Describe(TypeBuilder<AB_VocalSongConfig>& t);
};

struct AB_UpdateReviveScreen : ABModelData {
    int op0_default = -1;
    int op1_anim_progress_bar = 0;
    static void Describe(TypeBuilder<AB_UpdateReviveScreen>& t);
};

struct AB_Rating : ABModelData {
    int minStar = 4;
    static void Describe(TypeBuilder<AB_Rating>& t);
};

// GetABData searches ab_data alone, so a typed record set by hand is not found there until
// ListRecords has added it. Each of the three typed members may be empty.
struct ABConfigData {
    std::vector<Shared<ABModelData>> ab_data;  // once read, also the three below
    Shared<AB_VocalSongConfig> vocalSong;
    Shared<AB_UpdateReviveScreen> reviveScreen;
    Shared<AB_Rating> ratingFlow;

    // Gives the base type; for the values themselves, cast the result or use the typed member.
    Shared<ABModelData> GetABData(std::string_view id) const;
    static void Describe(TypeBuilder<ABConfigData>& t);

private:
    void ListRecords();
};

}  // namespace config
