// Fills ConfigManager::configsFrb, the settings that remote config changes while it is out: the values of the code,
// over them the packaged text "firebaseconfig", over that the remote values. What a fetch brought is kept and holds at
// the next start, until a newer build brings a newer text.
//
// InitDefaultData comes first of all, InitializeFirebase once the services are there; who needs remote values waits for
// fetchCompleteOK or for the message RemoteConfigFetched.
#pragma once
#include "app/Singletons.h"
#include "config/Room.h"

namespace config {

class GameConfigFirebase;

class FireBaseConfigManager : public app::SingletonMono<FireBaseConfigManager> {
public:
    void InitDefaultData();
    void InitializeFirebase();
    // What this device has; once.
    void InitialData();
    // Developers keep the settings as they have changed them, over later starts too.
    void GM_SaveCurrentConfig();

    // Once the first scene has been left, loads ahead what assetBundleConfig asks for. The start does not use it.
    void PreloadResources2() { RunRoutine(Preload()); }

    bool isInit = false;
    bool fetchCompleteOK = false;  // false while a fetch is under way
    bool isActiveCPro = false;     // the player was counted as new for promotions in this run

    void OnCreate() override;
    static void Describe(TypeBuilder<FireBaseConfigManager>& t);

private:
    Routine Preload();
    void Fetchdata();
    Task<> OnFetchComplete(bool worked);
    Task<> Apply();
    void AfterFetch(bool result);
    void FetchFirebaseDataResult(bool result);
    void Use(const Shared<GameConfigFirebase>& settings, std::string_view origin);

    double fetchBegan = 0;
};

}  // namespace config
