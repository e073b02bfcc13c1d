// The search of Discover: a field, and below it the songs whose name or artist holds what is written, anew at every
// key; with the content of AB_RVD, those that the content service finds follow when the typing pauses. It is open from
// the first touch of the field until the back key, and again after a song that it has started.
//
// Analytics hear that the field was opened, and of a search once, when it ends: by a touch on a song, by emptying the
// field, or by leaving.
#pragma once
#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/kit/Debouncer.h"
#include "engine/base/Static.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/songs/Room.h"

namespace engine {
class InputField;
}
namespace navigation {
class ScrollerController;
}

namespace songcards {

class SearchLayout : public Component {
public:
    // Ends the running search, if there is one that has not been told of.
    static void LogSongSearch(analytics::SearchFinishAction action);

    bool IsOpen() const;
    void Open();  // with the keyboard
    void Close();
    void Search(std::string text);
    void RequestSong();

    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<SearchLayout>& t);

private:
    void Show(bool keepPosition = false);
    void ShowFound(bool keepPosition);
    void AskContentService();
    void OnSongListChanged(const app::Message&) { Show(true); }

    std::vector<Shared<songs::ConfigSongDataItem>> found;
    app::Debouncer asking;
    Ref<app::SignalBus> _signalBus;
    static inline Static<Ref<SearchLayout>> untold;

    // Set by the file.
    Ref<InputField> field;
    Ref<navigation::ScrollerController> list;
    Ref<SceneObject> nothing;
    Ref<SceneObject> request;  // below it, with the feature flag SongRequest: asks the makers for a song
    Ref<SceneObject> covered;  // optional: gives way to the songs that are found
};

}  // namespace songcards
