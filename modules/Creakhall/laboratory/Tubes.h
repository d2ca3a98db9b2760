#pragma once
// Where the flask's liquid goes: through a tube into a balloon, or up a trunk that sucks it out.
#include "engine/physics3d/Rigidbody3D.h"
#include "modules/Creakhall/laboratory/Balloons.h"
#include "toolkit/motion/Spring.h"

namespace Creakhall {

// There is always a balloon at its end.
class LiquidTubeConnector : public LiquidFillable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void FillStart() override;
  void Fill() override;
  void FillEnd() override {}  // the rest still runs out
  void Explode(float strength);
  ShootableLiquidObject* GetContainerToFill() const { return hasMixed_ ? containerToFill_.Get() : nullptr; }

 private:
  void Flow(float seconds);
  void PlayFilling();
  void ReleaseBall();
  engine::Ref<engine::SceneObject> endPivot, tube;
  std::vector<engine::Ref<engine::SceneObject>> drops;  // what is seen of the liquid, along the tube
  engine::Ref<ShootableLiquidObject> containerToFill_;
  LabSkin skin_;
  LabMix mix_;
  engine::Color color_;
  float colorStart_ = 1, colorEnd_ = 0;            // where the liquid is, 0..1
  float explosionTimer_ = 0, explosionForce_ = 0;  // seconds, degrees
  bool isFilling_ = false, wasFilling_ = false, hasMixed_ = false;
  engine::Curve FillSoundCurve{"0:0.5 1:1"};  // the fuller, the louder
  AudioManager::Source inflatingSource_, flaskEmptying_;
};

// What is in its way is pushed aside.
class SuctionTube : public LiquidFillable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void FillStart() override;
  void Fill() override {}
  void FillEnd() override;
  bool IsSucking() const { return isFilling_; }
  const engine::Ref<engine::SceneObject>& Pivot() const { return suctionPivot; }

 private:
  engine::Ref<engine::SceneObject> suctionPivot, suctionTargetPivot;
  engine::Ref<engine::Rigidbody3D> rigidbody_;
  engine::Vector3 home_;
  bool isFilling_ = false;
  float endFillTimer_ = 0;  // it is still in the way for so long
  Toolkit::Spring out_;
  AudioManager::Source loop_;
};

}  // namespace Creakhall
