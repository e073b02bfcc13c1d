// The way into the note mode: a page of the developers' panel on which song and theme are chosen.
#include "config/ConfigManager.h"
#include "devtools/DeveloperEntry.h"
#include "devtools/GMTool.h"
#include "engine/data/Files.h"
#include "engine/ui/Dropdown.h"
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
        for (const auto& file : Files::PackagedBelow("templates/ThemesActionPhase")) {
            const auto name = file.substr(file.rfind('/') + 1);
            theme->AddOption(name.substr(0, name.find('.')));
        }
    }

    void Play(int mode) {
        const auto copy = ForNoteBoard(*rows[static_cast<size_t>(song->Value())], theme->Chosen());
        devtools::GMTool::Instance()->ShowGM(false);
        PlayNoteSong(copy, static_cast<player::GAME_PLAY_MODE>(mode));
    }

    static void Describe(TypeBuilder<NoteModePage>& t) {
        t.Base<Component>();
        t.Fields<&NoteModePage::song, &NoteModePage::theme>();
        t.Operation<&NoteModePage::Play>();
    }

private:
    songs::ConfigSongData::Rows rows;
    Ref<Dropdown> song, theme;
};

REGISTER_COMPONENT(NoteModePage);
DEVELOPER_ENTRY("Note mode/Choose a song", From::Home, [] { devtools::ShowPage("developer/note_mode"); });

}  // namespace notemode
