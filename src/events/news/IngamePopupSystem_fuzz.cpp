// Whatever the file of an in-game popup holds, it joins the list or is passed over.
#include "engine/Precompiled.h"  // fuzzers have none of their own

#include "events/news/IngamePopupSystem.h"

#include "engine/base/Log.h"
#include "engine/testing/TestApp.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    using namespace events;
    static TestApp game;
    static const auto news = game.Instantiate<IngamePopupSystem>("services/news");
    const LogLines quiet;
    news->ingamePopups.clear();
    news->ParseConfigToList(std::string(reinterpret_cast<const char*>(data), size));
    return 0;
}
