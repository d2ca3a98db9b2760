// Bodies, hinges, a figure with bones and a masked picture together, authored and packed as a play module is.
// PLAYGROUND=FOLDER keeps a picture there.
#include <cstdlib>
#include <filesystem>
#include <numbers>

#include "engine/content/Resources.h"
#include "engine/core/Type.h"
#include "engine/device/Files.h"
#include "engine/input/Input.h"
#include "engine/physics2d/Rigidbody2D.h"
#include "engine/player/WorldText.h"
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "engine/render/Graphics.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/Scenes.h"
#include "tests/engine/scene/WorldTest.h"
#include "tools/author/Packer.h"

using namespace engine;

namespace {

// After the clips have moved it.
struct LooksAtFinger : Component {
  void OnLateFrame() override {
    // With no finger down the head keeps the turn the clip gave it.
    if (Input::Touches().empty()) return;
    Vector3 way =
        Camera::Main()->ScreenToWorld(Vector3(Input::Touches()[0].position, 10)) - Owner().Position();
    // The angle from atan2 counts from the x axis, but the head points along its own y. A finger
    // straight above gives 90 - 90 = 0, no turn.
    Owner().SetEulerAngles({0, 0, std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float> - 90});
  }
};

// A limb along each bone; where it begins it bends with the bone above.
Ref<Mesh> MakeSkin(const SceneObject& figure, const std::vector<Ref<SceneObject>>& bones,
                   const std::vector<Vector2>& limbs) {
  // Six rows of two points make 12 points for each bone, so the points of bone n begin at 12 * n.
  constexpr int kRows = 6;
  auto skin = MakeAsset<Mesh>();
  Matrix4 toFigure = figure.WorldToLocal();
  for (uint8_t bone = 0; bone < bones.size(); ++bone) {
    Matrix4 place = toFigure * bones[bone]->LocalToWorld();
    // Takes a point from the figure's space into the bone's. While the bones stay as they are now,
    // the two cancel out and the skin lies as built. The list must keep the order of the bones,
    // since the weights name them by index.
    skin->bindPoses.push_back(place.Inverse());
    // A bone without a parent in the list stands in for its own parent, so both its weights go to
    // itself and still add up to 1.
    uint8_t above = bone;
    for (uint8_t i = 0; i < bones.size(); ++i)
      if (bones[bone]->Parent() == bones[i].Get()) above = i;
    for (int row = 0; row < kRows; ++row) {
      float share = static_cast<float>(row) / (kRows - 1);
      for (float side : {-0.5f, 0.5f}) {
        // A limb with a negative length grows down from its joint, as the legs do.
        skin->positions.push_back(place.Point({side * limbs[bone].x, limbs[bone].y * share, 0}));
        skin->colors.push_back(bone == 2 ? Color(1, 0.78f, 0.27f) : Color(0.35f, 0.26f, 0.58f));
        // The row at the joint follows both bones by half, which keeps the skin closed when the
        // joint bends; the other rows follow their own bone alone.
        float own = row == 0 ? 0.5f : 1;
        skin->boneWeights.push_back({{bone, above}, {own, 1 - own}});
      }
      auto last = static_cast<uint32_t>(skin->positions.size());
      // The first row has nothing to join to. From the second on, the last four points make two
      // triangles: with 4 points so far they are 0, 2, 1 and 1, 2, 3.
      if (row)
        skin->triangles[0].insert(skin->triangles[0].end(),
                                  {last - 4, last - 2, last - 3, last - 3, last - 2, last - 1});
    }
  }
  skin->RecalculateBounds();
  return skin;
}

class PlaygroundTest : public WorldTest {
 protected:
  // The display and the packed content serve the whole suite, while SetUp opens the content and
  // builds the world anew for each test.
  static void SetUpTestSuite() {
    ASSERT_TRUE(Display::Open({.width = 1280, .height = 720, .headless = true}));
    StartRendering();
    Types::AddFolders();
    // The process id keeps test runs at the same time out of each other's folder.
    folder = testing::TempDir() + "playground-" + std::to_string(getpid());
    ASSERT_EQ(author::PackContent("content", folder), std::vector<std::string>());
  }
  static void TearDownTestSuite() {
    Display::Close();
    std::filesystem::remove_all(folder);
  }
  void SetUp() override {
    WorldTest::SetUp();
    Begin();
  }
  void TearDown() override {
    Resources::Reset();
    WorldTest::TearDown();
  }

