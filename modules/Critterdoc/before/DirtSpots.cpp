/*
 * Wears spots down by rubbing or by drops and reports a tool done when all its spots are gone.
 * Both tools go through ModPower, which keeps the strength and the look of a spot together. Cotton
 * looks for the end when the finger lifts, FlaskNew in each frame.
 */
#include "modules/Critterdoc/before/DirtSpots.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Critterdoc/before/Game_Controller.h"

using namespace engine;

namespace Before {

// Says true just once, on the call that brings power to 0 or below, as a spot that is gone returns
// early. Halfway, at 1.25 of 2.5, alpha is 0.625 either way; from there a spot that comes goes up
// to 1, and the others fade toward 0.25.
bool DirtSpots::ModPower(float by) {
  if (IsGone()) return false;
  power += by;
  float left = Clamp01(power / full_);
  if (Ref<SpriteRenderer> picture = Get<SpriteRenderer>())
    picture->SetColor(Color::White().WithAlpha(0.25f + 0.75f * (comes ? 1 - left : left)));
  if (IsGone() && !comes) Owner().SetActive(false);
  return IsGone();
}

static bool AllGone(const std::vector<Ref<DirtSpots>>& spots) {
  return std::all_of(spots.begin(), spots.end(), [](const Ref<DirtSpots>& spot) { return spot->IsGone(); });
}

void Cotton::Fields(FieldVisitor& f) {
  Tool::Fields(f);
  f("spots", spots), f("tip", tip);
}
void Cotton::OnTouchMove(const VTouch& touch) {
  Tool::OnTouchMove(touch);
  for (const Ref<DirtSpots>& spot : spots)
    if (spot->IsNear(Owner().Position().XY() + tip) && spot->ModPower(-touch.deltaPosition.Length()))
      Play(correctSound);
}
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
  next_ -= Time::DeltaTime();
  if (isPicked_ && next_ <= 0) {
    next_ = liquidDelay;
    Vector3 from = Owner().Position() + Vector3(tip, 0.1f);
    drops_.push_back({InstantiateAt(drop.Get(), from, {}, Owner().Parent())});
  }
  // Runs after release and after Done too, so drops on their way still land.
  std::erase_if(drops_, [this](Drop& one) { return !Falls(one); });
  if (!busy_ && AllGone(spots)) Done();
}
bool FlaskNew::Falls(Drop& one) {
  one.speed += 14 * Time::DeltaTime();
  one.object->Translate({0, -one.speed * Time::DeltaTime(), 0}, true);
  Vector2 place = one.object->Position().XY();
  auto hit = std::find_if(spots.begin(), spots.end(),
                          [&](const Ref<DirtSpots>& spot) { return !spot->IsGone() && spot->IsNear(place); });
  // Each drop takes 1, so a spot of 2.5 needs three.
  if (hit != spots.end()) {
    (*hit)->ModPower(-1);
    Play(cancelSound);
  }
  if (hit == spots.end() && place.y > kOffStage) return true;
  Destroy(one.object);
  return false;
}

}  // namespace Before
