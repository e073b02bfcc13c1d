/*
 * Runs two popups that each take their data in OnSet and pass the player's answer on to callbacks
 * and analytics. The main menu one also turns a short text into a row of tab slots and hangs the
 * light on one of them. The result screen one sends both answers through Answer, which lets only
 * the first count.
 */
#include "ui/navigation/tutorials/hints/DailyMixTutorials.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "config/GameConst.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace navigation {

using analytics::AnalyticsHelper;
using config::GameConst;

REGISTER_COMPONENT(PopupTutorialMainMenu);
REGISTER_COMPONENT(PopupTutorialResultScreen);

void PopupTutorialMainMenu::Describe(TypeBuilder<PopupTutorialMainMenu>& t) {
    using P = PopupTutorialMainMenu;
    t.Base<SVView>();
    t.Fields<&P::ListPos, &P::PosTab>();
    t.Operations<&P::OnOkClicked, &P::OnCloseClicked, &P::SetPositionTabHighLight>();
}

void PopupTutorialMainMenu::OnSet(const Value& opened) {
    if (Settings::GetInt(GameConst::PREF_PASS_TUTORIAL_DAILYMIX_MAINMENU) == 1) OnClose();
    // Saved on opening rather than on an answer, so a hint that is never answered counts as shown
    // too.
    Settings::SetInt(GameConst::PREF_PASS_TUTORIAL_DAILYMIX_MAINMENU, 1);
    Settings::Flush();
    // Once a layout has succeeded, later calls keep the first data and row; after a text that
    // could not be read, the next call tries again.
    if (isInit) return;
    messageData = opened.Get<config::MsgTransformPos>().value_or(config::MsgTransformPos());
    isInit = ReadTabs(messageData.ValueString);
    if (isInit) InitPos();
}

// "5|2|216|0" means five tabs, the third one lit (counted from 0), each 216 wide, no shift. The
// fields are written only after every check has passed, so a rejected text changes nothing.
bool PopupTutorialMainMenu::ReadTabs(std::string_view text) {
    constexpr int MostTabs = 20;
    const auto parts = Split(text, '|');
    if (parts.size() != 4) return false;
    const auto tabs = ParseInt(parts[0]), lit = ParseInt(parts[1]);
    const auto width = ParseFloat(parts[2]), shift = ParseFloat(parts[3]);
    // Since lit must be at least 0 and below tabs, a count of zero or less is refused as well. The
    // upper limit bounds the copies InitPos makes.
    if (!tabs || !lit || !width || !shift || *lit < 0 || *lit >= *tabs || *tabs > MostTabs) return false;
    NoTab = *tabs;
    Pos = *lit;
    TabWidth = *width;
    DeltaPos = *shift;
    return true;
}

void PopupTutorialMainMenu::InitPos() {
    // ListPos must already hold one slot, the pattern for the rest. The Ref is copied because
    // push_back may move the vector's elements.
    const auto first = ListPos.front();
    const auto row = first->Object()->Parent();
    row->GetComponent<RectTransform>()->SetWidth(TabWidth * static_cast<float>(NoTab));
    while (std::ssize(ListPos) < NoTab) ListPos.push_back(Instantiate(first, row));
    // Has to follow the filling of the row: only then is there a slot for each Pos below NoTab.
    PosTab->Object()->SetParent(ListPos.at(Pos)->Object(), Keep::Local);
    PosTab->SetAnchors({0.5f, 0.5f});
    PosTab->SetAnchoredPosition({DeltaPos, 0});
}

void PopupTutorialMainMenu::OnOkClicked() {
    OnClose();
    // Saved before the callback and the message, so whoever they reach already finds the click
    // recorded.
    Settings::SetInt(GameConst::PREF_CLICK_TUTORIAL_DAILYMIX_MAINMENU, 1);
    Settings::Flush();
    messageData.CallbackYes();
    app::MessageBus::Announce({app::MessageBusType::OnClickDailyMixTab});
    AnalyticsHelper::LogNormalAnalytic("dailymix_tutorial_show", "action", "click");
}

void PopupTutorialMainMenu::OnCloseClicked() {
    OnClose();
    messageData.CallbackNo();
    AnalyticsHelper::LogNormalAnalytic("dailymix_tutorial_show", "action", "close");
}

void PopupTutorialResultScreen::Describe(TypeBuilder<PopupTutorialResultScreen>& t) {
    t.Base<SVView>();
    t.Operation<&PopupTutorialResultScreen::OnOkClicked>();
}

void PopupTutorialResultScreen::OnSet(const Value& opened) {
    messageData = opened.Get<MessageBoxDataModel>().value_or(MessageBoxDataModel());
    isAnswered = false;
}

void PopupTutorialResultScreen::Answer(bool isYes) {
    // The base version is named on purpose: this class's own OnClose calls Answer and would
    // recurse without end.
    SVView::OnClose();
    // The flag is set before the callback runs, so closing again from there, or after a yes, does
    // not report a second answer.
    if (std::exchange(isAnswered, true)) return;
    CountResultScreenPass();
    isYes ? messageData.OnYesButtonClicked() : messageData.OnNoButtonClicked();
    AnalyticsHelper::LogNormalAnalytic("favorite_tutorial_show", "action", isYes ? "click" : "close");
}

void PopupTutorialResultScreen::CountResultScreenPass() {
    constexpr auto* key = GameConst::PREF_PASS_TUTORIAL_DAILYMIX_RESULTSCREEN;
    Settings::SetInt(key, Settings::GetInt(key) + 1);
    Settings::Flush();
}

DEVELOPER_ENTRY("Hints/Daily mix tab", From::Home, [] {
    // Without this, OnSet would find the hint already seen and close it.
    Settings::Delete(GameConst::PREF_PASS_TUTORIAL_DAILYMIX_MAINMENU);
    SV_Root::Instance()->LoadPopup(PopupID::PopupTutorialMainMenu, config::MsgTransformPos{.ValueString = "5|2|216|0"});
});
DEVELOPER_ENTRY("Hints/Favourite song", From::Anywhere,
                [] { SV_Root::Instance()->LoadPopup(PopupID::PopupTutorialResultScreen); });

}  // namespace navigation
