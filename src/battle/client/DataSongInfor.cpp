/*
 * Carries the song of a room between its struct and JSON. Both directions use the same keys, so a
 * song written by one player can be read by another; a new field needs its line in both lists.
 */
#include "battle/client/DataSongInfor.h"

#include "battle/client/WireValues.h"

namespace battle {

// The values may come from another player, so each goes through a helper of `wire` that fits its
// use: names and tables with a limit on their length, links through TakeLink, lykId and
// actionPhase through TakeSegment. A new text field should not be copied directly.
void DataSongInfor::AppendJsonObject(const Json& json) {
    wire::Take(json["result_code"], result_code);
    wire::Take(json["songId"], songId);
    wire::TakeSegment(json["lykId"], lykId);
    wire::Take(json["songName"], songName, wire::LongestLine);
    wire::Take(json["author"], author, wire::LongestLine);
    wire::TakeLink(json["midFile"], midFile);
    wire::TakeLink(json["mp3File"], mp3File);
    wire::TakeLink(json["previewFile"], previewFile);
    wire::Take(json["forceUseS3"], forceUseS3);
    wire::Take(json["speedBegin"], speedBegin);
    wire::Take(json["speedIncreaseAfterOneLoop"], speedIncreaseAfterOneLoop);
    wire::Take(json["songTrackClip"], songTrackClip, wire::LongestTable);
    wire::Take(json["songTrackSpeed"], songTrackSpeed, wire::LongestTable);
    wire::Take(json["beginDistanceBySecond"], beginDistanceBySecond);
    wire::TakeSegment(json["actionPhase"], actionPhase);
    wire::Take(json["isChangePitch"], isChangePitch);
    wire::TakeLink(json["musicMidi"], musicMidi);
    wire::Take(json["noteVal"], noteVal);
}

// Leaves out result_code, which is only read, from a reply. ChooseSong sends this whole object as
// its data.
Json DataSongInfor::ToJsonObject() const {
    return Json::Object({{"songId", songId},
                         {"lykId", lykId},
                         {"songName", songName},
                         {"author", author},
                         {"midFile", midFile},
                         {"mp3File", mp3File},
                         {"previewFile", previewFile},
                         {"forceUseS3", forceUseS3},
                         {"speedBegin", speedBegin},
                         {"speedIncreaseAfterOneLoop", speedIncreaseAfterOneLoop},
                         {"songTrackClip", songTrackClip},
                         {"songTrackSpeed", songTrackSpeed},
                         {"beginDistanceBySecond", beginDistanceBySecond},
                         {"actionPhase", actionPhase},
                         {"isChangePitch", isChangePitch},
                         {"musicMidi", musicMidi},
                         {"noteVal", noteVal}});
}

}  // namespace battle
