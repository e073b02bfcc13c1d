// Reads the SKAdNetwork identifiers from one column of a spreadsheet, signed in as a service account (the JWT-bearer
// grant of OAuth 2.0), or out of the page that the ad network publishes. Errors go to the standard error stream.
#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

struct Payload_Main {
    std::string iss, scope, aud;
    std::int32_t iat = 0, exp = 0;  // Unix time
};

struct Response_Main {
    std::string id_token, access_token;
};

class Read_SKAdNetwork_Data {
public:
    using Done = std::function<void()>;

    std::string cert;  // the account's private key, as PEM
    std::string serviceAccMail;
    std::string tokenUrl = "https://sheets.invalid/token";
    std::string sheetUrl = "https://sheets.invalid";  // of the spreadsheet, in the interface for programs

    std::string raw_Data;                      // a line for each row
    std::vector<std::string> listSkADNetwork;  // every cell, with a tab behind it

    // The callback comes only when the sheet has been read.
    void Init(const Done& callback) { RequestForAccessToken(callback); }
    void RequestForAccessToken(const Done& callback);
    void RequestSheetValues(const std::string& accessToken, const Done& callback);

    std::string sheetURLForEditor() const;
    // Both give "" when the key cannot sign.
    std::string GetJWTForGoogleCloud() const;
    std::string SignData(const std::string& data) const;
    static std::int32_t GetTimeStamp();

    static std::optional<std::vector<std::string>> ReadPage(const std::string& ironSourceMobileIOSURL);
    // In the order of the page, each once. Throws std::runtime_error when its list is no JSON object.
    static std::vector<std::string> GetSKAdNetworkFromString(const std::string& text);
};
