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
  _nextThunderTimer = Random::Range(interval.x, interval.y);
}

void Storm::Animate() {
  _lightingIt = (_lightingIt + 1) % lightingAnimations.size();
  _nextThunderTimer = Random::Range(interval.x, interval.y);
  _thunderStrength = Random::Value();
  _animationTime = 0;
  flash->SetActive(true);
  FrightenPlants();
  Sounds().PlayEffect("thunder", 0, 0.5f + 0.5f * _thunderStrength);
}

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
    if (SceneController::Instance() && (_nextThunderTimer -= Time::DeltaTime()) < 0) Animate();
    return;
  }
  _animationTime += Time::DeltaTime() * (1.5f - 0.5f * _thunderStrength);
  const Curve& light = lightingAnimations[_lightingIt];
  for (const Ref<Renderer>& renderer : flash->GetAllBelow<Renderer>()) {
    PropertyBlock block = renderer->GetPropertyBlock();
    block.SetColor("_Color", {1, 1, 1, light(_animationTime) * (0.5f + 0.5f * _thunderStrength)});
    renderer->SetPropertyBlock(block);
  }
  if (_animationTime < light.Duration()) return;
  _animationTime = -1;
  flash->SetActive(false);
}

}  // namespace Greenvat
