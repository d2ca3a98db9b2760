/*
 * Tells meadow from road by measuring how far a place is from the middle line of each ring.
 */
#include "modules/Drivlo/world/Roads.h"

#include <algorithm>

using namespace engine;

namespace Drivlo {

bool Roads::IsSoftAt(const Vector3& place) const {
  constexpr float kOnTheGround = 0.4f;
  // With a radius of 32 and a width of 10.6, the road lies between 26.7 and 37.3 from a center.
  // Places at 0.4 or higher are never soft.
  return place.y < kOnTheGround && std::none_of(m_Centers.begin(), m_Centers.end(), [&](Vector2 center) {
           return std::abs(std::hypot(place.x - center.x, place.z - center.y) - m_Radius) < m_Width / 2;
         });
}

}  // namespace Drivlo
