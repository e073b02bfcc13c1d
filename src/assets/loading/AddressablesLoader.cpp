#include "assets/loading/AddressablesLoader.h"

namespace assets {

REGISTER_COMPONENT(AddressablesLoader);

void AddressablesLoader::Describe(TypeBuilder<AddressablesLoader>& t) { t.Base<Component>(); }

void Describe(EnumBuilder<AddressablesLabel>& e) {
    using enum AddressablesLabel;
    e.Values<Default, Avatars, ThemeIcons, CountryFlags, DiscoveryGenreBanners, AvatarsDozuvEdo, AvatarsZOD,
             LanguageFlags, AvatarsRoblox, MoodchangeSound, AvatarsZODChibi>();
}

}  // namespace assets
