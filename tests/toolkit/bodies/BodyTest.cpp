// Two of the toys' figures on a stage of their own, authored and packed as a play module is: clips, faces,
// events and states. STAGE=FOLDER keeps pictures there.
#include <cstdlib>
#include <filesystem>
#include <map>

#include "engine/animation/Animator.h"
#include "engine/device/Files.h"
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "engine/render/Graphics.h"
#include "tests/engine/content/ContentTest.h"
#include "toolkit/bodies/LivingBody.h"
#include "tools/bodies/BodyTemplates.h"

using namespace Toolkit;

namespace {

// Counts the events that clips send by name. Both steps go to one counter, so it tells how many
// feet came down but not which.
struct Ears : Component {
  void Fields(FieldVisitor& f) override {
    f.Operation("RightStep", this, &Ears::Step);
    f.Operation("LeftStep", this, &Ears::Step);
    f.Operation("Cheer", this, &Ears::Cheer);
  }
  void Step() { ++steps; }
  void Cheer() { ++cheers; }
  int steps = 0, cheers = 0;
};

struct BodyTest : ContentTest {
  static void SetUpTestSuite() {
    // The display is opened once for all tests of the suite and without a window. Rendering starts
    // only if that worked.
    if (Display::Open({.width = 640, .height = 360, .headless = true})) StartRendering();
  }
  void SetUp() override {
    ContentTest::SetUp();
    Types::Add<Ears>("Test.Ears");
    for (const char* file :
         {"Creakhall/bodies/LabMonster.asset", "Greenvat/bodies/FlowerSun.asset", "bodies/Soft.mat",
          "motions/Idle.asset", "motions/Walk.asset", "motions/Cheer.asset"}) {
      // copy_file doesn't create folders, so the parent must exist first. The source path is
      // relative, so the tests depend on the folder they are started from.
      std::filesystem::create_directories(std::filesystem::path(folder + "/in/" + file).parent_path());
      std::filesystem::copy_file(std::string("../../../content/") + file, folder + "/in/" + file);
    }
    Source("Moves.asset",
           "class: Moves\nmotions: [motions/Idle.asset, motions/Walk.asset, motions/Cheer.asset]\n");
    // Rest and Go follow Moving, and Glad leads to Party from any state. Party goes back to Rest
    // at its end and from there to Go if Moving is still set. The states name clips from
    // Moves.asset, not bones, so the graph isn't tied to one figure.
    Source("States.asset",
           "class: AnimatorController\ngraph: |\n  trigger Glad\n  bool Moving\n  layer Base\n  state Rest = "
           "Idle\n"
           "  state Go = Walk\n  state Party = Cheer\n  Rest -> Go when Moving over 0.2\n"
           "  Go -> Rest when not Moving over 0.2\n  any -> Party when Glad over 0.1\n  Party -> Rest at 1 "
           "over 0.2\n");
    // The two figures are driven differently: the monster by the state machine, the plant by its
    // LivingBody alone, which begins with Idle.
    Source(
        "Stage.scene",
        "objects:\n"
        "  Camera: {tag: MainCamera, position: [0, 1.3, 9], rotation: [0, 180, 0], Camera: {fieldOfView: 24, "
        "orthographic: false, backgroundColor: \"#8FB7D6\"}}\n"
        "  Monster: {base: Creakhall/bodies/LabMonster.template, position: [1.2, 0], Ears: {},\n"
        "    LivingBody: {moves: Moves.asset, controller: States.asset, manner: pace 0.9 weight 1.3}}\n"
        "  Plant: {base: Greenvat/bodies/FlowerSun.template, position: [-1.2, 0], Ears: {},\n"
        "    LivingBody: {moves: Moves.asset, first: Idle}}\n");
  }
  // Returns the problems found, one string each; an empty list means that everything was packed.
  std::vector<std::string> PackFigures() {
    return author::PackContent(folder + "/in", folder + "/out", {.sources = {&ListBodyTemplates}});
  }
  // A failed ASSERT leaves only this function, not the test that called it. That is why the tests
  // wrap the call in ASSERT_NO_FATAL_FAILURE; without it they would go on with figures that are
  // null.
  void Open() {
    ASSERT_EQ(PackFigures(), std::vector<std::string>());
    ASSERT_TRUE(Resources::Open(folder + "/out/store"));
    auto load = Scenes::LoadAsync("Stage", LoadMode::kSingle);
    // Loading advances with the frames, so they have to run while waiting. The limit of 600 turns
    // a load that never finishes into a failure below instead of a hang.
    for (int i = 0; i < 600 && !load->Done(); ++i) Frames(1);
    Frames(2);
    monster = World::Find("Monster");
    plant = World::Find("Plant");
    ASSERT_TRUE(monster && plant);
    Camera::Main()->SetEnabled(false);  // only pictures are drawn
  }
  // Does nothing unless STAGE is set. Otherwise the camera is on for one frame, so that there is a
  // picture to capture, and off again for the rest of the test.
  static void Keep(const std::string& name) {
    const char* pictures = std::getenv("STAGE");
    if (!pictures) return;
    Ref<Camera> camera = World::FindFirst<Camera>();
    camera->SetEnabled(true);
    Frames(1);
    Files::Write(std::string(pictures) + "/" + name + ".png", Graphics::CaptureScreen()->EncodePng());
    camera->SetEnabled(false);
  }
  // Gives the weight of a face shape by its name, or -1 if the mesh has none of that name. The
  // tests ask for more than 50 or 80, so a missing shape fails them too. The figure must have a
  // skinned mesh.
  static float Shape(const SceneObject& figure, std::string_view name) {
    Ref<SkinnedMeshRenderer> skin = figure.Get<SkinnedMeshRenderer>();
    for (size_t i = 0; i < skin->SharedMesh()->blendShapes.size(); ++i)
      if (skin->SharedMesh()->blendShapes[i].name == name) return skin->BlendShapeWeight(static_cast<int>(i));
    return -1;
  }
  Ref<SceneObject> monster, plant;
};

}  // namespace

