// The rows of a battle season in a ListView, on the same object, and their pull to refresh: the board rests one row too
// low, and a row of waiting beads takes the gap until the owner hands over new rows. Within a minute of the last pull
// nobody is asked, and the beads only show for a moment.
#pragma once
#include "engine/motion/Tween.h"
#include "engine/ui/ListView.h"
#include "rankings/seasons/SeasonRecords.h"

namespace rankings {

class SeasonList : public Component {
public:
    using Rows = std::vector<Shared<RankingBattleModeModel>>;

    static constexpr auto LOADING = "loading";  // the name of the beads' row
    static constexpr float LOADING_TOP = 88, TIMER_RELOAD = 60;

    // Set by the owner before the first rows.
    Handler<Ref<ListRow>(const Shared<RankingBattleModeModel>&)> makeRow;  // for all but the beads
    Callback<> onRefresh;
    bool pullsWhenEmpty = true;

    bool loadingOnTop = false;  // a pull is being answered

    const Rows& Shown() const { return dataRanking; }
    void LoadLeaderboard(Rows rows);
    // The same, after the board has moved back from a pull.
    void Answer(Rows rows);
    // Takes the beads away, and keeps the other rows.
    void EndPull(float delay);
    void OnEndDrag();

    void OnFrame() override;
    static void Describe(TypeBuilder<SeasonList>& t) { t.Base<Component>(); }

private:
    Ref<ListView> List() const { return GetComponent<ListView>(); }
    Ref<ListRow> OnGetItemByIndex(int index);
    void OnPulled();
    void MoveBoard(float y, float delay, Callback<> then);
    void HoldList(bool isHeld);

    Rows dataRanking;
    float reloadTimer = 0;
    bool reloadSent = false;
    Tween boardMove;
};

}  // namespace rankings
