#pragma once
// Tells whether a device is of a kind, so that play can do more on strong ones and less on weak ones.
#include <string>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"

namespace Toolkit {

class DeviceLockFilter : public engine::Asset {
 public:
  bool Passed();  // found out once
  virtual bool Evaluate() const = 0;

 private:
  enum class Answer { kUnknown, kNo, kYes } passed = Answer::kUnknown;
};

// Graphics chips of one family, by the first number in their name.
class DeviceLockFilterAndroidGraphicsDevice : public DeviceLockFilter {
 public:
  void Fields(engine::FieldVisitor& f) override;
  bool Evaluate() const override;
  std::string graphicsDeviceNameToMatch = "adreno";
  int deviceVersionRangeMin = 200, deviceVersionRangeMax = 299;
};

// Devices with little memory, and those with such a graphics chip.
class DeviceLockFilterMemory : public DeviceLockFilter {
 public:
  void Fields(engine::FieldVisitor& f) override;
  bool Evaluate() const override;
  int excludeDevicesOverRAM = 0;  // megabytes
  engine::Ref<DeviceLockFilterAndroidGraphicsDevice> graphicsDeviceFilter;
};

// Screens that are larger in one direction at least, however they are held; with a graphics chip, only with
// that.
class DeviceLockFilterResolution : public DeviceLockFilter {
 public:
  void Fields(engine::FieldVisitor& f) override;
  bool Evaluate() const override;
  engine::Vector2 excludeResolution;
  engine::Ref<DeviceLockFilterAndroidGraphicsDevice> graphicsDeviceFilter;
};

// Devices that have all of this; without a word, every device.
class DeviceLockFilterAndroid : public DeviceLockFilter {
 public:
  enum class Graphics { Any, NotSlow, Fast };
  void Fields(engine::FieldVisitor& f) override;
  bool Evaluate() const override;
  bool androidPass = true;
  int minimumCoresRequired = 0;
  int minimumRamRequired = 0;  // megabytes, the graphics chip's too
  int minimumTextureSizeSupport = 0;
  Graphics graphics = Graphics::Any;
  bool smallScreen = false;  // less than 2.55 inches high
};

// Screens of which a part has to stay free.
class DeviceLockFilterNotch : public DeviceLockFilter {
 public:
  bool Evaluate() const override;
};

// All others.
class DeviceLockFilterNot : public DeviceLockFilter {
 public:
  void Fields(engine::FieldVisitor& f) override { f("filter", filter); }
  bool Evaluate() const override { return !filter->Passed(); }
  engine::Ref<DeviceLockFilter> filter;
};

}  // namespace Toolkit
