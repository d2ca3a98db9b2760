#include <gtest/gtest.h>

#include "modules/Facelet/Catalogue.h"

using namespace Facelet;

static Catalogue* Make(std::vector<const char*> poses, std::vector<const char*> moves, bool loops = false) {
  auto* catalogue = new Catalogue;
  for (const char* pose : poses) catalogue->poses.emplace_back().ReadText(pose);
  Animation3D& act = catalogue->acts.emplace_back();
  act.clip = "Act";
  act.loops = loops;
  for (const char* move : moves) act.moves.emplace_back().ReadText(move);
  catalogue->OnLoaded();
  return catalogue;
}
static float ValueAt(const Catalogue& catalogue, const std::string& path, const std::string& property,
                     float time) {
  for (const engine::ClipTrack& track : catalogue.Clips()[0]->Tracks())
    if (track.path == path && track.property == property) return track.curves[0](time);
  ADD_FAILURE() << path << " " << property;
  return 0;
}

TEST(Catalogue, PosesAreHeldTogetherAndLeftAgain) {
  engine::Ref<Catalogue> doll(Make({"Up out 100", "Bow bow 40"}, {"0.5-2 Up", "1-1.5 Bow"}));
  EXPECT_NEAR(ValueAt(*doll, "Hips/ShoulderL", "rotation.z", 0), -22, 0.1f);
  EXPECT_NEAR(ValueAt(*doll, "Hips/ShoulderL", "rotation.z", 1.4f), -122, 0.1f);
  EXPECT_NEAR(ValueAt(*doll, "Hips/ShoulderR", "rotation.z", 1.4f), 122, 0.1f);
  EXPECT_NEAR(ValueAt(*doll, "Hips", "rotation.x", 1.4f), -40, 0.1f);
  float end = doll->Clips()[0]->Length();
  EXPECT_NEAR(end, 2.28f, 0.01f);
  EXPECT_NEAR(ValueAt(*doll, "Hips/ShoulderR", "rotation.z", end), 22, 0.1f);
}

TEST(Catalogue, FeetSwingButNeverSinkIntoTheFloor) {
  engine::Ref<Catalogue> doll(Make({"Hop hop 0.3"}, {"0-1 Hop 1"}));
  EXPECT_NEAR(ValueAt(*doll, "LeftLeg", "position.y", 0.25f), 1.36f, 0.01f);
  EXPECT_FLOAT_EQ(ValueAt(*doll, "LeftLeg", "position.y", 0.75f), 1.06f);
}

TEST(Catalogue, WhatLoopsEndsAsItBegins) {
  engine::Ref<Catalogue> doll(Make({"Up out 50", "Wag out 10"}, {"0-2 Up", "0-2 Wag 3"}, true));
  EXPECT_FLOAT_EQ(doll->Clips()[0]->Length(), 2);
  for (float time : {0.f, 2.f}) EXPECT_NEAR(ValueAt(*doll, "Hips/ShoulderR", "rotation.z", time), 72, 0.01f);
}

TEST(Catalogue, ActsSuitTheFace) {
  engine::Ref<Catalogue> doll(new Catalogue);
  auto add = [&doll](const char* clip, bool needsEyes, bool needsMouth) {
    Animation3D& act = doll->acts.emplace_back();
    act.clip = clip;
    act.sets = {"Idle"};
    act.needsEyes = needsEyes;
    act.needsMouth = needsMouth;
  };
  add("Wave", false, false);
  add("Look", true, false);
  add("Giggle", false, true);
  auto clips = [&doll](bool hasEyes, bool hasMouth) {
    std::string names;
    for (const Animation3D* act : doll->ActsOf("Idle", hasEyes, hasMouth)) names += act->clip + " ";
    return names;
  };
  EXPECT_EQ(clips(true, true), "Wave Look Giggle ");
  EXPECT_EQ(clips(true, false), "Wave Look ");
  EXPECT_EQ(clips(false, true), "Wave Giggle ");
  EXPECT_EQ(clips(false, false), "Wave ");
  EXPECT_TRUE(doll->ActsOf("Greeting", true, true).empty());
}

TEST(Catalogue, WrongTextsAreRefused) {
  for (const char* text : {"Up out", "Up fly 3", "Up out high"})
    EXPECT_THROW(Pose().ReadText(text), std::invalid_argument) << text;
  for (const char* text : {"1 Up", "0.2-0.1 Up", "0-1", "0-1 Up 2 3", "a-b Up"})
    EXPECT_THROW(Move().ReadText(text), std::invalid_argument) << text;
  for (const char* text : {"Happy", "0.3 Hapy"})
    EXPECT_THROW(FaceStep().ReadText(text), std::invalid_argument) << text;
}
