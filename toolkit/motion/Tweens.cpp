/*
 * Keeps a record for each motion that was started; OnFrame advances its time and hands the share
 * to its update. Move, Scale, Turn and Punch note the object's state when they are called, not
 * when a delay is over. Stopping only marks a record, which OnFrame removes after its round.
 */
#include "toolkit/motion/Tweens.h"

#include "engine/core/Time.h"

using namespace engine;

namespace Toolkit {

void Tweens::Run(Tween tween, Update update) {
  running_.push_back(std::make_shared<Running>(Running{std::move(tween), std::move(update)}));
}

void Tweens::Stop(const std::string& name) {
  for (const auto& running : running_)
    if (running->tween.name == name) running->over = true;
}
void Tweens::StopAll() {
  for (const auto& running : running_) running->over = true;
}

bool Tweens::IsRunning(const std::string& name) const {
  return std::any_of(running_.begin(), running_.end(),
                     [&](const auto& r) { return !r->over && r->tween.name == name; });
}

// Callbacks may start and stop others, this one too.
void Tweens::OnFrame() {
  // The copy keeps the records alive and the walk valid when a callback calls Run; what is started
  // there first moves in the next frame.
  std::vector<std::shared_ptr<Running>> now = running_;
  for (const auto& running : now)
    if (!running->over) Step(*running);
  std::erase_if(running_, [](const auto& running) { return running->over; });
}

static float Share(const Tween& tween, float time) {
  return tween.curve.Empty() ? Ease(tween.easing, tween.side, time) : tween.curve(time);
}

void Tweens::Step(Running& running) {
  const Tween& tween = running.tween;
  running.time += tween.unscaled ? Time::UnscaledDeltaTime() : Time::DeltaTime();
  float time = running.time - tween.delay;
  if (time < 0) return;
  if (!std::exchange(running.begun, true)) tween.started();
  bool ends = time >= tween.seconds;
  // With a delay of 1, a length of 2 and a running time of 3.1, the update gets 1 and the time
  // goes back to 1.1, past the delay.
  if (ends && tween.loop)
    running.time = tween.delay + (tween.seconds > 0 ? std::fmod(time, tween.seconds) : 0);
  // A length of 0 ends at once, so it never gets to the division.
  running.update(ends ? 1 : Share(tween, time / tween.seconds));
  // An update that stops its own tween also prevents completed.
  if (!ends || tween.loop || running.over) return;
  running.over = true;
  tween.completed();
}

void Tweens::Move(Tween tween, const Vector3& position) {
  Run(std::move(tween), {this, [this, from = Owner().LocalPosition(), position](float share) {
                           Owner().SetLocalPosition(from + (position - from) * share);
                         }});
}
void Tweens::Scale(Tween tween, const Vector3& scale) {
  Run(std::move(tween), {this, [this, from = Owner().LocalScale(), scale](float share) {
                           Owner().SetLocalScale(from + (scale - from) * share);
                         }});
}
void Tweens::Turn(Tween tween, const Vector3& degrees) {
  Vector3 from = Owner().LocalEulerAngles();
  // From 350 to 10 degrees this is 20, not -340.
  Vector3 way{DeltaAngle(from.x, degrees.x), DeltaAngle(from.y, degrees.y), DeltaAngle(from.z, degrees.z)};
  Run(std::move(tween),
      {this, [this, from, way](float share) { Owner().SetLocalEulerAngles(from + way * share); }});
}

void Tweens::Punch(Tween tween, const Vector3& way) {
  tween.curve = Curve::Linear(0, 1);
  Run(std::move(tween), {this, [this, from = Owner().LocalPosition(), way](float share) {
                           // At a share of 0.1 it is out by 0.81 of the way, at 0.3 by 0.49 on the
                           // other side, and at 1 back at the start.
                           float swing = std::sin(share * kPi * 5) * (1 - share) * (1 - share);
                           Owner().SetLocalPosition(from + way * swing);
                         }});
}

}  // namespace Toolkit
