/*
 * Feeds drawn strokes point by point to the gesture resolver and checks the type it reports at the
 * end. Each stroke is a function of time that gives an offset, which is added to two starting
 * points, so the answer must depend on the way and not on the place.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "modules/Rollmira/spare/TouchGestureResolver.h"

using namespace Rollmira;
using engine::Vector2;

struct Stroke {
  const char* name;
  // A plain function pointer is enough, as the lambdas below capture nothing.
  Vector2 (*at)(float);  // over 0..1
  TouchGestureType type;
};
struct Gesture : testing::TestWithParam<Stroke> {};

TEST_P(Gesture, IsRecognisedWhereverItBegins) {
  TouchGestureResolver gesture;
  for (Vector2 from : {Vector2(0.5f, 0.5f), Vector2(0.1f, 0.8f)}) {
    // One resolver serves both starts; without this the second stroke would go on from the end of
    // the first.
    gesture.ResetGesturePoints();
    for (float t = 0; t <= 1; t += 0.01f) gesture.TryAddGesturePoint(from + GetParam().at(t));
    EXPECT_EQ(gesture.GetCurrentTouchGestureType(), GetParam().type);
  }
}
INSTANTIATE_TEST_SUITE_P(
    Strokes, Gesture,
    testing::Values(
        Stroke{"Side", [](float t) { return Vector2(-0.4f * t, 0); }, TouchGestureType::Horizontal},
        Stroke{"Up", [](float t) { return Vector2(0, 0.4f * t); }, TouchGestureType::Vertical},
        Stroke{"Circle", [](float t) { return Vector2(std::sin(t * 6.2f), std::cos(t * 6.2f)) * 0.1f; },
               TouchGestureType::Circular},
        Stroke{"Still", [](float t) { return Vector2(0.01f * t, 0); }, TouchGestureType::None}),
    [](const auto& info) { return info.param.name; });