TEST_F(BodyTest, OneStateMachineServesEveryFigure) {
  ASSERT_NO_FATAL_FAILURE(Open());
  Ref<Animator> states = monster->Get<Animator>();
  Ref<SceneObject> arm = monster->FindBelow("RightArm");
  ASSERT_TRUE(states && arm);
  EXPECT_TRUE(states->Current().IsName("Rest"));
  Keep("rest");
  states->SetBool("Moving", true);
  Frames(90);
  EXPECT_TRUE(states->Current().IsName("Go"));
  EXPECT_GE(monster->Get<Ears>()->steps, 2);
  // Taken while walking, so the turn measured below is what the cheer adds to the arm's swing.
  Quaternion before = arm->LocalRotation();
  states->SetTrigger("Glad");
  Frames(45);
  EXPECT_EQ(monster->Get<Ears>()->cheers, 1);
  EXPECT_GT(Angle(before, arm->LocalRotation()), 40);
  EXPECT_GT(Shape(*monster, "Happy"), 50);
  Keep("cheer");
  // Must be cleared before the wait: Party returns to Rest by itself, but with Moving still set
  // Rest would go straight on to Go.
  states->SetBool("Moving", false);
  Frames(240);
  EXPECT_TRUE(states->Current().IsName("Rest"));
  EXPECT_EQ(Logged(), "");
}

