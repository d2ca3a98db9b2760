/*
 * Checks which arms of a colour wheel are hidden at a given rotation, and that those in view keep
 * apart while it turns through a cycle of 600 degrees.
 */
#include <gtest/gtest.h>

#include "modules/Facelet/gui/ColorSelectWheel.h"

using Facelet::WheelTurn;

static int HiddenArms(float rotation) {
  int hidden = 0;
  for (int arm = 0; arm < WheelTurn::kArms; ++arm) hidden += WheelTurn{rotation}.IsHidden(arm);
  return hidden;
}

TEST(ColorWheel, AnyArmComesOutTowardsTheMiddle) {
  for (int arm = 0; arm < WheelTurn::kArms; ++arm) {
    WheelTurn turn;
    turn.BringOut(arm);
    EXPECT_FALSE(turn.IsHidden(arm)) << arm;
    EXPECT_FLOAT_EQ(turn.AngleOf(arm), 270) << arm;
  }
}

TEST(ColorWheel, ArmsThatAreOutNeverShareAPlace) {
  EXPECT_EQ(HiddenArms(30), 9);
  EXPECT_EQ(HiddenArms(45), 8);
  EXPECT_EQ(HiddenArms(590), 8) << "the hidden ones go on at the first arm";
  for (float rotation = 5; rotation < 600; rotation += 10) {
    WheelTurn turn{rotation};
    bool taken[12] = {};
    for (int arm = 0; arm < WheelTurn::kArms; ++arm) {
      if (turn.IsHidden(arm)) continue;
      // Twelve places of 30 degrees make a full circle, so an arm at 270 takes place 9. Hidden
      // arms are skipped, as they may share a place.
      bool& place = taken[static_cast<int>(turn.AngleOf(arm) / 30)];
      EXPECT_FALSE(place) << arm << " at " << rotation;
      place = true;
    }
  }
}

TEST(ColorWheel, ItTurnsOnWithoutEnd) {
  WheelTurn turn{590};
  // 590 + 20 = 610, which wraps to 10.
  turn.Turn(20);
  EXPECT_FLOAT_EQ(turn.rotation, 10);
  turn.Turn(-20);
  EXPECT_FLOAT_EQ(turn.rotation, 590);
}
