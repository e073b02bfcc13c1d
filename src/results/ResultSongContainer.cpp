/*
 * Makes a card from one template for each suggested song, while the choice of songs, their look
 * and their animation come from a controller; without one the row stays empty and its animation is
 * over at once.
 */
#include "results/ResultSongContainer.h"

#include "ui/songs/SongCardUGUI.h"

namespace results {

REGISTER_COMPONENT(ResultSongContainer);

void ResultSongContainer::Describe(TypeBuilder<ResultSongContainer>& t) {
    using C = ResultSongContainer;
    t.Base<Component>();
    t.Fields<&C::card, &C::eventProgress, &C::header>();
    t.InjectOptional<&C::_controller>();
    t.InjectOptional<&C::_resolver>();
}

void ResultSongContainer::Fill() {
    if (!_controller || !_controller->CanGetSongList()) return;
    _controller->SetResultSongContainer(this);
    songcards::SongCardUGUI::LetPlay();
    int place = 0;
    for (const auto& song : _controller->GetSongList()) {
        const auto shown = _resolver->Instantiate(card, Object())->GetComponent<songcards::SongCardUGUI>();
        shown->from = "result";
        // Raised before it is used, so three songs get the places 1, 2 and 3.
        shown->tempPos = shown->txtIndex = ++place;
        shown->gamePlayMode = _controller->GetGamePlayMode();
        shown->SetConfigSongModel(song);
        _controller->UpdateSongCardVisual(*shown);
        // Without a model the card stays as UpdateSongCardVisual has left it.
        if (const auto reached = _controller->GetSongModel(song->GetCorrectSongId()))
            shown->UpdatePlayedInfoUI(true, reached);
    }
}

Task<> ResultSongContainer::PlayAnimation() { return _controller ? _controller->PlaySongListAnimation() : ReadyTask(); }

}  // namespace results
