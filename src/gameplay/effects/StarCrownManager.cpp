#include "gameplay/effects/StarCrownManager.h"

#include "app/MessageBus.h"
#include "gameplay/core/Counter.h"

namespace gameplay {

void StarCrownManager::OnGameSetUp(const NoteList& noteDatas, const Shared<songs::ConfigSongDataItem>&, float) {
    currentStar = indexTrack = cacheIndextileRemove = 0;
    tileBefore = -1;
    totalNote = static_cast<int>(noteDatas.size());
    changeStartIndex.clear();
}

void StarCrownManager::UpdateStar(int star, bool manual) {
    indexTrack = star <= 3 ? star : star <= 5 ? star + 1 : 9;
    currentStar = star;
    Counter::star = star;
    onStarChange.Raise(star, manual);
    app::MessageBus::Announce({app::MessageBusType::ActionPhaseBG, star});
}

void StarCrownManager::Describe(TypeBuilder<StarCrownManager>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(StarCrownManager);

}  // namespace gameplay
