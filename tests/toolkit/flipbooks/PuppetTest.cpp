// Puppets: from the lines of text to the frames of a flip-book.
#include "tests/engine/content/ContentTest.h"
#include "toolkit/pictures/flipbooks/puppet/PuppetBook.h"
#include "tools/puppet/FlipBooks.h"

using namespace Toolkit;

namespace {

struct PuppetTest : ContentTest {
  void SetUp() override {
    ContentTest::SetUp();
    // The scale of 0.01 turns the text's numbers into units: the red oval at 50,100 has its middle
    // at (0.5, 1) and reaches 0.2 to each side. The green oval is marked "on", so it belongs to a
    // picture just while the On track is 1. Legs, arms, neck and head are set to nothing, so the
    // bounds of a frame are those of the ovals.
    Source("Toy/puppets/ball.asset",
           "class: Toolkit.Puppet\nscale: 0.01\nlegWidth: 0\narmWidth: 0\nlegs: [0, 0]\nneck: [0, "
           "0]\nheadHeight: 0\n"
           "shapes:\n- Body FF0000 oval 50,100 20,20\n- Body 00FF00 oval 0,0 1,1 on\n");
    // Track times are shares of the motion, not seconds: Y reaches 100 at 1, which is the end of
    // the half second.
    Source("Toy/puppets/motions/Hop.asset",
           "class: Toolkit.PuppetMotion\nseconds: 0.5\ntracks: [Eyes 0, Y linear 0:0 1:100, On step 0:0 "
           "0.5:1]\n");
    // No book below names this motion. It is needed because the word "face" also makes a book
    // ending in _FaceNervous.
    Source("Toy/puppets/motions/Nervous.asset", "class: Toolkit.PuppetMotion\ntracks: [Eyes 1]\n");
  }
  // Returns the problems found while packing, so an empty list means success. The store in
  // folder/out has to be opened before Book can load from it.
  std::vector<std::string> Pack(const std::string& books) {
    Source("Toy/puppets/FlipBooks.yaml", books);
    return author::PackContent(folder + "/in", folder + "/out", {.sources = {&ListFlipBooks}});
  }
  Ref<PuppetAnimation> Book(const std::string& name) {
    return Resources::Load<PuppetAnimation>("Toy/MeshAnimations/" + name);
  }
};

TEST_F(PuppetTest, ActsItsFlipBooks) {
  ASSERT_EQ(Pack("- puppets: [ball]\n  motions: {Hop: Hop, HopLeft: Hop left face light}\n"),
            std::vector<std::string>());
  ASSERT_TRUE(Resources::Open(folder + "/out/store"));
  Ref<PuppetAnimation> hop = Book("ball_Hop"), left = Book("ball_HopLeft");
  ASSERT_TRUE(hop && left && Book("ball_HopLeft_Face") && Book("ball_HopLeft_FaceNervous") &&
              Book("ball_HopLeft_Light"));
  EXPECT_EQ(hop->Duration, 0.5f);
  // Twelve frames in half a second are 24 a second.
  EXPECT_EQ(hop->FrameCount(), 12);
  Bounds first = hop->FrameMesh(0)->GetBounds(), last = hop->FrameMesh(11)->GetBounds();
  EXPECT_NEAR(first.center.x, 0.5f, 0.01f);
  EXPECT_NEAR(first.center.y, 1, 0.01f);
  // The last frame shows the very end of the motion: 1 for the middle, 1 for Y at 100 and 0.2 for
  // the oval make 2.2. At 11/12 of the way it would be about 2.12.
  EXPECT_NEAR(last.Max().y, 2.2f, 0.01f);
  EXPECT_GT(hop->FrameMesh(11)->VertexCount(), hop->FrameMesh(0)->VertexCount()) << "its light is on";
  // Facing left mirrors x, so 0.5 becomes -0.5.
  EXPECT_NEAR(left->FrameMesh(0)->GetBounds().center.x, -0.5f, 0.01f);
  // A full channel of FF is kept as 0.5, not 1.
  EXPECT_EQ(hop->FrameMesh(0)->normals[0], Vector3(0.5f, 0, 0)) << "colours are kept in the normals";
}

TEST_F(PuppetTest, SaysWhatIsWrongWithTheText) {
  Source("Toy/puppets/odd.asset",
         "class: Toolkit.Puppet\nshapes:\n- Body FF0000 oval 50,100 20,20 shiny 3\n"
         "- Knee FF0000 oval 50,100 20,20\n- Body FF0000 blob 1,1 2,2\n");
  Source("Toy/puppets/motions/Odd.asset", "class: Toolkit.PuppetMotion\ntracks: [Tail 3]\n");
  std::string all;
  for (const std::string& problem : Pack("- puppets: [ball]\n  motions: {Hop: Hop sideways}\n"))
    all += problem + "\n";
  for (const char* text : {"odd.asset:3: Item 1 can't be read: A shape has no shiny.",
                           "odd.asset:4: Item 2 can't be read: Shapes can't hang on Knee.",
                           "odd.asset:5: Item 3 can't be read: The shape needs more points.",
                           "Odd.asset:2: Item 1 can't be read: There is no joint Tail.",
                           "FlipBooks.yaml:2: A flip-book can't be \"sideways\"."})
    EXPECT_NE(all.find(text), std::string::npos) << text << "\nin\n" << all;
}

}  // namespace
