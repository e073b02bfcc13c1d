// Prepares the current song for the note mode: its notes go to CantivoGameplayData, and CantivoNativeAudio opens its
// music. Each file comes from the save folder, else from the package, else from its link. Meanwhile the loader shows
// its own line of text and progress bar, until Hide.
//
// Ends in OnSongParsed, or in OnDownloadSongError with a text for the player; a full storage opens its popup instead.
// A new load takes the place of the old one.
#pragma once
#include "assets/download/WWW.h"
#include "engine/base/Log.h"
#include "engine/ui/Label.h"
#include "songs/charts/IMidiParser.h"

namespace songs {

class LevelLoader : public Component {
public:
    static constexpr int NoteTrack = 1;
    static constexpr int PlaybackTrack = 0;

    // All three are optional.
    Ref<Label> lblMessage;
    Ref<SceneObject> BG;
    Ref<SceneObject> progressbar;

    Event<std::string> OnDownloadSongError;
    Event<float> OnDownloadSongProgress;  // 0 to 1, first for the chart, then for the music
    Event<bool> OnSongParsed;             // always true

    void Initialize() {}
    // The row is only for the log: what is loaded is the session's current song.
    void DownLoadAndCacheSongData(const Shared<ConfigSongDataItem>& songData);
    bool CheckSongpased() const { return songpased; }
    int CurrentStep() const { return currentStep; }  // 1 the chart, 2 the music
    void Hide();

    void ShowUIInfo(bool isProcessing, const std::string& textInfo);
    void OnError(const std::string& message) { OnDownloadSongError.Raise(message); }
    void OnProgressChanged(float progress) { OnDownloadSongProgress.Raise(progress); }

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<LevelLoader>& t);

private:
    void PrepareLevelData();
    void PrepareNoteData(const std::string& data, bool isLocal, bool isCrypto);
    void PrepareSoundTrack();
    void OpenSoundTrack(assets::WWW request, bool isLocal);
    void LoadGame();
    void ShowPopUpOutOfStorage();

    // `done` hears of a download that has arrived; else the player reads the text of that key.
    void Fetch(const std::string& url, float secondTimeout, int maxRetry, const char* failureKey,
               std::function<void(assets::WWW)> done);
    void CheckStorage(const LogEntry& entry);
    Routine WaitHide();

    int currentStep = 0;
    Shared<ConfigSongDataItem> currentItemSongPlay;
    bool songpased = false;
    bool isExceptionHandlingSetup = false;
    std::unique_ptr<Tracked> load;  // owns the callbacks of the downloads
};

}  // namespace songs
