/*
 * Watches one passing plant for one pot: the constructor makes the plant greet the piece, and each
 * Tick turns the nearby pieces to it, pokes the piece when its velocity jumps, and tells whether
 * it is still near.
 */
#include "modules/Greenvat/pots/PottedPlantInteractedObject.h"

#include <cmath>
#include <utility>

#include "modules/Greenvat/pots/PottedPlant.h"

using namespace engine;

namespace Greenvat {

PottedPlantInteractedObject::PottedPlantInteractedObject(PottedPlant& pot, PottedPlantSegment& piece,
                                                         CharacterPlant& plant)
    : pot_(pot), segment(piece), plant_(&plant) {
  plant.Figure().AttachmentPoints().AnimateHappyReaction();
  plant.LookAt().LookAtPosition(segment.GetCenterPosition() - Vector3(0, 0, 5), 0.3f, 1.5f);
}

void PottedPlantInteractedObject::PropagateLookAt(const Vector3& position, int levels, float weight,
                                                  float seconds) const {
  segment.LookAtPos(position, weight, seconds);
  for (int i = 1; i < levels; ++i) {
    // The weights are 1, then 0.8, 0.64 and so on, for the pieces above and below alike.
    weight *= 0.8f;
    for (const int diff : {i, -i})
      if (PottedPlantSegment* next = pot_.GetSegment(segment, diff))
        next->LookAtPos(position, weight, seconds);
  }
}

bool PottedPlantInteractedObject::Tick(float seconds) {
  static constexpr float kStarts = 0.2f;
  // A plant that is gone ends it; a frame without time keeps it and avoids dividing by zero.
  if (!plant_ || seconds <= 0) return static_cast<bool>(plant_);
  const Vector3 b = plant_->GetCenterPosition(), c = segment.GetCenterPosition();
  const Vector3 velocity = (b - prevPos_) / seconds, before = std::exchange(velocity_, velocity);
  prevPos_ = b;
  PropagateLookAt({b.x, b.y, c.z - 1}, 5, 1, seconds);
  if (!std::exchange(unsetup_, false) && Distance(velocity, before) > kStarts) segment.AnimatePoke(1, 0);
  // Height counts three times once the plant is above 3, and depth a tenth. It ends at 6.6: a
  // plant at height 4 over a centre at 1 counts as 9 away.
  const float high = (b.y > 3 ? 3.0f : 1.0f) * (b.y - c.y), deep = 0.1f * (b.z - c.z);
  return Vector3(b.x - c.x, high, deep).Length() < 1.1f * maxDist;
}

}  // namespace Greenvat
