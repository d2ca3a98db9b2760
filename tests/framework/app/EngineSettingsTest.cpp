/*
 * Applies a content module's own physics and time settings to the running engine, then goes back
 * to the defaults. Gravity and the fixed step are read before the module is applied, so the end of
 * the test compares with what the engine really had and not with constants.
 */
#include "engine/core/Time.h"
#include "framework/app/toys/ContentInfo.h"
#include "framework/app/toys/EngineSettings.h"
#include "framework/app/ways/ProjectNavigator.h"
#include "tests/engine/scene/SetField.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace VornaletApp;

TEST_F(WorldTest, AModulesSettingsHoldUntilItIsLeft) {
  ProjectNavigator::Init();
  PhysicsSettings2D& physics = PhysicsSettings2D::Current();
  const Vector2 gravity = physics.gravity;
  const float step = Time::FixedDeltaTime();
  auto forces = MakeAsset<VornaletApp::Physics2DSettings>();
  forces->m_Gravity = {0, -3};
  forces->IgnoreLayerCollision(4, 7, true);
  auto time = MakeAsset<TimeManager>();  // only the step is written in it
  time->m_FixedTimestep = 0.01f;
  auto module = MakeAsset<AssetBundlesContentInfo>();
  SetField(*module, "m_Physics2DSettings", forces);
  SetField(*module, "m_TimeManager", time);

  ProjectNavigator::ApplyContentSettings(*module);
  EXPECT_EQ(physics.gravity, Vector2(0, -3));
  // The pair was set as 4, 7 and is asked for as 7, 4: the order of the layers must not matter.
  EXPECT_TRUE(physics.layers.Ignored(7, 4));
  EXPECT_EQ(Time::FixedDeltaTime(), 0.01f);
  EXPECT_EQ(Time::TimeScale(), 1);

  ProjectNavigator::ApplyDefaultSettings();
  EXPECT_EQ(physics.gravity, gravity);
  EXPECT_FALSE(physics.layers.Ignored(7, 4));
  EXPECT_EQ(Time::FixedDeltaTime(), step);
}
