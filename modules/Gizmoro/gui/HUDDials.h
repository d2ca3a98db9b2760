#pragma once
// Controls to turn.
#include "engine/core/Fields.h"
#include "modules/Gizmoro/gui/HUDModuleBase.h"

namespace engine {
class AudioSource;
}

namespace Gizmoro {

// Dots on something round that turns under the finger: what lies on the far side can't be seen.
class RoundDots {
 public:
  void Collect(engine::SceneObject& parent) { parent_ = &parent; }
  void PlaceOnBall(const engine::Quaternion& turn, float radius);
  void PlaceOnWheel(float degrees, float radius);

 private:
  engine::Ref<engine::SceneObject> parent_;
};

// A ball that is spun: the machine goes where it rolls.
class HUDBall : public HUDModuleBase {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnEnable() override;
  void OnFrame() override;

 protected:
  void FingerMove(engine::Vector2 position, engine::Vector2 way) override;
  void LetGo() override;

 private:
  engine::Ref<engine::SceneObject> dots;
  engine::Ref<engine::AudioSource> rolling;
  RoundDots ball_;
  engine::Quaternion turn_;
};

// A lever that springs back.
class HUDWheel : public HUDModuleBase {
 public:
  void Fields(engine::FieldVisitor& f) override { f("maxAngle", maxAngle), f("stick", stick); }
  void OnFrame() override;

 protected:
  void FingerDown(engine::Vector2 position) override { offset_ = AngleAt(position); }
  void FingerMove(engine::Vector2 position, engine::Vector2 way) override;
  void FingerUp() override;
  void LetGo() override;

 private:
  float AngleAt(engine::Vector2 position) const;
  engine::Ref<engine::SceneObject> stick;
  float maxAngle = 15, offset_ = 0, angle_ = 0;  // clockwise
  int index_ = 0;
};

// A wheel for the height, a notch for each block.
class HUDScrollWheel : public HUDModuleBase {
 public:
  void Fields(engine::FieldVisitor& f) override { f("notches", notches), f("unitsPerBlock", unitsPerBlock); }
  void OnStart() override;
  void OnFrame() override;

 protected:
  void FingerDown(engine::Vector2 position) override;
  void FingerMove(engine::Vector2 position, engine::Vector2 way) override;
  void FingerUp() override { targetCharacter->draggingScrollWheel = false; }
  void LetGo() override { targetCharacter->draggingScrollWheel = false; }

 private:
  void Coast();
  engine::Ref<engine::SceneObject> notches;
  RoundDots wheel_;
  float unitsPerBlock = 60, lastY_ = 0, height_ = 0, speed_ = 0;
};

}  // namespace Gizmoro
