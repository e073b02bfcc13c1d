// Whatever stands in the tables of a level file, the board gets notes that it can play, or an error. The input is the
// tables themselves: no fuzzer would get past the signature. Its bytes are also tried as a whole file.
#include "engine/Precompiled.h"  // fuzzers have none of their own

#include "songs/levelbot/LevelBotGenerator.h"

#include "engine/base/Log.h"
#include "engine/data/Compression.h"
#include "engine/testing/TestApp.h"
#include "player/session/GlobalService.h"
#include "songs/charts/MidiGeneratorNew.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    using namespace songs;
    using LevelBot::LevelBotGenerator;
    static const TestApp game;
    const LogLines quiet;
    player::GlobalService::Instance()->SetCurrentSongPlay(MakeShared<ConfigSongDataItem>());
    const std::string bytes(reinterpret_cast<const char*>(data), size);

    int answers = 0;
    const auto check = [&](NoteList notes, float speed) {
        ++answers;
        if (notes.empty() || !(speed > 0) || !std::isfinite(speed)) __builtin_trap();
        for (const auto& note : notes)
            if (note->laneIndex < 0 || note->laneIndex > 3 || !(note->duration >= 0)) __builtin_trap();
    };
    for (const bool isWhole : {true, false}) {
        LevelBotGenerator::IsEncrypt = isWhole;
        const auto file =
            isWhole ? bytes : "%x\n" + Gzip(bytes) + std::string(LevelBotGenerator::META_FOOTER_LENGTH, ' ');
        MidiGeneratorNew().GenerateNoteBot(file, "0;0;0", "1;1;1", {}, {game.Owner(), check},
                                           {game.Owner(), [&](std::string) { ++answers; }});
    }
    if (answers != 2) __builtin_trap();
    return 0;
}
