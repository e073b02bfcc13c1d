/*
 * Finds A/B test values by id and keeps them together in one list. Reading fills ab_data and the
 * three typed records, after which ListRecords puts those records into ab_data too, so that
 * GetABData has a single place to search. The list and the typed members then share the same
 * objects.
 */
#include "config/remote/ABConfigData.h"

namespace config {

Shared<ABModelData> ABConfigData::GetABData(std::string_view id) const {
    // Empty entries are passed over before their id is read. Of several entries with the same id
    // the first wins, and an unknown id gives an empty pointer.
    const auto found = std::ranges::find_if(ab_data, [&](const auto& data) { return data && data->id == id; });
    return found == ab_data.end() ? Shared<ABModelData>() : *found;
}

// A record that was written and read again has them in its list already, but only as their ids.
void ABConfigData::ListRecords() {
    for (const Shared<ABModelData>& record :
         std::initializer_list<Shared<ABModelData>>{vocalSong, reviveScreen, ratingFlow}) {
        if (!record) continue;
        std::erase_if(ab_data, [&](const auto& listed) {
            if (!listed) return false;
            const auto& entry = *listed;
            // typeid limits the removal by id to plain ABModelData entries; a typed record with
            // the same id stays. The pointer test drops the record itself, so a second run still
            // lists it once.
            return listed == record || (entry.id == record->id && typeid(entry) == typeid(ABModelData));
        });
        ab_data.push_back(record);
    }
}

void ABModelData::Describe(TypeBuilder<ABModelData>& t) { t.Field<&ABModelData::id>(); }

void AB_VocalSongConfig::Describe(TypeBuilder<AB_VocalSongConfig>& t) {
    using V = AB_VocalSongConfig;
    t.Base<ABModelData>();
    t.Fields<&V::op1_max_loop, &V::op2_max_loop, &V::op2_speed_add, &V::op3_max_loop, &V::op3_loop_master_1st,
             &V::op3_loop_master_2nd, &V::op4_loop_speed, &V::op4_end_position, &V::op4_move_time, &V::op5_loop_speed,
             &V::op5_end_position, &V::op5_move_time>();
}

void AB_UpdateReviveScreen::Describe(TypeBuilder<AB_UpdateReviveScreen>& t) {
    t.Base<ABModelData>();
    t.Fields<&AB_UpdateReviveScreen::op0_default, &AB_UpdateReviveScreen::op1_anim_progress_bar>();
}

void AB_Rating::Describe(TypeBuilder<AB_Rating>& t) {
    t.Base<ABModelData>();
    t.Field<&AB_Rating::minStar>();
}

void ABConfigData::Describe(TypeBuilder<ABConfigData>& t) {
    t.Fields<&ABConfigData::ab_data, &ABConfigData::vocalSong, &ABConfigData::reviveScreen,
             &ABConfigData::ratingFlow>();
    t.AfterRead<&ABConfigData::ListRecords>();
}

}  // namespace config
