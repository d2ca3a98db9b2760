// The landscape as a child plays in it.
#include "tests/modules/ToyTest.h"

namespace {

struct WildmerePlay : ToyTest {
  WildmerePlay() : ToyTest("Wildmere") {}
};

TEST_F(WildmerePlay, OaksBringDeerAndWithoutTreesAnimalsLeave) {
  Visit(R"(wait 8
tap Tree
wait 0.6
tap Oak
wait 0.4
press 0.45,0.6
move 0.5,0.6 2
move 0.5,0.53 1
move 0.45,0.53 1
expect 6 somebody moves in: Deer
lift
tap Axe
press 0.2,0.85
move 0.9,0.81 0.4
move 0.1,0.77 0.4
move 0.9,0.73 0.4
move 0.1,0.69 0.4
move 0.9,0.65 0.4
move 0.1,0.61 0.4
move 0.9,0.57 0.4
move 0.1,0.53 0.4
move 0.9,0.49 0.4
move 0.1,0.45 0.4
move 0.9,0.41 0.4
move 0.1,0.37 0.4
move 0.9,0.33 0.4
move 0.1,0.29 0.4
move 0.9,0.25 0.4
lift
press Globe
move 0.6,0.1 0.6
lift
wait 1.5
press 0.2,0.85
move 0.9,0.81 0.4
move 0.1,0.77 0.4
move 0.9,0.73 0.4
move 0.1,0.69 0.4
move 0.9,0.65 0.4
move 0.1,0.61 0.4
move 0.9,0.57 0.4
move 0.1,0.53 0.4
move 0.9,0.49 0.4
move 0.1,0.45 0.4
move 0.9,0.41 0.4
move 0.1,0.37 0.4
move 0.9,0.33 0.4
move 0.1,0.29 0.4
move 0.9,0.25 0.4
lift
expect 25 somebody leaves
key back
expect 8 selected icon)",
        "--set seed=2");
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
