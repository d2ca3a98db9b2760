// How many particles there are, how they live, and that a seed gives the same ones again.
#include "engine/core/Text.h"
#include "engine/core/Type.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics2d/Colliders2D.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/scene/World.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;

namespace {

// Gives each test a quiet system with a fixed seed that does nothing until it is played or told to
// emit.
class ParticleTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    Types::AddFolders();
    // Raises the limits on a step so that the tests can run frames of up to half a second uncut.
    Time::SetMaximumDeltaTime(10);
    Time::SetMaximumParticleDeltaTime(10);
    system = NewSystem("smoke");
  }
  static Ref<ParticleSystem> NewSystem(const std::string& name, SceneObject* parent = nullptr) {
    auto object = SceneObject::Create(name, parent);
    // Inactive while it is set up, so that the system can't start by itself before playOnAwake is
    // off.
    object->SetActive(false);
    auto made = object->Add<ParticleSystem>();
    made->main.playOnAwake = false;
    made->main.seed = 7;
    made->shape.enabled = false;
    object->SetActive(true);
    return made;
  }
  // Writes the particles as text so that two runs compare with ==. Red is enough for the colour,
  // as the seed test mixes between black and white.
  std::string Text() const {
    std::string text;
    for (const Particle& p : system->Particles())
      text += Format("{0} {1} {2} {3}\n", p.position.x, p.position.y, p.startSize, system->ColorOf(p).r);
    return text;
  }
  Ref<ParticleSystem> system;
};

TEST_F(ParticleTest, ASeedGivesTheSameParticlesAgain) {
  system->shape.enabled = true;
  system->main.startSize = {1, 5};
  system->main.startColor = {Color(0, 0, 0), Color(1, 1, 1)};
  system->main.gravityModifier = {0, 1};
  std::string first;
  // The first run sets the record, the second has to match it and the third, with another seed,
  // has to differ.
  for (uint32_t seed : {7, 7, 8}) {
    system->main.seed = seed;
    system->Clear();
    system->Stop();
    system->Play();
    Frames(90);
    if (first.empty()) first = Text();
    EXPECT_EQ(Text() == first, seed == 7);
  }
  // Without particles the texts would be equal and empty, and the comparison would show nothing.
  EXPECT_GT(first.size(), 100u);
}

TEST_F(ParticleTest, EmitsAsManyAsItIsAskedTo) {
  struct Case {
    float rate, perUnit;
    std::vector<const char*> bursts;
    bool looping;
    float speed;  // of the clock
    // Particles expected after 1 s and after 3 s. With rounds of 2 s, the looping bursts give 5 +
    // 3 in the first round and 8 more at 2 s and 2.5 s, so 16.
    int after1, after3;
  };
  for (const Case& c : std::initializer_list<Case>{
           {10, 0, {}, true, 1, 10, 30},
           {10, 0, {}, false, 1, 10, 20},  // a round lasts 2 s
           {10, 0, {}, true, 0.5f, 5, 15},
           {0, 4, {}, true, 1, 4, 12},  // moves a unit a second
           {0, 0, {"0 5", "0.5 3"}, false, 1, 8, 8},
           {0, 0, {"0 5", "0.5 3"}, true, 1, 8, 16},
           {1000, 0, {}, true, 1, 100, 100},  // the most that it may have
       }) {
    system->main.duration = 2;
    // Longer than the test runs, so none dies and the count is the number emitted.
    system->main.startLifetime = 100;
    system->main.maxParticles = 100;
    system->main.looping = c.looping;
    system->main.simulationSpeed = c.speed;
    system->emission.rateOverTime = c.rate;
    system->emission.rateOverDistance = c.perUnit;
    system->emission.bursts.clear();
    for (const char* text : c.bursts) system->emission.bursts.emplace_back().ReadText(text);
    system->Clear();
    system->Stop();
    system->Play();
    // 48 steps of 1/16 s make 3 s, and the 16th ends the first second. 1/16 is exact as a float,
    // so no rounding error adds up.
    for (int frame = 1; frame <= 48; ++frame) {
      system->Owner().Translate({1 / 16.0f, 0, 0});
      Frames(1, 1 / 16.0f);
      if (frame != 16) continue;
      // One more or less is allowed, as an emission may fall just on the edge of a frame.
      EXPECT_NEAR(system->ParticleCount(), c.after1, 1) << c.rate << " " << c.perUnit;
    }
    EXPECT_NEAR(system->ParticleCount(), c.after3, 1) << c.rate << " " << c.perUnit;
  }
}

