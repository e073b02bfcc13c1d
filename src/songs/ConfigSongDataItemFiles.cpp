// Under which names the files of a song are kept. The id before them keeps songs apart whose files are called alike.
#include "assets/files/FileUtilities.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "songs/ConfigSongDataItem.h"

namespace songs {

namespace {

std::string CacheName(int id, std::string_view link, float version = 0) {
    const auto file = link.substr(link.rfind('/') + 1);
    auto name = ToText(id) + "_" + Replace(file, "+", "_");
    if (version > 0) name = ToText(ToInt(version)) + "_" + name;
    std::erase_if(name, [](char letter) { return letter == '%' || letter == '"'; });
    return name;
}

}  // namespace

std::string ConfigSongDataItem::GetMidiUrl() const {
    return IsBlank(musicaliztionMidi) ? urlNoteData : musicaliztionMidi;
}

std::string ConfigSongDataItem::GetNoteDataName() const { return CacheName(id, GetMidiUrl(), versionNoteData); }
std::string ConfigSongDataItem::GetAudioFileName() const { return CacheName(id, urlAudioFile, versionAudioFile); }
std::string ConfigSongDataItem::GetAudioPreviewFileName() const { return CacheName(id, urlPreview); }

std::string ConfigSongDataItem::GetLocalNoteDataPath() const {
    return assets::FileUtilities::GetWritablePath(GetNoteDataName());
}
std::string ConfigSongDataItem::GetLocalAudioFilePath() const {
    return assets::FileUtilities::GetWritablePath(GetAudioFileName());
}
std::string ConfigSongDataItem::GetLocalAudioPreviewFilePath() const {
    return IsBlank(urlPreview) ? GetLocalAudioFilePath()
                               : assets::FileUtilities::GetWritablePath(GetAudioPreviewFileName());
}

}  // namespace songs
