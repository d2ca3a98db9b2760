/*
 * Counts down to the next lightning, then plays one curve of light on the sheet. An animationTime_
 * below 0 means that no flash is running, and the fly reads the same clock to take fright. Animate
 * draws the strength once, and sound, brightness and pace share it.
 */
#include "modules/Greenvat/creatures/Storm.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Greenvat/lab/LabController.h"

using namespace engine;

namespace Greenvat {

void Storm::Fields(FieldVisitor& f) {
  f("flash", flash), f("interval", interval), f("lightingAnimations", lightingAnimations);
}

void Storm::OnStart() {
  flash->SetActive(false);
  nextThunderTimer_ = Random::Range(interval.x, interval.y);
}

void Storm::Animate() {
  // Takes the curves in turn and needs at least one. The pause drawn next doesn't run during the
  // flash, so it counts from its end.
  lightingIt_ = (lightingIt_ + 1) % lightingAnimations.size();
  nextThunderTimer_ = Random::Range(interval.x, interval.y);
  thunderStrength_ = Random::Value();
  animationTime_ = 0;
  flash->SetActive(true);
  FrightenPlants();
  Sounds().PlayEffect("thunder", 0, 0.5f + 0.5f * thunderStrength_);
}

// Only idle plants start, so that no other movement is interrupted. The main plant looks aside in
// 60 percent of cases; each idle seedling in the lab jumps in half of them.
void Storm::FrightenPlants() const {
  CharacterPlant* plant = SceneController::CurrentPlantOfScene();
  if (plant && plant->Movement().state == CharacterMovement::State::Idle) {
    const ReactionEnum looks =
        plant->Movement().position.x > 0 ? ReactionEnum::LookLeft : ReactionEnum::LookRight;
    plant->Reactor().React(Random::Value() < 0.6f ? looks : ReactionEnum::Surprised);
  }
  if (!LabController::Instance()) return;
  for (const Ref<CharacterPlant>& seedling : LabController::Instance()->AllPlants())
    if (seedling->IsSeedling() && seedling->Movement().state == CharacterMovement::State::Idle &&
        Random::Value() < 0.5f)
      seedling->Reactor().React(ReactionEnum::Jump);
}

void Storm::OnFrame() {
  if (!IsAnimating()) {
    if (SceneController::Instance() && (nextThunderTimer_ -= Time::DeltaTime()) < 0) Animate();
    return;
  }
  // Weak flashes are quicker, up to 1.5 times, and half as bright at the least.
  animationTime_ += Time::DeltaTime() * (1.5f - 0.5f * thunderStrength_);
  const Curve& light = lightingAnimations[lightingIt_];
  for (const Ref<Renderer>& renderer : flash->GetAllBelow<Renderer>()) {
    PropertyBlock block = renderer->GetPropertyBlock();
    block.SetColor("_Color", {1, 1, 1, light(animationTime_) * (0.5f + 0.5f * thunderStrength_)});
    renderer->SetPropertyBlock(block);
  }
  if (animationTime_ < light.Duration()) return;
  animationTime_ = -1;
  flash->SetActive(false);
}

}  // namespace Greenvat
