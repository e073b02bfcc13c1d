#include "notemode/scenes/NoteModeSong.h"

#include "engine/data/Files.h"
#include "engine/data/Midi.h"
#include "notemode/scenes/MainGameSceneControllerSyncOp3.h"
#include "player/session/GlobalService.h"
#include "ui/navigation/SceneManager.h"

namespace notemode {

namespace {

// Seconds to its last event; such a chart has one tempo. 0 for what is no chart.
float LengthOfChart(std::string_view bytes) {
    const auto chart = ReadMidi(bytes);
    if (!chart) return 0;
    double secondsPerQuarter = 0.5;
    std::uint64_t ticks = 0;
    for (const auto& track : chart->tracks)
        for (const auto& event : track.events) {
            if (event.Is(MidiMeta::Tempo)) secondsPerQuarter = event.MicrosecondsPerQuarter() / 1e6;
            ticks = std::max(ticks, event.tick);
        }
    return static_cast<float>(double(ticks) * secondsPerQuarter / chart->ticksPerQuarter);
}

}  // namespace

std::string NoteModeChoices::BattleTheme() {
    return battleTheme->empty() ? MainGameSceneControllerSyncOp3::GMThemesChange() : *battleTheme;
}

Shared<songs::ConfigSongDataItem> ForNoteBoard(const songs::ConfigSongDataItem& song, const std::string& theme) {
    const auto copy = song.Clone();
    const auto link = song.GetMidiUrl();
    // Another player's link ends in a fragment that names its file in the cache; the chart must keep such a name.
    const auto fragment = link.find('#');
    const auto address = link.substr(0, fragment);
    copy->urlNoteData = address.substr(0, address.rfind(".mid")) + ".notes";
    if (fragment != link.npos) copy->urlNoteData += link.substr(fragment) + ".notes";
    copy->musicaliztionMidi.clear();
    copy->difficult = songs::Difficulty::Advanced;
    copy->ActionPhase = theme;
    copy->UpdateSongSpeed("1;1;1");
    const auto file = copy->urlNoteData.substr(copy->urlNoteData.rfind('/') + 1);
    if (const float length = LengthOfChart(Files::Read(Files::Packaged("cached_songs/" + file)).bytes); length > 0)
        copy->UpdateSongTrackClip(length);
    return copy;
}

void ChooseNoteSong(const Shared<songs::ConfigSongDataItem>& copy, player::GAME_PLAY_MODE mode) {
    const auto session = player::GlobalService::Instance();
    session->SetSongToPlay(copy, copy->ActionPhase, mode, "", "");
    session->actionPhaseThemes = copy->ActionPhase;
}

void PlayNoteSong(const Shared<songs::ConfigSongDataItem>& copy, player::GAME_PLAY_MODE mode) {
    ChooseNoteSong(copy, mode);
    navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::MainGameSyncOp3);
}

}  // namespace notemode
