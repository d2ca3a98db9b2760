/*
 * Gives 3D physics tests default settings and short ways to build a scene. The helpers that make
 * colliders put each on a new object of its own and return a reference to the collider; the object
 * is reached through its owner. BodyOf then makes such an object a moving one, reusing a rigidbody
 * that is already there.
 */
#pragma once
// A fresh 3D world with the usual settings and short ways to put things into it.
#include "engine/physics3d/Colliders3D.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/physics3d/PhysicsSettings3D.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "tests/engine/scene/WorldTest.h"

class Physics3DTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    // The settings are shared by the whole process, so a test that switches on queriesHitBackfaces
    // would otherwise change the ones after it.
    engine::PhysicsSettings3D::Current() = {};
  }
  static engine::Ref<engine::SceneObject> At(const engine::Vector3& position) {
    auto object = engine::SceneObject::Create("thing");
    object->SetPosition(position);
    return object;
  }
  static engine::Ref<engine::BoxCollider3D> Box(const engine::Vector3& position,
                                                const engine::Vector3& size = {1, 1, 1}) {
    auto box = At(position)->Add<engine::BoxCollider3D>();
    box->SetSize(size);
    return box;
  }
  static engine::Ref<engine::SphereCollider3D> Ball(const engine::Vector3& position, float radius = 0.5f) {
    auto ball = At(position)->Add<engine::SphereCollider3D>();
    ball->SetRadius(radius);
    return ball;
  }
  static engine::Ref<engine::Rigidbody3D> BodyOf(const engine::Ref<engine::Collider3D>& collider) {
    return collider->Owner().GetOrAdd<engine::Rigidbody3D>();
  }
  // Rounded, since a product such as 0.1f * 60 need not come out as a whole number of frames.
  static void Seconds(float seconds) { Frames(engine::RoundToInt(seconds * 60)); }

  // A wall in the x-y plane that faces -z, uv from 0 to 1, with a hump of so much in the middle.
  static engine::Ref<engine::Mesh> Wall(float size, float hump = 0) {
    constexpr int kCells = 8;
    auto mesh = engine::MakeAsset<engine::Mesh>();
    for (int y = 0; y <= kCells; ++y)
      for (int x = 0; x <= kCells; ++x) {
        engine::Vector2 uv(x / float{kCells}, y / float{kCells});
        bool middle = x == kCells / 2 && y == kCells / 2;
        mesh->positions.push_back({(uv.x - 0.5f) * size, (uv.y - 0.5f) * size, middle ? -hump : 0});
        mesh->uv.push_back(uv);
        // Runs against uv in x, so a test can tell the two sets apart.
        mesh->uv2.push_back({1 - uv.x, uv.y});
      }
    for (uint32_t y = 0; y < kCells; ++y)
      for (uint32_t x = 0; x < kCells; ++x) {
        // A row holds 9 points, one more than its cells. The first cell has at = 0 and up = 9,
        // which gives the triangles 0, 9, 1 and 9, 10, 1.
        uint32_t at = y * (kCells + 1) + x, up = at + kCells + 1;
        for (uint32_t corner : {at, up, at + 1, up, up + 1, at + 1}) mesh->triangles[0].push_back(corner);
      }
    mesh->Changed();
    return mesh;
  }
};
