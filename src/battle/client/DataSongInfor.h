// The song of a battle room: what a player needs of a catalogue row to load and play it.
// It may come from another player. Its links are http or https, else empty; they still lead wherever he likes.
#pragma once
#include "battle/client/RoomProtocol.h"

namespace battle {

struct DataSongInfor {
    int songId = 0;
    std::string lykId;  // in the content service
    std::string songName;
    std::string author;
    std::string midFile;
    std::string mp3File;
    std::string previewFile;
    int forceUseS3 = 0;
    float speedBegin = 0;
    float speedIncreaseAfterOneLoop = 0;
    std::string songTrackClip;
    std::string songTrackSpeed;
    float beginDistanceBySecond = 0;
    std::string actionPhase;  // the theme; "" is the default one
    int isChangePitch = 0;
    std::string musicMidi;
    float noteVal = 0;  // the row's noteTimeUnit
    int result_code = 0;
    int type = 0;  // never on the wire

    void AppendJsonObject(const Json& json);
    Json ToJsonObject() const;  // all of the song, also what is zero or empty
};

}  // namespace battle
