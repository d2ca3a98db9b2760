#pragma once
// The laboratory's monster. Each potion that hits it changes its looks, always in the same way.
#include "engine/core/Math.h"
#include "modules/Creakhall/laboratory/LabMix.h"
#include "toolkit/pictures/FlatPainter.h"

namespace Creakhall {

enum class HeadShape { Normal, Triangle, Square, ZigZag };

// What a mix makes of it.
struct LabMixResult {
  engine::Color color{0.45f, 0.72f, 0.85f, 1};
  float size = 1, eyes = 2, eyeSize = 1, mouth = 1, fur = 0, spikes = 0, flowers = 0, leftArm = 1,
        rightArm = 1;
  HeadShape head = HeadShape::Normal;
  static LabMixResult Of(const LabMix& mix);
};

class LabMonster {
 public:
  engine::Vector2 at, lookAt;
  const LabMix& LastAppliedMix() const { return mix_; }
  void Apply(const LabMix& mix, bool animate);
  void Poke() { wobble_ = 1; }
  void Tick(float seconds);
  void Paint(Pictures::FlatPainter& painter) const;
  engine::Vector2 Middle() const { return at + engine::Vector2(0, 1.45f * kScale * shown_.size); }
  bool Contains(engine::Vector2 point) const {
    return engine::Distance(point, Middle()) < 1.5f * kScale * shown_.size;
  }
  const engine::Color& GetColor() const { return shown_.color; }

 private:
  static constexpr float kScale = 1.3f;
  float Radius(float degrees) const;
  void PaintArms(Pictures::FlatPainter& painter) const;
  void PaintFace(Pictures::FlatPainter& painter) const;
  LabMix mix_;
  LabMixResult wanted_, shown_;
  engine::Vector2 look_;
  float time_ = 0, blink_ = 2, wobble_ = 0, change_ = 0;
};

}  // namespace Creakhall
