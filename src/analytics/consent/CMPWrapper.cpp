/*
 * Runs the consent check as a chain of awaited steps on the platform's consent service. OnStart
 * refreshes the consent information, which may settle the matter without a form;
 * TryLoadConsentForm later loads the form and shows it if consent is still required. The ways to
 * success meet in PassConsentCheck, which posts the change of state to the main thread. Until that
 * action has run, stepsUnderWay stays above zero and IsAsking answers true.
 */
#include "analytics/consent/CMPWrapper.h"

#include "app/MainThread.h"
#include "engine/base/Time.h"
#include "engine/device/Consent.h"

namespace analytics {

namespace {

bool IsConsentSettled() {
    const auto status = Consent::Current().Status();
    return status == ConsentStatus::NotRequired || status == ConsentStatus::Obtained;
}

void LogConsentError(const ConsentError& error) {
    Log::Error(Format("[CMP] {0}. Code: {1}", error.message, error.code));
}

}  // namespace

void CMPWrapper::OnCreate() { Instance = Ref(this); }

// Without a component the service's own status decides, and a status of Unknown counts as not
// passed.
bool CMPWrapper::ConsentCheckPassed() { return *Instance ? Instance->_consentCheckPassed : IsConsentSettled(); }
bool CMPWrapper::IsAsking() { return *Instance && Instance->stepsUnderWay > 0; }
bool CMPWrapper::isPrivacyOptionsRequired() { return Consent::Current().Status() == ConsentStatus::Required; }

// ---- whether to ask

Task<> CMPWrapper::CheckConsentInformation() {
    const auto updated = Consent::Current().UpdateInformation(testDevices);
    Log::Info("[CMP] Updating consent info...");
    OnConsentInfoUpdated(co_await updated.With(LifeToken()));
}

void CMPWrapper::OnConsentInfoUpdated(const ConsentError& error) {
    const auto status = Consent::Current().Status();
    if (error) {
        LogConsentError(error);
        constexpr int NoNetwork = 2, InvalidOperation = 3;
        // These two errors let the player through, so that being offline does not lock him out.
        // Other errors leave the check open until somebody calls TryLoadConsentForm.
        if (error.code == NoNetwork || error.code == InvalidOperation) PassConsentCheck();
    } else if (Consent::Current().HasForm()) {
        if (status == ConsentStatus::Obtained) PassConsentCheck();
        Log::Info(Format("[CMP] Consent form available, consent {0}obtained", _consentCheckPassed ? "" : "not "));
    } else if (status == ConsentStatus::NotRequired) {
        PassConsentCheck();
        Log::Info("[CMP] Consent form not required");
    }
}

// ---- the form

void CMPWrapper::TryLoadConsentForm() {
    const auto wrapper = *Instance;
    if (!wrapper) return;
    ++wrapper->stepsUnderWay;
    app::MainThread::Do([wrapper] {
        // Tested again because the component may be destroyed between posting and running.
        if (wrapper) wrapper->LoadAndShowForm();
    });
}

Task<> CMPWrapper::LoadAndShowForm() {
    const auto life = LifeToken();
    try {
        if (_consentCheckPassed) {
            // Passing once more raises OnConsentCheckPassed for this caller too, who would
            // otherwise wait in vain.
            PassConsentCheck();
            Log::Info("[CMP] Consent check either completed or not required");
        } else {
            const auto loaded = Consent::Current().LoadForm();
            Log::Info("[CMP] Loading consent form...");
            co_await OnLoadConsentForm(co_await loaded.With(life));
        }
    } catch (...) {
        // Cancellation with the component's life is passed on and not logged as an error.
        life.ThrowIfCancelled();
        LogCaught();
    }
    --stepsUnderWay;
}

Task<> CMPWrapper::OnLoadConsentForm(ConsentError error) {
    if (error) {
        LogConsentError(error);
        co_return TrySkipConsentCheck();
    }
    Log::Info("[CMP] Consent form loaded");
    // From here on TrySkipConsentCheck does nothing, so an error while the form is shown does not
    // count as consent.
    _consentForm = true;
    if (IsConsentSettled()) {
        PassConsentCheck();
        Log::Info("[CMP] Consent form either completed or not required");
    } else if (Consent::Current().Status() == ConsentStatus::Required) {
        // The form is started first, then listeners hear that it is up, and only then does the
        // wait for its dismissal begin.
        const auto dismissed = Consent::Current().ShowForm();
        OnConsentFormLoaded();
        Log::Info("[CMP] Consent form required, showing form");
        OnFormDismissed(co_await dismissed.With(LifeToken()));
    }
}

void CMPWrapper::OnFormDismissed(const ConsentError& error) {
    if (error) {
        LogConsentError(error);
        return TrySkipConsentCheck();
    }
    PassConsentCheck();
    // Indexed by the number of the status, so the order must match ConsentStatus.
    constexpr const char* names[] = {"Unknown", "NotRequired", "Required", "Obtained"};
    Log::Info(Format("[CMP] Consent check passed. Status: {0}", names[int(Consent::Current().Status())]));
}

void CMPWrapper::TrySkipConsentCheck() {
    Log::Info("[CMP] Trying to skip consent check...");
    if (_consentCheckPassed || _consentForm) return;
    PassConsentCheck();
    Log::Info("[CMP] Consent check skipped");
}

void CMPWrapper::PassConsentCheck() {
    // Counted until the posted action runs. After TryLoadConsentForm the count goes 1, 2 here, 1
    // when LoadAndShowForm ends and 0 in the action, so IsAsking does not turn false before the
    // flag is set.
    ++stepsUnderWay;
    app::MainThread::Do([wrapper = Ref(this)] {
        if (!wrapper) return;
        --wrapper->stepsUnderWay;
        Time::scale = 1.0f;
        wrapper->_consentCheckPassed = true;
        Log::Info("[CMP] Setting time scale to 1 as consent check has been passed.");
        wrapper->OnConsentCheckPassed();
    });
}

// ---- changing one's mind

Task<> CMPWrapper::ShowPrivacyOptionsForm(Callback<bool> callback) {
    Log::Info("Showing privacy options form.");
    if (const auto error = co_await Consent::Current().LoadForm()) {
        Log::Error("Error showing privacy options form with error: " + error.message);
        co_return callback(true);
    }
    const auto dismissed = Consent::Current().ShowForm();
    // True is passed after a failed load as well: it says that the waiting is over, not that the
    // form was shown.
    callback(true);
    if (const auto error = co_await dismissed) LogConsentError(error);
}

void CMPWrapper::Describe(TypeBuilder<CMPWrapper>& t) {
    t.Base<Component>();
    t.Field<&CMPWrapper::testDevices>();
}
REGISTER_COMPONENT(CMPWrapper);

}  // namespace analytics
