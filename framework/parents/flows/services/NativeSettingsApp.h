#pragma once
// Pages of the device's own settings. Where there are none, the log says so and nothing else happens.

namespace MirelStore {

class NativeSettingsApp {
 public:
  static void Open();  // of this app, where permissions are granted
  static void OpenWifiSettings();
};

}  // namespace MirelStore
