#include "modules/Drivlo/world/Responses.h"

#include "engine/animation/Animation.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/particles/ParticleSystem.h"
#include "modules/Drivlo/system/GameSettings.h"

using namespace engine;

namespace Drivlo {

void QVAnimationController::Blend(const std::string& clip) {
  if (clip.empty()) return;
  Get<Animation>()->Rewind(clip);
  Get<Animation>()->CrossFade(clip);
}

void QVColorController::Fields(FieldVisitor& f) {
  f("m_ActiveColor", activeColor), f("m_InactiveColor", inactiveColor), f("m_ActivateTime", activateTime),
      f("m_DeactivateTime", deactivateTime);
}
void QVColorController::Show() {
  PropertyBlock look;
  look.SetColor("_Color", Lerp(inactiveColor, activeColor, lit_));
  Get<Renderer>()->SetPropertyBlock(look);
}
void QVColorController::OnFrame() {
  float before = lit_, seconds = isActivating ? activateTime : deactivateTime;
  lit_ = MoveTowards(lit_, isActivating ? 1 : 0, Time::DeltaTime() / seconds);
  if (lit_ != before) Show();
}

void QVParticleController::doActivate() { m_Particles->Get<ParticleSystem>()->Play(); }
void QVParticleController::doDeactivate() { m_Particles->Get<ParticleSystem>()->Stop(); }

void QVSoundController::doActivate() {
  if (!randomSounds.empty())
    QVGameSettings::Play(
        randomSounds[static_cast<size_t>(Random::Range(0, static_cast<int>(randomSounds.size())))], 0.5f);
}

void QVTimedAnimation::Fields(FieldVisitor& f) {
  f("m_Activate", activateAnimationName), f("m_Deactivate", deactivateAnimationName),
      f("m_ActiveTime", activeTime), f("m_InactiveTime", inactiveTime);
}
void QVTimedAnimation::OnStart() { Get<Animation>()->Play(deactivateAnimationName); }
void QVTimedAnimation::OnFrame() {
  Ref<Animation> figure = Get<Animation>();
  if (figure->IsPlaying()) return;
  waited_ += Time::DeltaTime();
  if (waited_ < (isActive ? activeTime : inactiveTime)) return;
  waited_ = 0;
  isActive = !isActive;
  figure->Play(isActive ? activateAnimationName : deactivateAnimationName);
}

}  // namespace Drivlo
