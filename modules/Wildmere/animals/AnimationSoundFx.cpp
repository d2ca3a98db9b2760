/*
 * Turns events in an animal's clips into sounds, breath and water effects. Fields registers the
 * handlers by name, and they read the behaviour's blend values to decide whether a step counts.
 * Land steps go through Step, which picks the sound by height, while swimming steps also move a
 * paw counter on, so that the splash appears at the right paw. Without an animal above it the
 * handlers do nothing.
 */
#include "modules/Wildmere/animals/AnimationSoundFx.h"

#include "modules/Wildmere/animals/BeaverBehaviour.h"
#include "modules/Wildmere/animals/Bones.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/sounds/AudioHub.h"

using namespace engine;

namespace Wildmere {

void AnimationSoundFx::Fields(FieldVisitor& f) {
  f("SwimPawOrder", SwimPawOrder);
  f.Operation("HeavyFootStep", this, &AnimationSoundFx::HeavyFootStep);
  f.Operation("LightFootStep", this, &AnimationSoundFx::LightFootStep);
  f.Operation("WaterFootStep", this, &AnimationSoundFx::WaterFootStep);
  f.Operation("BreathIn", this, &AnimationSoundFx::BreathIn);
  f.Operation("BreathOut", this, &AnimationSoundFx::BreathOut);
}

void AnimationSoundFx::Step(const char* sound) const {
  const Vector3 at = Owner().Position();
  // Above MountainLevel the snow sound replaces both the heavy and the light step.
  AudioHub::Play(at.y > NatureController::Instance()->MountainLevel ? "FootStepSnow" : sound, at);
}

// Only the gait that is seen is heard.
void AnimationSoundFx::HeavyFootStep() {
  if (!animalGameObject_) return;
  const AnimalBehaviour& behaviour = animalGameObject_->Behaviour();
  // Walk and run clips can play blended, and both send their events. At run 0.1 and walk 0.9 this
  // one stays silent and the light step sounds; at 0.5 each, both are heard.
  if (behaviour.runBlend > 0 && behaviour.walkBlend < 0.8f) Step("FootStepHeavy");
}
void AnimationSoundFx::LightFootStep() {
  if (!animalGameObject_) return;
  const AnimalBehaviour& behaviour = animalGameObject_->Behaviour();
  if (behaviour.walkBlend > 0 && behaviour.runBlend < 0.8f) Step("FootStepLight");
}
void AnimationSoundFx::BreathIn() {
  if (animalGameObject_) animalGameObject_->Behaviour().OnBreathIn();
}
void AnimationSoundFx::BreathOut() {
  if (animalGameObject_) animalGameObject_->Behaviour().OnBreathOut();
}

void AnimationSoundFx::WaterFootStep() {
  if (!animalGameObject_) return;
  // The cast gives null for animals that aren't beavers, and for them the diving test drops out.
  const auto* beaver = dynamic_cast<BeaverBehaviour*>(&animalGameObject_->Behaviour());
  if (animalGameObject_->Behaviour().swimingBlend > 0 && !(beaver && beaver->IsDiving())) {
    AudioHub::Play("AnimalSwim", Owner().Position());
    if (animalGameObject_->AnimateFx) ShowWaterStep();
  }
  // The counter moves on even when nothing was shown, so it keeps in time with the clip. With four
  // entries it runs 0, 1, 2, 3 and back to 0; the empty test avoids a division by zero.
  ++currentPaw_;
  if (!SwimPawOrder.empty()) currentPaw_ %= SwimPawOrder.size();
}

// In deep water a ripple behind it and foam ahead; and a splash where the paw is.
void AnimationSoundFx::ShowWaterStep() const {
  const Movement& mover = animalGameObject_->Mover();
  const float level = NatureController::Instance()->WaterLevel, radius = animalGameObject_->Radius;
  const Vector3 at = mover.position, surface(at.x, level, at.z);
  // Deep means more than 3 units of water, and the body must be no more than 1.5 below the
  // surface. With the level at 10, ground at 6.5 and the animal at 9, both effects show.
  if (level - mover.depth > 3 && at.y > level - 1.5f) {
    // Degrees round the vertical axis, with 0 along z: a forward of (1, 0, 0) gives 90.
    const float heading = std::atan2(mover.forward.x, mover.forward.z) * kRadToDeg;
    Effects::Fire("AnimalSwimRipple", surface - mover.forward * (0.25f * radius),
                  {.size = 0.75f * radius, .rotation = heading});
    Effects::Fire("AnimalSwimFoam", surface + mover.forward * radius,
                  {.size = 0.75f * radius, .rotation = heading});
  }
  const Ref<Bones>& bones = animalGameObject_->ActiveBones;
  if (!bones || SwimPawOrder.empty()) return;
  // The enum value serves as index into Bones::Paws, so both must keep the same order. A paw that
  // the figure lacks is a null entry and gets no splash.
  const auto paw = static_cast<size_t>(SwimPawOrder[currentPaw_]);
  if (paw < bones->Paws.size() && bones->Paws[paw])
    Effects::Fire("WaterPaddlingEffect", bones->Paws[paw]->Position());
}

}  // namespace Wildmere
