/*
 * Makes a button turn once around, an animation repeat, and a particle object vanish after its
 * effect's duration. The button's turn is a routine spread over frames, guarded by a flag so that
 * two turns never run at once.
 */
#include "modules/Drivlo/game/SceneComponents.h"

#include "engine/animation/Animation.h"
#include "engine/core/Time.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/World.h"

using namespace engine;

namespace Drivlo {

void ButtonRotator::Fields(FieldVisitor& f) {
  f("m_AnimDuration", m_AnimDuration), f("m_AnimationCurve", m_AnimationCurve);
  f.Operation("Rotate", this, &ButtonRotator::Rotate);
}
void ButtonRotator::Rotate() {
  if (!m_IsInAnim) StartRoutine(Spin());
}
void ButtonRotator::OnDisable() {
  StopAllRoutines();
  // A routine stopped halfway cannot clear the flag itself. If it stayed set, Rotate would do
  // nothing from then on.
  m_IsInAnim = false;
}
Routine ButtonRotator::Spin() {
  m_IsInAnim = true;
  const Vector3 start = Owner().EulerAngles();
  for (float t = 0; t < m_AnimDuration; co_await NextFrame()) {
    t += Time::DeltaTime();
    // With 2.2 s for the turn, t = 0.55 gives a quarter, 90 degrees past the start. The clamp ends
    // a long last frame at exactly one full turn.
    Owner().SetEulerAngles({start.x, start.y, Repeat(start.z + 360 * Clamp01(t / m_AnimDuration), 360)});
  }
  m_IsInAnim = false;
  Owner().SetLocalRotation({});
}

void AnimLoop::OnStart() {
  Ref<Animation> animation = Get<Animation>();
  if (animation->Clip()) animation->State(animation->Clip()->Name())->wrap = ClipWrap::kLoop;
  animation->SetWrap(ClipWrap::kLoop);
  animation->Play();
}

void AutoKillParticle::OnStart() {
  if (Ref<ParticleSystem> particles = GetBelow<ParticleSystem>())
    DestroyAfter(&Owner(), particles->main.duration);
}

}  // namespace Drivlo
