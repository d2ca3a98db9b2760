// What the things of the jelly world do.

#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "modules/Jiggum/cameras/GameCamera.h"
#include "modules/Jiggum/sounds/MusicManager.h"
#include "modules/Jiggum/world/World.h"
#include "tests/modules/Jiggum/WithContent.h"

using namespace Jiggum;
using T = JObjectType;

namespace {

struct ThingWorld : WithContent {
  // The object belongs to the realm. The reference is good only until the object is removed, for
  // instance by a bomb.
  JellyObject& Put(T type, Cell at) {
    realm.AddObject(std::make_unique<JellyObject>(*BlueprintForType(type), at));
    return *realm.objects.ObjectAt(MiddleOf(at));
  }
  bool Has(T type) const {
    bool found = false;
    realm.objects.VisitObjects([&](const JellyObject& object) { found |= object.Is(type); });
    return found;
  }
  void Live(float seconds, CharacterActionType action = CharacterActionType::None) {
    static constexpr float kFrame = 1 / 60.0f;
    for (float t = 0; t < seconds; t += kFrame) {
      // The things are given this time as well as the step, so without it whatever waits for a
      // moment would wait forever.
      world.PlayTime += kFrame;
      // This view is wide enough for everything that the tests put down. A test about things
      // beside the view has to tick by itself.
      realm.objects.Tick(kFrame, world.PlayTime, {-50, -50, 100, 100});
      realm.radios.Update(kFrame, {-50, -50, 100, 100});
      if (action != CharacterActionType::None) hero.PerformAction({action, 1});
      hero.Tick(kFrame);
      world.LateUpdate();
    }
  }
  World world{""};
  Realm& realm = world.CurrentRealm();
  // The controllers are loaded in the same expression that fetches one, so the reference is valid
  // from the start. It needs `world` and `realm`, which are declared before it.
  JCharacterController& hero = [this]() -> JCharacterController& {
    world.characters.UpdateLoadedCharactersForRealm(realm);
    return *world.characters.GetCharacterController(PEMBIT);
  }();
};

TEST_F(ThingWorld, ABombTakesItsNeighboursAlongAndWakesOtherBombs) {
  JellyObject& bomb = Put(T::Bomb, {10, 0});
  Put(T::Bomb, {11, 0});
  Put(T::Flower, {9, 1});
  Put(T::Flower, {13, 3});
  realm.objects.OnTap(bomb);
  // The bomb burns for two seconds: nothing has happened after 1.9, and after 2.1 it is gone.
  // `bomb` must not be used from then on.
  Live(1.9f);
  EXPECT_TRUE(realm.jellies.JellyAtPosition({10, -1}));
  Live(0.2f);
  // It reaches one cell to each side. The ground from 9 to 11 goes, while 8, 12 and the row below
  // stay.
  EXPECT_FALSE(realm.jellies.JellyAtPosition({9, -1}) || realm.jellies.JellyAtPosition({11, -1}));
  EXPECT_TRUE(realm.jellies.JellyAtPosition({8, -1}) && realm.jellies.JellyAtPosition({12, -1}) &&
              realm.jellies.JellyAtPosition({10, -2}));
  EXPECT_TRUE(Has(T::Bomb)) << "the second one burns still";
  // The second bomb at 11 was lit by the first and takes the ground at 12 along. The flower at
  // {13, 3} is two cells away from it and stays.
  Live(0.5f);
  EXPECT_FALSE(Has(T::Bomb) || realm.jellies.JellyAtPosition({12, -1}));
  EXPECT_EQ(realm.objects.ObjectAt({9.5f, 1.5f}), nullptr);
  EXPECT_NE(realm.objects.ObjectAt({13.5f, 3.5f}), nullptr);
}

TEST_F(ThingWorld, AFireworkBurstsWhereItHitsAndCanBeFiredAgain) {
  JellyObject& firework = Put(T::Fireworks, {10, 0});
  realm.jellies.DrawJellyAtPosition(Jelly(CompoundType(JellyType::Red)), {10, 4});
  // The red jelly is drawn once, so the second shot finds it gone already. That shot is there to
  // show that the firework is ready again after its first flight.
  for (int shot = 0; shot < 2; ++shot) {
    realm.objects.OnTap(firework);
    Live(2.5f);
    EXPECT_FALSE(realm.jellies.JellyAtPosition({10, 4}));
    EXPECT_TRUE(realm.jellies.JellyAtPosition({10, -1}));
    EXPECT_FALSE(firework.View().Locked());
  }
}

TEST_F(ThingWorld, ASwitchTurnsOnceHoweverManyTouchIt) {
  JellyObject& lamp = Put(T::Lamp, {3, 0});
  Live(0.1f);
  realm.objects.OnTap(lamp);
  // No time passes between the two, so they count as one touch and the lamp stays on. After a
  // tenth of a second the next touch turns it off.
  realm.objects.MagicTrigger(lamp);
  EXPECT_TRUE(lamp.ToggleOn);
  Live(0.1f);
  realm.objects.MagicTrigger(lamp);
  EXPECT_FALSE(lamp.ToggleOn);
}

TEST_F(ThingWorld, RadiosPlayTogether) {
  JellyObject &one = Put(T::Radio, {3, 0}), &other = Put(T::Radio, {6, 0});
  Live(0.1f);
  realm.objects.OnTap(one);
  EXPECT_TRUE(one.ToggleOn && other.ToggleOn);
  Live(0.1f);
  // Put down as if by the player while the others play, so it has to start on its own.
  realm.AddObject(std::make_unique<JellyObject>(*BlueprintForType(T::Radio), Cell{9, 0}),
                  {.userCreated = true});
  EXPECT_TRUE(realm.objects.ObjectAt({9.5f, 0.5f})->ToggleOn) << "joins in";
  Live(0.1f);
  realm.objects.OnTap(other);
  Live(0.1f);
  EXPECT_FALSE(realm.radios.RadioOnScreenIsPlaying());
}

TEST_F(ThingWorld, RadiosThatAreOffHushTheMusic) {
  engine::Preferences::SetInt("vlm_music_enabled", 1);
  const engine::Ref<engine::SceneObject> scene = engine::SceneObject::Create("Scene");
  scene->Add<GameCamera>()->OnStart();
  const engine::Ref<MusicManager> music = scene->Add<MusicManager>();
  music->OnStart();
  const auto loudness = [&] {
    // Longer than a second, so that the radios and the volume have come to rest before it is read.
    Live(1.1f);
    music->_Tick();
    return music->CurrentSourceVolume();
  };
  EXPECT_FLOAT_EQ(loudness(), music->Volume()) << "without a radio";
  JellyObject& radio = Put(T::Radio, {3, 0});
  EXPECT_EQ(loudness(), 0);
  radio.ToggleOn = true;
  EXPECT_FLOAT_EQ(loudness(), music->Volume());
  realm.radios.ForceMusic(false);
  EXPECT_EQ(loudness(), 0) << "while somebody looks for a photo's code";
  realm.radios.ForceMusic(true);
  // The music has to be back at full volume before it fades, or half of it could not be measured.
  loudness();
  music->StartFadeOut(0.5f);
  const auto loudnessAfter = [&](int frames) {
    for (int i = 0; i < frames; ++i) {
      // Live does not move the engine's clock, so the frames of the fade are counted here. It
      // takes 30 of them: 15 lead to the middle, 29 almost to silence, and 32 are past its end.
      engine::Time::BeginFrame(1 / 60.0f);
      music->_Tick();
    }
    return music->CurrentSourceVolume();
  };
  EXPECT_NEAR(loudnessAfter(15), music->Volume() / 2, 0.02f);
  EXPECT_NEAR(loudnessAfter(14), 0, 0.02f);
  EXPECT_FLOAT_EQ(loudnessAfter(3), music->Volume()) << "nothing covers the world: it begins again";
  // The clock is shared by all tests and must not stay where this one left it.
  engine::Time::Reset();
  engine::DestroyNow(scene);
}

TEST_F(ThingWorld, ABedIsPressedDownOntoItsFoot) {
  JellyObject& bed = Put(T::Bed, {3, 0});
  Live(0.1f);
  realm.objects.BounceTrigger({3, 0}, false);
  // Just a few frames, to catch the bed while it is still pressed down.
  Live(0.05f);
  const float height = bed.Blueprint->Size.y * bed.View().Scale().y;
  EXPECT_LT(height, 0.7f);
  // Middle minus half the height is the lower edge. It stays at 0 only if the offset sinks by half
  // of what the height loses.
  EXPECT_NEAR(bed.Blueprint->Size.y / 2 + bed.View().Offset().y - height / 2, 0, 0.001f);
}

TEST_F(ThingWorld, ThingsHoldSomebodyBesideTheView) {
  Put(T::VerticalGirder, {0, 4});
  hero.SetPosition({0.5f, 5.5f});
  for (int i = 0; i < 60; ++i) {
    // The view begins at 10, so the girder at 0 is outside of it. Its top is at 5, where the hero
    // has to come to rest.
    realm.objects.Tick(1 / 60.0f, 0, {10, 0, 16, 9});
    hero.Tick(1 / 60.0f);
    world.LateUpdate();
  }
  EXPECT_NEAR(hero.Position().y, 5, 0.05f);
}

TEST_F(ThingWorld, APlatformCarriesWhoeverLandsOnIt) {
  Put(T::MovingObject, {0, 4});
  Live(0.1f);
  // The platform is found by the cell where it was put, even when it has moved on. Its Position
  // tells where it is now.
  const auto platform = [&] { return realm.objects.ObjectAt({0.5f, 4.5f})->Platform.Position(); };
  hero.SetPosition({platform().x, 5.5f});
  Live(0.5f);
  // The looks are spread over more than eight seconds, so the ride itself is checked and not just
  // the landing.
  for (int i = 0; i < 12; ++i) {
    Live(0.7f);
    EXPECT_NEAR(hero.Position().y, 5, 0.05f);
    EXPECT_NEAR(hero.Position().x, platform().x, 0.6f);
  }
}

TEST(MovingPlatform, TurnsWhereItWasPulledTo) {
  struct Case {
    Cell pulled;
    uint8_t saved;
    float cycle;
  };
  // A cycle takes 4 for each cell of the way: two cells make 8. Pulled nowhere it still goes one
  // cell, which makes 4, and five cells are cut to three, which makes 12.
  for (const Case& c : {Case{{-1, 2}, 9, 8}, {{0, 0}, 17, 4}, {{5, 0}, 19, 12}, {{0, 3}, 4, 12}}) {
    MovingPlatform platform;
    platform.UpdateNewExtremePoint(c.pulled, 5);
    EXPECT_EQ(platform.MovementGridPosition, c.saved);
    EXPECT_EQ(platform.CycleDuration(), c.cycle);
  }
  MovingPlatform platform;
  EXPECT_FLOAT_EQ(platform.CurrentProgress(2), 0.25f);
  platform.Delay(2);
  EXPECT_EQ(platform.Timeslot, 3);
  platform.MovementGridPosition = 16;  // damaged: no way at all
  EXPECT_GT(platform.CycleDuration(), 0);
}

TEST_F(ThingWorld, LaddersAreClimbedAndFruitsEaten) {
  Put(T::Ladder, {3, 0});
  hero.SetPosition({3.4f, 0});
  Live(0.2f);
  Live(1, CharacterActionType::ClimbUp);
  EXPECT_GT(hero.Position().y, 1);
  EXPECT_EQ(hero.State(), CharacterState::ClimbingObject);
  // The hero began beside the middle of the ladder, at 3.4. Once it climbs, its x must not change
  // at all, not even at the top.
  const float middle = hero.Position().x;
  Live(3, CharacterActionType::ClimbUp);  // off its top and back again
  EXPECT_FLOAT_EQ(hero.Position().x, middle);
  hero.SetPosition({8.5f, 0});
  Put(T::Apple, {8, 0});
  realm.CheckForCollectibles();
  // CheckForCollectibles has to come first and LateTick after it; the apple is looked for when
  // both are done.
  realm.objects.LateTick();
  EXPECT_FALSE(Has(T::Apple));
  int returned = 0;
  // The eaten apple has left an order behind, which is due within 5.1 seconds and brings one apple
  // back.
  world.orders.Process(5.1f, [&](const SpawnOrder& order) {
    returned += order.objectType == T::Apple;
    return OrderManager::Result::Done;
  });
  EXPECT_EQ(returned, 1);
}

TEST_F(ThingWorld, IsSavedWithItsThings) {
  {
    World world(folder);
    auto lamp = std::make_unique<JellyObject>(*BlueprintForType(T::Lamp), Cell{-5, 2});
    lamp->ToggleOn = true;
    world.CurrentRealm().AddObject(std::move(lamp));
    world.CurrentRealm().AddObject(std::make_unique<JellyObject>(*BlueprintForType(T::Rock), Cell{-7, 2}));
    // The rock is deleted before the save, so it must not come back with the lamp.
    world.CurrentRealm().DeleteCollidingObjects({-7, 2, 1, 1});
    world.Save();
  }
  World world(folder);
  world.CurrentRealm().jellies.JellyAtPosition({-5, 2});  // loads what is there
  // The lamp stands in the cell {-5, 2}, but this point is one cell higher: it is found by its
  // whole size.
  const JellyObject* lamp = world.CurrentRealm().objects.ObjectAt({-4.5f, 3.5f});
  ASSERT_NE(lamp, nullptr);
  EXPECT_TRUE(lamp->Is(T::Lamp) && lamp->ToggleOn);
  EXPECT_EQ(world.CurrentRealm().objects.ObjectAt({-6.5f, 2.5f}), nullptr);
}

}  // namespace
