/*
 * Shows a row of songs to start with and plays their previews in turn. OnStart loads the
 * tutorial's songs and ButtonTheme_OnClick replaces them with those of one genre; both lead to
 * ShowSongList, which fills the cards and starts AutoPlayPreview anew. That routine reads songs by
 * index, so a change of songs must be followed by ShowSongList before the routine goes on. A
 * card's play button leads through PlaySong to PlaySongActive. The static methods at the end use
 * no instance.
 */
#include "ui/navigation/tutorials/welcome/TutorialOnboarding.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "config/ConfigManager.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Random.h"
#include "engine/data/Localization.h"
#include "engine/device/Device.h"
#include "engine/draw/Screen.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "player/session/GlobalService.h"
#include "songs/audio/AudioEffectManager.h"
#include "songs/audio/PlaySongPreviewManager.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/songs/TutorialSongCardUGUI.h"

namespace navigation {

using analytics::AnalyticsHelper;
using config::ConfigManager;

REGISTER_COMPONENT(TutorialOnboarding);

void TutorialOnboarding::Describe(TypeBuilder<TutorialOnboarding>& t) {
    using T = TutorialOnboarding;
    t.Base<Component>();
    t.Fields<&T::scrollRect, &T::promptRow, &T::cardRow, &T::songCardBGs, &T::onboarding2022, &T::appSurvey,
             &T::backBtn, &T::songSelectTransform>();
    t.Operations<&T::ButtonTheme_OnClick, &T::PlaySong>();
}

namespace {

// Gives a copy, so that erasing and shuffling songs leave the catalogue as it is.
std::vector<TutorialOnboarding::Song> RowsOf(const ConfigManager::Catalogue& catalogue) {
    return catalogue ? catalogue->records : std::vector<TutorialOnboarding::Song>();
}

}  // namespace

void TutorialOnboarding::OnStart() {
    Show(appSurvey, false);
    Show(backBtn, false);
    onboarding2022->SetActive(true);
    const auto holder = ConfigManager::Instance();
    songs = RowsOf(holder->configTutorialSongData);
    RunRoutine(ShowFirstList());
    const auto& flow = holder->configsFrb->TutorialFlow;
    if (Device().IsOnline() && flow && flow->genreSelect) songs::AudioEffectManager::Instance()->PlaySoundIntro();
    // The casts avoid an integer division, which would give 0 for an upright screen. 1536 x 2048
    // is 0.75 and is pressed to 94% of its height; 1080 x 1920 is about 0.56 and is not.
    if (static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height()) > 0.7f)
        songSelectTransform->SetLocalScale({1, 0.94f, 1});
}

Routine TutorialOnboarding::ShowFirstList() {
    // The first list is built once this frame is over, not within OnStart.
    co_await FrameEnd();
    ShowSongList();
}

void TutorialOnboarding::ButtonTheme_OnClick(int genre) {
    // Must keep the order of GenreMapping, as one index serves both: 2 is logged as "rock" and
    // filters by "Rock".
    constexpr const char* names[] = {"hiphop/rap", "dance/edm", "rock", "pop"};
    if (genre < 0 || genre >= std::ssize(names)) return;
    AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::GENRE_CLICK, "genre_name", names[genre]);
    songs::AudioEffectManager::Instance()->ResetIntro();

    const auto holder = ConfigManager::Instance();
    const auto& flow = holder->configsFrb->TutorialFlow;
    songs = RowsOf(flow && flow->newSong1m ? holder->configTutorialSongData : holder->configSongData());
    // Compares the whole text, so a song listed as "Rock;Pop" appears under neither genre here.
    std::erase_if(songs, [&](const Song& song) { return song->genre != GenreMapping[genre]; });
    Random::Shuffle(songs);
    ShowSongList();
}

// ---- the row of songs

void TutorialOnboarding::ShowSongList() {
    start.LogFunnel(AnalyticsHelper::EVENT_FUNNEL_5_ONBOARDING_START);
    start.LogFunnel(AnalyticsHelper::EVENT_FUNNEL_6_ONBOARDING_END);
    player::GlobalService::Instance()->CurrentSongPlayType = "tutorial";

    promptRow->GetInChildren<Label>()->SetText(
        Localization::Get("SURVEY_DEMO_SONG_PROMPT_09", "Let's play your first song"));
    // Cards outlive the list they showed: after ten songs, a genre with six leaves the last four
    // hidden.
    for (const auto& card : cards) card->Object()->SetActive(false);
    for (std::size_t i = 0; i < songs.size(); ++i) {
        const auto card = Card(i);
        card->Object()->SetActive(true);
        card->SetConfigSongModel(songs[i]);
        // With three backgrounds the fourth card, at 3 % 3 = 0, has the first one again.
        if (!songCardBGs.empty()) card->songCardBG->sprite = songCardBGs[i % songCardBGs.size()];
    }
    // The scroll goes to the end of the content, so the new cards must be laid out before it.
    scrollRect->content->LayoutNow();
    ScrollTo(scrollRect, {1, 1}, 0.2f);

    StopAutoPlay();
    autoPlayPreview = RunRoutine(AutoPlayPreview());
}

