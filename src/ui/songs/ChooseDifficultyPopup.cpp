/*
 * Makes a row for the song itself and then one for each of its SubSongs whenever data is set. The
 * old rows are destroyed first, even if the new data brings no song.
 */
#include "ui/songs/ChooseDifficultyPopup.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "ui/songs/DifficultyTag.h"

namespace songcards {

REGISTER_COMPONENT(ChooseDifficultyPopup);

void ChooseDifficultyPopup::Describe(TypeBuilder<ChooseDifficultyPopup>& t) {
    t.Base<SVView>();
    t.Fields<&ChooseDifficultyPopup::title, &ChooseDifficultyPopup::choice>();
}

void ChooseDifficultyPopup::OnSet(const Value& data) {
    for (const auto& old : std::exchange(choices, {})) Destroy(old);
    const auto asked = data.Get<ChooseDifficultyData>();
    if (!asked || !asked->song) return;
    title->SetText(asked->song->songName);
    // A copy, so that the insertion leaves the song's own list alone.
    auto songs = asked->song->SubSongs;
    songs.insert(songs.begin(), asked->song);
    for (const auto& song : songs) {
        const auto row = choices.emplace_back(Instantiate(choice, choice->Parent()));
        row->SetActive(true);
        row->GetInChildren<DifficultyTag>()->Initialize(song);
        // Captures copies, since the locals are gone when the tap comes.
        row->GetComponent<Button>()->OnClick.Add(this, [this, song, onChosen = asked->onChosen] {
            OnClose();
            onChosen(song);
        });
    }
}

}  // namespace songcards
