#pragma once
// Things that move to a target when their owner steps them.
#include "engine/scene/Component.h"

namespace VornaletBundle {

class IPositionable {
 public:
  virtual ~IPositionable() = default;
  virtual engine::Vector2 LocalPosition() const = 0;
  virtual void SetLocalPosition(engine::Vector2 position) = 0;  // at once
  virtual engine::Vector2 TargetLocalPosition() const = 0;
  virtual void SetTargetLocalPosition(engine::Vector2 target) = 0;
  virtual void UpdatePosition() = 0;  // one step of a frame
  virtual void ForceStop() {}
};

class IScaleable {
 public:
  virtual ~IScaleable() = default;
  virtual engine::Vector2 LocalScale() const = 0;
  virtual void SetLocalScale(engine::Vector2 scale) = 0;
  virtual engine::Vector2 TargetLocalScale() const = 0;
  virtual void SetTargetLocalScale(engine::Vector2 target) = 0;
  virtual void SetScaleVelocity(engine::Vector2 velocity) = 0;
  virtual void UpdateScale() = 0;
  // Dips, springs back beyond its size and settles.
  void Bounce(float strength) { SetScaleVelocity({-strength, -strength}); }
};

// Both springs share this: each step turns a part of the way that is left into speed, and loses a part of the
// speed.
struct Spring {
  engine::Vector2 Velocity;
  float m_Strength = 0.2f, m_Damping = 0.3f;
  engine::Vector2 Step(engine::Vector2 current, engine::Vector2 target);
};

class Positionable : public engine::Component, public IPositionable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Vector2 LocalPosition() const override { return Owner().LocalPosition().XY(); }
  void SetLocalPosition(engine::Vector2 position) override {
    Owner().SetLocalPosition({position.x, position.y, Owner().LocalPosition().z});
  }
  engine::Vector2 TargetLocalPosition() const override { return m_TargetLocalPosition; }
  void SetTargetLocalPosition(engine::Vector2 target) override { m_TargetLocalPosition = target; }
  void UpdatePosition() override { SetLocalPosition(m_Spring.Step(LocalPosition(), m_TargetLocalPosition)); }

 private:
  engine::Vector2 m_TargetLocalPosition;
  Spring m_Spring;
};

class Scaleable : public engine::Component, public IScaleable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Vector2 LocalScale() const override { return Scaled().LocalScale().XY(); }
  void SetLocalScale(engine::Vector2 scale) override { Scaled().SetLocalScale({scale.x, scale.y, 1}); }
  engine::Vector2 TargetLocalScale() const override { return m_TargetLocalScale; }
  void SetTargetLocalScale(engine::Vector2 target) override { m_TargetLocalScale = target; }
  void SetScaleVelocity(engine::Vector2 velocity) override { m_Spring.Velocity = velocity; }
  void UpdateScale() override { SetLocalScale(m_Spring.Step(LocalScale(), m_TargetLocalScale)); }

 private:
  engine::SceneObject& Scaled() const { return m_ScaleTransform ? *m_ScaleTransform : Owner(); }
  engine::Ref<engine::SceneObject> m_ScaleTransform;  // none: its own object
  engine::Vector2 m_TargetLocalScale{1, 1};
  Spring m_Spring;
};

// Bounces a Scaleable on request.
class ScaleableBouncer : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Bounce();
  void OnFrame() override;

 private:
  engine::Ref<Scaleable> m_Scaleable;  // none: the first one on its object or below
  float m_BounceStrength = 0.1f;
};

}  // namespace VornaletBundle
