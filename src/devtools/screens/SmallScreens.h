// The panel's screens that show or try one small thing each.
#pragma once
#include "devtools/Room.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"

namespace songs {
struct AudioDeviceInfo;
}

namespace devtools {

class GM_UrlItemView : public Component {
public:
    Ref<Label> txtTitle;
    Ref<InputField> ipUrl;

    void set(const std::string& title, const std::string& url);
    void Open();  // in the browser; only web addresses

    static void Describe(TypeBuilder<GM_UrlItemView>& t);
};

// From where each table was last loaded, as its loader has noted it.
class GM_UrlConfig : public Component {
public:
    Ref<GM_UrlItemView> gameConfig, songConfig, songpackConfig, levelConfig, gachaConfig, questConfig;
    Ref<Label> countryCodeText;

    void OnEnable() override;
    static void Describe(TypeBuilder<GM_UrlConfig>& t);
};

// The actions that were made and run since the start.
class GM_ActionLogs : public Component {
public:
    Ref<Label> actionLogs;
    Ref<SceneObject> testActionBox;

    void CopyToClipboard();
    void ShowTestBox() { Show(testActionBox, true); }

    void OnEnable() override;
    static void Describe(TypeBuilder<GM_ActionLogs>& t);
};

// Runs the action that a developer has typed.
class GMActionTest : public Component {
public:
    Ref<InputField> input;

    void OnRun();

    static void Describe(TypeBuilder<GMActionTest>& t);
};

// Whether the next start opens the ad network's test suite.
class GM_IronSourceTestSuite : public Component {
public:
    Ref<Label> text;

    void OnToggle();

    void OnEnable() override;
    static void Describe(TypeBuilder<GM_IronSourceTestSuite>& t);

private:
    void UpdateText();
    bool status = false;
};

// It has a field, and filters nothing.
class GMSongListFilter : public Component {
public:
    Ref<InputField> ip;

    void Hide() { Object()->SetActive(false); }

    static void Describe(TypeBuilder<GMSongListFilter>& t);
};

// Runs any SQL on the local database.
class QueryEvent : public Component {
public:
    Ref<InputField> queryInput;
    Ref<Label> queryResult;

    void Show();
    void Hide() { Object()->SetActive(false); }
    void RunQuery();
    void ListTablesInfo();
    void ClearQueryResult() { queryResult->SetText(""); }
    void CopyQueryResult();

    static void Describe(TypeBuilder<QueryEvent>& t);
};

class GMVersionInfo : public Component {
public:
    Ref<Label> _versionText, _bundleIDText, _productNameText, _currentModeText;

    void OnStart() override;
    static void Describe(TypeBuilder<GMVersionInfo>& t);
};

// The ids by which this installation is known to attribution and to push messages.
class GMFCMInfo : public Component {
public:
    Ref<InputField> appsflyerID, FCMToken;

    void OnEnable() override;
    static void Describe(TypeBuilder<GMFCMInfo>& t);
};

// What plays the sound, and what has been plugged in and out, the newest first.
class GMAudioDeviceInfo : public Component {
public:
    Ref<Label> brandName, model, type, rawType, logs;

    void OnEnable() override;
    void OnDisable() override { subscriptions.End(); }
    static void Describe(TypeBuilder<GMAudioDeviceInfo>& t);

private:
    void Note(const char* what, const songs::AudioDeviceInfo& device);
    void ShowDevice();
    Subscriptions subscriptions;
};

}  // namespace devtools
