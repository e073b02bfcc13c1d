// Where addresses lead. The game and its data write "https://<service>.invalid/path", the same at every start; web
// requests, sockets and OpenAddress ask here at the last moment. A service is found at its host in
// "settings/deployment.json", else at the stand-in server, else nowhere. Other addresses lead to themselves.
//
// The program sets the routes once, before its first frame; tests have none unless they set them. Main thread only.
#pragma once
#include <map>
#include <string>
#include <string_view>

namespace engine {

struct WebRoutes {
    std::map<std::string, std::string, std::less<>> hosts;  // by service: "songs.example", "http://10.0.0.2:8080/songs"
    std::string standIn;                                    // "http://127.0.0.1:40123"
    bool isOffline = false;                                 // nothing leads anywhere

    bool HasServers() const { return !isOffline && (!standIn.empty() || !hosts.empty()); }

    // The packaged hosts, and the stand-in that GAME_STANDIN names.
    static WebRoutes OfThisInstallation();
    static const WebRoutes& Current();
    static void Use(WebRoutes routes);

    // "" for nowhere. Addresses of sockets (ws, wss) stay such; "market://details?..." is a page of the service
    // "store".
    static std::string Lead(std::string_view address);
    // What is asked in place of a link: https, unless it is plain http to this machine. "" for any other scheme. Every
    // web request passes here before it is led, so only a host of the deployment can be plain http elsewhere.
    static std::string Secure(std::string_view link);
    // "file://" is for the game's own paths, wherever a link came from: the save folder, the temporary one and the
    // package. A file that the player has picked elsewhere is let in by itself.
    static bool MayRead(const std::string& path);
    static void AllowFile(std::string path);
    // Whether it names this machine, which no proxy can reach.
    static bool IsLoopback(std::string_view address);
};

}  // namespace engine
