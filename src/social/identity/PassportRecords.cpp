/*
 * Lists for each record the members that go into its JSON, under the members' own names. Renaming
 * a member therefore changes what is sent or understood.
 */
#include "social/identity/PassportRecords.h"

namespace social {

void Social::Describe(TypeBuilder<Social>& t) { t.Fields<&Social::socialToken, &Social::socialPlatform>(); }

void DeviceInfo::Describe(TypeBuilder<DeviceInfo>& t) {
    using D = DeviceInfo;
    // A member added to DeviceInfo must be added here too, or it stays out of both requests that
    // carry `ids`.
    t.Fields<&D::corDeviceId, &D::idfa, &D::gaid, &D::idfv, &D::firebaseUserPseudoId, &D::appsflyerId, &D::ironsourceId,
             &D::androidId, &D::deviceModel, &D::deviceName, &D::graphicsDeviceId, &D::graphicsDeviceVendorId,
             &D::operatingSystem, &D::processorType, &D::systemMemorySize, &D::ipAddress, &D::location>();
}

void GetCorIdData::Describe(TypeBuilder<GetCorIdData>& t) {
    t.Fields<&GetCorIdData::corId, &GetCorIdData::social, &GetCorIdData::ids>();
}

void LogOutData::Describe(TypeBuilder<LogOutData>& t) { t.Field<&LogOutData::ids>(); }

void CorPassportResponseDataContent::Describe(TypeBuilder<CorPassportResponseDataContent>& t) {
    t.Fields<&CorPassportResponseDataContent::corId, &CorPassportResponseDataContent::corDeviceId>();
}

void CorPassportResponseData::Describe(TypeBuilder<CorPassportResponseData>& t) {
    // The ids lie one level down in the answer: {"data": {"corId": "...", "corDeviceId": "..."}}.
    t.Field<&CorPassportResponseData::data>();
}

void GeoData::Describe(TypeBuilder<GeoData>& t) {
    using G = GeoData;
    // Latitude and longitude are read as text here, not as numbers.
    t.Fields<&G::country, &G::countryCode, &G::region, &G::regionName, &G::city, &G::lat, &G::lon, &G::timezone,
             &G::query>();
}

}  // namespace social
