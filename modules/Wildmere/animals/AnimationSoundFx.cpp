#include "modules/Wildmere/animals/AnimationSoundFx.h"

#include "modules/Wildmere/animals/AnimalBehaviour.h"
#include "modules/Wildmere/effects/AudioHub.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

void AnimationSoundFx::Fields(FieldVisitor& f) {
  f("SwimPawOrder", SwimPawOrder);
  f.Operation("BreathIn", this, &AnimationSoundFx::BreathIn);
  f.Operation("BreathOut", this, &AnimationSoundFx::BreathOut);
  f.Operation("LightFootStep", this, &AnimationSoundFx::LightFootStep);
  f.Operation("HeavyFootStep", this, &AnimationSoundFx::HeavyFootStep);
  f.Operation("WaterFootStep", this, &AnimationSoundFx::WaterFootStep);
}

// Only the gait that is seen is heard.
void AnimationSoundFx::LightFootStep() {
  if (animal_ && animal_->Behaviour().WalkBlend() > 0 && animal_->Behaviour().RunBlend() < 0.8f)
    Step("FootStepLight");
}
void AnimationSoundFx::HeavyFootStep() {
  if (animal_ && animal_->Behaviour().RunBlend() > 0 && animal_->Behaviour().WalkBlend() < 0.8f)
    Step("FootStepHeavy");
}
void AnimationSoundFx::BreathIn() {
  if (animal_) animal_->Behaviour().OnBreathIn();
}
void AnimationSoundFx::BreathOut() {
  if (animal_) animal_->Behaviour().OnBreathOut();
}

void AnimationSoundFx::Step(const char* sound) const {
  if (!animal_) return;
  const Vector3 at = Owner().Position();
  AudioHub::Play(at.y > NatureController::Instance()->MountainLevel() ? "FootStepSnow" : sound, at);
}

void AnimationSoundFx::WaterFootStep() {
  if (!animal_) return;
  if (animal_->Mover().SwimingBlend() <= 0) return;
  AudioHub::Play("AnimalSwim", Owner().Position());
  if (SwimPawOrder.empty()) return;
  Vector3 paw = animal_->PlaceOf(SwimPawOrder[currentPaw].c_str());
  paw.y = NatureController::Instance()->WaterLevel() + 0.05f;
  if (animal_->AnimateFx()) Effects::Fire("Paddling", paw);
  currentPaw = (currentPaw + 1) % SwimPawOrder.size();
}

}  // namespace Wildmere
