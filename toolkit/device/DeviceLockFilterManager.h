#pragma once
// How much a toy asks of the device. A filter that passes marks a weak one; one that isn't there, a strong
// one.
#include "engine/core/Event.h"
#include "toolkit/device/DeviceLockFilter.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Toolkit {

class DeviceLockFilterManager : public SingleBehaviour<DeviceLockFilterManager> {
 public:
  using Filter = engine::Ref<DeviceLockFilter>;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnDestroy() override { restore_(); }  // edges and frames come back with the end of the visit

  Filter antialiasingFilter;       // no smooth edges
  Filter lockFramerate;            // half as many frames
  Filter lowQualityPhysicsFilter;  // coarser steps of physics, and bodies sleep sooner
  Filter screenResolutionCheck;    // half the resolution

 private:
  engine::Event<> restore_;
};

}  // namespace Toolkit
