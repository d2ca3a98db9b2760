#pragma once
// A plant in the title's meadow: it blinks and then looks at who touches, for a moment. Otherwise its eyes
// wander.
#include "modules/Greenvat/accessories/CharacterAttachmentPoints.h"
#include "modules/Greenvat/plants/PlantHub.h"
#include "toolkit/bodies/LivingBody.h"
#include "toolkit/registry/MultiBehaviour.h"

namespace Greenvat {

class TitleEyeController : public Toolkit::MultiBehaviour<TitleEyeController> {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override {
    f("isSleepy", isSleepy), f("plantHub", plantHub), f("species", species);
  }
  void OnStart() override;
  void OnFrame() override;
  void Watch(const Vector3& place);
  void Surprise();  // for the rest of the scene

 private:
  engine::Ref<Toolkit::LivingBody> body_;
  void LookAt(const Vector3& place);
  void Blink(float seconds);
  void Follow();  // for a moment
  engine::Ref<PlantHub> plantHub;
  int32_t species = 0;
  CharacterAttachmentPoints attachmentPoints_;
  Vector3 touchPos_, eyeDir_;
  bool isSleepy = false, isSurprised_ = false, hasTouch_ = false;
  float untilBlink_ = -1, blinks_ = 0, sinceBlink_ = 10;  // before it looks at a finger that has just come
  float touchTimer_ = -1, eyeDirTimer_ = 0, random_ = 1, hop_ = 10;
  Vector3 place_;
};

}  // namespace Greenvat
