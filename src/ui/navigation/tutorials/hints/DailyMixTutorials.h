// Two hints of the daily mix, as popups of the view stack: one lights a tab of the main menu,
// the other speaks on the result screen.
#pragma once
#include "config/ViewRecords.h"
#include "ui/navigation/MessageBoxDataModel.h"
#include "ui/navigation/viewstack/SVView.h"

namespace navigation {

// Shows once for each player. Its data is a MsgTransformPos whose ValueString is "tabs|lit tab|width of one|shift".
class PopupTutorialMainMenu : public SVView {
public:
    std::vector<Ref<RectTransform>> ListPos;  // a slot for each tab, in a row; the file has the first
    Ref<RectTransform> PosTab;                // the light
    int NoTab = 0;
    int Pos = 0;
    float TabWidth = 0;
    float DeltaPos = 0;

    void OnOkClicked();
    void OnCloseClicked();
    void InitPos();
    void InitWorldPos(Vector3 place) { PosTab->Object()->SetPosition(place); }
    void SetPositionTabHighLight(const std::string& text) { PosTab->Object()->SetActive(!text.empty()); }

    void OnSet(const Value& opened) override;
    static void Describe(TypeBuilder<PopupTutorialMainMenu>& t);

private:
    bool ReadTabs(std::string_view text);

    config::MsgTransformPos messageData;
    bool isInit = false;
};

// Its data is a MessageBoxDataModel, of which only the two answers count.
class PopupTutorialResultScreen : public SVView {
public:
    void OnOkClicked() { Answer(true); }
    static void CountResultScreenPass();

    void OnSet(const Value& opened) override;
    void OnClose() override { Answer(false); }
    static void Describe(TypeBuilder<PopupTutorialResultScreen>& t);

private:
    void Answer(bool isYes);

    MessageBoxDataModel messageData;
    bool isAnswered = false;
};

}  // namespace navigation
