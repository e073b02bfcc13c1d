// Brings players back by the entries under the game's icon: a gift, or a few songs to play for one that is then
// unlocked. A build contains it by listing its asset in "data/settings/KeshGDKServiceLoader.json".
// Stub: it is there,
// and offers nothing.
#pragma once
#include "app/KeshGDKServiceLoader.h"
#include "social/Room.h"

namespace social {

class AppShortcutsReturnService : public app::IKeshGDKService {
public:
    void Initialize() override { isInitialized = true; }
    bool IsInitialized() const override { return isInitialized; }

private:
    bool isInitialized = false;
};

class AppShortcutReturnServiceSO : public app::KeshGDKServiceSOOf<AppShortcutsReturnService> {
public:
    void Initialize() override;
    static void Describe(TypeBuilder<AppShortcutReturnServiceSO>& t);
};

}  // namespace social
