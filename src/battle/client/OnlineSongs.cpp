/*
 * Builds a separate ConfigSongData from the records of the main list and hands it to
 * ConfigManager, at Initialize and again on each SongListChanged message.
 */
#include "battle/client/OnlineSongs.h"

#include "app/MessageBus.h"
#include "config/ConfigManager.h"
#include "songs/catalogue/ConfigSongData.h"

namespace battle {

void OnlineSongs::Initialize() {
    Fill();
    app::MessageBus::Subscribe(app::MessageBusType::SongListChanged, {this, &OnlineSongs::OnSongListChanged});
}

void OnlineSongs::Fill() {
    const auto holder = config::ConfigManager::Instance();
    const auto online = MakeShared<songs::ConfigSongData>();
    // Without a main list the new catalogue gets no rows, but is set all the same.
    if (const auto main = holder->configSongData()) online->SetData(main->GetAllSongInRecord());
    holder->SetConfigOnlineSong(online);
}

}  // namespace battle
