// Where the loading of a song or a theme stands.
#pragma once

namespace gameplay {

enum class LoadingStatus : int { Idle = 0, Loading = 1, Error = 2, Loaded = 3 };

}  // namespace gameplay
