// Asks in which difficulty a song that has several is to be played. A tap on one closes it and answers.
#pragma once
#include "songs/ConfigSongDataItem.h"
#include "ui/navigation/viewstack/SVView.h"
#include "ui/songs/Room.h"

namespace engine {
class Label;
}

namespace songcards {

struct ChooseDifficultyData {
    Shared<songs::ConfigSongDataItem> song;
    Callback<Shared<songs::ConfigSongDataItem>> onChosen;  // the song itself or one of its SubSongs
};

class ChooseDifficultyPopup : public navigation::SVView {
public:
    void OnSet(const Value& data) override;
    static void Describe(TypeBuilder<ChooseDifficultyPopup>& t);

private:
    Ref<Label> title;
    Ref<SceneObject> choice;  // inactive; copied for each, with a Button and a DifficultyTag
    std::vector<Ref<SceneObject>> choices;
};

}  // namespace songcards