TEST_F(ParticleTest, PlaysUntilItsLastParticleIsGone) {
  system->main.looping = false;
  // Emission ends after 0.5 s, and the last particle lives 1 s longer. So at frame 60 the system
  // plays without emitting, and at frame 100 it is over and has switched its object off.
  system->main.duration = 0.5f;
  system->main.startLifetime = 1;
  system->main.stopAction = StopAction::kDisable;
  // A child, so Play on the parent starts it too. Its 0.1 s of emission and 0.1 s of life are over
  // well before frame 60.
  auto below = NewSystem("sparks", &system->Owner());
  below->main.startLifetime = 0.1f;
  below->main.looping = false;
  below->main.duration = 0.1f;
  system->Play();
  EXPECT_TRUE(below->IsPlaying());
  Frames(60);
  EXPECT_TRUE(system->IsPlaying());
  EXPECT_FALSE(system->IsEmitting());
  EXPECT_FALSE(below->IsPlaying());
  Frames(40);
  EXPECT_FALSE(system->IsPlaying());
  EXPECT_FALSE(system->Owner().ActiveSelf());
  system->Owner().SetActive(true);
  system->Emit(3);  // this one only, and it may be stopped
  EXPECT_EQ(system->ParticleCount(), 3);
  EXPECT_FALSE(below->IsPlaying());
  // Stopping ends the playing but leaves the three particles to live on; switching the object off
  // removes them.
  system->Stop();
  EXPECT_FALSE(system->IsPlaying());
  EXPECT_TRUE(system->IsAlive());
  system->Owner().SetActive(false);
  EXPECT_EQ(system->ParticleCount(), 0);
}

TEST_F(ParticleTest, FliesInItsSpace) {
  struct Case {
    SimulationSpace space;
    // In 1 s the particle flies one unit, which the object's scale of 2 makes two. In local space
    // it also goes along with the object, 10 + 2 = 12; in world space it stays behind at 2.
    float x;  // after the object moved to 10
  };
  for (const Case& c : {Case{SimulationSpace::kLocal, 12}, Case{SimulationSpace::kWorld, 2}}) {
    system->Owner().SetPosition({});
    system->Owner().SetLocalScale(2);
    system->main.simulationSpace = c.space;
    system->main.startLifetime = 5;
    system->velocityOverLifetime.enabled = true;
    system->velocityOverLifetime.x = 1;
    system->main.startSpeed = 0;
    system->Clear();
    system->Emit(1);
    // Moves the object after the particle was emitted, which is what tells the two spaces apart.
    system->Owner().SetPosition({10, 0, 0});
    Frames(4, 0.25f);
    EXPECT_NEAR(system->WorldPositionOf(system->Particles()[0]).x, c.x, 1e-3f);
    EXPECT_TRUE(system->WorldBounds().Contains({c.x, 0, 0}));
  }
}

TEST_F(ParticleTest, TakesWhatItIsGivenAndWhatIsWrittenIntoIt) {
  EmitParams params;
  params.position = Vector3(1, 2, 3);
  params.velocity = Vector3(0, 4, 0);
  params.startSize = 9.0f;
  params.startLifetime = 2.0f;
  params.startColor = Color(1, 0, 0);
  system->Emit(params, 2);
  Frames(1, 0.5f);
  ASSERT_EQ(system->ParticleCount(), 2);
  // 2 + 4 * 0.5 = 4. Age is a share of the lifetime: 0.5 s of 2 s is 0.25.
  EXPECT_EQ(system->Particles()[1].position, Vector3(1, 4, 3));
  EXPECT_EQ(system->ColorOf(system->Particles()[0]), Color(1, 0, 0));
  EXPECT_NEAR(system->Particles()[0].Age(), 0.25f, 1e-4f);
  // Particles can be changed in place. With no time left the first goes in the next frame, and the
  // second moves up to index 0.
  system->Particles()[0].remainingLifetime = 0;
  system->Particles()[1].startSize = 1;
  Frames(1);
  ASSERT_EQ(system->ParticleCount(), 1);
  EXPECT_EQ(system->Particles()[0].startSize, 1);
}

