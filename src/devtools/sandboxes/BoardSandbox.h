// The board by itself, for what no chart can yield: it plays the notes that its scene lists, without music, over and
// over, and begins anew after a loss. It books nothing, for no pass ever ends and its song is in no list.
#pragma once
#include "devtools/Room.h"
#include "engine/scene/Component.h"
#include "gameplay/core/GamePlayCore.h"

namespace devtools {

class BoardSandbox : public Component {
public:
    // In place of the round that runs; the next one follows by itself.
    void Practise();
    void Skip();
    void Announce();  // a start tile that tells what is played, and begins the round when it is tapped

    void OnStart() override;
    void OnDestroy() override;
    static void Describe(TypeBuilder<BoardSandbox>& t);

private:
    bool Interrupt();  // false while a show runs
    void SetUp();
    void Begin();
    Routine BeginSoon();

    Ref<gameplay::GamePlayCore> board;
    std::vector<gameplay::NoteData> notes;  // type, timeAppear, laneIndex and duration are enough
    std::vector<Ref<SceneObject>> extras;   // templates that are laid on the board anew with each round, and scroll by
    Ref<SceneObject> practice, announcement;  // templates
    Ref<SceneObject> copies;
    bool isShowRunning = false;
    Shared<songs::ConfigSongDataItem> song, songBefore;
    int songStarts = 0;  // the player's count of them, which stays
};

}  // namespace devtools
