/*
 * Makes three trail objects under the animal controller and flies each along a curve with one
 * control point, mid_. Init has to set the ends and the time before the first frame; OnFrame
 * destroys the object when its curve reaches 1.
 */
#include "modules/Wildmere/effects/AnimalTrail.h"

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/sounds/AudioHub.h"

using namespace engine;

namespace Wildmere {

void AnimalTrail::MakeTrails(const Vector3& from, const Vector3& to, float duration) {
  AnimalController& animals = *AnimalController::Instance();
  for (int side = 0; side < 3; ++side)
    Instantiate(animals.Trail, &animals.Owner())->Init(from, to, duration, side);
  AudioHub::Play("NewAnimalAppeardSwish", from);
}

// The first one high above its end, the others leaning to both sides.
void AnimalTrail::Init(const Vector3& start, const Vector3& end, float seconds, int side) {
  constexpr Vector3 kHigh(0, 40, 0);
  from = start;
  to = mid_ = end;
  if (side == 0) {
    mid_ += kHigh;
  } else {
    // Turns the lifted point about the line of flight, by 45 degrees to one side or the other.
    const Quaternion along = Quaternion::FromTo({0, 0, 1}, (to - from).Normalized()),
                     lean = Quaternion::Euler(0, 0, side == 1 ? 45.0f : -45.0f);
    mid_ += (along * lean) * kHigh;
  }
  Owner().SetPosition(from);
  timer_ = 0;
  // After the move, or the band would reach back to where the object was made.
  Get<TrailRenderer>()->Clear();
  duration = seconds;
}

void AnimalTrail::OnFrame() {
  timer_ += Time::DeltaTime();
  const float way = curve(timer_ / duration), a = Clamp01(way);
  if (way >= 1) Destroy(&Owner());
  // Halfway, mid_ counts for half and each end for a quarter: with both ends at height 0, the
  // first band is at 20.
  Owner().SetPosition(Lerp(Lerp(from, mid_, a), Lerp(mid_, to, a), a));
}

}  // namespace Wildmere
