/*
 * At most four times a second, walks the cards and pictures below it and reports a song whose
 * centre has been on the screen at each look for two seconds. Each look builds a new list of
 * sights from the one before, so a song missed by a single look loses both its time and its told
 * mark. Apart from that, enabled reward popups are counted in shownRewards, which decides when the
 * session's flag is cleared.
 */
#include "ui/songs/SongImpressions.h"

#include "analytics/AnalyticsHelper.h"
#include "engine/base/Time.h"
#include "engine/draw/Screen.h"
#include "player/session/GlobalService.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/layout/ScreenPlace.h"
#include "ui/songs/SongCardUGUI.h"

namespace songcards {

REGISTER_COMPONENT(SongImpressions);

static bool IsOnScreen(const RectTransform& rect) {
    const Rect screen{0, 0, float(Screen::Width()), float(Screen::Height())};
    return screen.Contains(navigation::PixelsOf(rect, rect.Rect().Center()));
}

void SongImpressions::Describe(TypeBuilder<SongImpressions>& t) {
    t.Base<Component>();
    t.Field<&SongImpressions::isReward>();
}

void SongImpressions::OnEnable() {
    if (!isReward) return;
    ++*shownRewards;
    player::GlobalService::Instance()->isInRewardScreen = true;
}

void SongImpressions::OnDisable() {
    seen.clear();
    if (!isReward) return;
    --*shownRewards;
    // Popups can overlap: with two open, closing one leaves the count at 1 and the flag set, and
    // closing the other clears it.
    if (const auto session = player::GlobalService::Instance()) session->isInRewardScreen = *shownRewards > 0;
}

void SongImpressions::OnFrame() {
    if (Time::Game() < nextLook) return;
    nextLook = Time::Game() + 0.25;
    const auto before = std::exchange(seen, {});
    // The list of sights is already empty here, so after a screen view goes the two seconds start
    // again.
    if (!isReward && *navigation::SV_Root::currentScreenView) return;
    for (const auto& card : Object()->GetAllInChildren<SongCardUGUI>())
        Look(before, card->GetComponent<RectTransform>(), card->ConfigSongModel(), card->tempPos, card->from);
    for (const auto& picture : Object()->GetAllInChildren<PicturedSong>())
        Look(before, picture->GetComponent<RectTransform>(), picture->song, picture->place, "");
}

void SongImpressions::Look(const std::vector<Sight>& before, const Ref<RectTransform>& rect, const Song& song,
                           int place, const std::string& list) {
    if (!song || !IsOnScreen(*rect)) return;
    const auto known = std::ranges::find(before, song, &Sight::song);
    // A song first met at 10.0 is due at 12.0; later looks copy its entry, due time and told mark
    // included.
    auto& sight = seen.emplace_back(known == before.end() ? Sight{song, Time::Game() + 2} : *known);
    // The order counts: isTold is set only once the time has come, and the exchange lets just the
    // first such look go on to the report.
    if (Time::Game() < sight.due || std::exchange(sight.isTold, true)) return;
    const auto location = player::GlobalService::Instance()->GetDetailSongLoc(place, list);
    analytics::AnalyticsHelper::LogSongImpression(rect->Object(), song, location, "normal");
}

void PicturedSong::Put(const Ref<SceneObject>& picture, Shared<songs::ConfigSongDataItem> song, int place) {
    // A picture that already has the component keeps it, so putting another song there replaces
    // the old one.
    const auto shown = picture->GetOrAddComponent<PicturedSong>();
    shown->song = std::move(song);
    shown->place = place;
}

}  // namespace songcards
