// What the game and the identity service tell each other; the field names are those of the wire. And what the service
// that knows where a device is answers.
#pragma once
#include "app/sdk/SdkRecords.h"
#include "social/Room.h"

namespace social {

// The account by which the player has signed in.
struct Social {
    std::string socialToken;
    std::string socialPlatform;  // "facebook", "google" or "apple"
    static void Describe(TypeBuilder<Social>& t);
};

struct DeviceInfo {
    std::string corDeviceId, idfa, gaid, idfv;
    std::string firebaseUserPseudoId;  // never filled
    std::string appsflyerId, ironsourceId, androidId, deviceModel, deviceName;
    int graphicsDeviceId = 0, graphicsDeviceVendorId = 0;  // OpenGL tells neither
    std::string operatingSystem, processorType;
    int systemMemorySize = 0;  // megabytes
    std::string ipAddress;
    app::sdk::Location location;
    static void Describe(TypeBuilder<DeviceInfo>& t);
};

struct GetCorIdData {
    std::string corId;  // "" until the service has given one
    Social social;
    DeviceInfo ids;
    static void Describe(TypeBuilder<GetCorIdData>& t);
};

struct LogOutData {
    DeviceInfo ids;
    static void Describe(TypeBuilder<LogOutData>& t);
};

struct CorPassportResponseDataContent {
    std::string corId, corDeviceId;
    static void Describe(TypeBuilder<CorPassportResponseDataContent>& t);
};

struct CorPassportResponseData {
    CorPassportResponseDataContent data;
    static void Describe(TypeBuilder<CorPassportResponseData>& t);
};

struct GeoData {
    std::string country, countryCode, region, regionName, city, lat, lon, timezone;
    std::string query;  // the device's public address
    static void Describe(TypeBuilder<GeoData>& t);
};

}  // namespace social
