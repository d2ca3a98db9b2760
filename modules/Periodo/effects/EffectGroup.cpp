/*
 * Starts or stops the particle systems and animations below an object together, and lets PlayAt do
 * so at a given place.
 */
#include "modules/Periodo/effects/EffectGroup.h"

#include "engine/animation/Animation.h"
#include "engine/particles/ParticleSystem.h"

using namespace engine;

namespace Periodo {

void EffectGroup::ShowOthers() {
  for (SceneObject* child : Owner().Children())
    if (!child->Get<ParticleSystem>()) child->SetActive(playing_);
}

void EffectGroup::Play() {
  // Must be set before ShowOthers, which reads it to show or hide the children.
  playing_ = true;
  ShowOthers();
  for (const Ref<ParticleSystem>& particles : GetAllBelow<ParticleSystem>()) particles->Play(false);
  for (const Ref<Animation>& animation : GetAllBelow<Animation>()) animation->Play();
}

void EffectGroup::Stop() {
  playing_ = false;
  for (const Ref<ParticleSystem>& particles : GetAllBelow<ParticleSystem>()) particles->Stop(false);
  for (const Ref<Animation>& animation : GetAllBelow<Animation>()) animation->Stop();
}

void PlayAt(const Ref<SceneObject>& effect, const Vector3& at) {
  if (!effect) return;
  effect->SetPosition(at);
  Ref<EffectGroup> group = effect->GetOrAdd<EffectGroup>();
  // Stopping first lets an effect that is still running be started anew at the new place.
  group->Stop();
  group->Play();
}

}  // namespace Periodo
