#pragma once

namespace MirelDebug {

// The page "Device Info", which only developers' builds have: cmake -DMIREL_DEBUG=ON.
class DeviceInfoDevUIDrawer {
 public:
  static void DrawIfMirelDebug();
};

}  // namespace MirelDebug
