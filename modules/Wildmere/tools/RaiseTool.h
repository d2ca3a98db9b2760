/*
 * Declares a ground tool whose Begin() and Continue() both end in Raise(), which works from the
 * distance moved since the last point. DigTool shares all of this and changes only the sound of
 * its selection, so the sign of Strength has to come from its field values.
 */
#pragma once
// Raises the ground ahead of the finger.
#include "modules/Wildmere/habitat/AnimalPopulation.h"
#include "modules/Wildmere/sounds/AudioHub.h"
#include "modules/Wildmere/tools/NatureTool.h"

namespace Wildmere {

class RaiseTool : public NatureTool {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Selected(bool selectedByUser) override;
  void Begin(STTouch& touch) override;
  void Continue(STTouch& touch) override { Raise(touch); }
  void End() override { touchLastTouch_ = {}; }

 private:
  void Raise(const STTouch& touch);
  void RaiseAhead(const STTouch& touch, const Vector3& at, const Vector3& way);
  float Radiance = 1, Strength = 1, SmoothStrength = 0.5f, Resistance = 0.5f, FingerOffset = 8,
        DistanceThreshold = 0.1f;
  engine::Ref<AnimalPopulation> Population;  // who likes that
  // Last map point of the stroke; End() sets it back to zero.
  Vector3 touchLastTouch_;
  AudioHub::Source loopSrc_, loopWaterSrc;
};

// The same with a strength below 0.
class DigTool final : public RaiseTool {
 public:
  void Selected(bool selectedByUser) override;
};

}  // namespace Wildmere
