// What the registry holds of the videos' side: the provider that a build is packaged with. There is none yet.
#pragma once
#include "ads/Room.h"
#include "engine/scene/Component.h"

namespace ads {

class AdManager : public Component {
public:
    void LoadAdProvider(const std::string&) {}
    static void Describe(TypeBuilder<AdManager>& t);
};

class AppOpenAdController : public Component {
public:
    static void Describe(TypeBuilder<AppOpenAdController>& t);
};

}  // namespace ads
