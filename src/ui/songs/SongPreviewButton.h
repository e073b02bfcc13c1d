// In an unfolded card: plays its song, and stops it. Its looks are "Rest", "Loading" and "Playing".
#pragma once
#include "app/MessageBus.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "ui/navigation/visualstate/VisualState.h"
#include "ui/songs/Room.h"
#include "ui/songs/SongCardUGUI.h"

namespace songcards {

class SongPreviewButton : public Component {
public:
    void OnClick();

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override { ShowState(); }  // the card may have been given another song
    static void Describe(TypeBuilder<SongPreviewButton>& t);

private:
    app::MessageBus::Listeners Listeners();
    void OnProgress(const app::Message& message);
    void OnLoadEnded(const app::Message&) { loadingId.reset(); }
    bool IsMarked() const;
    void ShowState() const;

    Ref<SongCardUGUI> card;
    Ref<navigation::VisualState> look;
    Ref<Image> progress;
    std::optional<int> loadingId;
};

}  // namespace songcards
