// Under which names the files of a song are kept. The id before them keeps songs apart whose files are called alike.
#include "assets/files/FileUtilities.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "songs/ConfigSongDataItem.h"

namespace songs {

namespace {

// A disk takes 255 bytes, and more may stand behind the name: ".local", or the mark of a file that is being written.
constexpr size_t longestName = 245;

std::string CacheName(int id, std::string_view link, float version = 0) {
    const auto number = (version > 0 ? ToText(ToInt(version)) + "_" : "") + ToText(id) + "_";
    auto file = Replace(link.substr(link.rfind('/') + 1), "+", "_");
    std::erase_if(file, [](char letter) { return letter == '%' || letter == '"'; });
    size_t cut = file.size() - std::min(file.size(), longestName - number.size());
    while (cut < file.size() && (file[cut] & 0xC0) == 0x80) ++cut;  // never within a letter
    return number + file.substr(cut);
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
