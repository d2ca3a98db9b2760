#pragma once
// The flask on the table. What falls into it is mixed, and its liquid already looks like what the mix would
// make of the monster.
#include "modules/Creakhall/laboratory/LabSkin.h"
#include "modules/Creakhall/laboratory/LiquidContainer.h"
#include "toolkit/dragging/ObjectDragger.h"

namespace Creakhall {

class Flask : public LiquidContainer {
 public:
  static constexpr float kShareOfItem = 1.0f / LabMix::kMostComponents;  // of the flask
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

  void MixItem(const LabMixItem& mixItem);
  void EmptyMix(DisappearDirectionEnum direction);  // when its liquid is gone
  void LoadLabMix(const LabMix& mix);
  const LabMix& GetLabMix() const { return labMix_; }
  const LabMixLook& GetLook() const { return skin_.Look(); }
  bool CanBeFilled() const;  // not while it is sucked empty
  bool IsOverOpening(const Vector3& place, float margin = 1) const;
  Vector3 GetOpening() const { return opening->Position(); }
  Vector3 GetLiquidLevelPosition() const;
  float OpeningRadius() const { return openingRadius; }
  void Explode(float strength);  // swings it
  engine::Rigidbody3D& Body() const { return *body; }

 private:
  void OnEmptied(float amount) override;
  void SetCurrentMixResult();
  void ShowLevel(float seconds);
  void ShowLiquid(float seconds);
  void ColorParticles(float seconds);
  engine::Ref<engine::SceneObject> opening;
  engine::Ref<engine::Rigidbody3D> body;
  engine::Ref<LiquidBall> liquidBall;
  float openingRadius = 0.5f;

  LabMix labMix_;
  LabSkin skin_;
  float shownLevel_ = 0, tilt_ = 0, lerpedNormalizedLiquidLevel_ = 0;
  double lastSuction_ = -1;
};

// How the flask sounds when it is tapped, dropped or knocked: the fuller, the lower.
class MixingFlask : public Toolkit::MasterBehaviour, public engine::IContact3DHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnContactBegin(const engine::Contact3D& contact) override;
  void OnDragEnd(const Toolkit::ObjectDragger& dragger) const;

 private:
  float CalculatePitch() const;
  engine::Curve toneCurveToFillAmmount{"0:1.3 1:0.7"}, velocityToSound{"0:0 1:0 6:1"};
  engine::Ref<Flask> flask;
};

// The flask can be pulled about on a rope that brings it home, and stands up again.
class FlaskGrabber : public Toolkit::MasterBehaviour, public Toolkit::IDraggable {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void FixedTick() override;
  void LateTick() override;
  void OnDragStart(const Vector3& dragPosition, Toolkit::ObjectDragger& dragger) override;
  void OnDragEnd(const Vector3& dragPosition, Toolkit::ObjectDragger& dragger) override;

 private:
  engine::Ref<engine::SceneObject> rope, tablePlane;
  engine::Ref<Flask> flask;
  engine::Ref<engine::Rigidbody3D> body_;
  Vector3 home_, originalScale_;
  float originalRopeLength_ = -1;
  bool isDragged_ = false;
};

}  // namespace Creakhall
