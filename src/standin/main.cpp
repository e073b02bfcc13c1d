// The program `servers`. One runs for each home folder: it holds the file "lock" there and writes its "address".
// Every game holds a shared lock on "players" (see ./play), so the server can tell when the last one is gone.
#include <curl/curl.h>
#include <fcntl.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <random>
#include <thread>

#include "engine/base/DeviceClock.h"
#include "engine/data/FileLock.h"
#include "standin/Server.h"

namespace standin {
namespace {

constexpr char Help[] = R"(Stands in for all of the game's servers, on this machine only. ./play starts it by itself.
  (nothing)       stays in the foreground, and prints its address
  --join          prints the address of the one that runs, or starts one that ends with the last game
  --fault RULE    makes the one that runs fail: "content/v4/search delay=3 times=2". After the beginning of
                  service/path come any of delay=SECONDS status=500 cut=BYTES stall=BYTES garbage page drop
                  times=N
  --heal          ends all faults
It keeps what it knows in build/standin-home, or where GAME_SERVERS tells; that folder may be deleted at any time.
)";

constexpr double Patience = 2;  // seconds for a server to come up

std::string Home() {
    const char* chosen = std::getenv("GAME_SERVERS");
    if (chosen && *chosen) return std::filesystem::absolute(chosen);
    return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "standin-home";
}

std::string KnownAddress() { return Files::Read(Home() + "/address").bytes; }

// The status is 0 when nobody answers.
Answer PostTo(const std::string& server, const std::string& path, const std::string& body) {
    Answer answer{.status = 0};
    if (server.empty()) return answer;
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> curl(curl_easy_init(), curl_easy_cleanup);
    const curl_write_callback keep = [](char* bytes, std::size_t, std::size_t size, void* text) {
        static_cast<std::string*>(text)->append(bytes, size);
        return size;
    };
    curl_easy_setopt(curl.get(), CURLOPT_URL, (server + path).c_str());
    curl_easy_setopt(curl.get(), CURLOPT_PROXY, "");
    curl_easy_setopt(curl.get(), CURLOPT_TIMEOUT_MS, 1000L);
    curl_easy_setopt(curl.get(), CURLOPT_POSTFIELDS, body.c_str());
    curl_easy_setopt(curl.get(), CURLOPT_WRITEFUNCTION, keep);
    curl_easy_setopt(curl.get(), CURLOPT_WRITEDATA, &answer.body);
    long status = 0;
    if (curl_easy_perform(curl.get()) == CURLE_OK) curl_easy_getinfo(curl.get(), CURLINFO_RESPONSE_CODE, &status);
    answer.status = int(status);
    return answer;
}

// "" when none runs. One that was killed has left its address behind, and another program may have its port by now.
std::string RunningServer() {
    const auto address = KnownAddress();
    return PostTo(address, "/-/home", "").body == std::filesystem::weakly_canonical(Home()) ? address : "";
}

int Complain(const std::string& text) {
    std::fprintf(stderr, "%s\n", text.c_str());
    return 1;
}

int Serve(bool endsWithLastGame) {
    // In this order: a game that gets "players" after the server's end must find "lock" free.
    FileLock players(Home() + "/players"), lock(Home() + "/lock");
    if (const auto taken = lock.Take(); !taken)
        return Complain(taken.failure == FileFailure::InUse ? "A stand-in runs already: " + KnownAddress()
                                                            : taken.message);

    // Another seed at each start, or ids that are drawn would meet those in the databases.
    Server server(
        {.home = std::filesystem::weakly_canonical(Home()), .seed = std::random_device()(), .clock = HostTime});
    if (const auto written = Files::Write(Home() + "/address", server.Address()); !written)
        return Complain(written.message);
    std::printf("%s\n", server.Address().c_str());
    std::fflush(stdout);

    do {
        for (const double look = HostTime() + 1; HostTime() < look;) {
            server.Turn(look - HostTime());
            while (server.RunTimer()) continue;
        }
    } while (!endsWithLastGame || players.Take().failure == FileFailure::InUse);
    if (KnownAddress() == server.Address()) Files::Delete(Home() + "/address");
    return 0;
}

// The child keeps nothing of its parent: above all not the games' lock, nor the pipe on which ./play waits.
void Detach() {
    setsid();
    dup2(open("/dev/null", O_RDONLY), STDIN_FILENO);
    int log = open((Home() + "/log.txt").c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_APPEND, 0644);
    if (log < 0) log = open("/dev/null", O_WRONLY);
    dup2(log, STDOUT_FILENO);
    dup2(log, STDERR_FILENO);
    closefrom(STDERR_FILENO + 1);
}

int Join() {
    const double end = HostTime() + Patience;
    auto address = RunningServer();
    if (address.empty()) {
        Files::MakeFolder(Home());
        if (fork() == 0) {
            Detach();
            return Serve(true);
        }
    }
    while (address.empty() && HostTime() < end) {
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        address = RunningServer();
    }
    if (address.empty())
        return Complain("The stand-in server has not come up (" + Home() + "/log.txt): playing offline.");
    std::printf("%s\n", address.c_str());
    return 0;
}

int Tell(const std::string& path, const std::string& body) {
    const auto answer = PostTo(RunningServer(), path, body);
    if (answer.status != 200) return Complain(answer.status ? answer.body : "No stand-in runs in " + Home());
    std::printf("%s\n", answer.body.c_str());
    return 0;
}

int Run(const std::vector<std::string>& words) {
    using Words = std::vector<std::string>;
    if (words.empty()) return Serve(false);
    if (words == Words{"--join"}) return Join();
    if (words == Words{"--heal"}) return Tell("/-/heal", "");
    if (words.size() == 2 && words[0] == "--fault") return Tell("/-/fault", words[1]);
    const bool wantsHelp = words == Words{"--help"};
    std::fputs(Help, wantsHelp ? stdout : stderr);
    return wantsHelp ? 0 : 2;
}

}  // namespace
}  // namespace standin

int main(int argc, char** argv) {
    try {
        return standin::Run({argv + 1, argv + argc});
    } catch (const std::exception& failure) {
        return standin::Complain(failure.what());
    }
}
