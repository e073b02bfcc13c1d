// What the scope of the home scene offers to its song list: how songs are filtered, and after a run the songs that are
// suggested and the tabs that come with them.
#pragma once
#include "engine/scene/ContainerBuilder.h"
#include "ui/home/Room.h"

namespace home {

void InstallSongList(ContainerBuilder& builder);

}  // namespace home
