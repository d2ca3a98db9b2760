/*
 * Moves the things that are dragged, tapped or rubbed on the stage and finds out when their step
 * is done. A tool rises to home_, follows the finger while isPicked_ is set, and usually glides
 * back when it is let go too early. Success goes through Done(), which sets busy_ and fires
 * CorrectCallback a single time; busy_ stops further touches and the following of the finger.
 * Leaving is separate: FinishThis() has to be called for it. The subclasses mostly differ in what
 * they count as success.
 */
#include "modules/Critterdoc/Tools.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/Easing.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Critterdoc/Game_Controller.h"

using namespace engine;

namespace Critterdoc {

// Height at which tools enter and leave, and below which falling drops are removed.
constexpr float kOffStage = -8;

void Tool::Fields(FieldVisitor& f) {
  Touchable_Abstract::Fields(f);
  f("pickSound", pickSound), f("correctSound", correctSound), f("cancelSound", cancelSound);
}

// home_ must be read before the tool is moved down, or it would glide to the wrong place.
void Tool::OnCreate() {
  home_ = Owner().Position();
  Owner().SetPosition({home_.x, kOffStage, home_.z});
  StartRoutine(Glide(home_, 0, 0.8f));
}

// Moves and turns the tool over the given time, which must not be 0. t is capped at 1, so a long
// last frame can't overshoot. Other routines wait for it to go on after arrival.
Routine Tool::Glide(Vector3 to, float angle, float seconds) {
  Vector3 from = Owner().Position();
  Quaternion turned = Owner().Rotation(), upright = Quaternion::Euler(0, 0, angle);
  for (float t = 0; t < 1;) {
    t = std::min(t + Time::DeltaTime() / seconds, 1.f);
    float share = EaseOut(Easing::kCubic, t);
    Owner().SetPosition(Lerp(from, to, share));
    Owner().SetRotation(Lerp(turned, upright, share));
    co_await NextFrame();
  }
}

// Follows the finger. One that nobody takes wriggles now and then.
void Tool::OnFrame() {
  // From here on a routine or the finished state decides where the tool is.
  if (busy_) return;
  rested_ = isPicked_ ? 0 : rested_ + Time::DeltaTime();
  if (isPicked_)
    Owner().SetPosition(Lerp(Owner().Position(), {finger_, home_.z - 1}, 14 * Time::DeltaTime()));
  // Above 0 only in the last 0.7 of every 3.5 seconds. At a rest of 3 it is 0.2, which tilts the
  // tool by about -7 degrees.
  float wriggle = std::fmod(rested_, 3.5f) - 2.8f;
  // The wait of 1 second outlasts the glides of 0.8 and 0.35 seconds, which set the rotation too.
  if (rested_ > 1) Owner().SetLocalEulerAngles({0, 0, wriggle > 0 ? 9 * std::sin(wriggle * 27) : 0});
}

void Tool::OnTouchBegin(const VTouch& touch) {
  // A glide still under way would pull against the finger.
  StopAllRoutines();
  isPicked_ = true;
  finger_ = touch.position;
  Owner().SetLocalEulerAngles({});
  Play(pickSound);
}
void Tool::OnTouchFinish(const VTouch&) {
  isPicked_ = false;
  // If the step was completed while the finger was down, letting go neither sounds like a failure
  // nor sends the tool home.
  if (busy_) return;
  Play(cancelSound);
  StartRoutine(Glide(home_, 0, 0.35f));
}

// The flags are set before the callback, so whoever is called already finds the tool untouchable.
void Tool::Done() {
  if (std::exchange(done_, true)) return;
  busy_ = true, isPicked_ = false;
  Play(correctSound);
  CorrectCallback();
}
void Tool::FinishThis() { StartRoutine(Glide({Owner().Position().x, kOffStage, home_.z}, 0, 0.7f)); }

// --- DragDropObject

void DragDropObject::Fields(FieldVisitor& f) {
  Tool::Fields(f);
  f("moveToTransform", moveToTransform), f("distToHitGoal", distToHitGoal), f("staysOn", staysOn);
}

void DragDropObject::OnTouchFinish(const VTouch& touch) {
  // Measured from the finger and not from the tool, which trails behind it.
  if (Distance(moveToTransform->Position().XY(), touch.position) > distToHitGoal)
    return Tool::OnTouchFinish(touch);
  // Set before the glide, so that the tool can't be picked up again on its way.
  busy_ = true, isPicked_ = false;
  StartRoutine(MoveToGoalPos());
}

// Done() comes last: the step counts only when the tool lies in its place.
Routine DragDropObject::MoveToGoalPos() {
  Vector3 goal = moveToTransform->Position();
  co_await Glide({goal.x, goal.y, goal.z - 0.1f}, moveToTransform->EulerAngles().z, 0.25f);
  Owner().SetParent(moveToTransform->Parent());  // goes along with the animal
  moveToTransform->SetActive(false);
  Done();
}
void DragDropObject::FinishThis() {
  if (!staysOn) Tool::FinishThis();
}

// --- What flies

void Flyer::Fields(FieldVisitor& f) {
  Tool::Fields(f);
  f("range", range), f("speed", speed);
}
// Circles around home_ unless held or busy. The place at home goes into the phase, so flyers of
// equal speed don't move in step: 1 unit apart in x makes 3 radians.
void Flyer::OnFrame() {
  Tool::OnFrame();
  if (busy_ || isPicked_) return;
  float t = static_cast<float>(Time::Now()) * speed + home_.x * 3 + home_.y;
  Vector3 to = home_ + Vector3(std::sin(t), 0.7f * std::sin(1.7f * t)) * range;
  Owner().SetPosition(Lerp(Owner().Position(), to, 3 * Time::DeltaTime()));
}

// The entrance glide is stopped first; stopping later would end Burst() as well. Done() doesn't
// wait for the burst, and its busy_ keeps the bubble from flying on.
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
  // Tests the fly itself while it is still held, so it is caught without being let go.
  if (!isPicked_ || Distance(Owner().Position().XY(), moveToTransform->Position().XY()) > 0.8f) return;
  busy_ = true, isPicked_ = false;
  ShowEater("Eat");
  StartRoutine(MoveToGoalPos());
}
void LeguanFly::OnTouchBegin(const VTouch& touch) {
  Flyer::OnTouchBegin(touch);
  ShowEater("Offer");
}
void LeguanFly::OnTouchFinish(const VTouch& touch) {
  // A fly that was caught has set busy_, so the eater isn't shown sick when the finger lifts
  // afterwards.
  if (!busy_) ShowEater("Sick");
  Flyer::OnTouchFinish(touch);
}
void LeguanFly::ShowEater(const char* mood) const {
  if (Ref<Puppet> eater = moveToTransform->GetAbove<Puppet>()) eater->Play(mood);
}
// Those that stay are spread by their home place, up to 0.25 sideways and 0 to 0.4 down, so they
// needn't sit on one spot. Done() comes on arrival, before the others are thrown out toward the
// side they came from.
Routine LeguanFly::MoveToGoalPos() {
  Vector3 goal = moveToTransform->Position();
  if (staysThere) goal += Vector3(0.25f * std::sin(home_.x * 5), 0.2f * std::sin(home_.y * 5) - 0.2f);
  co_await Glide({goal.x, goal.y, home_.z}, 0, 0.25f);
  Done();
  if (!staysThere) co_await Glide({home_.x < 0 ? -9.f : 9.f, 7, home_.z}, 179, 0.9f);
}

