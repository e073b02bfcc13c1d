#pragma once

namespace engine {

// The thread that started the program. Game state is touched there only.
bool OnMainThread();

}  // namespace engine
