#include "framework/device/DeviceInfoPlatform.h"

#include <sys/utsname.h>

#include <algorithm>
#include <ctime>

#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "framework/delivery/platform/PlatformSettings.h"
#include "framework/delivery/platform/ProductInfo.h"

using namespace engine;

namespace MirelDeviceInfo {

static Ref<MirelPlatform::ProductInfo> Product() {
  return MirelPlatform::PlatformUtil::GetSettings<MirelPlatform::ProductInfo>();
}

// --- The default

std::string DefaultDeviceInfoPlatform::BundleId() const {
  Ref<MirelPlatform::ProductInfo> product = Product();
  return product ? product->Identifier : std::string();
}
std::string DefaultDeviceInfoPlatform::OperatingSystemVersion() const {
  return Device::Facts().systemVersion;
}
std::string DefaultDeviceInfoPlatform::VendorId() const { return Device::Facts().identifier; }

std::string DefaultDeviceInfoPlatform::TimeZone() const {
  std::time_t now = std::time(nullptr);
  std::tm local{};
  localtime_r(&now, &local);
  return local.tm_zone ? local.tm_zone : "";
}

// --- The computer

std::string DesktopDeviceInfoPlatform::BundleVersion() const {
  Ref<MirelPlatform::ProductInfo> product = Product();
  return product ? product->Version : Application::Who().version;
}
std::string DesktopDeviceInfoPlatform::BundleVersionCode() const {
  Ref<MirelPlatform::ProductInfo> product = Product();
  return std::to_string(product ? product->Build : 0);
}
std::string DesktopDeviceInfoPlatform::DeviceArchitecture() const {
  utsname system{};
  return uname(&system) == 0 ? system.machine : "";
}
std::string DesktopDeviceInfoPlatform::DisplayName() const { return Application::Who().productName; }
std::string DesktopDeviceInfoPlatform::Manufacturer() const { return Device::Facts().manufacturer; }
std::string DesktopDeviceInfoPlatform::OperatingSystem() const { return Device::Facts().system; }

int64_t DesktopDeviceInfoPlatform::TotalMemory() const {
  return int64_t{Device::Facts().memoryMegabytes} * 1024 * 1024;
}
int64_t DesktopDeviceInfoPlatform::AvailableMemory() const { return Device::FreeMemory(); }
bool DesktopDeviceInfoPlatform::LowMemory() const { return AvailableMemory() < TotalMemory() / 20; }

std::string DesktopDeviceInfoPlatform::Language() const {
  return Split(Device::Locale().identifier, '-').front();
}
std::string DesktopDeviceInfoPlatform::Region() const {
  std::vector<std::string> parts = Split(Device::Locale().identifier, '-');
  return parts.size() > 1 && parts.back().size() == 2 ? parts.back() : "";
}

std::vector<std::string> DesktopDeviceInfoPlatform::GetInstalledAppsWithPackageNamePrefix(
    const std::string& prefix) const {
  std::vector<std::string> apps = Device::InstalledApps();
  std::erase_if(apps, [&](const std::string& app) { return !app.starts_with(prefix); });
  return apps;
}

std::vector<App> DesktopDeviceInfoPlatform::CheckAppsAvailability(std::vector<App> apps) const {
  const std::vector<std::string>& installed = Device::InstalledApps();
  for (App& app : apps)
    app.Installed = std::find(installed.begin(), installed.end(), app.BundleId) != installed.end();
  return apps;
}

}  // namespace MirelDeviceInfo