void TurnOver::Fields(FieldVisitor& f) {
  Tool::Fields(f);
  f("animal", animal);
}
// An angle of 180 means on its back, 0 upright. Let go, the animal eases back to rocking by 7
// degrees around 180, or to 0 once done. Tool::OnFrame() is left out, so the tool itself doesn't
// follow the finger.
void TurnOver::OnFrame() {
  float rest = busy_ ? 0 : 180 + 7 * std::sin(static_cast<float>(Time::Now()) * 3);
  if (!isPicked_) angle_ = LerpAngle(angle_, rest, 7 * Time::DeltaTime());
  animal->SetTurned(angle_);
}
static float Direction(Vector2 way) { return std::atan2(way.y, way.x) * kRadToDeg; }
void TurnOver::OnTouchMove(const VTouch& touch) {
  if (busy_) return;
  Vector2 from = touch.position - home_.XY();
  // Adds how far the finger went around home_ since the last move. DeltaAngle takes the short way,
  // so from 175 to -175 counts as 10 degrees and not as -350.
  angle_ += DeltaAngle(Direction(from - touch.deltaPosition), Direction(from));
  if (std::abs(DeltaAngle(angle_, 0)) < 40) Done();
}

void Knot::Fields(FieldVisitor& f) {
  Tool::Fields(f);
  f("knots", knots), f("animal", animal);
}
void Knot::OnFrame() {
  // Also guards the index below: after the last knot currentStep_ equals knots.size().
  if (busy_) return;
  float wriggle = std::fmod(static_cast<float>(Time::Now()), 2.5f) - 1.8f;
  knots[currentStep_]->SetLocalEulerAngles({0, 0, wriggle > 0 ? 9 * std::sin(wriggle * 27) : 0});
}
void Knot::OnTouchBegin(const VTouch& touch) {
  animal->Tickle();
  isPicked_ = true;
  finger_ = touch.position;
}
// finger_ keeps the place where the touch began. Starting 2.5 above or below home_, the finger
// must come within 1.5 of that height. Clearing isPicked_ allows one step per touch.
void Knot::OnTouchMove(const VTouch& touch) {
  float before = std::abs(finger_.y - home_.y), now = std::abs(touch.position.y - home_.y);
  if (!isPicked_ || busy_ || before - now < 1) return;
  isPicked_ = false;
  knots[currentStep_]->SetActive(false);
  if (++currentStep_ == knots.size()) return Done();
  knots[currentStep_]->SetActive(true);
  animal->Hop();
  Play(pickSound);
}

