// Finds the services that the game's modules share, such as identity and the event gateway:
//
//     if (const auto passport = CorSDK::GetService<ICorPassport>()) passport->Init();
//
// It is made once the first scene has loaded, and copies a template for each enabled entry of the packaged text
// "corsdk-services". A service is a component on the root of its template.
#pragma once
#include "app/Room.h"
#include "engine/scene/Component.h"

namespace app {

class ICorSDKService {
public:
    virtual ~ICorSDKService() = default;
    virtual bool IsInitialized() const = 0;

    Event<std::string> OnInitComplete;  // with what went wrong, or ""
};

class CorSDK : public Component {
public:
    static void AutoStart();  // happens by itself

    // The first service that is a T, or none.
    template <class T>
    static Ref<T> GetService() {
        return *Instance ? Instance->GetRequiredService<T>() : nullptr;
    }
    template <class T>
    Ref<T> GetRequiredService() const {
        for (const auto& service : services)
            if (auto found = service.As<T>()) return found;
        return nullptr;
    }
    Ref<ICorSDKService> GetRequiredService(const Type& type) const;

    // Behind those that are there. A text that is no list throws.
    void LoadServices(std::string_view list);

    static inline Static<Ref<CorSDK>> Instance;
    // Once, with what went wrong, or "". What was loaded before a failure stays.
    static inline Static<Event<std::string>> OnInitComplete;

    void OnCreate() override;
    static void Describe(TypeBuilder<CorSDK>& t);

private:
    void Init();

    std::vector<Ref<ICorSDKService>> services;
};

}  // namespace app
