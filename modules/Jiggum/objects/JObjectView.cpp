/*
 * Keeps a thing's clocks, answers taps, magic and blasts, and works out how large it is shown.
 * Tick drives the clocks that the toggle delay, the shake and the scale animation read. Taps and
 * magic end in Trigger where the blueprint allows it, which does the sound, the switch and the
 * particles.
 */
#include "modules/Jiggum/objects/JObjectView.h"

#include "modules/Jiggum/effects/JelliesParticleHub.h"
#include "modules/Jiggum/sounds/JelliesAudioHubGame.h"
#include "modules/Jiggum/world/Realm.h"

using namespace engine;

namespace Jiggum {

static constexpr float TOGGLE_DELAY = 0.05f;

bool JObjectView::IsOn() const { return root_->ToggleOn; }

void JObjectView::Tick(float seconds) {
  age += seconds;
  sinceUse += seconds;
  scaling_.time += seconds;
  Ease(on, IsOn() ? 1 : 0, seconds);
}

// --- Used

void JObjectView::Trigger() {
  const JObjectBlueprint& blueprint = *root_->Blueprint;
  sinceUse = 0;
  JelliesAudioHubGame::PlayObject(blueprint.TriggerSound);
  // After a toggle at age 1.00 another at 1.04 is ignored, though the sound still plays.
  // lastToggleTime_ starts at -1, so a new view can switch at once.
  if (blueprint.Toggle && age - lastToggleTime_ > TOGGLE_DELAY) {
    lastToggleTime_ = age;
    realm_->ToggleObject(*root_);
  }
  if (!blueprint.TriggerParticles.empty())
    JelliesParticleHub::Fire(blueprint.TriggerParticles, root_->Center());
}

void JObjectView::OnTap() {
  PrepareDeleteAnimation();
  if (root_->Blueprint->TriggerOnTap) Trigger();
}

void JObjectView::MagicTrigger() {
  if (!root_->Blueprint->TriggerOnMagic) return;
  PrepareDeleteAnimation();
  Trigger();
}

void JObjectView::HandleExplosion() { realm_->DeleteObject(*root_, {false, false, true}); }

void JObjectView::FireMagicEffect() const { JelliesParticleHub::Fire("MagicJelly", root_->Center()); }

// --- How it moves

void JObjectView::PrepareDeleteAnimation(float duration) {
  const JObjectHub& hub = JObjectHub::Get();
  scaling_ = {&hub.PrepareDeleteCurve, duration > 0 ? duration : hub.PrepareDeleteLenght, 1, 0.8f, 0};
}
void JObjectView::AnimateTapCreate() {
  const JObjectHub& hub = JObjectHub::Get();
  scaling_ = {&hub.TapCreateCurve, hub.TapCreateLength, 0.2f, 1, 0};
}

Vector2 JObjectView::Scale() const {
  // Also keeps a duration of 0 from dividing. After the end the size is 1, whatever the target
  // was.
  if (!scaling_.curve || scaling_.time >= scaling_.duration) return {1, 1};
  const float size =
      LerpUnclamped(scaling_.start, scaling_.target, (*scaling_.curve)(scaling_.time / scaling_.duration));
  return {size, size};
}

}  // namespace Jiggum
