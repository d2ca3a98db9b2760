// The landscape as a child plays in it. It is another one each time: these roads lead to their end in all.
#include "tests/modules/ToyTest.h"

namespace {

struct WildmerePlay : ToyTest {
  WildmerePlay() : ToyTest("Wildmere") {}
  // One finger goes to and fro, from the top down. It stays on the screen.
  static std::string Sweep(float top, float bottom, float step, float left, float right, float seconds) {
    std::string moves = "press " + std::to_string(left) + "," + std::to_string(top) + "\n";
    bool toRight = true;
    for (float y = top; y > bottom; y -= step, toRight = !toRight)
      moves += "move " + std::to_string(toRight ? right : left) + "," + std::to_string(y) + " " +
               std::to_string(seconds) + "\n";
    return moves;
  }
};

TEST_F(WildmerePlay, OaksBringDeerAndWithoutTreesAnimalsLeave) {
  const std::string cut = Sweep(0.79f, 0.11f, 0.02f, 0.03f, 0.97f, 1) + "lift\n";
  Visit(R"(wait 8
tap Tree
wait 0.6
tap Oak
wait 0.4
)" + Sweep(0.73f, 0.25f, 0.08f, 0.1f, 0.9f, 3) +
        R"(expect 40 somebody moves in: Deer
lift
tap Axe
)" + cut +
        R"(press Globe
move 0.6,0.1 0.6
lift
wait 1.5
)" + cut +
        R"(expect 120 somebody leaves
key back
expect 8 selected icon)");
}

TEST_F(WildmerePlay, BirdsSitOnAldersAndFlyOnToOtherOnes) {
  Visit(R"(wait 8
tap Tree
wait 1
tap 0.597,0.335
wait 0.4
)" + Sweep(0.6f, 0.4f, 0.06f, 0.35f, 0.65f, 3) +
        R"(lift
expect 60 a bird sits down
repeat 20
expect 30 a bird sits down
end
key back
expect 8 selected icon)");
}

TEST_F(WildmerePlay, TheGlassLeadsToTheGroundWhereAnimalsEatWhatIsThrown) {
  Visit(R"(wait 8
tap Tree
wait 0.6
tap Oak
wait 0.4
)" + Sweep(0.6f, 0.42f, 0.06f, 0.43f, 0.57f, 3) +
        R"(lift
wait 2
press Magnifier
move 0.5,0.58 0.8
wait 0.5
lift
wait 3
press Acorn
move 0.45,0.5 0.4
lift
press BlueBerry
move 0.5,0.5 0.4
lift
press RedBerry
move 0.55,0.5 0.4
lift
expect 120 eats
tap CameraButton
wait 0.4
tap Viewfinder
expect 5 picture taken
wait 3
tap Photo
wait 2.5
key back
wait 3
key back
expect 8 selected icon)");
}

}  // namespace