// A foot that is down stays where it is when the figure goes as fast as its clip says.
TEST_F(BodyTest, WalkingFeetStandStill) {
  ASSERT_NO_FATAL_FAILURE(Open());
  Ref<LivingBody> living = plant->Get<LivingBody>();
  ASSERT_TRUE(living->Play("Walk", 0));
  float speed = living->SpeedOf("Walk"), slip = 0;
  EXPECT_GT(speed, 0.3f);
  Ref<SceneObject> foot = plant->FindBelow("knee_r_jnt_phys2");
  ASSERT_TRUE(foot);
  Vector3 last;
  int down = 0;
  for (int i = 0; i < 180; ++i) {
    // Carries the figure forward by what the clip claims for one frame. Only if that speed is
    // right does the foot's own backward motion cancel it.
    plant->SetPosition(plant->Position() + Vector3(0, 0, speed * kFixedFrame));
    Frames(1);
    Vector3 now = foot->Position();
    // Slip is measured only between two frames that both have the foot down, as a foot that is
    // landing or lifting may move. The first frames are left out: the clip has just begun, and in
    // the very first one there is no earlier place to compare with.
    bool stands = now.y < 0.105f && last.y < 0.105f && i > 10;
    if (stands) slip = std::max(slip, std::abs(now.z - last.z));
    down += stands;
    last = now;
  }
  // Guards the check after it: if the foot never counted as down, slip would stay 0 and pass. Of
  // 180 frames 169 can count, and more than 60 must.
  EXPECT_GT(down, 60);
  EXPECT_LT(slip, 0.006f);
}

TEST_F(BodyTest, LivingFiguresLookBlinkAndSettle) {
  ASSERT_NO_FATAL_FAILURE(Open());
  Ref<LivingBody> living = plant->Get<LivingBody>();
  Ref<SceneObject> head = plant->FindBelow("head_jnt_anim");
  Vector3 finger = head->Position() + Vector3(2, 0.3f, 2);
  living->LookAt(finger);
  Frames(60);
  // A product of 0.97 allows about 14 degrees between where the head points and the finger, which
  // lies 45 degrees to the side.
  EXPECT_GT(Dot(head->Forward(), (finger - head->Position()).Normalized()), 0.97f);
  living->LookAt(std::nullopt);
  living->Jiggle(1);
  float least = 1, blink = 0;
  for (int i = 0; i < 500; ++i) {
    Frames(1);
    // The dip belongs to the first 60 frames after the jiggle. The remaining frames give the body
    // time to settle back to 1, and the blink, which nobody asks for, time to happen.
    if (i < 60) least = std::min(least, plant->FindBelow("root_jnt_anim")->LocalScale().y);
    blink = std::max(blink, Shape(*monster, "Blink"));
  }
  EXPECT_LT(least, 0.93f);
  EXPECT_GT(blink, 80);
  EXPECT_NEAR(plant->FindBelow("root_jnt_anim")->LocalScale().y, 1, 0.03f);
  EXPECT_GT(head->Forward().z, 0.9f);
}

TEST_F(BodyTest, AFigureIsClosedAndItsHalvesAreAlike) {
  ASSERT_NO_FATAL_FAILURE(Open());
  const Mesh& mesh = *plant->Get<SkinnedMeshRenderer>()->SharedMesh();
  ASSERT_GT(mesh.VertexCount(), 2000);
  float right = 0, left = 0;
  for (const Vector3& place : mesh.positions) {
    right = std::max(right, place.x);
    left = std::min(left, place.x);
  }
  // Compares only the outermost points of the two sides, not each vertex with its mirror image.
  EXPECT_NEAR(right, -left, 0.001f);
  // Triangles face outwards: together they enclose a volume.
  double volume = 0;
  const std::vector<uint32_t>& corners = mesh.triangles[0];
  for (size_t i = 0; i + 2 < corners.size(); i += 3)
    volume += Dot(mesh.positions[corners[i]],
                  Cross(mesh.positions[corners[i + 1]], mesh.positions[corners[i + 2]]));
  // Each sum term is six times the signed volume of a tetrahedron between a triangle and the
  // origin. Triangles turned the wrong way subtract instead of adding; the sign of the whole
  // depends only on the winding, hence the absolute value.
  EXPECT_GT(std::abs(volume / 6), 0.3);
  int against = 0;
  for (size_t i = 0; i < corners.size(); i += 3) {
    Vector3 normal = Cross(mesh.positions[corners[i + 1]] - mesh.positions[corners[i]],
                           mesh.positions[corners[i + 2]] - mesh.positions[corners[i]]);
    // Compares the normal that follows from the winding with the one stored at the first corner.
    // Below zero they point to opposite sides.
    against += Dot(normal, mesh.normals[corners[i]]) < 0;
  }
  // Fewer than one in a hundred may disagree: a mesh of 6000 triangles passes with 59 and fails
  // with 60.
  EXPECT_LT(against, static_cast<int>(corners.size() / 3 / 100)) << "lit from the wrong side";
}

