// How plants move.
#include <gtest/gtest.h>

#include <algorithm>

#include "modules/Greenvat/character/CharacterLegs.h"
#include "modules/Greenvat/character/CharacterMoss.h"
#include "modules/Greenvat/lab/CollisionManager.h"
#include "modules/Greenvat/lab/Creatures.h"
#include "modules/Greenvat/stations/CloningMachineWheel.h"

using namespace engine;
using namespace Greenvat;

TEST(Legs, StepAfterTheBodyAndCarryIt) {
  for (int count : {2, 3, 6}) {
    CharacterLegs legs(count, 0.5f);
    CharacterLegs::Stance stance;
    int steps = 0;
    auto walk = [&](Vector2 velocity, int frames) {
      stance.velocity = velocity;
      for (int i = 0; i < frames; ++i) {
        stance.at += velocity * 0.016f;
        steps += legs.Tick(0.016f, stance);
        EXPECT_TRUE(std::ranges::any_of(legs.Legs(), [](const CharacterLegs::Leg& leg) {
          return leg.step < 0;
        })) << "one stands";
        for (const CharacterLegs::Leg& leg : legs.Legs()) EXPECT_LT(Distance(leg.foot, stance.at), 1.6f);
      }
    };
    walk({3, 0}, 120);
    EXPECT_GT(steps, count * 3);
    walk({}, 60);
    steps = 0;
    const Vector2 foot = legs.Legs()[0].foot;
    walk({}, 60);
    EXPECT_EQ(steps, 0) << "who rests keeps its feet still";
    EXPECT_EQ(legs.Legs()[0].foot, foot);
  }
}

TEST(Moss, HumpsOnItsWayAndRestsStretchedOut) {
  CharacterMoss moss;
  int stretched = 0;
  float highest = 0;
  auto move = [&](float speed, int frames) {
    for (int i = 0; i < frames; ++i) {
      stretched += moss.Tick(0.016f, speed, false);
      highest = std::max(highest, moss.Joint(2).y);
    }
  };
  const float flat = moss.Joint(2).y, length = moss.Joint(4).x - moss.Joint(0).x;
  move(2, 100);
  EXPECT_GE(stretched, 2);
  EXPECT_GT(highest, flat + 0.4f);
  move(0, 120);
  EXPECT_NEAR(moss.Joint(2).y, flat, 0.01f);
  EXPECT_NEAR(moss.Joint(4).x - moss.Joint(0).x, length, 0.01f);
}

TEST(Room, AShelfCatchesWhatFallsOntoItAndGivesWay) {
  CollisionManager room;
  room.shelves.push_back({2, 0.5f, 1.5f});
  struct Case {
    Vector2 from, to;
    bool lands;
  };
  for (const Case& c : {Case{{2, 0.6f}, {2.2f, 0.4f}, true},
                        {{2, 0.4f}, {2, 0.2f}, false},
                        {{0.2f, 0.6f}, {0.3f, 0.4f}, false}})
    EXPECT_EQ(room.ShelfBetween(c.from, c.to) != nullptr, c.lands) << c.to.x << " " << c.to.y;
  LabShelf& shelf = room.shelves[0];
  auto stand = [&](float weight) {
    for (int i = 0; i < 200; ++i) {
      shelf.weightAt = 1;
      shelf.weight = weight;
      shelf.Tick(0.016f);
    }
  };
  stand(1);
  EXPECT_LT(shelf.TopAt(3.5f), 0.45f) << "it is lower where somebody stands";
  stand(0);
  EXPECT_NEAR(shelf.TopAt(3.5f), 0.5f, 0.01f);
}

TEST(Creatures, TheFlySleepsLateAtWeekends) {
  const int64_t monday = 1704067200;  // the first of January 2024, at midnight
  struct Case {
    int day, hour;  // from that Monday on
    bool sleeps;
  };
  for (const Case& c : {Case{0, 6, true},
                        {0, 7, false},
                        {3, 23, true},
                        {4, 23, false},
                        {5, 2, false},
                        {5, 5, true},
                        {5, 12, false},
                        {6, 10, true},
                        {6, 23, true}})
    EXPECT_EQ(Fly::SleepsAt(monday + c.day * 86400 + c.hour * 3600), c.sleeps) << c.day << " " << c.hour;
}

TEST(Wheel, GoesOnTurningAndKeepsItsPressureForAWhile) {
  CloningMachineWheel wheel({0, 0});
  auto turn = [&](float degreesASecond, float seconds) {
    for (float t = 0; t < seconds; t += 0.016f) {
      const float angle = -degreesASecond * t * kDegToRad;
      wheel.Turn({std::cos(angle), std::sin(angle)});
      wheel.Tick(0.016f);
    }
  };
  wheel.Grab({1, 0});
  turn(600, 3);
  EXPECT_GT(wheel.Pressure(), 0.8f);
  wheel.Release();
  turn(0, 1);
  EXPECT_GT(wheel.Pressure(), 0.6f);
  wheel.Grab({1, 0});
  turn(0, 1);
  EXPECT_LT(wheel.NormalizedSpeed(), 0.05f) << "a resting finger brakes it";
  turn(0, 8);
  EXPECT_LT(wheel.Pressure(), 0.01f);
}
