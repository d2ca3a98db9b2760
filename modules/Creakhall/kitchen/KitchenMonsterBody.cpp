/*
 * Simulates a soft outline as 36 distances from a middle, each with its own speed. Tick first
 * works out the shape the skin would like, from speed, kind and fingers, then cuts it where
 * something firm is in the way and spreads the lost area over the free points. Springs carry the
 * real distances toward that goal, so the skin lags and wobbles. ApplyForce only kicks the speeds,
 * and what it does shows in the next Tick.
 */
#include "modules/Creakhall/kitchen/KitchenMonsterBody.h"

#include <algorithm>
#include <cmath>

#include "modules/Creakhall/kitchen/KitchenFloor.h"

using namespace engine;

namespace Creakhall {

static constexpr float kStiffness = 230, kTension = 260, kDamping = 6.5f, kLeast = 0.15f;

static float AngleOf(size_t index) {
  return 2 * kPi * static_cast<float>(index) / KitchenMonsterBody::kPoints;
}

// Flatter the way it came, wider across.
void KitchenMonsterBody::ApplyForce(Vector2 change) {
  const Vector2 way = change.Normalized();
  const float strength = std::min(change.Length() * 0.45f, 6.0f) * radius_;
  for (size_t i = 0; i < kPoints; ++i) {
    const float along = Dot(WayAt(AngleOf(i)), way);
    // Along the way the factor is -1.2 on both ends, across it +0.8. A change of 12 up gives a
    // strength of 5.4 radii, so top and bottom start inward at about 6.5 radii a second. Before
    // the first Tick radius_ is 0 and a push leaves no trace.
    speeds_[i] += strength * (0.8f - 2 * along * along);
  }
}

KitchenMonsterBody::Radii KitchenMonsterBody::Wanted(const Place& place,
                                                     const std::vector<Pull>& pulls) const {
  Radii wanted;
  const Vector2 flight = place.velocity.Normalized();
  const float stretch = std::min(place.velocity.Length() * 0.012f, 0.2f);
  for (size_t i = 0; i < kPoints; ++i) {
    const Vector2 way = WayAt(AngleOf(i));
    const float along = Dot(way, flight);
    // Longer along the flight and thinner across it, by 0.12 at speed 10 and at most by 0.2.
    float factor = 1 + stretch * (2 * along * along - 1);
    for (const Pull& pull : pulls) {
      const float near = std::max(0.0f, Dot(way, pull.way));
      // The cube keeps a pull narrow: 60 degrees beside the finger only an eighth of it is left.
      factor *= 1 + (pull.factor - 1) * near * near * near;
    }
    wanted[i] = place.radius * factor * (place.outline ? place.outline(AngleOf(i) - place.angle) : 1);
  }
  return wanted;
}

// How far it is to something from a place, along a way.
static float WayTo(const KitchenMonsterBody::Side& side, Vector2 at, Vector2 way) {
  static constexpr float kFree = 1000;
  if (side.radius == 0) {
    const float facing = Dot(way, side.normal);
    // A floor 0.5 below is 0.5 away straight down, and 0.71 at 45 degrees. Ways that run nearly
    // along it or away from it count as free.
    return facing > 0.05f ? Dot(side.point - at, side.normal) / facing : kFree;
  }
  const Vector2 middle = side.point + side.normal * side.radius - at;
  const float along = Dot(middle, way), beside = middle.SqrLength() - along * along,
              deep = side.radius * side.radius - beside;
  // Where the way enters the circle: a middle 3 ahead with radius 1 is met at 2.
  return along > 0 && deep > 0 ? along - std::sqrt(deep) : kFree;
}

void KitchenMonsterBody::Tick(float seconds, const Place& place, const std::vector<Side>& sides,
                              const std::vector<Pull>& pulls) {
  // The first Tick starts at full size; otherwise the skin would spring up from nothing.
  if (radius_ == 0) radii_.fill(place.radius);
  at_ = place.at;
  radius_ = place.radius;
  Radii wanted = Wanted(place, pulls), most;
  float lost = 0, free = 0, all = 0;
  for (size_t i = 0; i < kPoints; ++i) {
    const Vector2 way = WayAt(AngleOf(i));
    most[i] = 3 * radius_;
    // Never below the least radius, so the Clamp further down keeps its limits in order.
    for (const Side& side : sides)
      most[i] = std::min(most[i], std::max(kLeast * radius_, WayTo(side, at_, way)));
    const float square = wanted[i] * wanted[i];
    all += square;
    if (wanted[i] > most[i])
      lost += square - most[i] * most[i];
    else
      free += square;
  }
  pressed_ = all > 0 ? lost / all : 0;
  // Squares stand for area. If 9 of 36 points at 1 are pressed to 0.5, 6.75 is lost and 27 is
  // free, so the others grow by the root of 1.25, about 1.12.
  const float swollen = free > 0 ? std::min(1.45f, std::sqrt(1 + lost / free)) : 1;
  // Every point has to see its neighbours as they were, or the result would depend on the order of
  // the loop.
  const Radii before = radii_;
  for (size_t i = 0; i < kPoints; ++i) {
    const float beside = (before[(i + 1) % kPoints] + before[(i + kPoints - 1) % kPoints]) / 2;
    const float goal = wanted[i] > most[i] ? most[i] : wanted[i] * swollen;
    speeds_[i] += (kStiffness * (goal - before[i]) + kTension * (beside - before[i])) * seconds;
    speeds_[i] *= std::exp(-kDamping * seconds);
    radii_[i] = Clamp(before[i] + speeds_[i] * seconds, kLeast * radius_, most[i]);
  }
}

Vector2 KitchenMonsterBody::Point(size_t index) const { return at_ + WayAt(AngleOf(index)) * radii_[index]; }

float KitchenMonsterBody::Area() const {
  float area = 0;
  for (size_t i = 0; i < kPoints; ++i)
    area += radii_[i] * radii_[(i + 1) % kPoints] * std::sin(2 * kPi / kPoints) / 2;
  return area;
}

Rect KitchenMonsterBody::Bounds() const {
  Vector2 low = Point(0), high = low;
  for (size_t i = 1; i < kPoints; ++i) {
    const Vector2 point = Point(i);
    low = {std::min(low.x, point.x), std::min(low.y, point.y)};
    high = {std::max(high.x, point.x), std::max(high.y, point.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace Creakhall
