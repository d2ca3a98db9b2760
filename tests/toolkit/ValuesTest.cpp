/*
 * Checks the small value types on their own, without a world: colour blending, vector helpers,
 * lookup by number and values read from text. Each test stands alone and shares no state with the
 * others.
 */
#include <gtest/gtest.h>

#include "toolkit/registry/BlueprintHub.h"
#include "toolkit/values/HSBColor.h"
#include "toolkit/values/MutableValue.h"
#include "toolkit/values/Vec.h"

using namespace engine;
using namespace Toolkit;

TEST(Utils, ColorsMeetOnTheShortWay) {
  HSBColor pink{0.9f, 1, 1, 1}, orange{0.1f, 1, 1, 1}, black{0.5f, 0, 0, 1}, grey{0, 0, 0.5f, 1};
  float hue = HSBColor::Lerp(pink, orange, 0.5f).h;
  EXPECT_NEAR(std::min(hue, 1 - hue), 0, 1e-4f) << "red, not blue";
  EXPECT_EQ(HSBColor::Lerp(black, orange, 0.5f).ToColor(), Color::Hsv(0.1f, 1, 0.5f));
  // Grey has no saturation and so no hue of its own: the blend takes orange's hue whole and mixes
  // only the saturation, from 0 to 1 at half way.
  EXPECT_FLOAT_EQ(HSBColor::Lerp(grey, orange, 0.5f).h, 0.1f);
  EXPECT_FLOAT_EQ(HSBColor::Lerp(grey, orange, 0.5f).s, 0.5f);
  EXPECT_EQ(HSBColor::FromColor({0, 1, 0, 0.5f}).ToColor(), Color(0, 1, 0, 0.5f));
}

TEST(Utils, WaysAndAngles) {
  EXPECT_EQ(Vec2::Unit(0, 2), Vector2(0, 2));
  EXPECT_EQ(Vec2::Rotate({1, 0}, 90), Vector2(0, 1));
  EXPECT_EQ(Vec3::FromAngle(90), Vector3(1, 0, 0));
  // Height is left out: 3 and 4 on the ground give 5, whatever the 7 between the heights.
  EXPECT_FLOAT_EQ(Vec3::Distance({0, 5, 0}, {3, -2, 4}), 5);
  for (int i = 0; i < 100; ++i) {
    float away = Vec3::RandomRangeDonut(3, 2).Length();
    EXPECT_TRUE(away > 1.999f && away < 3.001f) << away;
  }
}

struct Fluid {
  int id = 0;
  void Fields(FieldVisitor& f) { f("id", id); }
  int GetBlueprintID() const { return id; }
};
struct Fluids : BlueprintHub<Fluid> {
  Fluids() { m_Blueprints = {{3}, {7}, {7}}; }
};

TEST(Utils, BlueprintsByNumber) {
  Ref<Fluids> hub = MakeAsset<Fluids>();
  // Two entries carry the number 7, and the first one wins.
  EXPECT_EQ(hub->IDToBlueprint(7), &hub->GetBlueprints()[1]);
  EXPECT_EQ(hub->IDToBlueprint(5), nullptr);
}

TEST(Utils, ValuesOfAllKinds) {
  MutableValue range, curve;
  range.ReadText("2..4");
  curve.ReadText("linear 0 10 1");
  for (int i = 0; i < 20; ++i) EXPECT_TRUE(range.value() >= 2 && range.value() <= 4);
  EXPECT_FLOAT_EQ(curve.value(0.5f), 5);
  EXPECT_FLOAT_EQ(MutableValue(3).value(), 3);
}
