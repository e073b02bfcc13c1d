/*
 * Gathers identifiers in two separate ways. For the spreadsheet, a signed JWT is exchanged for an
 * access token, and RequestForAccessToken passes that on to RequestSheetValues. For a published
 * page, a JSON object is cut out of its text. Both ways fetch through Ask, which blocks until the
 * answer is there, so the callback of Init runs before Init returns. A failed request is reported
 * and ends the chain without the callback.
 */
#include "Read_SKAdNetwork_Data.h"

#include <curl/curl.h>
#include <openssl/pem.h>

#include <algorithm>
#include <ctime>
#include <iostream>
#include <memory>

#include "engine/base/Text.h"
#include "engine/data/Cryptography.h"
#include "engine/data/Json.h"
#include "engine/data/WebRoutes.h"

using namespace engine;

namespace {

// A POST when there is a form.
std::optional<std::string> Ask(const std::string& address, const std::string& header, const std::string& form = "") {
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> curl(curl_easy_init(), curl_easy_cleanup);
    const std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> headers(
        header.empty() ? nullptr : curl_slist_append(nullptr, header.c_str()), curl_slist_free_all);
    const auto url = WebRoutes::Lead(WebRoutes::Secure(address));
    std::string body;
    char error[CURL_ERROR_SIZE] = "";
    // libcurl copies the URL but keeps mere pointers to the header list, the form and the error
    // buffer, so these must live until the transfer has ended.
    curl_easy_setopt(curl.get(), CURLOPT_URL, url.c_str());
    curl_easy_setopt(curl.get(), CURLOPT_HTTPHEADER, headers.get());
    // Without this, an answer with status 400 or above would count as success and its error page
    // would be returned as the body.
    curl_easy_setopt(curl.get(), CURLOPT_FAILONERROR, 1L);
    curl_easy_setopt(curl.get(), CURLOPT_TIMEOUT, 60L);
    curl_easy_setopt(curl.get(), CURLOPT_ERRORBUFFER, error);
    curl_easy_setopt(curl.get(), CURLOPT_WRITEDATA, &body);
    // The plus turns the lambda into a plain function pointer, which a variadic function like
    // curl_easy_setopt needs. Returning anything but the count received would abort the transfer.
    curl_easy_setopt(
        curl.get(), CURLOPT_WRITEFUNCTION, +[](char* data, size_t, size_t count, void* to) {
            static_cast<std::string*>(to)->append(data, count);
            return count;
        });
    // A proxy from the environment would look for a loopback address on its own machine, so it is
    // bypassed.
    if (WebRoutes::IsLoopback(url)) curl_easy_setopt(curl.get(), CURLOPT_NOPROXY, "*");
    if (!form.empty()) curl_easy_setopt(curl.get(), CURLOPT_POSTFIELDS, form.c_str());
    // An empty url means that WebRoutes has no route for the address; then no request is made.
    if (!url.empty() && curl_easy_perform(curl.get()) == CURLE_OK) return body;
    std::cerr << address << ": " << (url.empty() ? "it leads nowhere" : error) << "\n";
    return std::nullopt;
}

std::optional<Json> AskForJson(const std::string& address, const std::string& header, const std::string& form = "") {
    const auto body = Ask(address, header, form);
    if (!body) return std::nullopt;
    std::string problem;
    const auto json = ReadJson(*body, &problem);
    if (!json) std::cerr << address << ": " << problem << "\n";
    return json;
}

// Treats lists and objects alike: of an object only the values are kept, and the names of its
// members are dropped.
std::vector<Json> ChildrenOf(const Json& json) {
    auto children = json.Items();
    for (const auto& member : json.Members()) children.push_back(member.value);
    return children;
}

}  // namespace

// The range begins in row 2 and ends at row 4096, so cells outside it are not read. The %20 is the
// space in the name of the sheet.
std::string Read_SKAdNetwork_Data::sheetURLForEditor() const { return sheetUrl + "/values/info.plist%20file!B2:B4096"; }

std::int32_t Read_SKAdNetwork_Data::GetTimeStamp() { return static_cast<std::int32_t>(std::time(nullptr)); }

