#pragma once
// One of the land's lights. Its shadows are painted on the ground.
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "toolkit/device/DeviceLockFilter.h"

namespace Wildmere {

class Light final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("color", color), f("shadows", shadows), f("shadowStrength", shadowStrength),
        f("shadowBias", shadowBias);
  }
  float Shadow() const { return shadows ? shadowStrength : 0; }
  engine::Color color{1, 1, 1, 1};
  bool shadows = false;
  float shadowStrength = 1, shadowBias = 0.05f;
};

// No shadows on weak devices.
class ShadowFilter final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("ShadowDeviceLockFilter", ShadowDeviceLockFilter); }
  void OnStart() override {
    if (!ShadowDeviceLockFilter->Passed()) Get<Light>()->shadows = false;
  }

 private:
  engine::Ref<Toolkit::DeviceLockFilter> ShadowDeviceLockFilter;
};

}  // namespace Wildmere
