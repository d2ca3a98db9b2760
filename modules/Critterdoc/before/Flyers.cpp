/*
 * Moves the small catchable things about their home place and settles how each is caught. Bubble
 * is done at the first touch, LeguanFly when it is carried close enough to its goal. Both call
 * Done themselves and leave FinishThis empty, so the end of a step doesn't move them.
 */
#include "modules/Critterdoc/before/Flyers.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Critterdoc/before/Puppet.h"

using namespace engine;

namespace Before {

void Flyer::Fields(FieldVisitor& f) {
  Tool::Fields(f);
  f("range", range), f("speed", speed);
}
void Flyer::OnFrame() {
  Tool::OnFrame();
  if (busy_ || isPicked_) return;
  // The home place shifts the phase, so that flyers with different homes don't move in step.
  float t = static_cast<float>(Time::Now()) * speed + home_.x * 3 + home_.y;
  Vector3 to = home_ + Vector3(std::sin(t), 0.7f * std::sin(1.7f * t)) * range;
  Owner().SetPosition(Lerp(Owner().Position(), to, 3 * Time::DeltaTime()));
}

void Bubble::OnTouchBegin(const VTouch&) {
  StopAllRoutines();
  StartRoutine(Burst());
  Done();
}
Routine Bubble::Burst() {
  for (float t = 0; t < 1; t += Time::DeltaTime() / 0.15f) {
    Owner().SetLocalScale(1 + 0.5f * t);
    Get<SpriteRenderer>()->SetColor(Color::White().WithAlpha(1 - t));
    co_await NextFrame();
  }
  Owner().SetActive(false);
}

void LeguanFly::Fields(FieldVisitor& f) {
  Flyer::Fields(f);
  f("moveToTransform", moveToTransform), f("staysThere", staysThere);
}
void LeguanFly::OnFrame() {
  Flyer::OnFrame();
  if (!isPicked_ || Distance(Owner().Position().XY(), moveToTransform->Position().XY()) > 0.8f) return;
  // Caught while the finger is still down; busy_ keeps the later OnTouchFinish from sending it
  // home.
  busy_ = true;
  isPicked_ = false;
  ShowEater("Eat");
  StartRoutine(MoveToGoalPos());
}
void LeguanFly::OnTouchBegin(const VTouch& touch) {
  Flyer::OnTouchBegin(touch);
  ShowEater("Offer");
}
void LeguanFly::OnTouchFinish(const VTouch& touch) {
  if (!busy_) ShowEater("Sick");
  Flyer::OnTouchFinish(touch);
}
void LeguanFly::ShowEater(const char* mood) const {
  if (Ref<Puppet> eater = moveToTransform->GetAbove<Puppet>()) eater->Play(mood);
}
Routine LeguanFly::MoveToGoalPos() {
  Vector3 goal = moveToTransform->Position();
  // Spreads those that stay by their home place, up to 0.25 sideways and 0 to 0.4 down.
  if (staysThere) goal += Vector3(0.25f * std::sin(home_.x * 5), 0.2f * std::sin(home_.y * 5) - 0.2f);
  co_await Glide({goal.x, goal.y, home_.z}, 0, 0.25f);
  Done();
  if (!staysThere) co_await Glide({home_.x < 0 ? -9.f : 9.f, 7, home_.z}, 179, 0.9f);
}

}  // namespace Before
