// The landscape as a child plays in it.
#include "tests/modules/ToyTest.h"

namespace {

struct WildmerePlay : ToyTest {
  WildmerePlay() : ToyTest("Wildmere") {}
};

TEST_F(WildmerePlay, OaksBringDeerAndWithoutTreesAnimalsLeave) {
  // Over all that is on the screen.
  std::string fell = "press 0.2,0.85\n";
  for (int row = 1; row <= 15; ++row)
    fell += std::string(row % 2 ? "move 0.9," : "move 0.1,") + std::to_string(0.85 - 0.04 * row) + " 0.4\n";
  fell += "lift\n";
  Visit(R"(wait 8
tap Tree
wait 0.6
tap Oak
wait 0.4
press 0.45,0.6
move 0.5,0.6 2
move 0.5,0.53 1
move 0.45,0.53 1
expect 20 somebody moves in: Deer
lift
tap Axe
)" + fell + R"(press Globe
move 0.6,0.1 0.6
lift
wait 1.5
)" + fell + R"(expect 25 somebody leaves
key back
expect 8 selected icon)",
        "--set seed=3");
}

TEST_F(WildmerePlay, TheGlassLeadsToTheGroundWhereAnimalsEatWhatIsThrown) {
  Visit(R"(wait 8.5
press Magnifier
move 0.39,0.52 0.8
lift
wait 3
press BlueBerry
move 0.45,0.5 0.4
lift
press RedBerry
move 0.5,0.55 0.4
lift
press Acorn
move 0.55,0.5 0.4
lift
expect 15 eats
expect 15 eats
tap CameraButton
wait 0.4
tap Viewfinder
wait 2
tap Photo
wait 1
key back
wait 3
key back
expect 8 selected icon)");
}

}  // namespace
