// How large the pixels of Screen are.
#pragma once

namespace engine {

float ScreenDotsPerInch();  // 0 where no display tells it

}  // namespace engine
