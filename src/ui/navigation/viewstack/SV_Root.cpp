#include "ui/navigation/viewstack/SV_Root.h"

#include "engine/base/Log.h"
#include "ui/navigation/SceneManager.h"

namespace navigation {

REGISTER_COMPONENT(SVManager);
REGISTER_COMPONENT(SV_Root);

Static<Ref<SVView>> SV_Root::currentPopupView;
Static<Ref<SVView>> SV_Root::currentScreenView;
Static<Event<std::string>> SV_Root::OnPopupLoaded;
Static<Event<std::string>> SV_Root::OnSceneLoaded;

void SVManager::Describe(TypeBuilder<SVManager>& t) {
    t.Base<Component>();
    t.Fields<&SVManager::typeView, &SVManager::views>();
}

int SVManager::GetViewQueueCount() {
    const auto* queue = svview_queue.Find(SceneManager::Instance()->CurrentScene);
    return queue ? int(queue->size()) : 0;
}

void SV_Root::Describe(TypeBuilder<SV_Root>& t) {
    t.Base<MonoSingleton>();
    t.Field<&SV_Root::sv_ctrl>();
}

void SV_Root::LoadPopup(PopupID id, Value, bool, int) { Log::Info("No view yet for " + InfoPrefabs::NameOf(id)); }
void SV_Root::LoadPopup(std::string_view name, Value data, bool queueable) {
    if (const auto id = InfoPrefabs::Find(name)) LoadPopup(*id, std::move(data), queueable);
}
void SV_Root::LoadScreen(PopupID id, Value data) { LoadScreen(InfoPrefabs::NameOf(id), std::move(data)); }
void SV_Root::LoadScreen(std::string_view, Value) { Log::Info("screen not found"); }
void SV_Root::LoadOverlay(PopupID id, Value data) { LoadOverlay(InfoPrefabs::NameOf(id), std::move(data)); }
void SV_Root::LoadOverlay(std::string_view name, Value) { Log::Info("overlay not found: " + std::string(name)); }
void SV_Root::EnqueuePopupFlow(const std::vector<PopupRequest>&) {}

void SV_Root::Close() {
    if (top) top->OnClose();
}
void SV_Root::OnKeyBack() {
    if (top) top->OnKeyBack();
}
void SV_Root::CloseAllPopup() { top = nullptr; }
void SV_Root::CloseAllView(TypeView) {}

bool SV_Root::HavePopup() { return !CurrentPopup().empty(); }
bool SV_Root::HaveScreen() { return !CurrentScreen().empty(); }
std::string SV_Root::CurrentPopup() { return top ? top->Object()->Name() : std::string(); }
std::string SV_Root::CurrentScreen() { return {}; }

Ref<SVManager> SV_Root::Layer(TypeView type) {
    for (const auto& layer : sv_ctrl)
        if (layer && layer->typeView == type) return layer;
    return nullptr;
}

}  // namespace navigation
