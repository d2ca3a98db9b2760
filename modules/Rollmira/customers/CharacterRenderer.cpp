/*
 * Shows a customer's props and moves the chopsticks between hand and pocket. Setup hangs them on
 * the body's bones, so it needs the animator's food pivot in place. The strength of the phone's
 * glow is kept as the scale of its locator: Glow sets it, and LateTick draws it, sounds it and
 * lets it fade.
 */
#include "modules/Rollmira/customers/CharacterRenderer.h"

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/customers/Character.h"
#include "modules/Rollmira/stations/Station.h"

using namespace engine;

namespace Rollmira {

void CharacterRenderer::Fields(FieldVisitor& f) {
  f("chopsticks", chopsticks), f("breastpocketChopsticks", breastpocketChopsticks), f("phone", phone),
      f("phoneHalo", phoneHalo);
  f("phoneHaloLocator", phoneHaloLocator), f("watchPrefab", watchPrefab), f("watchPivot", watchPivot);
  f("watchOffset", watchOffset), f("watchRotation", watchRotation), f("watchScale", watchScale);
}

void CharacterRenderer::Setup() {
  const CharacterAnimator& animator = TheCharacter().characterAnimator;
  // Beside the food pivot, under the same parent, so they follow the hand just as the food does.
  chopsticks->SetParent(&*animator.foodPivot->Parent(), KeepPose::kLocal);
  chopsticks->SetLocalPosition(animator.foodPivot->LocalPosition());
  if (HasPocket())
    breastpocketChopsticks->Parent()->SetParent(&*TheCharacter().Owner().FindBelow("Chest"),
                                                KeepPose::kLocal);
  // chopstickActive_ starts out true, so this first call gets past the early return and really
  // puts them away.
  SetChopSticksRenderer(false);
  Glow(0);
  Place wrist = watchPivot.empty() ? nullptr : TheCharacter().Owner().FindBelow(watchPivot);
  if (!wrist || !watchPrefab) return;
  Place watch = Instantiate(&*watchPrefab, &*wrist);
  watch->SetLocalPosition(watchOffset);
  watch->SetLocalEulerAngles(watchRotation);
  watch->SetLocalScale(watchScale);
}

void CharacterRenderer::SetChopSticksRenderer(bool enabled) {
  if (enabled == chopstickActive_) return;
  chopsticks->SetActive(enabled);
  if (HasPocket()) breastpocketChopsticks->SetActive(!enabled);
  chopstickActive_ = enabled;
}

void CharacterRenderer::PointChopsticks(const Vector3& at) const {
  Vector3 way = at - chopsticks->Position();
  // Nearer than 0.1 (0.01 squared) the direction says too little, so they keep their rotation.
  if (way.SqrLength() > 0.01f) chopsticks->SetRotation(Quaternion::LookRotation(way));
}

// The phone is heard once a glow.
void CharacterRenderer::LateTick() {
  float glow = phoneHaloLocator->LocalScale().x;
  PropertyBlock block;
  block.SetColor("_Color", Color::White().WithAlpha(glow));
  phoneHalo->SetPropertyBlock(block);
  phoneHalo->SetEnabled(glow > 0);
  if (glow > 0 && !didPlayPhoneSound_) TheCharacter().characterAudio.PlayPhoneFX();
  didPlayPhoneSound_ = glow > 0;
  // Fades by 1 a second: a glow of 0.5 lasts half a second. At 0 the sound is ready for the next
  // glow.
  if (glow > 0) Glow(std::max(glow - Time::DeltaTime(), 0.f));
}

}  // namespace Rollmira
