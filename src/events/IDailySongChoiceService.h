// Lets the player choose the song of the day himself: one of three locked songs, which is then open until midnight.
// The container of the scenes offers it; it counts while the feature flag DailySongChoiceSOTDConfig is on.
#pragma once
#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "events/Room.h"
#include "player/profile/PlayerDataModel.h"

namespace navigation {
struct BaseCellData;
}

namespace events {

class DailySongChoiceAnalytic;

class IDailySongChoiceService {
public:
    using Cells = std::vector<Shared<navigation::BaseCellData>>;

    virtual ~IDailySongChoiceService() = default;
    virtual bool IsInitialized() const { return true; }
    virtual bool HasSelectedSongToday() { return GetSelectedSong().has_value(); }
    virtual std::optional<player::PlayerDataModel::SongPair> GetSelectedSong() = 0;
    virtual bool IsSongOfTheDay(int id) = 0;
    // Today's, as copies that their cards take for open.
    virtual Cells GetSuggestedSongs() = 0;
    virtual void SelectSong(int songId) = 0;  // in place of an earlier choice
    virtual void SkipSong() = 0;

    Event<int, std::string> OnSongSelected;  // with its id at the content service
    Event<> OnSongSkipped;
    Event<std::vector<int>> OnSuggestedSongsRefreshed;
    Shared<DailySongChoiceAnalytic> Analytic;  // none until the service has started
    // The popup comes unasked once in a run of the game.
    static inline Static<bool> HasShownSotdPopup{false};
};

// What the popup is opened with.
struct DailySongChoiceContext {
    Ref<IDailySongChoiceService> Service;
    bool IsAutoShow = false;  // not by the player
};

}  // namespace events
