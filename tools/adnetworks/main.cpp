/*
 * Picks a command by its first word and turns the outcome into an exit code: 0 for success, 1 for
 * a failure, 2 for wrong usage. Results go to the standard output and messages to the error
 * stream. Exceptions from the commands end in the handler of main.
 */
#include <iostream>
#include <iterator>

#include "Read_SKAdNetwork_Data.h"
#include "engine/data/Files.h"
#include "engine/data/WebRoutes.h"

namespace {

constexpr const char* Usage =
    "adnetworks sheet KEY.pem ACCOUNT [SHEET_URL TOKEN_URL]   prints the identifiers in the spreadsheet\n"
    "adnetworks assertion KEY.pem ACCOUNT                     prints what it would sign in with\n"
    "adnetworks page [URL]                                    those of a page, or of the standard input\n";

int PrintPage(const std::vector<std::string>& words) {
    using Reader = Read_SKAdNetwork_Data;
    const auto ids = words.size() > 1
                         ? Reader::ReadPage(words[1])
                         : Reader::GetSKAdNetworkFromString({std::istreambuf_iterator<char>(std::cin), {}});
    // The fetch has already reported its error. A page without identifiers is different: it prints
    // nothing and exits with 0.
    if (!ids) return 1;
    for (const auto& id : *ids) std::cout << id << "\n";
    return 0;
}

// Serves both "sheet" and "assertion". It relies on main having checked for three or five words.
int PrintSheet(const std::vector<std::string>& words) {
    const auto key = engine::Files::Read(words[1]);
    if (!key) throw std::runtime_error(key.message);
    Read_SKAdNetwork_Data reader;
    reader.cert = key.bytes;
    reader.serviceAccMail = words[2];
    if (words.size() == 5) {
        reader.sheetUrl = words[3];
        reader.tokenUrl = words[4];
    }
    if (words[0] == "assertion") {
        const auto assertion = reader.GetJWTForGoogleCloud();
        std::cout << assertion;
        return assertion.empty();
    }
    bool isRead = false;
    // Init returns only when the requests are over, so isRead is final on the next line.
    reader.Init([&] { isRead = true; });
    std::cout << reader.raw_Data;
    return !isRead;
}

}  // namespace

int main(int count, char** arguments) try {
    const std::vector<std::string> words(arguments + 1, arguments + count);
    // Must come before the commands, since each request looks up its address in these routes.
    engine::WebRoutes::Use(engine::WebRoutes::OfThisInstallation());
    if (!words.empty() && words[0] == "page") return PrintPage(words);
    if ((words.size() == 3 || words.size() == 5) && (words[0] == "sheet" || words[0] == "assertion"))
        return PrintSheet(words);
    std::cerr << Usage;
    return 2;
} catch (const std::exception& failure) {
    std::cerr << failure.what() << "\n";
    return 1;
}
