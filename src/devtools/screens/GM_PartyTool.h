// The panel's screen for live events: it moves the parties' clock, counts and lists them, and stores a definition that
// was edited by hand. Clock and stored definitions count while the fake clock is on, also after a restart.
#pragma once
#include "devtools/Room.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Toggle.h"

namespace events {
class Party;
}

namespace devtools {

// One party's definition, to be edited.
class DebugPartyUI : public Component {
public:
    Ref<Label> eventName;
    Ref<InputField> jsonField;

    void SetData(const events::Party& party, Callback<Shared<events::Party>> save, Callback<std::string> error);
    void OnSaveClicked();

    static void Describe(TypeBuilder<DebugPartyUI>& t);

private:
    Callback<Shared<events::Party>> onSave;
    Callback<std::string> onError;
};

class GM_PartyTool : public Component {
public:
    using Parties = std::vector<Shared<events::Party>>;
    enum TimeField { Year, Month, Day, Hour, Minute, Zone, FieldCount };

    Ref<Toggle> fakeTimeToggle;
    std::vector<Ref<InputField>> timeInputs;  // by TimeField
    Ref<Label> timeTxt, timeTxt2, allTxt, activeTxt;
    Ref<SceneObject> showDataObj;
    Ref<ListView> dataView;

    // What a field says once its editing has ended.
    static std::string Normalised(TimeField field, const std::string& text);

    void FakeTime_OnToggle(bool on);
    void OnApplyClicked();
    void OnRefreshClicked() { UpdateActiveParty(); }
    void OnViewActiveClicked() { ShowEventData(tempActive); }
    void OnViewAllClicked();
    void OnCloseClicked();  // the list, else the tool

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { tempActive.clear(); }
    static void Describe(TypeBuilder<GM_PartyTool>& t);

private:
    void ShowTime();
    void SetFakeClock();
    void UpdateActiveParty();
    void ShowEventData(const Parties& parties);
    Ref<ListRow> OnGetItemByIndex(int index);
    void SavePartyData(Shared<events::Party> party);
    void ThrowError(std::string text);

    Parties tempActive, data;
};

}  // namespace devtools