std::string Read_SKAdNetwork_Data::SignData(const std::string& data) const {
    const std::unique_ptr<BIO, decltype(&BIO_free)> pem(BIO_new_mem_buf(cert.data(), int(cert.size())), BIO_free);
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(
        PEM_read_bio_PrivateKey(pem.get(), nullptr, nullptr, nullptr), EVP_PKEY_free);
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> signer(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    // The JWT header promises RS256, so a key of another kind is refused just like a PEM that
    // cannot be read.
    if (!key || !EVP_PKEY_is_a(key.get(), "RSA")) return "";
    // The buffer gets the greatest size that the key can need, 256 bytes for 2048 bits, and is cut
    // to the length that EVP_DigestSign reports.
    std::string signature(EVP_PKEY_get_size(key.get()), '\0');
    size_t length = signature.size();
    const bool isSigned = EVP_DigestSignInit(signer.get(), nullptr, EVP_sha256(), nullptr, key.get()) == 1 &&
                          EVP_DigestSign(signer.get(), reinterpret_cast<unsigned char*>(signature.data()), &length,
                                         reinterpret_cast<const unsigned char*>(data.data()), data.size()) == 1;
    return isSigned ? signature.substr(0, length) : "";
}

std::string Read_SKAdNetwork_Data::GetJWTForGoogleCloud() const {
    const auto now = GetTimeStamp();
    // The assertion is valid for 3600 seconds, one hour from now.
    const Payload_Main claims{serviceAccMail, "https://www.googleapis.com/auth/spreadsheets.readonly", tokenUrl, now,
                              now + 3600};
    const auto payload = Json::Object(
        {{"iss", claims.iss}, {"scope", claims.scope}, {"aud", claims.aud}, {"iat", claims.iat}, {"exp", claims.exp}});
    // The signature covers exactly this text, both encoded parts with the dot between them, so it
    // must go out unchanged.
    const auto content = ToBase64Url(R"({"alg":"RS256","typ":"JWT"})") + "." + ToBase64Url(payload.Write());
    const auto signature = SignData(content);
    return signature.empty() ? "" : content + "." + ToBase64Url(signature);
}

void Read_SKAdNetwork_Data::RequestForAccessToken(const Done& callback) {
    // The form is percent-encoded by hand, with %3A for each colon. The assertion needs none of
    // that, since base64url and dots are allowed as they are.
    const auto answer = AskForJson(
        tokenUrl, "Content-Type: application/x-www-form-urlencoded",
        "grant_type=urn%3Aietf%3Aparams%3Aoauth%3Agrant-type%3Ajwt-bearer&assertion=" + GetJWTForGoogleCloud());
    if (!answer) return;
    const Response_Main response{(*answer)["id_token"].Text(), (*answer)["access_token"].Text()};
    // Progress goes to the error stream because the standard output carries the data.
    std::cerr << "A token has arrived.\n";
    RequestSheetValues(response.access_token, callback);
}

void Read_SKAdNetwork_Data::RequestSheetValues(const std::string& accessToken, const Done& callback) {
    const auto answer = AskForJson(sheetURLForEditor(), "Authorization: Bearer " + accessToken);
    if (!answer) return;
    const auto& rows = (*answer)["values"].Items();
    // An empty sheet is no failure: the callback still comes.
    if (rows.empty()) std::cerr << "No data found.\n";
    for (const auto& row : rows) {
        for (const auto& cell : row.Items()) {
            // Cells are appended to what is already there. A row with the one cell "a" becomes
            // "a", a tab and a line break in raw_Data.
            listSkADNetwork.push_back(std::string(Trim(cell.ToText())) + "\t");
            raw_Data += listSkADNetwork.back();
        }
        raw_Data += "\n";
    }
    if (callback) callback();
}

std::optional<std::vector<std::string>> Read_SKAdNetwork_Data::ReadPage(const std::string& ironSourceMobileIOSURL) {
    const auto page = Ask(ironSourceMobileIOSURL, "");
    return page ? std::optional(GetSKAdNetworkFromString(*page)) : std::nullopt;
}

std::vector<std::string> Read_SKAdNetwork_Data::GetSKAdNetworkFromString(const std::string& text) {
    // The last mention of the name counts. The object runs from the next brace to the first
    // semicolon that ends a line. A page without the name gives an empty list, while one without a
    // brace leaves an empty text, which is no JSON and throws.
    const auto mark = text.rfind("PLIST_NETWORK_IDS");
    if (mark == text.npos || mark == 0) return {};
    const auto begin = std::min(text.find('{', mark), text.size());
    const auto networks = ReadJson(text.substr(begin, text.find(";\n", begin) - begin));
    if (!networks) throw std::runtime_error("The page's list cannot be read");

    std::vector<std::string> ids;
    // Identifiers may stand directly in a network or one level deeper. {"n": {"a": ["x", "y"],
    // "b": "x"}} gives x and y: the list is opened, the single value is taken as it is, and the
    // repeated x is skipped.
    for (const auto& network : networks->Members())
        for (const auto& child : ChildrenOf(network.value))
            for (const auto& id : child.IsList() || child.IsObject() ? ChildrenOf(child) : std::vector{child})
                if (std::ranges::count(ids, id.ToText()) == 0) ids.push_back(id.ToText());
    return ids;
}
