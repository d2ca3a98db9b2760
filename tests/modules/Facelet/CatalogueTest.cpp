/*
 * Checks how the texts of a doll's catalogue become clips. Make reads poses and moves into one act
 * and calls OnLoaded, which builds the curves; ValueAt then looks up one curve by its path and
 * property and reads it at a given time. The other tests cover the sets of acts, the merging of
 * two character tables and the texts that must be refused. No scene is needed, as the curves are
 * read directly.
 */
#include <gtest/gtest.h>

#include "modules/Facelet/doll/Animation3D.h"
#include "modules/Facelet/doll/StartCharacters.h"

using namespace Facelet;

// Poses, moves and the loop flag must all be in place before OnLoaded. The caller takes the bare
// pointer into a Ref.
static Animation3D* Make(std::vector<const char*> poses, std::vector<const char*> moves, bool loops = false) {
  auto* catalogue = new Animation3D;
  for (const char* pose : poses) catalogue->poses.emplace_back().ReadText(pose);
  Animations3DClass& act = catalogue->acts.emplace_back();
  act.anim3D = "Act";
  act.loops = loops;
  for (const char* move : moves) act.moves.emplace_back().ReadText(move);
  catalogue->OnLoaded();
  return catalogue;
}
static float ValueAt(const Animation3D& catalogue, const std::string& path, const std::string& property,
                     float time) {
  for (const engine::ClipTrack& track : catalogue.Clips()[0]->Tracks())
    if (track.path == path && track.property == property) return track.curves[0](time);
  // A missing track fails the test but lets it go on with 0, so the message names the path that
  // was looked for.
  ADD_FAILURE() << path << " " << property;
  return 0;
}

TEST(DollActs, PosesAreHeldTogetherAndLeftAgain) {
  // At rest the arms hang at -22 and 22. "Up out 100" adds 100 outwards, which gives -122 and 122,
  // and at 1.4 the bow of 40 is held at the same time. The last move ends at 2, and the way back
  // to rest makes the clip 2.28 long.
  engine::Ref<Animation3D> doll(Make({"Up out 100", "Bow bow 40"}, {"0.5-2 Up", "1-1.5 Bow"}));
  EXPECT_NEAR(ValueAt(*doll, "Hips/ShoulderL", "rotation.z", 0), -22, 0.1f);
  EXPECT_NEAR(ValueAt(*doll, "Hips/ShoulderL", "rotation.z", 1.4f), -122, 0.1f);
  EXPECT_NEAR(ValueAt(*doll, "Hips/ShoulderR", "rotation.z", 1.4f), 122, 0.1f);
  EXPECT_NEAR(ValueAt(*doll, "Hips", "rotation.x", 1.4f), -40, 0.1f);
  float end = doll->Clips()[0]->Length();
  EXPECT_NEAR(end, 2.28f, 0.01f);
  EXPECT_NEAR(ValueAt(*doll, "Hips/ShoulderR", "rotation.z", end), 22, 0.1f);
}

TEST(DollActs, FeetSwingButNeverSinkIntoTheFloor) {
  // One swing of 0.3 in one second: at 0.25 the leg is at its highest, 1.06 + 0.3 = 1.36. At 0.75
  // it would be down at 0.76, but it is held at its resting height of 1.06.
  engine::Ref<Animation3D> doll(Make({"Hop hop 0.3"}, {"0-1 Hop 1"}));
  EXPECT_NEAR(ValueAt(*doll, "LeftLeg", "position.y", 0.25f), 1.36f, 0.01f);
  EXPECT_FLOAT_EQ(ValueAt(*doll, "LeftLeg", "position.y", 0.75f), 1.06f);
}

TEST(DollActs, WhatLoopsEndsAsItBegins) {
  // Both ends are 22 + 50 = 72: the pose is already held at 0, and three whole swings of Wag add
  // nothing at either end. The way back to rest is left out too, so the length stays 2.
  engine::Ref<Animation3D> doll(Make({"Up out 50", "Wag out 10"}, {"0-2 Up", "0-2 Wag 3"}, true));
  EXPECT_FLOAT_EQ(doll->Clips()[0]->Length(), 2);
  for (float time : {0.f, 2.f}) EXPECT_NEAR(ValueAt(*doll, "Hips/ShoulderR", "rotation.z", time), 72, 0.01f);
}

TEST(DollActs, ASetNamesAnActOnceForEachTicket) {
  engine::Ref<Animation3D> doll(new Animation3D);
  for (const char* clip : {"Wave", "Wave", "Sneeze"}) doll->acts.emplace_back().anim3D = clip;
  // The numbers after Wave are tickets for the first, second and second act of that name, and
  // Sneeze*2 gives two for its only act: acts 0, 1, 1, 2, 2.
  doll->sets.emplace_back().ReadText("Idle Wave:0,1,1 Sneeze*2");
  std::vector<Animation3D::Entry> idle = doll->Set("Idle");
  ASSERT_EQ(idle.size(), 5u);
  EXPECT_EQ(idle[0], &doll->acts[0]);
  EXPECT_EQ(idle[2], &doll->acts[1]);
  EXPECT_EQ(idle[4], &doll->acts[2]);
  EXPECT_TRUE(doll->Set("Greeting").empty());
}

// The table of the toy takes in its friends, and keeps the order of the ids.
TEST(DollActs, FriendsStandAmongTheOtherCharacters) {
  engine::Ref<StartCharacters> friends(new StartCharacters), all(new StartCharacters);
  for (int id : {6, 16}) friends->characters.emplace_back().id = id;
  for (int id : {5, 7, 17}) all->characters.emplace_back().id = id;
  all->friends = friends;
  // The friends must be set before this call, since it does the merging. Simply added at the end
  // they would give 5, 7, 17, 6, 16.
  all->OnLoaded();
  std::vector<int> ids;
  for (const StartCharacter& one : all->characters) ids.push_back(one.id);
  EXPECT_EQ(ids, (std::vector<int>{5, 6, 7, 16, 17}));
}

TEST(DollActs, WrongTextsAreRefused) {
  // A pose needs a name, a known kind and a number; each text gets one of them wrong.
  for (const char* text : {"Up out", "Up fly 3", "Up out high"})
    EXPECT_THROW(Pose().ReadText(text), std::invalid_argument) << text;
  // In turn: no end time, an end before the beginning, no pose, one word too many, and times that
  // are not numbers.
  for (const char* text : {"1 Up", "0.2-0.1 Up", "0-1", "0-1 Up 2 3", "a-b Up"})
    EXPECT_THROW(Move().ReadText(text), std::invalid_argument) << text;
  for (const char* text : {"Happy", "0.3 Hapy"})
    EXPECT_THROW(FaceStep().ReadText(text), std::invalid_argument) << text;
}
