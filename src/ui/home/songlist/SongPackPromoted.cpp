/*
 * Counts the songs in packs that the player has no data for and shows the number on a badge.
 * PromoteNotify counts half a second after it is enabled and again at each login message, then
 * raises OnChanged; SongPackPromoted listens and puts the number in the place of the "new" tag.
 * The number is not stored, so a listener has to be there when it is raised.
 */
#include "ui/home/songlist/SongPackPromoted.h"

#include "config/ConfigManager.h"
#include "engine/data/Settings.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/ConfigSongPack.h"

namespace home {

REGISTER_COMPONENT(PromoteNotify);
REGISTER_COMPONENT(SongPackPromoted);

void PromoteNotify::OnEnable() {
    app::MessageBus::Subscribe(app::MessageBusType::LogedIntoServer, {this, &PromoteNotify::OnLogedIntoServer});
    RunRoutine(CountSoon());
}

void PromoteNotify::OnDisable() {
    app::MessageBus::Unsubscribe(app::MessageBusType::LogedIntoServer, {this, &PromoteNotify::OnLogedIntoServer});
}

Routine PromoteNotify::CountSoon() {
    // The wait also gives SongPackPromoted time to subscribe, whichever of the two is enabled
    // first.
    co_await Seconds(waitForInitFirstDataSong);
    UpdateState();
}

void PromoteNotify::UpdateState() {
    using enum songs::SongTypes;
    static constexpr songs::SongTypes counted[] = {PACK, POPULAR, PACK_POPULAR, PACK_POPULAR_NOR};
    const auto tables = config::ConfigManager::Instance();
    // Zero is raised too, so that an old number is taken down while the tables are missing.
    if (!tables->configSongData() || !tables->configSongPack) return OnChanged.Raise(0);
    const auto isWaiting = [&](const Shared<songs::ConfigSongDataItem>& song) {
        return std::ranges::count(counted, song->Types_S()) &&
               !player::PlayerDataService::Instance()->GetSongData(song) &&
               tables->configSongPack->GetPackContanSongId(song->IdToString());
    };
    OnChanged.Raise(static_cast<int>(std::ranges::count_if(tables->configSongData()->GetAllSongInRecord(), isWaiting)));
}

void SongPackPromoted::Describe(TypeBuilder<SongPackPromoted>& t) {
    using S = SongPackPromoted;
    t.Base<Component>();
    t.Fields<&S::promoteNotify, &S::lbCount, &S::newTagObj, &S::notiObj>();
    t.Operation<&S::OnAlbumClick>();
}

void SongPackPromoted::OnEnable() {
    promoteNotify->OnChanged.AddOnce(this, &SongPackPromoted::ShowCount);
    // -1 means that nothing is stored yet; OnAlbumClick writes 1, and from then on the tag stays
    // off.
    newTagObj->SetActive(Settings::GetInt(CACHE_SHOW_NOTIFY_ALBUM, -1) == -1);
}

void SongPackPromoted::OnDisable() {
    if (promoteNotify) promoteNotify->OnChanged.Remove(this, &SongPackPromoted::ShowCount);
}

void SongPackPromoted::ShowCount(int songCanPlay) {
    notiObj->SetActive(songCanPlay > 0);
    // With nothing to count, the "new" tag is left as it is.
    if (songCanPlay <= 0) return;
    lbCount->SetText(songCanPlay);
    newTagObj->SetActive(false);
}

void SongPackPromoted::OnAlbumClick() {
    newTagObj->SetActive(false);
    Settings::SetInt(CACHE_SHOW_NOTIFY_ALBUM, 1);
    Settings::Flush();
}

}  // namespace home
