/*
 * Sets the flat physics settings back to their defaults before each test and offers helpers that
 * create an object with a collider and hand back the collider. Bodies are added separately through
 * BodyOf, so what a helper makes stands still until then.
 */
#pragma once
// A fresh flat world with the usual settings and short ways to put things into it.
#include "engine/physics2d/Colliders2D.h"
#include "engine/physics2d/Physics2D.h"
#include "engine/physics2d/PhysicsSettings2D.h"
#include "engine/physics2d/Rigidbody2D.h"
#include "tests/engine/scene/WorldTest.h"

class Physics2DTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    engine::PhysicsSettings2D::Current() = {};
  }
  static engine::Ref<engine::SceneObject> At(engine::Vector2 position, const std::string& name = "thing") {
    auto object = engine::SceneObject::Create(name);
    object->SetPosition(position);
    return object;
  }
  static engine::Ref<engine::BoxCollider2D> Box(engine::Vector2 position, engine::Vector2 size = {1, 1}) {
    auto box = At(position)->Add<engine::BoxCollider2D>();
    box->SetSize(size);
    return box;
  }
  static engine::Ref<engine::CircleCollider2D> Ball(engine::Vector2 position, float radius = 0.5f) {
    auto ball = At(position)->Add<engine::CircleCollider2D>();
    ball->SetRadius(radius);
    return ball;
  }
  // Asking again returns the same body, so tests can call this wherever they need it instead of
  // keeping the result.
  static engine::Ref<engine::Rigidbody2D> BodyOf(const engine::Ref<engine::Collider2D>& collider) {
    return collider->Owner().GetOrAdd<engine::Rigidbody2D>();
  }
  // Counts 60 frames to a second. Rounding keeps a value such as 0.3 at 18 frames.
  static void Seconds(float seconds) { Frames(engine::RoundToInt(seconds * 60)); }
};
