// Turns the chart of a song into the notes that the board plays:
//
//     MidiGeneratorNew().GenerateNotes(file.bytes, song, {}, {this, &Loader::OnNotes}, {this, &Loader::OnError});
//
// One of the last two is called before the call returns, whatever stands in the file. The chart may also carry
// settings of its song, which are written into the song's row. One generator serves one song.
#pragma once
#include <memory>

#include "songs/charts/ChartRules.h"
#include "songs/charts/IMidiParser.h"

namespace songs {

class MidiGeneratorNew {
public:
    static constexpr std::string_view TRACK_MAIN = "main";
    static constexpr std::string_view TRACK_MAIN2 = "main2";
    static constexpr std::string_view TRACK_SUPPORT = "support";
    static constexpr std::string_view TRACK_MOTIF = "motif_main";
    static constexpr std::string_view TRACK_RELATION = "relation";

    using Song = Shared<ConfigSongDataItem>;
    using Events = std::vector<MidiEvent>;
    using OnProgress = Callback<float, NoteList>;
    using OnComplete = Callback<NoteList, SpeedList>;
    using OnError = Callback<std::string>;

    explicit MidiGeneratorNew(const ChartRules& rules = ChartRules::Current()) : rules(rules) {}

    void GenerateNotes(std::string_view source, const Song& songItem, OnProgress progress, OnComplete complete,
                       OnError error);

    // From a level file, for the current song, which gets its tempo. The two texts are its sections and their speeds;
    // `complete` also hears how fast the board has to scroll.
    void GenerateNoteBot(std::string_view source, std::string_view trackDuration, std::string_view trackScale,
                         OnProgress progress, Callback<NoteList, float> complete, OnError error);

    // Charts without a named main track, and songs without a unit of time: all tracks together, the pitch of a note
    // tells what it is.
    void ParseDataOld(const Song& songItem, const MidiFile& file, const Events& metaEvents, OnProgress progress,
                      OnComplete complete, OnError error);

    // What else the file tells about itself.
    struct Header {
        std::vector<std::string> texts;
        std::string notice;
        std::string name;
        int microsecondsPerQuarter = 500'000;
        std::pair<int, int> timeSignature{4, 4};
        std::string scale;  // "Major" or "Minor"
        std::string key;
        bool canMovePerfectLine = false;  // although its tiles keep their lanes

        float BPM() const { return 60'000'000.f / float(microsecondsPerQuarter); }
    };
    const Header& FileHeader() const { return header; }

    std::vector<Vector2> moodMapNew;  // from a time on, a mood

private:
    void ReadHeader(const Events& metaEvents, ConfigSongDataItem& song);
    void ParseDataME(const Song& songItem, const MidiFile& file, const Events& metaEvents, const OnProgress& progress,
                     const OnComplete& complete, const OnError& error);
    static void GenerateGameModeOld(NoteList& notes);
    static void CheckCombie2Notes(Cantivo::NoteData& note, Cantivo::NoteData& next);

    const ChartRules rules;
    Header header;
    std::unique_ptr<IMidiParser> midiParser;
};

}  // namespace songs