// Widely blended parts bulge far beyond each of them.
TEST_F(BodyTest, ABulgeHasNoHole) {
  Source(
      "Egg.asset",
      "class: Body\nbones:\n- Body at 0,0.5,0\nparts:\n- ball C8834C on Body at 0,0.48,0 size 1.3,0.96,1.02\n"
      "- ball C8834C on Body at 0,1.04,0 size 1.26,1.14,1 blend 0.5\n");
  ASSERT_EQ(PackFigures(), std::vector<std::string>());
  ASSERT_TRUE(Resources::Open(folder + "/out/store"));
  Ref<Mesh> egg = Resources::Load<Mesh>("Egg");
  ASSERT_TRUE(egg);
  std::map<std::pair<uint32_t, uint32_t>, int> edges;
  const std::vector<uint32_t>& corners = egg->triangles[0];
  // Counts how many triangles use each edge. The last corner of a triangle joins its first: from
  // index 5 the partner is 3, not 6. Sorting the pair makes both directions one key, since
  // neighbours run along their common edge in opposite ways.
  for (size_t i = 0; i < corners.size(); ++i)
    ++edges[std::minmax(corners[i], corners[i % 3 == 2 ? i - 2 : i + 1])];
  ASSERT_FALSE(edges.empty());
  // On a closed surface exactly two triangles share an edge: 1 would be the rim of a hole, 3 or
  // more a place where sheets meet. Corners are compared by index, so a vertex stored twice would
  // count as a rim as well.
  for (const auto& [edge, count] : edges) ASSERT_EQ(count, 2);
}

TEST_F(BodyTest, SaysWhatIsWrongWithAFigure) {
  const std::string bone = "bones:\n- Hips at 0,1,0\nparts:\n- ball FF0000 on ";
  // One mistake for each case: a misspelt bone, an unknown word, a shape for a part that doesn't
  // exist, and a place with two numbers instead of three.
  const std::pair<std::string, const char*> cases[] = {
      {bone + "Hpis at 0,1,0 size 1", "there is no bone Hpis"},
      {bone + "Hips shiny", "can't be \"shiny\""},
      {bone + "Hips at 0,1,0 size 1\nshapes:\n- Blink: Eye shut", "there is no part Eye"},
      {"bones:\n- Hips at 0,1\nparts:\n- ball FF0000 on Hips size 1", "wrong count of numbers"}};
  for (const auto& [text, reason] : cases) {
    Source("Odd.asset", "class: Body\n" + text + "\n");
    std::string all;
    for (const std::string& problem : PackFigures()) all += problem + "\n";
    // The message must name the file as well as the reason, since one run of packing reports on
    // all files together.
    EXPECT_NE(all.find("Odd.asset"), std::string::npos) << text;
    EXPECT_NE(all.find(reason), std::string::npos) << all;
  }
}

// Else it would grow or shrink with every frame.
TEST_F(BodyTest, BreathDoesNotAddUpOnAxesThatNoClipWrites) {
  Ref<SceneObject> bone = SceneObject::Create("Chest");
  ScaleOverClips chest(bone);
  for (int i = 0; i < 50; ++i) {
    // Plays the part of a clip that writes only y. On x the bone keeps what the last round left
    // there, so Below() has to give the scale without the breath: otherwise 1.1 would be
    // multiplied in 50 times and reach about 117.
    bone->SetLocalScale({bone->LocalScale().x, 2, bone->LocalScale().z});
    chest.Set(Scale(chest.Below(), {1.1f, 1.1f, 1.1f}));
  }
  EXPECT_NEAR(bone->LocalScale().x, 1.1f, 1e-4f);
  EXPECT_NEAR(bone->LocalScale().y, 2.2f, 1e-4f);
}
