/*
 * Makes the one CorSDK object after the first scene, keeps it across scenes and fills its list of
 * services from a packaged text. OnCreate sets Instance before Init, so code that runs while the
 * services load can already reach it. Init raises OnInitComplete whether loading worked or not.
 */
#include "app/sdk/CorSDK.h"

#include "app/sdk/JsonHelper.h"
#include "app/sdk/SdkRecords.h"
#include "engine/app/App.h"
#include "engine/data/Files.h"

namespace app {

namespace {
Tracked sdkStarter;
const auto sdkStart = App::AfterFirstScene.Add(&sdkStarter, [] { CorSDK::AutoStart(); });
}  // namespace

void CorSDK::AutoStart() { SceneObject::Make("CorSDK")->AddComponent<CorSDK>(); }

void CorSDK::OnCreate() {
    // A second copy destroys its own object and returns before it can replace Instance or load the
    // list again.
    if (*Instance) return Destroy(Object());
    Instance = Ref(this);
    Scenes::KeepAcrossScenes(Object());
    Init();
}

void CorSDK::Init() {
    Log::Info("Start CorSDK");
    std::string problem;
    try {
        const auto list = Files::Read(Files::Packaged("corsdk-services"));
        if (!list) throw std::runtime_error("the text \"corsdk-services\" is missing");
        LoadServices(list.bytes);
    } catch (const std::exception& failure) {
        problem = failure.what();
    }
    OnInitComplete->Raise(problem);
}

void CorSDK::LoadServices(std::string_view list) {
    for (const auto& entry : JsonHelper::FromJsonToArray<sdk::Service>(list)) {
        // A disabled entry or one without a template is skipped and does not count as a problem.
        const auto original = entry.isEnable ? Assets::Load<Template>(entry.name) : nullptr;
        if (!original) continue;
        if (auto service = Instantiate(original->Root(), Object())->GetComponent<ICorSDKService>())
            services.push_back(std::move(service));
    }
}

Ref<ICorSDKService> CorSDK::GetRequiredService(const Type& type) const {
    for (const auto& service : services)
        if (service && service.As<Component>()->ComponentType().Is(type)) return service;
    return nullptr;
}

void CorSDK::Describe(TypeBuilder<CorSDK>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(CorSDK);

}  // namespace app
