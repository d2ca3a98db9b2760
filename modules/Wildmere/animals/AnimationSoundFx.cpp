#include "modules/Wildmere/animals/AnimationSoundFx.h"

#include "modules/Wildmere/effects/AudioHub.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

void AnimationSoundFx::Fields(FieldVisitor& f) {
  f.Operation("LightFootStep", this, &AnimationSoundFx::LightFootStep);
  f.Operation("HeavyFootStep", this, &AnimationSoundFx::HeavyFootStep);
  f.Operation("WaterFootStep", this, &AnimationSoundFx::WaterFootStep);
}

void AnimationSoundFx::Step(const char* sound) const {
  if (!animal_) return;
  const Vector3 at = Owner().Position();
  AudioHub::Play(at.y > NatureController::Instance()->MountainLevel() ? "FootStepSnow" : sound, at);
}

void AnimationSoundFx::WaterFootStep() {
  if (!animal_) return;
  AudioHub::Play("AnimalSwim", Owner().Position());
  isLeft_ = !isLeft_;
  Vector3 paw = animal_->PlaceOf(isLeft_ ? "LegFrontLeft" : "LegFrontRight");
  paw.y = NatureController::Instance()->WaterLevel() + 0.05f;
  if (animal_->AnimateFx()) Effects::Fire("Paddling", paw);
}

}  // namespace Wildmere
