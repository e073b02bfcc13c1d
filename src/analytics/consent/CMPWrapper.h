// Asks the player for consent where the law wants it. It stands in the first scene and finds out at once whether it
// must; the form is shown when somebody calls TryLoadConsentForm. Attribution waits for ConsentCheckPassed, videos read
// it. The check begins anew with each run, and once passed stays so. In a game without the component nobody is asked.
#pragma once
#include "analytics/Room.h"
#include "engine/scene/Component.h"

namespace engine {
struct ConsentError;
}

namespace analytics {

class CMPWrapper : public Component {
public:
    static inline Static<Ref<CMPWrapper>> Instance;

    Callback<> OnConsentCheckPassed;       // each time
    Callback<> OnConsentFormLoaded;        // a required form is shown
    std::vector<std::string> testDevices;  // hashed ids of devices that are asked wherever they are

    static bool ConsentCheckPassed();
    // From TryLoadConsentForm until all is said, whether or not the check has then passed.
    static bool IsAsking();
    static void TryLoadConsentForm();
    static bool isPrivacyOptionsRequired();
    // Calls back once the form is up, or has failed to load.
    static Task<> ShowPrivacyOptionsForm(Callback<bool> callback);

    Task<> CheckConsentInformation();
    void TrySkipConsentCheck();
    void PassConsentCheck();  // with the next posted actions

    void OnCreate() override;
    void OnStart() override { CheckConsentInformation(); }
    static void Describe(TypeBuilder<CMPWrapper>& t);

private:
    void OnConsentInfoUpdated(const ConsentError& error);
    Task<> LoadAndShowForm();
    Task<> OnLoadConsentForm(ConsentError error);
    void OnFormDismissed(const ConsentError& error);

    bool _consentCheckPassed = false;
    bool _consentForm = false;  // one has been loaded
    int stepsUnderWay = 0;
};

}  // namespace analytics
