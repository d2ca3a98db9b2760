#pragma once
// What a kind of device can be asked. The default answers serve where there is nothing to ask.
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Fields.h"

namespace MirelDeviceInfo {

// One row of the question which apps are installed.
struct App {
  std::string BundleId;  // or the scheme of its links
  std::string Name;      // the asker's own name for it
  bool Installed = false;
  std::string UrlScheme, CompanyName;
  void Fields(engine::FieldVisitor& f) {
    f("BundleId", BundleId), f("Name", Name), f("Installed", Installed);
    f("UrlScheme", UrlScheme), f("CompanyName", CompanyName);
  }
};

class IDeviceInfoPlatform {
 public:
  virtual ~IDeviceInfoPlatform() = default;
  virtual std::string BundleId() const = 0;
  virtual std::string AppStoreName() const = 0;
  virtual std::string BundleVersion() const = 0;
  virtual std::string BundleVersionCode() const = 0;
  virtual std::string DeviceArchitecture() const = 0;
  virtual std::string DisplayName() const = 0;
  virtual std::string UrlScheme() const = 0;
  virtual std::string Manufacturer() const = 0;
  virtual std::string Board() const = 0;
  virtual std::string Hardware() const = 0;
  virtual std::string Brand() const = 0;
  virtual int64_t TotalMemory() const = 0;      // bytes; -1: unknown
  virtual int64_t AvailableMemory() const = 0;  // as above
  virtual bool LowMemory() const = 0;
  virtual std::string Locale() const = 0;
  virtual std::string Language() const = 0;
  virtual std::string Region() const = 0;
  virtual std::string OperatingSystem() const = 0;
  virtual std::string OperatingSystemVersion() const = 0;
  virtual bool HasCamera() const = 0;
  virtual bool HasFrontCamera() const = 0;
  virtual bool HasRearCamera() const = 0;
  virtual std::string TimeZone() const = 0;
  virtual std::string VendorId() const = 0;
  virtual std::vector<std::string> GetInstalledAppsWithPackageNamePrefix(const std::string& prefix) const = 0;
  virtual std::vector<App> CheckAppsAvailability(std::vector<App> apps) const = 0;
};

class DefaultDeviceInfoPlatform : public IDeviceInfoPlatform {
 public:
  std::string BundleId() const override;
  std::string AppStoreName() const override { return {}; }
  std::string BundleVersion() const override { return {}; }
  std::string BundleVersionCode() const override { return {}; }
  std::string DeviceArchitecture() const override { return {}; }
  std::string DisplayName() const override { return {}; }
  std::string UrlScheme() const override { return BundleId(); }
  std::string Manufacturer() const override { return "Unknown"; }
  std::string Board() const override { return "Unknown"; }
  std::string Hardware() const override { return "Unknown"; }
  std::string Brand() const override { return "Unknown"; }
  int64_t TotalMemory() const override { return -1; }
  int64_t AvailableMemory() const override { return -1; }
  bool LowMemory() const override { return false; }
  std::string Locale() const override { return Language() + "-" + Region(); }
  std::string Language() const override { return "en"; }
  std::string Region() const override { return "CA"; }
  std::string OperatingSystem() const override { return "HostOS"; }
  std::string OperatingSystemVersion() const override;
  bool HasCamera() const override { return false; }
  bool HasFrontCamera() const override { return false; }
  bool HasRearCamera() const override { return false; }
  std::string TimeZone() const override;
  std::string VendorId() const override;
  std::vector<std::string> GetInstalledAppsWithPackageNamePrefix(const std::string&) const override {
    return {};
  }
  std::vector<App> CheckAppsAvailability(std::vector<App> apps) const override { return apps; }
};

// Asks the computer that the app runs on.
class DesktopDeviceInfoPlatform : public DefaultDeviceInfoPlatform {
 public:
  std::string BundleVersion() const override;
  std::string BundleVersionCode() const override;
  std::string DeviceArchitecture() const override;
  std::string DisplayName() const override;
  std::string Manufacturer() const override;
  int64_t TotalMemory() const override;
  int64_t AvailableMemory() const override;
  bool LowMemory() const override;
  std::string Language() const override;
  std::string Region() const override;
  std::string OperatingSystem() const override;
  std::vector<std::string> GetInstalledAppsWithPackageNamePrefix(const std::string& prefix) const override;
  std::vector<App> CheckAppsAvailability(std::vector<App> apps) const override;
};

}  // namespace MirelDeviceInfo
