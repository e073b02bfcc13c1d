// Where a table of songs or albums lies at the moment, and from where it came last. Remote config changes the link
// to bring new songs: they learn who has noticed and how long the download took, and the device remembers it.
#pragma once
#include "assets/loading/FileLoader.h"
#include "engine/base/Time.h"
#include "songs/Room.h"

namespace songs {

struct TableLink {
    std::string url;
    std::string lastUrl;
    std::string copy = CopyOf(url), lastCopy = CopyOf(lastUrl);  // where the downloads of both are kept
    std::string checkEvent, startEvent, endEvent;
    std::vector<std::string> settings;  // all that remember the link
    double begin = Time::Real();

    // Developers try out songs before they are released: then one published sheet stands for all tables of songs, and
    // nothing of it is kept.
    void TakeTestSheet();
    static std::string TestSheet();

    bool HasChanged() const { return url != lastUrl; }
    void OnCheck(bool hasChanged) const;
    // What the link has, when that is new, else what it had before; the reader tells whether it is a table at all.
    static Task<assets::FileLoader::Answer> Ask(TableLink link, assets::FileLoader::Reader reader);
    void OnDownloaded() const;

private:
    static std::string CopyOf(const std::string& url);
};

}  // namespace songs
