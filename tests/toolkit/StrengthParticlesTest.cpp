/*
 * Checks that an effect built from a particle template scales with the strength it is given. SetUp
 * makes the template, a burst system with a ring below it, and the effect keeps its own systems,
 * which Systems() collects from below the effect's transform. The tests rely on the order of that
 * list: index 0 is the burst, index 1 the ring.
 */
#include "tests/engine/scene/WorldTest.h"
#include "toolkit/particles/StrengthBasedParticleSystem.h"

using namespace engine;
using namespace Toolkit;

class StrengthParticlesTest : public WorldTest {
 protected:
  // Bursts of 4 to 7, and a ring below that emits ten a second.
  void SetUp() override {
    WorldTest::SetUp();
    auto burst = SceneObject::Create("burst")->Add<ParticleSystem>();
    burst->main.playOnAwake = false;
    burst->main.startSpeed = MinMaxCurve(2, 4);
    burst->emission.rateOverTime = 0;
    burst->emission.bursts = {{.count = MinMaxCurve(4, 7)}};
    burst->shape.radius = 3;
    auto ring = SceneObject::Create("ring", &burst->Owner())->Add<ParticleSystem>();
    ring->main.playOnAwake = false;
    effect.particleConfigurations = {{.particleSystemTemplate = burst}};
    effect.strengthToRateModifier = Curve("linear 0:0 1:1");
    effect.strengthToSpeedModifier = Curve("linear 0:0 1:2");
  }
  std::vector<Ref<ParticleSystem>> Systems() { return effect.transform().GetAllBelow<ParticleSystem>(); }
  StrengthBasedParticleSystem effect;
};

TEST_F(StrengthParticlesTest, PlaysAsStrongAsItIsTold) {
  struct Case {
    float strength;
    int bursts, rings;
  };
  for (const Case& c : {Case{1, 5, 10}, {0.5f, 2, 5}, {0, 0, 0}}) {
    effect.Play({1, 2, 3}, {}, c.strength);
    ASSERT_EQ(Systems().size(), 2u);
    EXPECT_EQ(Systems()[0]->ParticleCount(), c.bursts) << c.strength;
    EXPECT_EQ(Systems()[1]->ParticleCount(), c.rings) << c.strength;
    // The template's 2 to 4 times the curve's 2 at full strength gives 4 to 8. Half strength must
    // give 2 to 4: scaling the last result instead of the template would leave the maximum at 8.
    EXPECT_FLOAT_EQ(Systems()[0]->main.startSpeed.constantMax, 8 * c.strength);
    EXPECT_FLOAT_EQ(Systems()[0]->main.startSpeed.constantMin, 4 * c.strength);
    EXPECT_FLOAT_EQ(Systems()[0]->shape.radius, 3);
  }
  EXPECT_EQ(effect.transform().Position(), Vector3(1, 2, 3));
}

TEST_F(StrengthParticlesTest, EmitsOneByOne) {
  effect.Setup();
  for (int i = 0; i < 60; ++i) {
    Frames(1);
    effect.Emit(1);
  }
  // Sixty calls at full strength share about one burst of 5; they do not set off a burst each.
  EXPECT_NEAR(Systems()[0]->ParticleCount(), 5, 1);
  EXPECT_NEAR(Systems()[1]->ParticleCount(), 9, 1);
  int before = Systems()[0]->ParticleCount();
  for (int i = 0; i < 60; ++i) effect.Emit(0);
  EXPECT_EQ(Systems()[0]->ParticleCount(), before);
}

TEST_F(StrengthParticlesTest, IsPutAwayAndComesBackInOtherColors) {
  effect.Play(1);
  StrengthBasedParticleSystem other = effect.CreateInstance("other");
  EXPECT_NE(&other.transform(), &effect.transform());
  effect.Free();
  EXPECT_TRUE(Systems().empty());
  // Free has removed the systems and no Play comes between, so SetColors has to build them again
  // itself.
  effect.SetColors({{1, 0, 0}, {0, 0, 1}});
  ASSERT_EQ(Systems().size(), 2u);
  EXPECT_EQ(Systems()[1]->main.startColor.colorMax, Color(0, 0, 1));
  // Its scene is gone: it is made again.
  Destroy(&effect.transform());
  Frames(1);
  effect.Play(1);
  EXPECT_EQ(Systems()[0]->ParticleCount(), 5);
}
