#pragma once
// A piece of food as a body among others.
#include "modules/Simmerly/food/FoodView.h"
#include "toolkit/physics2d/B2D.h"
#include "toolkit/registry/MultiBehaviour.h"
#include "toolkit/touch/STTouch.h"

namespace Simmerly {

class FoodGameObject : public Toolkit::MultiBehaviour<FoodGameObject> {
 public:
  static constexpr float kSmallest = 0.055f;  // area: fingers can't hold smaller pieces
  static constexpr float kFoodEatTime = 0.35f;
  static engine::Ref<FoodGameObject> Create(const engine::Ref<FoodInstance>& food, engine::Vector2 position,
                                            float degrees = 0, float scale = 1);
  void OnFrame() override;
  void OnDestroy() override { Toolkit::B2D::DestroyBody(body_); }

  engine::Vector2 GetCenterInWorld() const { return Owner().TransformPoint(Instance->Center()).XY(); }
  bool Covers(engine::Vector2 at, bool withLeaves = false) const;
  engine::Vector2 ToFood(engine::Vector2 world) const { return Owner().InverseTransformPoint(world).XY(); }
  float HullArea() const { return Instance->HullArea; }
  float Scale() const { return scale_; }

  // --- In a hand
  void TakeTouch(Toolkit::STTouch& touch);
  void Lift(engine::Vector2 finger);  // from now on it follows the finger
  void MoveTouch(engine::Vector2 finger);
  void ReleaseTouch();
  bool Dragging() const { return held_; }
  bool Lifted() const { return static_cast<bool>(joint_) || IsFloating(); }

  // --- Away from its body: over the tray or the shelf
  void StartFloat();
  void FloatTo(engine::Vector2 place) { floatPosTarget = place; }
  void StopFloat();
  void Shrink(engine::Vector2 towards);  // and never come back
  bool IsFloating() const { return state_ == State::Floating; }

  // --- Its ends
  bool Eatable() const { return state_ == State::Normal || state_ == State::Floating; }
  void EatUp(engine::Vector2 mouth);
  void FallDown();  // through everything, out of the scene

  // Along the line of a stroke: the new piece. None when the stroke misses it, or a piece would be too small.
  // A finger goes on to hold the piece below it.
  engine::Ref<FoodGameObject> Cut(engine::Vector2 from, engine::Vector2 to);
  // When the stroke meets leaves or a bone first, all that hangs on it is torn off.
  bool DetachAll(engine::Vector2 from, engine::Vector2 to);

  engine::Vector2 Velocity() const { return Toolkit::B2D::GetLinearVelocity(body_); }
  void SetVelocity(engine::Vector2 speed);
  void Push(engine::Vector2 speed) { SetVelocity(Velocity() + speed); }
  void PushBodyAtPoint(engine::Vector2 point, engine::Vector2 force);
  void Squash(float amount) { view_->Squash(amount); }
  void Drop(float height);  // where the scene is seen from above: it falls from there
  void SetBob(float height) { bob_ = height; }
  bool Lies() const { return state_ == State::Normal && height_ < 0.1f; }
  void SetOrder(int order);

  engine::Ref<FoodInstance> Instance;

 private:
  enum class State { Normal, Floating, Falling, Eating } state_ = State::Normal;
  const FoodInstance* PieceAt(engine::Vector2 at) const;  // of the food, or of what is seen hanging on it
  void MakeFixtures();
  void FeelKnocks();
  void Follow();
  void Float();
  void Fly();
  void Fall();
  void Smoke();

  Toolkit::BodyHandle body_;
  Toolkit::FixtureRun fixtures_;
  Toolkit::JointHandle joint_;
  engine::Ref<FoodView> view_;
  engine::Ref<Toolkit::STTouch> touch_;
  engine::Vector2 floatPosTarget, eatPos, velocityBefore_;
  float scale_ = 1, shrink_ = 1, eatTime = 0, height_ = 0, bob_ = 0, fallSpeed_ = 0, untilSmoke_ = 0,
        sinceKnock_ = 0;
  int order_ = 0;
  bool held_ = false, shrinking = false;
};

}  // namespace Simmerly
