// Today's suggestions as song cards, at midnight the new ones; the one that is played becomes the song of the day. It
// is opened with a DailySongChoiceContext, and does not stay when there is nothing to suggest.
#pragma once
#include "events/EventTools.h"
#include "events/IDailySongChoiceService.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Button;
}
namespace navigation {
class ScrollerController;
}

namespace events {

class SongOfTheDayPopup : public navigation::SVView {
public:
    void OnSet(const Value& context) override;
    void OnAfterShow() override;
    void OnKeyBack() override { OnCloseClicked(); }
    void OnPlaySongButtonClicked(const SongRow& song);
    void OnCellClicked(bool isExpanded, int index) { _currentExpandedIndex = isExpanded ? index : -1; }
    void OnCloseClicked();

    void OnCreate() override;
    static void Describe(TypeBuilder<SongOfTheDayPopup>& t);

private:
    void ShowSuggestions();
    Routine RenewAtMidnight();
    void AutoPreviewFirstItem() const;
    void BuildUI();

    Ref<Button> _closeButton;
    Ref<navigation::ScrollerController> _scrollerController;
    int _currentExpandedIndex = -1;
    IDailySongChoiceService::Cells _suggestedSongs;
    Ref<IDailySongChoiceService> _dailySongChoiceService;
    Shared<DailySongChoiceAnalytic> _analytic;
    bool _isAutoShow = false;
    RoutineHandle renewal;
};

// Beside each song card of the popup: tells it of taps, whenever the list makes the card.
class SuggestedSongCard : public Component {
public:
    void OnCreate() override;
    static void Describe(TypeBuilder<SuggestedSongCard>& t) { t.Base<Component>(); }
};

}  // namespace events
