#pragma once
// Where a guest looks: at a finger, at food that it is shown, or straight ahead. Its eyes are quick, its neck
// and its head follow slowly.
#include "engine/animation/Curve.h"
#include "modules/Simmerly/food/FoodGameObject.h"
#include "modules/Simmerly/guests/CharacterFace.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Simmerly {

class CharacterEyesController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("face", face), f("neck", neck), f("watchesFingers", watchesFingers), f("EyeLookCurve", EyeLookCurve);
  }
  void OnStart() override;
  void OnLateFrame() override;

  // For so many seconds. Over a finger only when it says so.
  void LookAtFood(const engine::Ref<FoodGameObject>& food, float time, bool overRide = false);
  void LookAtTransform(const engine::Ref<engine::SceneObject>& thing, float time);
  bool GotLookAtTransform() const { return static_cast<bool>(lookTransform_); }  // until a finger came
  void Enable() { isActive_ = true; }
  void Disable();               // drops the finger, and looks at nothing
  bool ReverseBending = false;  // turns away from what it sees
  float ExtraRotation = 0;      // degrees towards the camera, for one frame

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  bool FollowsFinger() const;
  bool IsLooking() const;
  engine::Vector2 Target();
  void Blink();
  engine::Ref<CharacterFace> face;
  engine::Ref<engine::SceneObject> neck, lookTransform_;
  engine::Ref<FoodGameObject> lookFood_;
  engine::Ref<Toolkit::STTouch> touch_;
  engine::Curve EyeLookCurve = engine::Curve::Ease(0, 1, 0.58f);
  engine::Vector2 lookTarget_, neckTarget_, finger_;
  double touchTime_ = 0;
  float touchTimer_ = 0, lookAtFoodTimer_ = 0, lookAtTransformTime_ = 0, untilBlink_ = 0, lean_ = 0;
  bool isActive_ = true, lookFoodOverRide_ = false, watchesFingers = true;
};

}  // namespace Simmerly
