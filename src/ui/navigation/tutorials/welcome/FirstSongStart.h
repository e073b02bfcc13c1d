// What all welcome screens do alike on the way to the first song: take one tap only, ask for the permission where it
// is missing, tell analytics, and leave the marks of a first song.
#pragma once
#include "engine/base/Event.h"
#include "engine/base/Shared.h"
#include "engine/task/Routine.h"
#include "ui/navigation/Room.h"

namespace songs {
class ConfigSongDataItem;
}

namespace navigation {

class FirstSongStart {
public:
    using Song = Shared<songs::ConfigSongDataItem>;
    enum class Funnel { Everybody, NewPlayers };  // for whom its events are logged
    static constexpr const char* StoragePermission = "android.permission.READ_EXTERNAL_STORAGE";

    explicit FirstSongStart(std::string from = "onboarding", Funnel funnel = Funnel::Everybody)
        : from(std::move(from)), funnel(funnel) {}

    // False from the tap that counted, until the player has closed the permission's popup without an answer.
    bool CanPlay() const;
    // `owner` holds this as a member; `go` is called at once, or when the permission is settled.
    void PlaySong(const Ref<Tracked>& owner, Callback<> go);
    void AskPermission(const Ref<Tracked>& owner, Callback<> go);
    void Reset() { state = State::Waiting; }  // its screen is shown anew

    void LogFunnel(const char* event) const;
    static void SaveMarkers();
    // The main catalogue's row of this song becomes all that the player has begun with; saved at once.
    static void NoteAsFirstPlayed(const Song& song);
    static Song FirstOfCatalogue();  // none while there are no songs
    // Uncovers the screen, and ends the splash screen behind it.
    static Routine TakeOverFromSplash();

private:
    enum class State { Waiting, Asking, Gone };

    std::string from;
    Funnel funnel;
    State state = State::Waiting;
};

}  // namespace navigation