TEST_F(ParticleTest, BouncesReportsAndFeedsOtherSystems) {
  auto floor = SceneObject::Create("floor"), rain = SceneObject::Create("cup");
  floor->SetPosition({0, -1, 0});
  auto splash = NewSystem("splash");
  splash->main.simulationSpace = SimulationSpace::kWorld;
  splash->main.startSpeed = 0;
  splash->emission.bursts.emplace_back().ReadText("0 4");
  system->main.startSpeed = 0;
  system->main.gravityModifier = 1;
  system->main.startSize = 0.2f;
  system->collision.enabled = true;
  system->collision.planes = {floor};
  system->collision.bounce = 0.5f;
  system->subEmitters.enabled = true;
  system->subEmitters.emitters = {{splash, SubEmitterMoment::kCollision}};
  std::vector<ParticleHit> hits;
  system->hit.Add([&hits](const ParticleHit& hit) { hits.push_back(hit); });
  system->Emit(1);
  float lowest = 0;
  // The fall of 0.9 units takes about 0.43 s. At half speed, the way up and down again takes as
  // long, so 40 frames hold exactly one hit.
  for (int i = 0; i < 40; ++i) {
    Frames(1);
    lowest = std::min(lowest, system->Particles()[0].position.y);
  }
  // The floor is at -1 and the particle's radius is 0.1, so its centre turns at -0.9. The splash
  // below starts at the same height.
  EXPECT_NEAR(lowest, -0.9f, 1e-3f);
  ASSERT_EQ(hits.size(), 1u);
  EXPECT_EQ(hits[0].normal, Vector3(0, 1, 0));
  // The speed after falling 0.9 units is about 4.2; the tolerance allows for the steps of the
  // frames.
  EXPECT_NEAR(hits[0].velocity.y, -std::sqrt(2 * 9.81f * 0.9f), 0.2f);
  EXPECT_GT(system->Particles()[0].position.y, -0.8f);
  ASSERT_EQ(splash->ParticleCount(), 4);
  EXPECT_NEAR(splash->Particles()[0].position.y, -0.9f, 1e-3f);
}

TEST_F(ParticleTest, MeetsTheCollidersOfBothWorlds) {
  auto floor2D = SceneObject::Create("floor")->Add<BoxCollider2D>();
  floor2D->SetSize({10, 1});
  auto floor3D = SceneObject::Create("floor")->Add<BoxCollider3D>();
  floor3D->SetSize({10, 1, 10});
  for (Component* floor : {static_cast<Component*>(floor2D.Get()), static_cast<Component*>(floor3D.Get())}) {
    floor->Owner().SetPosition({0, -2, 0});
    system->collision.kind = floor == floor2D.Get() ? CollisionKind::kWorld2D : CollisionKind::kWorld3D;
    system->collision.enabled = true;
    system->collision.bounce = 0.3f;
    system->trigger.enabled = true;
    system->trigger.colliders = {floor};
    system->trigger.radiusScale = 1.5f;
    system->main.startSpeed = 0;
    system->main.gravityModifier = 1;
    system->main.startSize = 0.2f;
    int hits = 0, entered = 0;
    // The handlers capture counters that belong to one pass of the loop, so those of the pass
    // before have to go first.
    system->hit.Clear();
    system->entered.Clear();
    system->hit.Add(
        [&](const ParticleHit& hit) { hits += hit.collider == floor && hit.normal == Vector3(0, 1, 0); });
    system->entered.Add([&](ParticleSystem* s) { entered += static_cast<int>(s->Entered().size()); });
    system->Clear();
    system->Emit(3);
    // Long enough for the fall of 1.4 units, about 0.53 s, but too short for a second hit after
    // the weak bounce.
    Frames(36);
    EXPECT_EQ(hits, 3) << ClassName(typeid(*floor));
    EXPECT_EQ(entered, 3) << ClassName(typeid(*floor));
    Frames(120);
    // The floor's top is at -2 + 0.5 = -1.5, and the radius of 0.1 goes on top.
    EXPECT_NEAR(system->Particles()[0].position.y, -1.4f, 0.02f);  // lies on it
  }
}

TEST_F(ParticleTest, ReadsValuesFromALine) {
  struct Case {
    const char* text;
    // `draw` picks a point between the two ends: 0.25 of "2..4" is 2.5. With two curves, each is
    // read at `time` first, giving 0.5 and 1.5, and half way between them is 1.
    float time, draw, value;
  };
  for (const Case& c :
       {Case{"2", 0, 0.5f, 2}, Case{"2..4", 0, 0.25f, 2.5f}, Case{"linear 0 1", 0.5f, 0, 0.5f},
        Case{"linear 0 1 .. linear 0 3", 0.5f, 0.5f, 1}, Case{"-1 .. 1", 0, 0, -1}}) {
    MinMaxCurve curve;
    curve.ReadText(c.text);
    EXPECT_NEAR(curve.Evaluate(c.time, c.draw), c.value, 1e-5f) << c.text;
  }
  MinMaxGradient any;
  any.ReadText("any #f00 #0f0 #00f");
  EXPECT_EQ(any.Evaluate(0, 0.2f), Color(1, 0, 0));
  EXPECT_EQ(any.Evaluate(0, 0.5f), Color(0, 1, 0));
  // A draw of exactly 1 still has to give the last colour and not run past the end of the list.
  EXPECT_EQ(any.Evaluate(0, 1), Color(0, 0, 1));
}

}  // namespace
