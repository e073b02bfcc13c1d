/*
 * Shows a slice of the leaderboard and moves the player's row from the old rank to the new one.
 * OnSet builds the rows and picks start and goal; OnAfterShow scrolls to the start and runs the
 * animation, which needs both. A copy of the row does the travelling while the two real rows are
 * hidden, and killing the sequence removes it and shows them again. Closing and going on to the
 * leaderboard both pass through OnClose.
 */
#include "rankings/boards/LeaderboardRankupPopup.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "engine/data/Localization.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Layout.h"
#include "player/session/UserProfileServices.h"
#include "ui/navigation/NavigationService.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/cover/SmoothSwichScene.h"

namespace rankings {

REGISTER_COMPONENT(LeaderboardRankupPopup);

void LeaderboardRankupPopup::Describe(TypeBuilder<LeaderboardRankupPopup>& t) {
    using L = LeaderboardRankupPopup;
    t.Base<SVView>();
    t.Fields<&L::_titleText, &L::_rowsContainer, &L::_rowTemplate, &L::_seeLeaderboardButton, &L::_scrollRect,
             &L::_liftScaleAmount, &L::_liftDuration, &L::_scrollDuration, &L::_landDuration>();
}

void LeaderboardRankupPopup::OnCreate() {
    _seeLeaderboardButton->OnClick.Add(this, &LeaderboardRankupPopup::GoToLeaderboard);
}

LeaderboardItemViewModel LeaderboardRankupPopup::CreateViewModelFromData(
    const LeaderboardServices::LeaderboardItem& itemData) {
    LeaderboardItemViewModel viewModel(itemData, player::UserProfileServices::Instance()->FirebaseId());
    viewModel.LeaderboardSortCriteria = LeaderboardSortCriteria::StarCount;  // by which these rows are ranked
    return viewModel;
}

Ref<LeaderboardItem> LeaderboardRankupPopup::AddRow(const LeaderboardServices::LeaderboardItem& entry) {
    const auto row = Instantiate(_rowTemplate, _rowsContainer->Object());
    const auto viewModel = CreateViewModelFromData(entry);
    row->Object()->SetActive(true);
    row->SetLeaderboardItemViewModel(viewModel, false, viewModel.IsSelf);
    return row;
}

void LeaderboardRankupPopup::OnSet(const Value& data) {
    _isNavigatingToLeaderboard = false;
    // Has to come before the rows are forgotten, since killing a running sequence shows the two
    // hidden rows again through these references.
    _rankUpAnimationSequence.Kill();
    _oldRankItem = _newRankItem = nullptr;
    _scrollRect->SetVerticalPosition(1);
    _popupData = data.Get<RankUpPopupData>();
    if (!_popupData || _popupData->LeaderboardSlice.empty()) return OnClose();

    _titleText->SetText(Format(Localization::Get("rankup.title"), _popupData->NewRank));
    for (const auto& row : _rowsContainer->Object()->Children()) DestroyNow(row);
    Ref<LeaderboardItem> lastOther;
    for (const auto& entry : _popupData->LeaderboardSlice) {
        const auto row = AddRow(entry);
        // The slice carries the new ranks, so after a rise from 8 to 5 the start is the row of
        // whoever stands 8th now.
        if (entry.rank == _popupData->OldRank) _oldRankItem = row;
        (row->IsSelf() && entry.rank == _popupData->NewRank ? _newRankItem : lastOther) = row;
    }
    if (_oldRankItem || !_newRankItem) return;
    app::LogV2::LogWarning(Format(
        "Hạng cũ {0} không có trong slice hiển thị. Sử dụng fallback là người chơi có hạng thấp nhất trong view.",
        _popupData->OldRank));
    // With ranks 3 to 7 listed in order and an old rank of 40, he starts from the row of rank 7,
    // the last that is not his own.
    _oldRankItem = lastOther;
}

void LeaderboardRankupPopup::OnAfterShow() {
    SVView::OnAfterShow();
    if (!_oldRankItem || !_newRankItem)
        return app::LogV2::LogError(Format("Cannot start animation. oldRankItem is Null: {0}, newRankItem is Null: {1}",
                                           !_oldRankItem, !_newRankItem));
    // The new rows need their positions before the scroll position can be worked out from them.
    _rowsContainer->LayoutNow();
    _scrollRect->SetVerticalPosition(CalculateScrollPositionToCenterItem(_oldRankItem->GetComponent<RectTransform>()));
    RunRoutine(AnimateRankTransition());
}

float LeaderboardRankupPopup::CalculateScrollPositionToCenterItem(const Ref<RectTransform>& itemRect) const {
    const float all = _rowsContainer->Height(), seen = _scrollRect->View()->Height();
    // Content that fits needs no scrolling, and equal heights would divide by zero below.
    if (all <= seen) return 1;
    // 1 is the top of the list and 0 its end. With 1000 of content, 400 in view and a row of 100
    // whose middle pivot lies at 650, top is 600 and the result 1 - 450 / 600 = 0.25.
    const float top = std::abs(itemRect->AnchoredPosition().y) - itemRect->Height() * (1 - itemRect->Pivot().y);
    return std::clamp(1 - (top - seen / 2 + itemRect->Height() / 2) / (all - seen), 0.0f, 1.0f);
}

void LeaderboardRankupPopup::ShowRankRows(bool isShown) {
    for (const auto& row : {_oldRankItem, _newRankItem})
        if (row) row->SetContentVisible(isShown);
}

Routine LeaderboardRankupPopup::AnimateRankTransition() {
    co_await FrameEnd();
    const auto& slice = _popupData->LeaderboardSlice;
    // A match is certain, for _newRankItem was set from a row of this slice that the same test
    // found to be his.
    const auto moving =
        AddRow(*std::ranges::find_if(slice, [](const auto& e) { return CreateViewModelFromData(e).IsSelf; }));
    const auto row = moving->Object(), from = _oldRankItem->Object();
    // The copy sits among the rows, so without this the layout would give it a place of its own
    // and shift the others.
    row->GetOrAddComponent<LayoutElement>()->ignoreLayout = true;
    moving->GetComponent<RectTransform>()->SetSize(from->GetComponent<RectTransform>()->Size());
    row->SetLocalPosition(from->LocalPosition());
    row->SetLocalScale(from->LocalScale());
    moving->SetRankText(_popupData->OldRank);
    ShowRankRows(false);

    const float target = CalculateScrollPositionToCenterItem(_newRankItem->GetComponent<RectTransform>());
    const auto count = [moving](double rank) { moving->SetRankText(int(std::nearbyint(rank))); };
    _rankUpAnimationSequence.Kill();
    _rankUpAnimationSequence = Sequence(this);
    // Lift, travel, land: the move, the scroll and the counting rank are joined with one duration,
    // so they arrive together.
    _rankUpAnimationSequence
        .Append(ScaleTo(row, from->LocalScale() * _liftScaleAmount, _liftDuration).With(Ease::OutCubic))
        .Append(MoveLocalTo(row, _newRankItem->Object()->LocalPosition(), _scrollDuration).With(Ease::InOutSine))
        .Join(ScrollTo(_scrollRect, {0, target}, _scrollDuration).With(Ease::InOutSine))
        .Join(TweenValue(moving, _popupData->OldRank, _popupData->NewRank, _scrollDuration, count).With(Ease::Linear))
        .Append(ScaleTo(row, from->LocalScale(), _landDuration).With(Ease::InCubic))
        .OnKill(this, [this, row] {
            // A kill may come in mid-flight, from OnClose or a new OnSet, so the clean-up sits
            // here rather than in a last step.
            if (row) Destroy(row);
            ShowRankRows(true);
        });
}

void LeaderboardRankupPopup::OnClose() {
    _rankUpAnimationSequence.Kill();
    // Going to the leaderboard has logged "open" already and must not count as a close too.
    if (!_isNavigatingToLeaderboard)
        analytics::AnalyticsHelper::LogNormalAnalytic("button_click", "leaderboard_popup", "close");
    SVView::OnClose();
}

void LeaderboardRankupPopup::GoToLeaderboard() {
    using navigation::MergeSceneType;
    // Set before OnClose, which reads it; it also makes a second press do nothing until OnSet
    // clears it.
    if (std::exchange(_isNavigatingToLeaderboard, true)) return;
    if (_popupData) analytics::AnalyticsHelper::LogNormalAnalytic("button_click", "leaderboard_popup", "open");
    OnClose();
    const auto scenes = navigation::SceneManager::Instance();
    // No scene would open there, and nobody would lift the cover.
    if (scenes->CurrentScene == navigation::Scenes::MergeSceneUI_3)
        return app::MessageBus::Announce({app::MessageBusType::SetSceneType, MergeSceneType::LEADERBOARD});
    navigation::NavigationService::Instance()->SetUpNavigateData(
        navigation::NavigateData{.mergeScene = MergeSceneType::LEADERBOARD});
    navigation::SmoothSwichScene::Instance()->ShowFunc(
        {scenes, [scenes] { scenes->OpenScene(navigation::Scenes::MergeSceneUI_3); }});
}

}  // namespace rankings
