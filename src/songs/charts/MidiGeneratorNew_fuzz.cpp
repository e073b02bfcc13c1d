// Whatever a chart holds, the board gets notes that it can play, or an error. The first byte chooses the rules.
#include "songs/charts/MidiGeneratorNew.h"

#include "engine/base/Log.h"
#include "engine/testing/TestApp.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    using namespace songs;
    static const TestApp game;
    const LogLines quiet;
    if (size < 2) return 0;
    // The lowest bit switches most rules together. Bits 2, 4 and 8 switch companions, slides and
    // the replacing of strong notes on their own, and 16 takes the unit of time away, which leads
    // to the old way of reading. So 21 (16 + 4 + 1) reads an old chart with slides.
    const bool on = data[0] & 1;
    const ChartRules rules{.intensity = on,
                           .companionTile = bool(data[0] & 2),
                           .sliderTile = bool(data[0] & 4),
                           .bigTile = on,
                           .tempoFollow = on,
                           .moodChange = on,
                           .allLaneStrong = on,
                           .replaceStrongNoteWithSingle = bool(data[0] & 8),
                           .allLaneFlickNote = on,
                           .spamNote = on,
                           .wavyAndFlickNote = on,
                           .traceNote = on};
    // A new song for each input, because a chart may write settings into it that would change the
    // next run.
    const auto song = MakeShared<ConfigSongDataItem>();
    song->noteTimeUnit = data[0] & 16 ? 0 : 250;

    int answers = 0;
    const auto check = [&](NoteList notes, SpeedList) {
        ++answers;
        if (notes.empty()) __builtin_trap();
        // Written as !(duration >= 0), the test also catches a NaN, which "duration < 0" would let
        // through.
        for (const auto& note : notes)
            if (note->laneIndex < 0 || note->laneIndex > 3 || !std::isfinite(note->timeAppearScaleApplied) ||
                !(note->duration >= 0) || !std::isfinite(note->durationScaleApplied))
                __builtin_trap();
    };
    MidiGeneratorNew(rules).GenerateNotes({reinterpret_cast<const char*>(data + 1), size - 1}, song, {},
                                          {game.Owner(), check}, {game.Owner(), [&](std::string) { ++answers; }});
    // Silence is as wrong as two answers.
    if (answers != 1) __builtin_trap();
    return 0;
}
