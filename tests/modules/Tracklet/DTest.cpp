/*
 * Checks that numbered gaps are filled, that only a failed check is logged, and that a lone brace
 * does no harm.
 */
#include "modules/Tracklet/spare/D.h"
#include "tests/engine/scene/WorldTest.h"

using Tracklet::D;

struct DTest : WorldTest {};

TEST_F(DTest, FillsInValuesAndComplainsOnlyOfWhatDoesNotHold) {
  D::warn("{0} of {1} wagons", 2, "five");
  D::check(true, "rails");
  D::check(false, "steam {");
  EXPECT_EQ(Logged(), "2 of five wagons\nassert failed! steam {\n");
}
