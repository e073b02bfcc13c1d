// For developers: the buttons of the scene "NativeAudioSamples", which try CorSoundControl and CorNativeAudio on one
// piece of music, from the package or from its server.
#pragma once
#include "engine/ui/Label.h"
#include "songs/Room.h"

namespace songs {

enum class LoadingAudioStatus : int { Load_StreamingAsset = 1, Load_FromInternet, Load_Success, Load_Fail, None };
void Describe(EnumBuilder<LoadingAudioStatus>& e);

class NativeAudioSamples : public Component {
public:
    LoadingAudioStatus Status() const { return status; }
    void SetStatus(LoadingAudioStatus value);

    void LoadFileFromAssetSteam();
    void LoadFileFromInternet();
    void LoadNative(std::string url);  // what was downloaded from there before
    void LoadNativeAudio();            // "test.mp3" of the save folder
    void GetInfo();

    void Play();
    void Seek10();
    void Stop();
    void Pause();  // and on again

    void OnStart() override { SetStatus(status); }
    static void Describe(TypeBuilder<NativeAudioSamples>& t);

private:
    Routine Download(std::string url, bool isCached);

    Ref<SceneObject> groupUIControl;
    Ref<Label> textInfo;
    LoadingAudioStatus status = LoadingAudioStatus::None;
    bool isPause = false;
};

}  // namespace songs
