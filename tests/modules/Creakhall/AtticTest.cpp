// The attic's puzzles, and a meal from the first tap to the last bite.
#include "modules/Creakhall/topfloor/cube/KnockCube.h"
#include "modules/Creakhall/topfloor/cube/UnfoldCube.h"
#include "tests/modules/ToyTest.h"

using namespace Creakhall;
using Side = CubeNet::Side;

namespace {

struct AtticPlay : ToyTest {
  AtticPlay() : ToyTest("Creakhall") {}
  // One drag from right to left across the lower part of the screen. It has to stand before
  // kToAttic, which is built from it when the program starts.
  static inline const std::string kStep =
      "press 0.9,0.2\nmove 0.1,0.2 0.5\nwait 0.1\nlift\nwait 0.5\n";  // some twelve units
  // The first tap goes to the door's leaf and the second to the way behind it, with a pause after
  // each so that the movement can finish.
  static std::string Through(const std::string& door) {
    return "tap " + door + "/Hinge/Leaf\nwait 1.5\ntap " + door + "/Way\nwait 2.5\n";
  }
  // The finger stays down at the end. The caller has to add a "lift", or further moves, as with
  // the planet that goes on from the orbit to the mouth.
  static std::string Carry(const std::string& what, const std::string& where) {
    return "press " + what + "\nwait 0.3\nmove " + where + " 0.6\nwait 0.3\n";
  }
  // The two doors have names that differ by a blank. Both are looked up as written, so they
  // mustn't be made alike here.
  static inline const std::string kToAttic = "wait 4.5\n" + kStep + kStep + kStep + kStep +
                                             Through("Top Floor Door") + kStep + kStep + kStep +
                                             Through("TopFloor Door") + "wait 4\n";
};

}  // namespace

// The steps from 0 to 6 are awaited one by one, so a visit that gets stuck shows at which step it
// did. The planet is let go at the mouth, the cloud near the top, and the sun and the moon at the
// orbit.
TEST_F(AtticPlay, ThePlanetInThePotBecomesAMeal) {
  std::string log =
      Visit(kToAttic +
            "expect 60 looks like Fruit Pot\nwait 0.5\ntap Selector/Graphics\nexpect 4 Fruit Pot: step 0\n" +
            "press Fruit Pot\nmove 0.5,0.9 0.6\nwait 0.4\nlift\nexpect 1 Fruit Pot: step 1\nwait 3\n" +
            Carry("Planet", "Fruit Pot/Orbit") +
            "move Fruit Pot/Mouth 0.5\nwait 0.5\nlift\nexpect 5 Fruit Pot: step 2\nwait 2\n" +
            Carry("Cloud", "0.5,0.95") + "expect 4 Fruit Pot: step 3\nlift\nwait 1\n" +
            Carry("Sun", "Fruit Pot/Orbit") + "lift\nwait 0.5\n" + Carry("Moon", "Fruit Pot/Orbit") +
            "lift\nexpect 20 Fruit Pot: step 4\nwait 1\n" +
            "tap Bulb\nexpect 2 Fruit Pot: step 5\nexpect 4 Fruit Pot: step 6\nexpect 40 The meal is "
            "over\nwait 0.5");
  EXPECT_NE(log.find("[Achievement] puzzleFruit"), log.npos) << log;
}

// Writes one sign for each roll, in order. A refused roll doesn't stop the row; the next one is
// tried from the same place.
static std::string Roll(CubeNet& net, std::initializer_list<Side> ways) {
  std::string accepted;
  for (Side way : ways) accepted += net.Roll(way).accepted ? '+' : '-';
  return accepted;
}

TEST(CubeNet, LeavesAFaceAtEveryStepUntilOneIsLeft) {
  CubeNet net;
  // Each accepted roll leaves the face the cube stood on. Four rolls leave four of six, and the
  // fifth leaves the single face that counts as unfolded.
  EXPECT_EQ(Roll(net, {Side::Right, Side::Front, Side::Right, Side::Front}), "++++");
  EXPECT_FALSE(net.IsUnfolded());
  EXPECT_EQ(Roll(net, {Side::Right}), "+");
  EXPECT_TRUE(net.IsUnfolded());
  EXPECT_EQ(Roll(net, {Side::Right, Side::Back, Side::Front}), "---") << "nothing is left to stand on";
  // The one way still open is the reverse of the last roll, which picks a face up again.
  EXPECT_EQ(Roll(net, {Side::Left}), "+") << "back the way it came";
  EXPECT_FALSE(net.IsUnfolded());
}

TEST(CubeNet, TakesItsFacesUpAgainOnTheWayBack) {
  CubeNet net;
  EXPECT_EQ(Roll(net, {Side::Right, Side::Right, Side::Left, Side::Left}), "++++");
  EXPECT_EQ(net.LyingFaces(), 0);
  EXPECT_EQ(net.Place(), CubeNet::Cell());
  // After a full return each face must be back on its own side, not merely somewhere on the cube.
  for (int side = 0; side < 6; ++side) EXPECT_EQ(net.FaceAt(static_cast<Side>(side)), side);
}

TEST(CubeNet, IsNeverTornInTwo) {
  CubeNet net;  // front and back would hang on nothing but the base
  // Three rolls to the right lay down three faces of the ring. The cube keeps its base with the
  // front and the back on either side, and rolling to the front would leave that link lying and
  // part the two. The refused roll leaves the count at 3.
  EXPECT_EQ(Roll(net, {Side::Right, Side::Right, Side::Right, Side::Front}), "+++-");
  EXPECT_EQ(net.LyingFaces(), 3);
}

TEST(KnockCube, KnowsARhythmByItsPauses) {
  const Message asked{{0, 0.3f, 0.9f}};
  // The pauses asked for are 0.3 and 0.6. Knocks at 2, 2.35 and 2.9 have 0.35 and 0.55, which is
  // near enough, and when they began doesn't matter. Of four knocks the last three count. The
  // right pauses in the wrong order fail, and so do too few knocks.
  for (auto [knocks, same] : {std::pair(std::vector<float>{2, 2.35f, 2.9f}, true),
                              {{1, 2, 2.3f, 2.9f}, true},
                              {{0, 0.6f, 0.9f}, false},
                              {{0, 0.3f}, false}})
    EXPECT_EQ(Message{knocks}.HasPattern(asked), same) << knocks.size() << " knocks from " << knocks[0];
}
