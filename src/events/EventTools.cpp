/*
 * Answers questions about the clock, the loading and the catalogue from whatever services exist at
 * the moment, with a plain fallback where one is missing: the device's time, no song, an empty
 * list.
 */
#include "events/EventTools.h"

#include "assets/loading/Resources2.h"
#include "config/ConfigManager.h"
#include "config/device/TimeManager.h"
#include "engine/data/WebRequest.h"
#include "songs/catalogue/ConfigSongData.h"
#include "start/GameInitializer.h"
#include "ui/songs/SongCardUGUI.h"

namespace events {

DateTime GameTimeNow() {
    const auto clock = config::TimeManager::Instance();
    return clock ? clock->GameTime() : DateTime::Now();
}

// One millisecond before the next midnight, so the date is still today's.
DateTime EndOfGameDay() { return GameTimeNow().Date().AddDays(1) - Span::Ms(1); }

bool HasGameLoaded() { return app::GameInitializer::dataProgress() >= 1; }

SongRow CatalogueSong(int id) {
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    return catalogue ? catalogue->GetSongDataItemById(id) : nullptr;
}

std::vector<SongRow> LockedSongs() {
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    auto rows = catalogue ? catalogue->GetAllSongInRecord() : std::vector<SongRow>();
    // Empty rows go as well, so callers need not check for null.
    std::erase_if(rows, [](const SongRow& row) { return !row || songcards::SongCardUGUI::CheckSongUnlock(row); });
    return rows;
}

std::string FileNameOfUrl(std::string_view url) {
    const auto host = url.find("://");
    if (host == url.npos || !assets::Resources2::IsAbsoluteURL(url)) return "";
    // The query is cut off before unescaping, so an escaped "?" stays in the name; slashes are
    // sought afterwards, so an escaped one separates, too. "/pics/a%20b.png?v=2" gives "a b.png".
    const auto place = UnescapeUrl(url.substr(0, url.find_first_of("?#")).substr(host)).substr(3);
    const auto slash = place.find_last_of("/\\");
    if (slash == place.npos) return "";
    const auto name = place.substr(slash + 1);
    return name == "." || name == ".." || name.find('\0') != name.npos ? "" : name;
}

}  // namespace events
