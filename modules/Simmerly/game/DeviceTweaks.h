#pragma once
// What the kitchen does more or less of, by the strength of the device.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "toolkit/device/DeviceLockFilter.h"

namespace Simmerly {

class QualitySet : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("AntialiasingFilter", AntialiasingFilter); }
  void OnStart() override;
  void OnDestroy() override;  // as it was before

 private:
  engine::Ref<Toolkit::DeviceLockFilter> AntialiasingFilter;
  int before_ = -1;
};

// Fewer particles of the system beside it where the limits of food say so.
class LimitParticles : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("MaxParticles", MaxParticles); }
  void OnStart() override;

 private:
  int MaxParticles = 5;
};

}  // namespace Simmerly