Ref<songcards::TutorialSongCardUGUI> TutorialOnboarding::Card(std::size_t index) {
    if (index < cards.size()) return cards[index];
    // A new card goes to the end, so it gets the right place only because ShowSongList asks for
    // indexes in rising order.
    const auto card =
        Instantiate(cardRow, scrollRect->content->Object())->GetComponent<songcards::TutorialSongCardUGUI>();
    card->OnPlayClick.Add(this, &TutorialOnboarding::PlaySong);
    // Once the player handles a preview, the automatic round ends and starts again only with the
    // next ShowSongList.
    card->OnPlayPreview.Add(this, &TutorialOnboarding::StopAutoPlay);
    card->OnPausePreview.Add(this, &TutorialOnboarding::StopAutoPlay);
    return cards.emplace_back(card);
}

Routine TutorialOnboarding::AutoPlayPreview() {
    const auto previews = songs::PlaySongPreviewManager::Instance();
    const auto audio = songs::AudioEffectManager::Instance();
    // A song without a preview is passed by; a round of nothing but such ends the loop.
    for (std::size_t i = 0, silent = 0; silent < songs.size(); i = (i + 1) % songs.size()) {
        // The callbacks below hold a reference to length, which lives for this one turn; tying
        // them to listening keeps a late load from writing to it.
        Tracked listening;  // no answer comes after this song's turn
        std::optional<float> length;
        const auto onLoaded = [&](Song song, Asset<AudioClip> clip) {
            app::MessageBus::Announce({app::MessageBusType::OnPlayPreview, song});
            audio->PlayPreviewSong(clip, 1);
            length = clip ? clip->Length() : 0;
        };
        // A failed load and a missing clip both give a length of 0, so the wait below ends either
        // way.
        previews->PlayPreview(songs[i], {&listening, onLoaded}, {&listening, [&](Song) { length = 0; }});
        co_await Until([&] { return length.has_value(); });
        // Counts songs without sound in a row. Of three songs, two silent ones reach 2 and the
        // third, if it sounds, goes back to 0; three silent ones reach 3 and stop. An empty list
        // does not enter the loop, so the % has no zero divisor.
        silent = *length > 0 ? 0 : silent + 1;
        co_await Seconds(*length);
        previews->StopPreview();
        audio->previewAu->SetClip(nullptr);
    }
}

void TutorialOnboarding::PlaySong() {
    // Stopped first, so that the round does not go on to the next preview.
    StopAutoPlay();
    start.PlaySong(this, {this, &TutorialOnboarding::PlaySongActive});
}

void TutorialOnboarding::PlaySongActive() {
    start.LogFunnel(AnalyticsHelper::EVENT_FUNNEL_9_PERMISSION_END);
    FirstSongStart::SaveMarkers();
    player::GlobalService::Instance()->onBoardingStep = true;
    start.LogFunnel(AnalyticsHelper::EVENT_FUNNEL_9_OPEN_TO_GAMEPLAY);
}

// ---- by what the player likes

GenreSongList TutorialOnboarding::GetSongsFromGenres(const std::vector<std::string>& genres, int age) {
    GenreTutorialList all;
    // Finds the number anywhere in the decade's text: 90 fits "1990" as well as "80;90".
    for (const auto& song : RowsOf(ConfigManager::Instance()->configTutorialSongData))
        if (age == 0 || song->decade.find(ToText(age)) != std::string::npos) all.Add(song);
    return all.Pick(genres);
}

std::string TutorialOnboarding::GetGenreById(std::string_view id) {
    constexpr std::pair<std::string_view, const char*> genres[] = {
        {"9", "EDM / Dance"}, {"10", "Hiphop / Rap"}, {"16", "Pop"}, {"19", "Rock"}};
    // Ids must match whole, so "1" is not taken for "10". The names are spelt as in GenreMapping,
    // and an unknown id gives an empty text.
    for (const auto& [known, name] : genres)
        if (known == id) return name;
    return "";
}

DEVELOPER_ENTRY("Welcome/Genres", From::Home, [] { devtools::OpenSandbox("OnBoardingGenres"); });

}  // namespace navigation
