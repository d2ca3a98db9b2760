#pragma once
// What the app knows of a toy, and what is different on the device while it is open. Each toy has a class of
// its own, by which the app tells it from others: `class ContentInfo : public Toolkit::ToyInfo {};`. Its
// ContentInfo.asset says
//
//   isUpright: true                          # held upright, else across
//   usesBackKey: true                        # it never leads home by itself
//   weakDevices: {class: DeviceLockFilterMemory, excludeDevicesOverRAM: 1000}
//   weakHeight: 720                          # lines of the picture on those
#include "framework/app/toys/ContentInfo.h"
#include "toolkit/device/DeviceLockFilter.h"

namespace Toolkit {

enum class DeviceLevel { Weak, Usual, Strong };

class ToyInfo : public VornaletApp::AssetBundlesContentInfo {
 public:
  void Fields(engine::FieldVisitor& f) override;
  // How much the toy that is open may ask of the device.
  static DeviceLevel Level();

 protected:
  void OnWillActivateContent() override;
  void OnDidDeactivateContent() override;

 private:
  bool isUpright = false;
  int qualityLevel = -1;     // below 0: as the app has it
  bool usesBackKey = false;  // for the whole visit: without any BackKey it does nothing
  int bonesPerVertex = 0;    // 0: as the app has it; so do the next two
  float lodBias = 0;
  int frameRate = 0;
  engine::Ref<DeviceLockFilter> weakDevices, strongDevices;
  int weakHeight = 0;
  engine::Action restore_;  // none while it isn't open
  static inline DeviceLevel level_ = DeviceLevel::Usual;
};

}  // namespace Toolkit
