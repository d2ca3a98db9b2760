// Clips, controllers and particles as authors write them.
#include "engine/animation/Animation.h"
#include "engine/animation/Animator.h"
#include "engine/particles/ParticleSystem.h"
#include "tests/engine/content/ContentTest.h"

using namespace engine;

namespace {

// Writes content files as text, packs them, loads the result and runs it for some frames. SetUp()
// provides the clips Wave and Still and the mesh that Wave shows; each test adds its own files
// with Source(). These must be written before PackAndOpen() or Pack(), which work on what is
// there.
class ClipContentTest : public ContentTest {
 protected:
  void SetUp() override {
    ContentTest::SetUp();
    Source("Square.asset", "class: Mesh");
    Source("Wave.clip", R"(
wrap: Loop
tracks:
  - Arm rotation.z ease 0 90
  - {path: Arm, property: mesh, frames: Square.asset, frameRate: 2}
)");
    Source("Still.clip", "tracks: Arm rotation.z 45");
  }
};

TEST_F(ClipContentTest, ClipsPlayAsWritten) {
  Source("Turn.clip", "base: Wave.clip\nevents: 0.5 Play Still");
  Source("Player.template", R"(
Animation: {clip: Turn.clip, clips: Still.clip}
children:
  Arm: {MeshRenderer: }
)");
  PackAndOpen();
  auto player = Instantiate(Resources::Load<Animation>("Player"));
  Frames(20);
  // Twenty frames are a third of a second, and easing gives 3/9 - 2/27 = 7/27 of the 90 degrees.
  // The track comes from Wave.clip, the base of Turn.clip.
  EXPECT_NEAR(player->Owner().Child(0).LocalEulerAngles().z, 90 * 7 / 27.0f, 1e-2f);
  EXPECT_TRUE(player->Owner().Child(0).Get<MeshRenderer>()->SharedMesh());
  // This passes 0.5 seconds, where the event calls Play with Still, so the arm stands at 45.
  Frames(20);
  EXPECT_NEAR(player->Owner().Child(0).LocalEulerAngles().z, 45, 1e-2f);
  EXPECT_EQ(Logged(), "");
}

TEST_F(ClipContentTest, ControllersAndParticlesRunAsWritten) {
  Source("Figure.asset", R"(
class: AnimatorController
clips: [Wave.clip, Still.clip]
graph: |
  trigger Greet
  layer Base
  state Still = Still
  state Wave = Wave
  Still -> Wave when Greet over 0.2
)");
  Source("Figure.template", R"(
Animator: {controller: Figure.asset}
children:
  Arm: {MeshRenderer: }
  Smoke:
    ParticleSystem:
      main: {startSize: 1..2, startColor: "#fff .. #f00", maxParticles: 50}
      emission: {rateOverTime: 5, bursts: [0 10, 1 3..6]}
      colorOverLifetime: {enabled: true, color: "#fff #000 alpha 0:1 1:0"}
)");
  PackAndOpen();
  auto animator = Instantiate(Resources::Load<Animator>("Figure"));
  animator->SetTrigger("Greet");
  Frames(60);
  EXPECT_TRUE(animator->Current().IsName("Wave"));
  // The burst at 0 gives 10 and the rate 5 in one second; the tolerance allows for one particle
  // more or less at the edges.
  EXPECT_NEAR(animator->GetBelow<ParticleSystem>()->ParticleCount(), 15, 1);
  EXPECT_EQ(Logged(), "");
}

TEST_F(ClipContentTest, MistakesAreFoundWhenPacking) {
  Source("Bad.clip", "tracks: Arm rotation.z sideways 0 1");
  std::vector<std::string> problems = Pack();
  ASSERT_EQ(problems.size(), 1u);
  EXPECT_NE(problems[0].find("Bad.clip:1"), std::string::npos) << problems[0];
  EXPECT_NE(problems[0].find("sideways"), std::string::npos) << problems[0];
}

}  // namespace
