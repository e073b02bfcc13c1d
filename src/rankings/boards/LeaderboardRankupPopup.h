// Shows a rank-up, which is its data (RankUpPopupData): a copy of the player's row is lifted off his old place and
// travels to the new one while its number counts. Its button leads to the tab "Ranking".
#pragma once
#include "engine/motion/Sequence.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "rankings/boards/LeaderboardItem.h"
#include "ui/navigation/viewstack/SVView.h"

namespace rankings {

class LeaderboardRankupPopup : public navigation::SVView {
public:
    void GoToLeaderboard();
    static LeaderboardItemViewModel CreateViewModelFromData(const LeaderboardServices::LeaderboardItem& itemData);
    float CalculateScrollPositionToCenterItem(const Ref<RectTransform>& itemRect) const;

    void OnCreate() override;
    void OnSet(const Value& data) override;
    void OnAfterShow() override;
    void OnClose() override;
    static void Describe(TypeBuilder<LeaderboardRankupPopup>& t);

private:
    Ref<LeaderboardItem> AddRow(const LeaderboardServices::LeaderboardItem& entry);
    Routine AnimateRankTransition();
    void ShowRankRows(bool isShown);

    Ref<Label> _titleText;
    Ref<RectTransform> _rowsContainer;
    Ref<LeaderboardItem> _rowTemplate;
    Ref<Button> _seeLeaderboardButton;
    Ref<ScrollView> _scrollRect;
    float _liftScaleAmount = 1.1f;
    float _liftDuration = 0.3f, _scrollDuration = 1.5f, _landDuration = 0.3f;

    bool _isNavigatingToLeaderboard = false;
    Ref<LeaderboardItem> _oldRankItem, _newRankItem;
    std::optional<RankUpPopupData> _popupData;
    Sequence _rankUpAnimationSequence;
};

}  // namespace rankings
