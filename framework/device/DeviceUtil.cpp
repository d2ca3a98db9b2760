#include "framework/device/DeviceUtil.h"

#include <regex>

#include "engine/core/Log.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"

using namespace engine;

namespace MirelDeviceInfo {

const IDeviceInfoPlatform& DeviceUtil::DeviceInfoPlatform() {
  static const DesktopDeviceInfoPlatform platform;
  return platform;
}

std::string DeviceUtil::InternetConnectionType() {
  switch (Device::Network()) {
    case Network::kNone:
      return NameOf(ConnectivityType::NONE);
    case Network::kCarrier:
      return NameOf(ConnectivityType::DATA);
    case Network::kLocal:
      return NameOf(ConnectivityType::WIFI);
  }
  return NameOf(ConnectivityType::UNKNOWN);
}

std::string DeviceUtil::DeviceModel() { return Device::Facts().model; }
std::string DeviceUtil::DeviceName() { return Device::Facts().name; }

std::vector<std::pair<std::string, std::string>> DeviceUtil::PlatformFeatures() {
  auto text = [](bool value) { return value ? "true" : "false"; };
  return {{"Accelerometer", text(false)},
          {"Gyroscope", text(false)},
          {"Location Service", text(false)},
          {"Vibration", text(false)},
          {"Has Camera", text(DeviceInfoPlatform().HasCamera())},
          {"Supports ASTC", text(false)}};
}

std::string DeviceUtil::MajorMinorOf(const std::string& version) {
  static const std::regex form(R"(^(\d+\.\d+)(\.\d+)*)");
  std::smatch match;
  if (std::regex_search(version, match, form)) return match[1];
  Log::Error("'" + version + "' is not in the expected 'major.minor.*' format!");
  return version;
}
std::string DeviceUtil::GetMajorMinorAppVersion() {
  std::string version = DeviceInfoPlatform().BundleVersion();
  return MajorMinorOf(version.empty() ? Application::Who().version : version);
}

}  // namespace MirelDeviceInfo
