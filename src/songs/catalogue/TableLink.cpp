/*
 * Follows a table's link from the check to the finished download. TakeTestSheet has to come before
 * OnCheck and Ask, since both work with the link it may replace. Ask tries the link, then its kept
 * copy, then the copy of the last link, and only a real download reaches OnDownloaded, which saves
 * the link.
 */
#include "songs/catalogue/TableLink.h"

#include "analytics/AnalyticsHelper.h"
#include "app/Deployment.h"
#include "assets/files/FileUtilities.h"
#include "config/GameSettingInitial.h"
#include "engine/data/Cryptography.h"
#include "engine/data/Files.h"
#include "engine/data/Settings.h"

namespace songs {

using analytics::AnalyticsHelper;
using assets::FileLoader;

std::string TableLink::TestSheet() { return app::ServiceAddress("test_songs", "/songs.tsv"); }

void TableLink::TakeTestSheet() {
    if (!config::GameSettingInitial::Instance()->bIsUseTestSongList) return;
    url = TestSheet();
    // The copies were derived from the links when the struct was built, so changing url alone
    // would leave them pointing at the old files.
    copy = lastCopy = "";
    settings.clear();
}

void TableLink::OnCheck(bool hasChanged) const {
    AnalyticsHelper::LogSongListOTACheck(checkEvent, hasChanged);
    if (HasChanged()) AnalyticsHelper::LogSongListOTALoadStart(startEvent, url);
}

Task<FileLoader::Answer> TableLink::Ask(TableLink link, FileLoader::Reader reader) {
    const auto table = co_await FileLoader::Create()
                           .AddUrlSource(link.url, link.copy)
                           .AddFileSource(link.copy)
                           .AddFileSource(link.lastCopy)
                           .WithReader(std::move(reader))
                           .Ask();
    if (table.place == 0) link.OnDownloaded();
    co_return table;
}

void TableLink::OnDownloaded() const {
    // With an unchanged link both copies are the same path, and deleting lastCopy would remove the
    // file just downloaded.
    if (HasChanged()) {
        AnalyticsHelper::LogSongListOTALoadSuccess(endEvent, url, float(Time::Real() - begin));
        Files::Delete(lastCopy);
    }
    for (const auto& setting : settings) Settings::SetText(setting, url);
}

// Each link has a file of its own: tables of different links are often called alike.
std::string TableLink::CopyOf(const std::string& url) {
    if (url.empty()) return {};
    return assets::FileUtilities::GetWritablePathFromUrl(url + "_" + ToHex(Sha256(url)).substr(0, 8));
}

}  // namespace songs
