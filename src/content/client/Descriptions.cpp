#include "content/client/Descriptions.h"

#include "content/client/LykConstant.h"
#include "content/client/Utils.h"
#include "content/stores/DeviceService.h"
#include "content/stores/FileService.h"
#include "content/tracing/HoneycombManager.h"
#include "engine/data/Cryptography.h"
#include "engine/data/Files.h"
#include "engine/data/Record.h"
#include "engine/device/Device.h"
#include "engine/device/Locale.h"

namespace content {

namespace {
Static<std::optional<ApplicationInfoExtend>> keptApplicationInfo;
Static<std::optional<DeviceInfoExtend>> keptDeviceInfo;
}  // namespace

SDKInfo::SDKInfo()
    : lyk_version(LykVersion::VERSION),
      lyk_version_meta(LykVersion::META),
      honeycomb_lib_name(HoneycombManager::LibraryName()),
      honeycomb_lib_version(HoneycombManager::LibraryVersion()) {}

// The engine is part of the app, and a version is built once.
ApplicationInfo::ApplicationInfo()
    : build_guid(ToHex(Sha256(Device().appId + Device().appVersion)).substr(0, 32)),
      identifier(Device().appId),
      platform(Device().platform),
      system_language(Device().language),
      locale(Locale::Current().Tag()),
      engine_version(Device().appVersion),
      app_version(Device().appVersion) {}

DeviceInfo::DeviceInfo()
    : device_model(Device().model),
      device_name(Device().name),
      device_unique_identifier(Device().id),
      operating_system(Device().system) {}

ApplicationInfoExtend::ApplicationInfoExtend()
    : install_mode(Device().debugBuild ? "DeveloperBuild" : "Store"),
      internet_reachability(ToText(Device().reachability)),
      is_mobile_platform(Utils::IsIOSorAndroid()),
      persistent_data_path(Files::Persistent()),
      streaming_assets_path(FileService::GetStreamingAssetPath()),
      temporary_cache_path(Files::Temporary()) {}

DeviceInfoExtend::DeviceInfoExtend()
    : processor_count(Device().processorCount),
      processor_frequency(Device().processorMhz),
      system_memory_size(Device().memoryMegabytes),
      device_type(Utils::IsIOSorAndroid() ? "Handheld" : "Desktop"),
      device_advertising_id(DeviceService::DeviceUniqueId()),
      device_ip(Utils::GetLocalIPAddress()),
      processor_type(Device().processor) {}

const ApplicationInfoExtend& ApplicationInfoExtend::GetApplicationInfoExtend() {
    return *keptApplicationInfo ? **keptApplicationInfo : (*keptApplicationInfo).emplace();
}

const DeviceInfoExtend& DeviceInfoExtend::GetDeviceInfoExtend() {
    return *keptDeviceInfo ? **keptDeviceInfo : (*keptDeviceInfo).emplace();
}

std::string ApplicationInfo::ToString() const { return WriteRecord(*this); }
std::string DeviceInfo::ToString() const { return WriteRecord(*this); }

void SDKInfo::Describe(TypeBuilder<SDKInfo>& t) {
    using S = SDKInfo;
    t.Fields<&S::lyk_version, &S::lyk_version_meta, &S::honeycomb_lib_name, &S::honeycomb_lib_version>();
}

void ApplicationInfo::Describe(TypeBuilder<ApplicationInfo>& t) {
    using S = ApplicationInfo;
    t.Fields<&S::build_guid, &S::genuine, &S::identifier, &S::is_editor, &S::platform, &S::system_language, &S::locale,
             &S::engine_version, &S::app_version>();
}

void DeviceInfo::Describe(TypeBuilder<DeviceInfo>& t) {
    using S = DeviceInfo;
    t.Fields<&S::device_model, &S::device_name, &S::device_unique_identifier, &S::operating_system>();
}

void ApplicationInfoExtend::Describe(TypeBuilder<ApplicationInfoExtend>& t) {
    using S = ApplicationInfoExtend;
    t.Base<ApplicationInfo>();
    t.Fields<&S::absolute_url, &S::cloud_project_id, &S::company_name, &S::install_mode, &S::internet_reachability,
             &S::genuine_check_available, &S::is_focused, &S::is_playing, &S::is_console_platform,
             &S::is_mobile_platform, &S::run_in_background, &S::console_log_path, &S::installer_name,
             &S::persistent_data_path, &S::product_name, &S::streaming_assets_path, &S::temporary_cache_path,
             &S::target_frame_rate>();
}

void DeviceInfoExtend::Describe(TypeBuilder<DeviceInfoExtend>& t) {
    using S = DeviceInfoExtend;
    t.Base<DeviceInfo>();
    t.Fields<&S::processor_count, &S::processor_frequency, &S::system_memory_size, &S::battery_level,
             &S::supports_async_compute, &S::supports_audio, &S::device_type, &S::battery_status,
             &S::device_advertising_id, &S::device_ip, &S::operating_system_family, &S::processor_type>();
}

}  // namespace content
