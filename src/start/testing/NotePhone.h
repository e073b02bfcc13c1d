// A fixture for journeys through the note mode: a phone at home, offline, and a hand that plays its board.
// LOOK=folder makes Look write pictures.
#pragma once
#include <gtest/gtest.h>

#include "config/remote/GameConfigFirebase.h"
#include "engine/device/Device.h"
#include "notemode/board/CantivoSoundControlSyncOp3.h"
#include "notemode/scenes/NoteModeSong.h"
#include "notemode/testing/NotePlayer.h"
#include "songs/catalogue/ConfigSongData.h"
#include "start/testing/Phone.h"

namespace notemode {

using NoteState = DarezUzadidedaGamePlaySyncOp3::GameState;

class NotePhone : public testing::Test, protected app::Phone {
protected:
    void ComeHome() {
        KnowTheGame();
        TurnOn();
        Device().debugBuild = true;
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        Settings::SetInt("OFF_ADS_TUTORIAL", 0);  // no continue is offered
        config::ConfigManager::Instance()->configsFrb->isActiveBoxEvent = hasBoxes;
        hand.emplace(*app);
    }
    static Shared<songs::ConfigSongDataItem> Row(int id, const std::string& theme = "NO_SUCH") {
        return ForNoteBoard(*config::ConfigManager::Instance()->configSongData()->GetSongDataItemById(id), theme);
    }
    // The player's record of that song, made where he has none.
    static Shared<player::PlayerSongModel> Record(int id) {
        const auto profile = player::PlayerDataService::Instance()->GetPlayerData();
        const auto key = Row(id)->GetCorrectSongId();
        if (!profile->GetPlayerSongData(key)) profile->SetSongData(key, MakeShared<player::PlayerSongModel>());
        return profile->GetPlayerSongData(key);
    }
    void WaitForBoard() {
        ASSERT_TRUE(app->RunUntil([] { return *InGameUIControllerSyncOp3::Instance && Board().canTouch; }));
        app->RunSeconds(1.2);
    }
    void Open(int id, player::GAME_PLAY_MODE mode = player::GAME_PLAY_MODE::NORMAL) {
        ComeHome();
        PlayNoteSong(Row(id), mode);
        WaitForBoard();
    }
    static NoteState State() { return Board().gameplay->CurrentState(); }
    bool PlayUntil(const std::function<bool()>& isReached) {
        for (int frame = 0; frame < 60 * 400 && State() != NoteState::GameOver; ++frame) {
            if (isReached()) return true;
            hand->Frame();
        }
        return false;
    }
    bool PlayTo(int notes) {
        return PlayUntil([&] { return GameData().inGamePointPress >= notes; });
    }
    // Seconds by which the music is past the note that has just been pressed.
    static float MusicAhead(int note) {
        return Board().audio1->GetTimeInPlayNow() - (*CantivoGameplayData::notesData)[size_t(note)]->timeAppear;
    }

    bool hasBoxes = false;
    std::optional<NotePlayer> hand;
};

}  // namespace notemode
