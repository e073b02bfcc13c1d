// The welcome with a choice: four genres, and a row of songs whose previews sound one after the other. A song's card
// starts that song. The row begins at its right end, with a line of text. Scene: "OnBoardingGenres".
#pragma once
#include <array>

#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "ui/navigation/tutorials/welcome/FirstSongStart.h"
#include "ui/navigation/tutorials/welcome/GenreSongList.h"

namespace engine {
class ScrollView;
}
namespace songcards {
class TutorialSongCardUGUI;
}

namespace navigation {

class TutorialOnboarding : public Component {
public:
    using Song = FirstSongStart::Song;
    static constexpr std::array<std::string_view, 4> GenreMapping{"Hiphop / Rap", "EDM / Dance", "Rock", "Pop"};

    void ButtonTheme_OnClick(int genre);  // its place in GenreMapping
    void PlaySong();
    void PlaySongActive();
    const std::vector<Song>& Songs() const { return songs; }

    // Of the tutorial's songs of that decade; 0 is any.
    static GenreSongList GetSongsFromGenres(const std::vector<std::string>& genres, int age);
    static std::string GetGenreById(std::string_view id);

    void OnStart() override;
    static void Describe(TypeBuilder<TutorialOnboarding>& t);

private:
    Routine ShowFirstList();
    void ShowSongList();
    Ref<songcards::TutorialSongCardUGUI> Card(std::size_t index);
    Routine AutoPlayPreview();
    void StopAutoPlay() { autoPlayPreview.Stop(); }

    Ref<ScrollView> scrollRect;
    Ref<SceneObject> promptRow;  // the first of the list
    Ref<SceneObject> cardRow;    // the template of the others
    std::vector<Asset<Sprite>> songCardBGs;
    Ref<SceneObject> onboarding2022, appSurvey, backBtn, songSelectTransform;

    std::vector<Song> songs;
    std::vector<Ref<songcards::TutorialSongCardUGUI>> cards;  // used again for each genre
    FirstSongStart start{"onboarding", FirstSongStart::Funnel::NewPlayers};
    RoutineHandle autoPlayPreview;
};

}  // namespace navigation
