/*
 * Lets a thing follow the finger, shrinks it near the mouth, and flies it back to the place, size
 * and turn that OnStart has saved.
 */
#include "modules/Critterdoc/feeding/Food_oldstyle.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "framework/base/values/MathUtil.h"
#include "modules/Critterdoc/feeding/Feed_Animal.h"
#include "modules/Critterdoc/touch/ViewPlane.h"

using namespace engine;

namespace Critterdoc {

void Food_oldstyle::OnStart() {
  Pickable::OnStart();
  startPos_ = Owner().Position();
  startScale_ = Owner().LocalScale();
  startRot_ = Owner().Rotation();
}

void Food_oldstyle::OnTouchBegin(const VTouch& touch) {
  // Caught in mid-flight, it would otherwise be pulled between the finger and the way home.
  StopRoutine("FlyBack");
  OnTouchMove(touch);
}

void Food_oldstyle::OnTouchMove(const VTouch& touch) {
  constexpr float kSmall = 0.75f, kReach = 0.35f, kBeforeGuest = -2;
  Owner().SetPosition(WorldPoint(touch.position, kBeforeGuest));
  Ref<MouthScript> mouth = World::FindFirst<MouthScript>();
  if (!mouth) return;
  float way = Distance(SeenAt(mouth->Owner().Position(), kBeforeGuest), Owner().Position());
  // At distance 2 the share is 0.7 and the size 0.925; it is full from about 2.86 on and never
  // below 0.8125.
  Owner().SetLocalScale(startScale_ * Lerp(kSmall, 1, Clamp(way * kReach, 0.25f, 1.f)));
}

Routine Food_oldstyle::FlyBack() {
  const Vector3 from = Owner().Position(), scale = Owner().LocalScale(), up(0, 2, 0);
  const Quaternion turn = Owner().Rotation();
  for (float t = 0; t < 1; co_await NextFrame()) {
    // Gains 2.5 per second, so the flight takes 0.4 s from any distance.
    t = std::min(t + Time::DeltaTime() * 2.5f, 1.f);
    // Both middle points lie 2 above the ends, which bends the way into an arc.
    Owner().SetPosition(MirelUtils::MathUtil::Bezier(from, from + up, startPos_ + up, startPos_, t));
    Owner().SetLocalScale(Lerp(scale, startScale_, t));
    Owner().SetRotation(Slerp(turn, startRot_, t));
  }
}

}  // namespace Critterdoc
