// Reads a level file: what a machine has heard in a song, in place of a chart that a person has made.
//
//     "%" header line feed | token (LevelBotDecrypt.h) | 83 bytes that are not read
//
// The token holds gzip, and that the tables of level.fbs. The constructor throws what is wrong with the whole, as one
// of the exceptions of LevelBotRecords.h. Each table is verified when it is first asked for: a damaged one is null and
// costs no other, one that the file lacks is empty.
#pragma once
#include "engine/base/Static.h"
#include "songs/levelbot/LevelBotRecords.h"

namespace songs::LevelBot {

class LevelBotGenerator {
public:
    static constexpr char META_VALID_FIRST_CHAR = '%', META_VALID_END_CHAR = '\n';
    static constexpr size_t META_PAYLOAD_LENGTH_N_BYTES = 8, META_SHA_LENGTH_N_BYTES = 64;
    static constexpr size_t META_FOOTER_LENGTH = META_PAYLOAD_LENGTH_N_BYTES + META_SHA_LENGTH_N_BYTES + 11;

    static inline Static<bool> IsEncrypt{true};
    static std::string TOKEN();  // the key: "levelToken" of the deployment

    // Without the container the bytes are the token alone.
    LevelBotGenerator(std::string_view rawBytes, bool isMetaContainer);

    std::string ClearHeader;

    std::optional<LevelBot::SongMeta> GetSongMeta() const;  // read anew
    const LevelBot::SongMeta* SongMeta();
    const std::vector<LevelBot::NovelSegmentData>* NovelSegmentData();
    const Onsets* BeatOnset();  // all BeatData
    const Onsets* DrumOnset();  // all DrumData
    const Onsets* InstrumentsOnset();
    const Onsets* MelodyOnset();
    const Onsets* VocalOnset();

    static int GetNumerOfOnsetNotesInThisSegment(const Onsets& onsets, float time, float duration);

private:
    void LoadRawData(std::string_view file, bool isMetaContainer);
    void ExtractMetaHeaderIfHas(std::string_view file, bool isMetaContainer);

    size_t clearHeaderCount = 0, dataLength = 0;  // where the token lies
    std::vector<std::uint8_t> dataSchema;
    std::optional<LevelBot::SongMeta> songMeta;
    std::optional<std::vector<LevelBot::NovelSegmentData>> novelSegmentData;
    std::optional<Onsets> beatOnset, drumOnset, instrumentsOnset, melodyOnset, vocalOnset;
};

}  // namespace songs::LevelBot
