/*
 * Spreads a card's songs over its row of difficulty tags, one song to a tag in the order given,
 * and gathers the tags' layout elements at creation.
 */
#include "ui/songs/SongTagScript.h"

namespace songcards {

REGISTER_COMPONENT(SongTagScript);

void SongTagScript::Describe(TypeBuilder<SongTagScript>& t) {
    using S = SongTagScript;
    t.Base<Component>();
    t.Fields<&S::_difficultyTags, &S::_layoutGroup, &S::_levelText, &S::_rectTransformGroup, &S::_layoutGroupMaxSpacing,
             &S::_layoutGroupMinSpacing, &S::_layoutElementMaxWidth, &S::_levelTextMaxWidth>();
}

void SongTagScript::OnCreate() {
    for (const auto& tag : _difficultyTags)
        if (const auto element = tag->GetComponent<LayoutElement>()) _layoutElements.push_back(element);
}

void SongTagScript::UpdateUI(const std::vector<Shared<songs::ConfigSongDataItem>>& songs) {
    for (size_t i = 0; i < _difficultyTags.size(); ++i) {
        // Each tag also gets the song before its own. With three tags and two songs, the first
        // gets no predecessor, the second gets songs[0] and the third is hidden; songs beyond the
        // last tag are left out.
        if (i < songs.size())
            _difficultyTags[i]->Initialize(songs[i], i > 0 ? songs[i - 1] : nullptr);
        else
            _difficultyTags[i]->SetActive(false);
    }
}

}  // namespace songcards