  void Begin() {
    InputEvents::Reset();
    ASSERT_TRUE(Resources::Open(folder + "/store"));
    auto load = Scenes::LoadAsync("Playground", LoadMode::kSingle);
    // Loading goes on as frames pass. The limit makes a load that never ends fail the check below
    // instead of hanging the test.
    for (int i = 0; i < 600 && !load->Done(); ++i) Frames(1);
    ASSERT_TRUE(load->Done());
    for (int i = 0; i < 20; ++i) {
      const char* kinds[] = {"Apple", "Bread", "Cheese"};
      Ref<SceneObject> food =
          Instantiate(Resources::Load<SceneObject>(kinds[i % 3]), engine::World::Find("Food").Get());
      // Four columns from -7.2 to -3.3, each piece 0.7 higher than the last. Pieces of one column
      // start 2.8 apart, so the pile falls together from loose pieces.
      food->SetPosition({-7.2f + static_cast<float>(i % 4) * 1.3f, static_cast<float>(i) * 0.7f - 3, 0});
    }
    // The order matters: the limbs below are listed in the same one, MakeSkin colours bone 2 as
    // the head, and the tests take 2 for the head and 3 for the left leg.
    for (const char* name : {"Hips", "Chest", "Head", "LeftLeg", "LeftShin", "RightLeg", "RightShin"})
      bones.push_back(engine::World::Find(name));
    walker = engine::World::Find("Walker")->Get<SkinnedMeshRenderer>();
    // The skin is bound to the pose the bones have at this moment, so no frame may pass between
    // finding that pose and the end of MakeSkin.
    walker->SetSharedMesh(MakeSkin(walker->Owner(), bones,
                                   {{0.9f, 0.6f},
                                    {1, 0.9f},
                                    {0.8f, 0.9f},
                                    {0.4f, -1.2f},
                                    {0.35f, -1.2f},
                                    {0.4f, -1.2f},
                                    {0.35f, -1.2f}}));
    walker->SetBones(bones);
    bones[2]->Add<LooksAtFinger>();
  }
  // Only the last frame is drawn.
  static void Simulate(int frames) {
    // Kept in a reference, because the camera must be found again after it is switched off. Frames
    // must be at least 1, since the last one is always played with the camera on.
    Ref<Camera> camera = Camera::Main();
    camera->SetEnabled(false);
    Frames(frames - 1);
    camera->SetEnabled(true);
    Frames(1);
  }
  // Reads the last picture drawn, so a frame with the camera on has to come first.
  static Color32 PixelAt(const Vector3& place) {
    Vector3 at = Camera::Main()->WorldToScreen(place);
    return Graphics::CaptureScreen()->Pixel(static_cast<int>(at.x), static_cast<int>(at.y));
  }
  // Begin adds to this list without emptying it; whoever calls SetUp a second time in one test has
  // to clear it before.
  std::vector<Ref<SceneObject>> bones;
  Ref<SkinnedMeshRenderer> walker;
  static inline std::string folder;
};

}  // namespace

TEST_F(PlaygroundTest, APileRestsAndTheLampHangsOn) {
  // A minute at 60 frames a second, long enough for the pile to come to rest.
  Simulate(60 * 60);
  for (const Ref<Rigidbody2D>& body : engine::World::FindAll<Rigidbody2D>())
    EXPECT_LT(body->Velocity().Length(), 0.05f) << body->OwnerName();
  SceneObject& food = *engine::World::Find("Food");
  for (const SceneObject* one : food.Children()) {
    // Nothing may have sunk through the ground or been pushed out at the left while the pile
    // settled.
    EXPECT_GT(one->Position().y, -4.5f);
    EXPECT_GT(one->Position().x, -8.1f);
  }
  SceneObject& arm = *engine::World::Find("Arm");
  // The arm may stray by 0.02 at most, so joints that slowly give way under the load would show
  // here.
  EXPECT_LT((arm.Position() - Vector3(0, -0.5f, 0)).Length(), 0.02f);
  if (const char* pictures = std::getenv("PLAYGROUND"))
    Files::Write(std::string(pictures) + "/playground.png", Graphics::CaptureScreen()->EncodePng());
}

TEST_F(PlaygroundTest, AFigureWalksLooksAtTheFingerAndIsBaked) {
  // Input comes in pixels, so the place in the world is turned into one on the screen first. The
  // head turns it back on its own.
  Vector3 finger{7, 1.5f, 0}, atScreen = Camera::Main()->WorldToScreen(finger);
  InputEvents::Touch(0, TouchPhase::kBegan, atScreen.XY());
  Frames(15);
  EXPECT_GT(std::abs(MoveTowardsAngle(0, bones[3]->LocalEulerAngles().z, 360)), 0.1f);
  Vector3 way = (finger - bones[2]->Position()).Normalized();
  EXPECT_GT(Dot(way, bones[2]->Up()), 0.999f) << "the clip writes the head's turn, too, but earlier";
  Ref<Mesh> baked = walker->Bake();
  // Points 34 and 35 are the last row of bone 2, the head: 2 * 12 + 10 and the next. They lie at
  // half the width to either side, so their middle is the head's own point 0, 0.9.
  Vector3 top =
      walker->Owner().TransformPoint((baked->positions[34] + baked->positions[35]) / 2);  // of the head
  EXPECT_LT((top - bones[2]->TransformPoint({0, 0.9f, 0})).Length(), 0.01f);
}

TEST_F(PlaygroundTest, AMaskCutsAPicture) {
  Frames(2);
  const Color32 red{0xE4, 0x48, 0x3C, 255}, sky{0xF4, 0xED, 0xE1, 255};
  // The three places share one height and differ in x alone, so the colours trace a cut across the
  // picture.
  EXPECT_EQ(PixelAt({4.6f, 3, 0}), red);
  EXPECT_EQ(PixelAt({5.9f, 3, 0}), sky) << "beyond the window";
  EXPECT_EQ(PixelAt({3.7f, 3, 0}), sky) << "the window itself isn't seen";
}

TEST_F(PlaygroundTest, TheSamePlayGivesTheSameWorld) {
  Simulate(300);
  std::string first = WorldText();
  // Plays the end and the beginning of a test by hand; the framework calls TearDown once more at
  // the end. The world and the content are built again from the same store, so a difference in the
  // text would come from the play itself.
  TearDown();
  bones.clear();
  SetUp();
  Simulate(300);
  EXPECT_EQ(WorldText(), first);
}
