/*
 * Gives each test a main camera and a display of known size, and clears the static state that
 * would outlive the world. SetUp runs before the test and TearDown after it, so a derived fixture
 * that overrides them has to call these. Area makes touchable things in this room.
 */
#pragma once
// An empty room, 8 units wide and 4 high around the origin, of 100 pixels a unit.
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "modules/Hushwick/game/Container.h"
#include "modules/Hushwick/touch/VirtualTouch.h"
#include "tests/engine/scene/WorldTest.h"

struct RoomTest : WorldTest {
  void SetUp() override {
    WorldTest::SetUp();
    engine::InputEvents::Reset();
    engine::Display::SetSize(800, 400);
    camera = engine::SceneObject::Create("camera")->Add<engine::Camera>();
    // This is half the height: 4 units on 400 pixels, and 8 across on 800.
    camera->orthographicSize = 2;
    camera->Owner().SetPosition({0, 0, -3});
    camera->Owner().SetTag("MainCamera");
    // Comes last, when display and camera are ready to be measured.
    Hushwick::Container::UpdateScreenBounds();
  }
  void TearDown() override {
    WorldTest::TearDown();
    Hushwick::Bus::Cleanup();
    Hushwick::VirtualTouch::ClearDelegates();
    Hushwick::VirtualTouch::inputBusy = false;
    Hushwick::Container::screenBounds = {};
  }
  // A box around the object's place, or a circle.
  static engine::Ref<Hushwick::CBArea> Area(engine::Vector3 at, engine::Vector2 size, float radius = 0) {
    auto area = engine::SceneObject::Create("thing")->Add<Hushwick::CBArea>();
    area->Owner().SetPosition(at);
    area->areaName = "TouchArea";
    area->TestType = radius > 0 ? Hushwick::AreaTestType::Radius : Hushwick::AreaTestType::Box;
    // A rectangle is given by its corner and size, so half the size is taken off to centre it. A
    // size of 2 by 1 starts at -1, -0.5.
    area->boxTestRect = {size * -0.5f, size};
    area->radiusTestCircle.radius = radius;
    return area;
  }
  engine::Ref<engine::Camera> camera;
};
