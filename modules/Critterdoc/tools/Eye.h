#pragma once
// A sore eye. It blinks wearily, opens while medicine is near, and stays open once a drop has healed it.
#include "engine/animation/Animation.h"
#include "engine/core/Fields.h"
#include "engine/render/Renderer.h"

namespace Critterdoc {

class Eye : public engine::Component {
 public:
  engine::Delegate<bool()> CorrectCallback;  // healed; whether it was the last one
  engine::Ref<engine::SceneObject> FlaskTransform;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  bool HitMe();
  void HoldingFlask(bool newGrabbed);
  void Finish(float waitTime);

 private:
  // Plays a clip, then blinks like that for ever.
  engine::Routine Look(const char* first, const char* blink);
  void StartLook(const char* first, const char* blink);
  engine::Routine FinishIE(float waitTime);
  engine::Routine HealEyeColor();
  void SetTint(const engine::Color& color);

  float parallaxSpeed = 7, parallaxMultiplier = 0.01f, parallaxMaxDist = 1;
  engine::Color NotHealedColor{0, 0, 0, 0};
  engine::Ref<engine::Renderer> MyMR;  // the iris
  engine::Ref<engine::Animation> MyAnim;
  engine::Vector3 savePos_, targPos_;  // of the iris, where it belongs
  bool isHealed_ = false, isGrabbed_ = false, busy_ = false;
};

}  // namespace Critterdoc
