/*
 * Declares the lever with its tunable settings and the state of one touch and one swing. The touch
 * and the swing overlap: a held finger can start several swings, and a swing goes on after the
 * finger has left, but no new touch is taken until both are over.
 */
#pragma once
// Chooses how strong the lamp is. A tap goes on to the next level, a finger pulls it to any.
#include "engine/animation/Curve.h"
#include "modules/Greenvat/stations/growlight/GrowLightLamp.h"

namespace Greenvat {

class LampPowerLever : public UpdateManagedBehaviour,
                       public ISetuppable,
                       public ITickable,
                       public ITouchReceiver {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  int GetPriortyLevel() const override { return 1; }
  void Tick() override;
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 3; }

 private:
  void ChangeLevel(int level);
  void StartTransitionToLevel(int level);
  void FollowFinger();
  int NearestLevel(const Vector3& finger) const;
  float AngleOf(int level) const;
  Vector3 HandleAt(float degrees) const;

  engine::Ref<GrowLightLamp> lamp;
  engine::Ref<engine::SceneObject> leverRoot;  // turns about x
  // One entry for each level, weakest index 0 being where Setup starts; its size is the number of
  // levels.
  std::vector<LightWiggleSettings> levelSettings;
  float maxRotation = 60, minRotation = 0, handleLength = 1.9f;
  // By default it overshoots: a swing from 0 to 20 degrees passes 23 before it comes back.
  engine::Curve levelChangeCurve{"0:0 0.6:1.15 1:1"};

  HeldTouch panState_;
  bool touchHasChangedLevel_ = false, isTransitioning_ = false;
  // The target is where the lever is going, the current one what the lamp has. They differ just
  // during a swing.
  int targetLevel_ = 0, currentLevel_ = 0;
  float levelChangeTime_ = 0, levelChangeStartAngle_ = 0, angle_ = 0, time_ = 0;
};

}  // namespace Greenvat
