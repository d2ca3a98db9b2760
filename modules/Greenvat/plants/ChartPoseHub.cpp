/*
 * Picks the names of the eye and mouth poses for a personality from two fixed tables, whose order
 * is that of the personality numbers.
 */
#include "modules/Greenvat/plants/ChartPoseHub.h"

#include <array>

#include "engine/core/Random.h"

using namespace engine;

namespace Greenvat {

static constexpr int kNeutral = 2, kNone = 5;

static size_t IndexOf(int personality) {
  // Keeps the index within the six poses: -1 and 9 both become 5, the last one.
  return static_cast<size_t>(personality < 0 || personality > kNone ? kNone : personality);
}

std::string_view ChartPoseHub::EyePoseOf(int personality) {
  static constexpr std::array<std::string_view, 6> kPoses{"EyeAngryLoop", "EyeAngryLoop", "Idle",
                                                          "Idle",         "Idle",         "EyeSleepyLoop"};
  return kPoses[IndexOf(personality)];
}

std::string_view ChartPoseHub::MouthPoseOf(int personality) {
  static constexpr std::array<std::string_view, 6> kPoses{"MouthAngryLoop",      "MouthAngryLoop",
                                                          "MouthReactSurprised", "MouthReactLaughter",
                                                          "MouthHappyLoop",      "MouthReactSurprised"};
  // A neutral mouth is drawn anew at each call: idle in about six of ten, otherwise the surprised
  // one from the table.
  if (personality == kNeutral && Random::Value() < 0.6f) return "Idle";
  return kPoses[IndexOf(personality)];
}

}  // namespace Greenvat
