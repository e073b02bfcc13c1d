// Buttons for the operations of the content service that no screen calls.
#include "assets/download/PreDownloadSongManager.h"
#include "content/LykHelper.h"
#include "content/client/LykSDK.h"
#include "devtools/sandboxes/ServicesSandbox.h"
#include "engine/base/Number.h"
#include "songs/ConfigSongDataItem.h"

namespace devtools {

namespace {

using content::LykHelper;

// Makes the error callback that several buttons share. The popup is its owner, and trial is
// captured by copy because an answer may come after the button's handler has returned.
LykHelper::OnError SayContentError(const SandboxTrial& trial) {
    return {trial.popup, [trial](std::string error) { trial.Say("Failed: " + error); }};
}

// The number is the total that the service reports, while the names are those of the rows in this
// answer, so there may be fewer names than the number says.
LykHelper::OnSearchSuccessDelegate SayFoundSongs(const SandboxTrial& trial) {
    return {trial.popup, [trial](const LykHelper::Songs& rows, int total, std::string, std::string) {
                std::vector<std::string> names;
                for (const auto& row : rows) names.push_back(row->songName);
                trial.Say(Format("{0} songs: {1}", total, Join(names, "; ")));
            }};
}

}  // namespace

SERVICES_SANDBOX_BUTTON("Content: search", [](const SandboxTrial& trial) {
    LykHelper::Instance()->SearchSong(trial.typed, "", SayContentError(trial), SayFoundSongs(trial));
});

SERVICES_SANDBOX_BUTTON("Content: genre", [](const SandboxTrial& trial) {
    LykHelper::Instance()->SearchByGenre(trial.typed, "", SayContentError(trial), SayFoundSongs(trial));
});

SERVICES_SANDBOX_BUTTON("Content: artists", [](const SandboxTrial& trial) {
    // The counterpart of SayFoundSongs for artists, whose response is one object with its own
    // total and data.
    const auto say = [trial](const content::ArtistResponse& found) {
        std::vector<std::string> names;
        for (const auto& artist : found.data) names.push_back(artist.name);
        trial.Say(Format("{0} artists: {1}", found.total, Join(names, "; ")));
    };
    LykHelper::Sdk()->SearchArtist(trial.typed, "Name", 0, 0, "", "", SayContentError(trial), {trial.popup, say});
});

SERVICES_SANDBOX_BUTTON("Content: download music", [](const SandboxTrial& trial) {
    const auto say = [trial](content::DownloadInfo file) {
        trial.Say(Format("{0:N0} bytes: {1}", file.Length(), file.url));
    };
    // With nothing typed it asks for "habanera", so the button works without any input.
    LykHelper::DownloadMp3(trial.typed.empty() ? "habanera" : trial.typed, "", SayContentError(trial), {},
                           {trial.popup, say});
});

SERVICES_SANDBOX_BUTTON("Content: remote values", [](const SandboxTrial& trial) {
    const auto sdk = LykHelper::Sdk();
    sdk->NotifyFirebaseConfigFetched();
    sdk->ParseConfig_SongParams();
    sdk->ParseConfig_LibHoney();
    // Read after both parses, so the message shows the settings as these have left them.
    trial.Say(Format("Provider {0}, engine downloader {1}", sdk->CDNProvider(), sdk->IsUseEngineDownloader()));
});

SERVICES_SANDBOX_BUTTON("Content: fetch remote values", [](const SandboxTrial& trial) {
    LykHelper::Sdk()->FetchFirebaseConfig();
    // Said at once: nothing here waits for the fetch or hears how it ended.
    trial.Say("They are fetched in 10 s");
});

SERVICES_SANDBOX_BUTTON("Songs: pre-download", [](const SandboxTrial& trial) {
    // Text that is no number, an empty field included, asks for song 902.
    const auto song = LykHelper::GetSongDataFromCache(ParseInt(trial.typed).value_or(902), "");
    if (!song) return trial.Say("There is no song of that id");
    const auto downloads = assets::PreDownloadSongManager::Instance();
    // Told before the download is asked for, so it is the state from before this press; pressing
    // again shows what has come of it.
    trial.Say(Format("{0}: {1}", song->songName, downloads->CheckSongState(song)));
    downloads->DownloadSong(song);
});

}  // namespace devtools
