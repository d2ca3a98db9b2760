#pragma once
// The one place where the framework asks the device about itself.
#include <map>

#include "engine/core/Event.h"
#include "engine/device/Screen.h"
#include "framework/delivery/platform/Platform.h"
#include "framework/device/DeviceInfoPlatform.h"

namespace MirelDeviceInfo {

class DeviceUtil {
 public:
  using App = MirelDeviceInfo::App;
  enum class ConnectivityType { WIFI, DATA, NONE, UNKNOWN };

  // Answers all that isn't below.
  static const IDeviceInfoPlatform& DeviceInfoPlatform();

  static constexpr MirelPlatform::Platform Platform = MirelPlatform::Platform::GooglePlay;
  static std::string InternetConnectionType();  // a name of ConnectivityType
  static std::string DeviceModel();
  static std::string DeviceName();
  static float ScreenDensity() { return engine::Screen::Dpi(); }
  static std::vector<std::pair<std::string, std::string>> PlatformFeatures();  // "true" or "false"
  static std::string GetMajorMinorAppVersion();                                // "3.12" for 3.12.0
  // What it says of a version that isn't the app's.
  static std::string MajorMinorOf(const std::string& version);
};

}  // namespace MirelDeviceInfo
