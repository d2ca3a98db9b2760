#pragma once
// A potato to kick, to carry and to throw.
#include "modules/Greenvat/character/CharacterPlant.h"
#include "modules/Greenvat/touch/TouchSystem.h"

namespace Greenvat {

class WateringCan;

class PotatoBall : public UpdateManagedBehaviour, public ITickable, public ITouchReceiver {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override { f("meshes", meshes); }
  void OnCreate() override;
  void OnDestroy() override;
  void Tick() override;
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 1 << 29; }

 private:
  void Drag(float seconds);
  void Roll(float seconds);
  void HitWalls();
  void HitCan(const WateringCan& can);
  void HitPlant(CharacterPlant& plant);
  void BounceOff(float speed, float volume);
  void WatchedByPlant(float seconds);

  std::vector<engine::Ref<engine::SceneObject>> meshes;  // how it may look: each time as another
  HeldTouch panState_;
  Toolkit::OwnShadow shadow_;
  Vector3 position_, velocity_;
  int volley_ = 0;  // plants that it has hit since it was on the floor
  float draggingTime_ = 0, bounceTime_ = 10, bounceIntensity_ = 0, detectCollisionsCooldown_ = 0,
        sinceSound_ = 0, lookAtBallWeight_ = 0, turn_ = 0;
  bool isPlaced_ = false;
};

}  // namespace Greenvat
