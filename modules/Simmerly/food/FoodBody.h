#pragma once
// The flat body of a food, with the shapes of all that hangs on it.
#include "engine/scene/Component.h"
#include "modules/Simmerly/food/FoodInstance.h"
#include "toolkit/physics2d/B2D.h"

namespace Simmerly {

class FoodBody : public engine::Component {
 public:
  // What a body is, for those who hear of hits.
  enum Kind { kFood = 1, kWall, kPlate, kContainer, kJuicer, kMetal };
  // Categories of shapes: bubbles are held by a vessel's wall and meet nothing else.
  static constexpr int32_t kVessel = 2, kBubble = 4;
  void Init(engine::Vector2 position, float degrees);     // once
  void MakeShape(const FoodInstance& food, float scale);  // in place of the one before
  // It is heavy: it trails behind the finger, and swings past it.
  static Toolkit::JointHandle HoldByFinger(const Toolkit::BodyHandle& body, engine::Vector2 at);
  void MakeSensor();  // it passes through everything
  void DisableBody();
  void OnStep() override;
  void OnDestroy() override { DisableBody(); }

  const Toolkit::BodyHandle& Handle() const { return body_; }
  engine::Vector2 Velocity() const { return Toolkit::B2D::GetLinearVelocity(body_); }
  void SetVelocity(engine::Vector2 speed);
  void Move(engine::Vector2 position, float degrees);
  engine::Vector2 b2dPosition;  // the last ones that were numbers
  float b2dAngle = 0;           // radians

 private:
  void BrakeInAir();
  Toolkit::BodyHandle body_;
};

}  // namespace Simmerly
