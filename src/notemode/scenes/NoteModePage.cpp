// The way into the note mode: a page of the developers' panel on which song and theme are chosen, the board of
// duels, and the continue popup.
#include "config/ConfigManager.h"
#include "devtools/DeveloperEntry.h"
#include "devtools/GMTool.h"
#include "engine/data/Files.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Toggle.h"
#include "notemode/board/Surroundings.h"
#include "notemode/scenes/NoteModeSong.h"
#include "songs/catalogue/ConfigSongData.h"

namespace notemode {

class NoteModePage : public Component {
public:
    void OnEnable() override {
        rows = config::ConfigManager::Instance()->configSongData()->GetAllSong();
        song->ClearOptions();
        for (const auto& row : rows) song->AddOption(row->songName);
        theme->ClearOptions();
        std::vector<std::string> ids;
        for (const auto& file : Files::PackagedBelow("templates/ThemesActionPhase")) {
            const auto name = file.substr(file.rfind('/') + 1);
            ids.push_back(name.substr(0, name.find('.')));
            theme->AddOption(ids.back());
        }
        theme->SetQuiet(int(std::ranges::find(ids, NoteModeChoices::BattleTheme()) - ids.begin()));
        duels->SetQuiet(int(std::ranges::find(boards, *NoteModeChoices::battleScene) - boards.begin()));
        ownPopup->SetQuiet(NoteModeChoices::ownContinuePopup);
    }

    void Keep() {
        NoteModeChoices::battleScene = boards.at(static_cast<size_t>(duels->Value()));
        NoteModeChoices::ownContinuePopup = ownPopup->IsOn();
        if (const std::string id = theme->Chosen(); id != "DEFAULT" && id != "INDEPENDENCEDAY")
            NoteModeChoices::battleTheme = id;
    }

    void Play(int mode) {
        const auto copy = ForNoteBoard(*rows[static_cast<size_t>(song->Value())], theme->Chosen());
        devtools::GMTool::Instance()->ShowGM(false);
        PlayNoteSong(copy, static_cast<player::GAME_PLAY_MODE>(mode));
    }

    static void Describe(TypeBuilder<NoteModePage>& t) {
        t.Base<Component>();
        t.Fields<&NoteModePage::song, &NoteModePage::theme, &NoteModePage::duels, &NoteModePage::ownPopup>();
        t.Operations<&NoteModePage::Play, &NoteModePage::Keep>();
    }

private:
    static constexpr std::array boards{navigation::Scenes::GamePlayOnline, navigation::Scenes::OnlMainGameSyncOp3,
                                       navigation::Scenes::OnlMainGame};

    songs::ConfigSongData::Rows rows;
    Ref<Dropdown> song, theme, duels;
    Ref<Toggle> ownPopup;
};

REGISTER_COMPONENT(NoteModePage);
DEVELOPER_ENTRY("Note mode/Choose a song", From::Home, [] { devtools::ShowPage("developer/note_mode"); });

// Nothing in play asks for these.
DEVELOPER_ENTRY("Note mode/Sparks on the lanes", From::Anywhere, [] {
    if (!*InGameUIControllerSyncOp3::Instance) return;
    for (const auto& note : Board().listNoteActive) Board().SetEffectPerfect(*note, 3);
});

}  // namespace notemode
