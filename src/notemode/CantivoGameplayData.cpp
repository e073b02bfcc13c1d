/*
 * Keeps the numbers of a running game and derives the rest from the song's row and the chart.
 * ResetNewGame clears the progress, reads the sections, builds the star table from them and sets
 * the speeds, in that order, because each step reads what an earlier one stored. Changes of the
 * camera's speed and reports from the notes go on to the current theme, if there is one.
 */
#include "notemode/CantivoGameplayData.h"

#include "app/LogV2.h"
#include "engine/draw/Screen.h"
#include "notemode/board/InGameUIControllerSyncOp3.h"
#include "notemode/themes/ActionPhaseBGMainGameController.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"

namespace notemode {

using app::LogV2;
using player::GlobalService;

// The shorter list decides: three starts and two speeds make two sections. If either is empty, the
// defaults stand in, three sections at 0 with speed 1.
SongSections SongSections::Of(songs::ConfigSongDataItem& song) {
    SongSections sections{song.SongTrackClip(), song.SongTrackSpeed()};
    const size_t count = std::min(sections.starts.size(), sections.speeds.size());
    if (count == 0) return {};
    sections.starts.resize(count);
    sections.speeds.resize(count);
    // Written as a negation so that NaN is replaced too; MusicTime divides by these.
    std::ranges::replace_if(sections.speeds, [](float factor) { return !(factor > 0); }, 1.0f);
    return sections;
}

// Each section passed counts with its own speed. With starts 0, 10, 20 and speeds 1, 2, 1, the
// chart's 14 s lie in the second: 4 / 2 = 2, plus 10 / 1 for the first, makes 12 s of music.
float SongSections::MusicTime(float chartTime) const {
    size_t section = 0;
    // Takes the last section that has begun, so the starts must ascend. With the default starts,
    // all 0, it takes the third, and the earlier ones add nothing.
    for (size_t i = 0; i < starts.size(); ++i)
        if (starts[i] <= chartTime) section = i;
    float time = (chartTime - starts[section]) / speeds[section];
    for (size_t i = 1; i <= section; ++i) time += (starts[i] - starts[i - 1]) / speeds[i - 1];
    return time;
}

// ---- speeds

void CantivoGameplayData::SetSpeed(float value) {
    LogV2::Log("Set speed: " + ToText(value));
    speed = value;
}

void CantivoGameplayData::SetCameraSpeed(float value) {
    LogV2::Log("Change CamSpeed: " + ToText(value));
    cameraSpeed = value;
    OnChangeCameraSpeed(value);
}

// A screen of 1080 by 2160 gives 9/16 * 2 = 1.125.
float CantivoGameplayData::ScreenFactor() {
    return InGameUIControllerSyncOp3::screenRatioDefault * float(Screen::Height()) / float(Screen::Width());
}

// The product is stored, not kept up to date: after a change of speed, section or screen this has
// to be called again.
void CantivoGameplayData::SetCameraSpeed() {
    const float distance = GlobalService::Instance()->CurrentSongPlay()->beginDistanceBySecond;
    SetCameraSpeed(distance * GetSpeedSoundTrack() * ScreenFactor());
    LogV2::Log(Format("BeginDistanceBySeconds: {0} CameraSpeed:{1} Speed: {2} speedTrack: {3} screenSpeed: {4}",
                      distance, cameraSpeed, speed, sections.SpeedOf(inGameTrack), ScreenFactor()));
}

// ---- a game

void CantivoGameplayData::ResetNewGame() {
    LogV2::Log("ResetNewGame");
    const auto session = GlobalService::Instance();
    const auto song = session->CurrentSongPlay();
    timeInGamePlay = 0;
    inGamePointPress = inGameTrack = star = 0;
    sections = SongSections::Of(*song);
    if (!IsChallengeMode()) {
        BuildStarTable();
        if (session->playmode != player::GAME_PLAY_MODE::ONLINE) {
            if (const auto board = *InGameUIControllerSyncOp3::Instance) board->ActiveBonusBoxEvent();
            session->boxEventInGame = 0;
        }
    }
    // The speed must be stored first, for the camera's speed is multiplied by it.
    SetSpeed(song->gameSpeedBegin);
    SetCameraSpeed();
}

// A section that the chart lacks ends with its last note.
void CantivoGameplayData::BuildStarTable() {
    const auto& notes = *notesData;
    std::vector<int> ends;
    // A positive even event marks a section's last note, and its index is kept.
    for (size_t i = 0; i < notes.size() && ends.size() < sections.starts.size(); ++i)
        if (notes[i]->noteEvent > 0 && notes[i]->noteEvent % 2 == 0) ends.push_back(static_cast<int>(i));
    // Pads or cuts to three; the maximum keeps an empty chart from giving -1.
    ends.resize(3, std::max(static_cast<int>(notes.size()) - 1, 0));
    // Stars 4 to 6 lie in further passes. Ends at 30, 60 and 99 give marks at 30, 60, 99, 129, 198
    // and 297.
    pointToNextStar = {0, ends[0], ends[1], ends[2], ends[0] + ends[2], 2 * ends[2], 3 * ends[2]};
}

int CantivoGameplayData::GetNumTileTillNextStar() const {
    // The table has one entry more than there are stars, so star + 1 stays inside it. With those
    // marks, two stars and 70 notes leave 99 - 70 = 29.
    return star < 0 || star >= MostStars ? -1 : pointToNextStar[static_cast<size_t>(star) + 1] - inGamePointPress;
}

bool CantivoGameplayData::IsChallengeMode() { return GlobalService::Instance()->IsChallengeMode(); }

int CantivoGameplayData::GetTotalNote() {
    using enum songs::Cantivo::NoteDataType;
    int total = 0;
    for (const auto& note : *notesData) total += note->type == Dual_Single || note->type == Dual_Multi ? 2 : 1;
    return total;
}

// ---- for the theme

void CantivoGameplayData::NoteTouch(bool touchOn, bool endRoundMidi) {
    if (const auto theme = *currentThemes) theme->NoteTouched(touchOn, endRoundMidi);
}

void CantivoGameplayData::NoteTouch(Vector3 wPos, int tileIndex, bool isLongNote) {
    if (const auto theme = *currentThemes) theme->NoteTouched(wPos, tileIndex, isLongNote);
}

void CantivoGameplayData::NoteTouch(const Ref<SceneObject>& target, int tileIndex, bool isLongNote) {
    if (const auto theme = *currentThemes) theme->NoteTouched(target, tileIndex, isLongNote);
}

void CantivoGameplayData::NoteEnded(int tileIndex) {
    if (const auto theme = *currentThemes) theme->NoteEnded(tileIndex);
}

void CantivoGameplayData::OnChangeCameraSpeed(float newSpeed) {
    // Every change of the camera's speed comes through here. A theme that appears later has missed
    // it and can read CameraSpeed instead.
    if (const auto theme = *currentThemes) theme->OnChangeCameraSpeed(newSpeed);
}

}  // namespace notemode
