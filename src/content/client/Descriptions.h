// The client, the app and the device as analytics events and tracing spans tell of them. The plain records are filled
// when they are made; the extended ones once, at the first asking.
#pragma once
#include "content/Room.h"

namespace content {

struct SDKInfo {
    SDKInfo();
    std::string lyk_version, lyk_version_meta, honeycomb_lib_name, honeycomb_lib_version;
    static void Describe(TypeBuilder<SDKInfo>& t);
};

struct ApplicationInfo {
    ApplicationInfo();
    std::string build_guid;
    bool genuine = true;
    std::string identifier;
    bool is_editor = false;
    std::string platform, system_language, locale, engine_version, app_version;

    std::string ToString() const;
    static void Describe(TypeBuilder<ApplicationInfo>& t);
};

struct DeviceInfo {
    DeviceInfo();
    std::string device_model, device_name, device_unique_identifier, operating_system;

    std::string ToString() const;
    static void Describe(TypeBuilder<DeviceInfo>& t);
};

struct ApplicationInfoExtend : ApplicationInfo {
    ApplicationInfoExtend();
    std::string absolute_url, cloud_project_id, company_name = "Lampfall", install_mode, internet_reachability;
    bool genuine_check_available = false, is_focused = true, is_playing = true, is_console_platform = false,
         is_mobile_platform = false, run_in_background = false;
    std::string console_log_path, installer_name, persistent_data_path, product_name = "Lampfall",
                                                                        streaming_assets_path, temporary_cache_path;
    int target_frame_rate = 60;

    static const ApplicationInfoExtend& GetApplicationInfoExtend();
    static void Describe(TypeBuilder<ApplicationInfoExtend>& t);
};

struct DeviceInfoExtend : DeviceInfo {
    DeviceInfoExtend();
    int processor_count = 0, processor_frequency = 0, system_memory_size = 0;
    float battery_level = -1;  // unknown
    bool supports_async_compute = false, supports_audio = true;
    std::string device_type, battery_status = "Unknown", device_advertising_id, device_ip,
                             operating_system_family = "Other", processor_type;

    static const DeviceInfoExtend& GetDeviceInfoExtend();
    static void Describe(TypeBuilder<DeviceInfoExtend>& t);
};

}  // namespace content
