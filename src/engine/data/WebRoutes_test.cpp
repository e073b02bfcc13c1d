#include "engine/data/WebRoutes.h"

namespace engine {
namespace {

TEST(WebRoutes, AServiceIsAtItsHostElseAtTheStandInElseNowhere) {
    const WebRoutes both{.hosts = {{"songs", "cdn.example/v2/"}, {"battle", "http://10.0.0.2:81"}},
                         .standIn = "http://127.0.0.1:9"};
    auto offline = both;
    offline.isOffline = true;
    const struct {
        WebRoutes routes;
        const char *asked, *led;
    } cases[] = {
        {both, "https://songs.invalid/a.mid?v=1", "https://cdn.example/v2/a.mid?v=1"},
        {both, "HTTP://user@Media.INVALID:443/A.png", "http://127.0.0.1:9/media/A.png"},
        {both, "https://media.invalid?from=http://x", "http://127.0.0.1:9/media/?from=http://x"},
        {both, "wss://battle.invalid/live", "ws://10.0.0.2:81/live"},
        {both, "ws://songs.invalid/live", "wss://cdn.example/v2/live"},
        {both, "market://details?id=a.b", "http://127.0.0.1:9/store/store/apps/details?id=a.b"},
        {both, "https://other.example/media.invalid", "https://other.example/media.invalid"},
        {both, "https://media.invalid@other.example/", "https://media.invalid@other.example/"},
        {both, "", ""},
        {{}, "https://media.invalid/a.png", ""},
        {{}, "https://other.example/", "https://other.example/"},
        {offline, "https://songs.invalid/a.mid", ""},
        {offline, "https://other.example/", ""},
    };
    for (const auto& [routes, asked, led] : cases) {
        WebRoutes::Use(routes);
        EXPECT_EQ(WebRoutes::Lead(asked), led) << asked;
    }
    // The routes outlive the test, so they are emptied for whichever runs next.
    WebRoutes::Use({});
}

}  // namespace
}  // namespace engine
