/*
 * Gives each test a physics world of its own and works on it through B2D directly, without
 * components. Nothing moves until Seconds steps the world. The world is destroyed before the scene
 * is torn down, and a test may have destroyed it earlier itself.
 */
#pragma once
// A world of flat bodies, without gravity unless it is asked for, and short ways to put things into it.
#include "tests/engine/scene/WorldTest.h"
#include "toolkit/physics2d/B2D.h"

using namespace engine;
using namespace Toolkit;

class B2DTest : public WorldTest {
 protected:
  void TearDown() override {
    B2D::DestroyWorld(world);
    WorldTest::TearDown();
  }
  BodyHandle Body(Vector2 position, BodyType type = BodyType::DYNAMIC_BODY, int userData = 0) {
    BodyDef def(type);
    def.position = position;
    def.userData = userData;
    return B2D::CreateBody(world, def);
  }
  BodyHandle Ball(Vector2 position, float radius = 0.5f, int userData = 0) {
    BodyHandle body = Body(position, BodyType::DYNAMIC_BODY, userData);
    B2D::AddCircleShape(body, radius, ShapeDef(1));
    return body;
  }
  // Box sizes are halves: a middle at top - 1 and a half height of 1 put the surface at top, 50 to
  // each side.
  BodyHandle Floor(float top = 0, int userData = 0) {
    BodyHandle body = Body({0, top - 1}, BodyType::STATIC_BODY, userData);
    B2D::AddBoxShape(body, 50, 1, {}, 0, ShapeDef());
    return body;
  }
  void Seconds(float seconds) {
    for (int i = RoundToInt(seconds * 60); i > 0; --i) B2D::Step(world, kFixedFrame);
  }

  WorldHandle world = B2D::CreateWorld({0, 0});
};
