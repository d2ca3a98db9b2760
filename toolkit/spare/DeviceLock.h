#pragma once
// Objects that are there on some devices only.
#include "engine/scene/Component.h"
#include "toolkit/device/DeviceLockFilter.h"

namespace Toolkit {

class DeviceLock : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("LockFilter", LockFilter); }
  void OnCreate() override {
    if (!LockFilter->Passed()) Owner().SetActive(false);
  }
  engine::Ref<DeviceLockFilter> LockFilter;
};

// Puts the first object that suits the device in the place of the usual one, under its name.
class DeviceLockFilterSwitchGameObjects : public engine::Component {
 public:
  struct DeviceLockFilterInfo {
    engine::Ref<engine::SceneObject> transform;
    engine::Ref<DeviceLockFilter> deviceLockFilter;
    void Fields(engine::FieldVisitor& f) {
      f("transform", transform), f("deviceLockFilter", deviceLockFilter);
    }
  };
  void Fields(engine::FieldVisitor& f) override {
    f("baseTransform", baseTransform), f("lockFilters", lockFilters);
  }
  void OnCreate() override;
  engine::Ref<engine::SceneObject> baseTransform;
  std::vector<DeviceLockFilterInfo> lockFilters;
};

}  // namespace Toolkit
