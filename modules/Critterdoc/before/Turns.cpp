/*
 * Two bare-handed jobs, both steered by touch and both ending in the Done() they inherit from
 * Tool. While it is free, TurnOver adds the finger's turning about home_ to an angle, and OnFrame
 * hands that angle to the animal. Knot compares the finger's height with where the touch began and
 * shows the next of its knots for each push that is long enough.
 */
#include "modules/Critterdoc/before/Turns.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Critterdoc/before/Game_Controller.h"

using namespace engine;

namespace Before {

void TurnOver::Fields(FieldVisitor& f) {
  Tool::Fields(f);
  f("animal", animal);
}
void TurnOver::OnFrame() {
  float rest = busy_ ? 0 : 180 + 7 * std::sin(static_cast<float>(Time::Now()) * 3);
  // While a finger holds the animal the angle stays as the finger left it; otherwise it eases
  // toward rest, which sways between 173 and 187 degrees, or is 0 once busy_ is set.
  if (!isPicked_) angle_ = LerpAngle(angle_, rest, 7 * Time::DeltaTime());
  animal->SetTurned(angle_);
}
static float Direction(Vector2 way) { return std::atan2(way.y, way.x) * kRadToDeg; }
void TurnOver::OnTouchMove(const VTouch& touch) {
  if (busy_) return;
  Vector2 from = touch.position - home_.XY();
  // DeltaAngle takes the short way round, so a finger that crosses from 179 to -179 degrees adds 2
  // and not -358.
  angle_ += DeltaAngle(Direction(from - touch.deltaPosition), Direction(from));
  if (std::abs(DeltaAngle(angle_, 0)) < 40) Done();
}

void Knot::Fields(FieldVisitor& f) {
  Tool::Fields(f);
  f("knots", knots), f("animal", animal);
}
void Knot::OnFrame() {
  if (busy_) return;
  // Above 0 for the last 0.7 of every 2.5 seconds, so the knot rests for 1.8 seconds and then
  // shakes by up to 9 degrees.
  float wriggle = std::fmod(static_cast<float>(Time::Now()), 2.5f) - 1.8f;
  knots[currentStep_]->SetLocalEulerAngles({0, 0, wriggle > 0 ? 9 * std::sin(wriggle * 27) : 0});
}
void Knot::OnTouchBegin(const VTouch& touch) {
  animal->Tickle();
  isPicked_ = true;
  finger_ = touch.position;
}
void Knot::OnTouchMove(const VTouch& touch) {
  float before = std::abs(finger_.y - home_.y), now = std::abs(touch.position.y - home_.y);
  // The finger must come at least 1 unit nearer to the height of home_ than where it began: from
  // 2.5 to 1.4 counts, while a touch that begins 0.8 away can't.
  if (!isPicked_ || busy_ || before - now < 1) return;
  // One touch loosens one step; the finger has to lift and begin again for the next.
  isPicked_ = false;
  knots[currentStep_]->SetActive(false);
  // After the last knot currentStep_ equals knots.size(), so it must not be used as an index any
  // more.
  if (++currentStep_ == knots.size()) return Done();
  knots[currentStep_]->SetActive(true);
  animal->Hop();
  Play(pickSound);
}

}  // namespace Before
