#pragma once
// The flask on the table. What falls into it is mixed, and its liquid already looks like what the mix would
// make of the monster.
#include "modules/Creakhall/laboratory/LabSkin.h"
#include "modules/Creakhall/laboratory/LiquidContainer.h"
#include "toolkit/motion/Spring.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Creakhall {

class Flask : public LiquidContainer {
 public:
  static constexpr float kShareOfItem = 1.0f / LabMix::kMostComponents;  // of the flask
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

  void MixItem(const LabMixItem& mixItem);
  void EmptyMix(bool downwards);  // when its liquid is gone
  void LoadLabMix(const LabMix& mix);
  const LabMix& GetLabMix() const { return labMix; }
  const LabMixLook& GetLook() const { return skin_.Look(); }
  bool CanBeFilled() const;  // not while it is sucked empty
  bool IsOverOpening(const Vector3& place, float margin = 1) const;
  Vector3 GetOpening() const { return opening->Position(); }
  Vector3 GetLiquidLevelPosition() const;
  void Explode(float strength);  // swings it
  void SetMixing(bool mixing) { isMixing_ = mixing; }

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void OnEmptied(float amount) override;
  void SetCurrentMixResult();
  void Swing(float seconds);
  engine::Ref<engine::SceneObject> opening, swingPivot;
  engine::Ref<LiquidBall> liquidBall;
  float openingRadius = 0.5f;

  LabMix labMix;
  LabSkin skin_;
  Toolkit::Spring angle_;  // degrees
  float shownLevel_ = 0;
  double lastSuction_ = -1;
  bool isMixing_ = false;
};

}  // namespace Creakhall