// --- Spots, and what takes them away

bool DirtSpots::ModPower(float by) {
  // A spot already gone gives false, so true is returned just once, by the call that uses it up.
  if (IsGone()) return false;
  power += by;
  // Opacity runs from 1 down to 0.25, then the spot vanishes. With 1 of 2.5 left it is 0.55.
  if (Ref<SpriteRenderer> picture = Get<SpriteRenderer>())
    picture->SetColor(Color::White().WithAlpha(0.25f + 0.75f * Clamp01(power / full_)));
  if (IsGone()) Owner().SetActive(false);
  return IsGone();
}

// Also true for an empty list.
static bool AllGone(const std::vector<Ref<DirtSpots>>& spots) {
  return std::all_of(spots.begin(), spots.end(), [](const Ref<DirtSpots>& spot) { return spot->IsGone(); });
}

void Cotton::Fields(FieldVisitor& f) {
  Tool::Fields(f);
  f("spots", spots), f("tip", tip);
}
void Cotton::OnTouchMove(const VTouch& touch) {
  Tool::OnTouchMove(touch);
  // Wear equals the length of the finger's movement, so holding still does nothing. Only spots
  // near the tip lose power.
  for (const Ref<DirtSpots>& spot : spots)
    if (spot->IsNear(Owner().Position().XY() + tip) && spot->ModPower(-touch.deltaPosition.Length()))
      Play(correctSound);
}
// Rubbing everything away isn't enough: the step is done on release. Otherwise the tool goes home
// and the spots keep their wear.
void Cotton::OnTouchFinish(const VTouch& touch) {
  if (AllGone(spots))
    Done();
  else
    Tool::OnTouchFinish(touch);
}

void FlaskNew::Fields(FieldVisitor& f) {
  Tool::Fields(f);
  f("spots", spots), f("drop", drop), f("tip", tip), f("liquidDelay", liquidDelay);
}
void FlaskNew::OnFrame() {
  Tool::OnFrame();
  // Runs on while the flask isn't held, so after a rest the first drop comes at once.
  next_ -= Time::DeltaTime();
  if (isPicked_ && next_ <= 0) {
    next_ = liquidDelay;
    Vector3 from = Owner().Position() + Vector3(tip, 0.1f);
    drops_.push_back({InstantiateAt(drop.Get(), from, {}, Owner().Parent())});
  }
  // Falls() both moves a drop and tells whether to keep it. This runs even when the flask is let
  // go or done, so drops in the air finish their fall.
  std::erase_if(drops_, [this](Drop& one) { return !Falls(one); });
  if (!busy_ && AllGone(spots)) Done();
}
// A drop takes 1 from the first remaining spot it meets and is then destroyed. A spot with a power
// of 2.5 needs three.
bool FlaskNew::Falls(Drop& one) {
  one.speed += 14 * Time::DeltaTime();
  one.object->Translate({0, -one.speed * Time::DeltaTime(), 0}, true);
  Vector2 place = one.object->Position().XY();
  auto hit = std::find_if(spots.begin(), spots.end(),
                          [&](const Ref<DirtSpots>& spot) { return !spot->IsGone() && spot->IsNear(place); });
  if (hit != spots.end()) (*hit)->ModPower(-1), Play(cancelSound);
  if (hit == spots.end() && place.y > kOffStage) return true;
  Destroy(one.object);
  return false;
}

}  // namespace Critterdoc
