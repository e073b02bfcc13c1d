/*
 * Keeps the first BannerLayout found in the scenes for later calls and searches again while that
 * reference is empty, answering 150 without one.
 */
#include "ads/BannerLayout.h"

#include "engine/scene/Scenes.h"

namespace ads {

void BannerLayout::Describe(TypeBuilder<BannerLayout>& t) {
    t.Base<Component>();
    t.Field<&BannerLayout::height>();
}
REGISTER_COMPONENT(BannerLayout);

float BannerLayout::BannerHeight() {
    if (!*current) current = Scenes::FindFirst<BannerLayout>();
    return *current ? (*current)->height : DefaultHeight;
}

}  // namespace ads
