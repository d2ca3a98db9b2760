/*
 * Checks the arithmetic that places and scales controls on a screen and picks a color from a
 * wheel.
 */
#include <gtest/gtest.h>

#include "modules/Gizmoro/spare/Fitting.h"
#include "modules/Gizmoro/spare/HUDRounds.h"

using namespace engine;
using namespace Gizmoro;

TEST(Controls, ControlsStayAtTheirShareOfTheScreen) {
  Vector3 place = AndroidWidgetRelativePosition::Place(
      {3, 7.6f, 1}, AndroidWidgetRelativePosition::RelativeToWidth, 0.25f, {1366, 768}, {2, 2, 1});
  // A quarter of 1366 is 341.5; divided by the scale 2 that is 170.75, rounded to 171. The 7.6 is
  // rounded too.
  EXPECT_TRUE(place == Vector3(171, 8, 1));
  EXPECT_EQ(AutoScalePanelIgnoreSD::ScaleFor(1800), 1);
  EXPECT_EQ(AutoScalePanelIgnoreSD::ScaleFor(1801), 2);
  EXPECT_EQ(AutoScalePanelIgnoreSD::ScaleFor(499), 0.5f);
}

TEST(Controls, TheColorOnTopOfTheWheelIsChosen) {
  EXPECT_EQ(HUDColorWheel::ColorAt(90, 8), 0);
  // Eight colors take 45 degrees each, counted from 90. Just below 90 it wraps to the last, 7.
  EXPECT_EQ(HUDColorWheel::ColorAt(135, 8), 1);
  EXPECT_EQ(HUDColorWheel::ColorAt(89, 8), 7);
}
