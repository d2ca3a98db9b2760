/*
 * Sends finger events to the engine's input and lets a frame pass after each, so that the
 * dispatcher can hand them to the areas under test. What an area reports is collected as words by
 * a diary on the area's own object, and reading the diary empties it. The set-up makes world units
 * equal to pixels, so tests use the same numbers for places and for touches. Areas take their
 * camera from the fixture, so they can be made once SetUp has run.
 */
#pragma once
// Fingers on a screen of 800 x 600 pixels, seen by a camera that shows one unit a pixel, and somebody who
// writes down what happens to an area.
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/render/Display.h"
#include "framework/play/touch/TouchArea.h"
#include "framework/play/touch/TouchDispatcher.h"
#include "tests/engine/scene/WorldTest.h"

struct AreaDiary : engine::Component, MirelTouch::ITouchAreaObserver {
  std::string text;
  void OnTouchCancelled(MirelTouch::TouchArea&, MirelTouch::Touch&) override { text += "cancelled "; }
  void OnTouchDown(MirelTouch::TouchArea&, MirelTouch::Touch&) override { text += "down "; }
  void OnTouchEnter(MirelTouch::TouchArea&, MirelTouch::Touch&) override { text += "enter "; }
  void OnTouchExit(MirelTouch::TouchArea&, MirelTouch::Touch&) override { text += "exit "; }
  void OnTouchUp(MirelTouch::TouchArea&, MirelTouch::Touch& touch) override {
    // Both words come from the same callback; the touch itself decides whether it was a tap.
    text += touch.IsTap() ? "tap " : "up ";
  }
  std::string Read() { return std::exchange(text, {}); }
};

class TouchTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    // Input is static and outlives a test, so fingers left down by an earlier one are dropped
    // first.
    engine::InputEvents::Reset();
    engine::Display::SetSize(800, 600);
    camera = engine::SceneObject::Create("camera")->Add<engine::Camera>();
    // Half the height of the view in units: 300 for 600 pixels. With the camera at (400, 300), the
    // world point (0, 0) is the screen's lower left corner.
    camera->orthographicSize = 300;
    camera->Owner().SetPosition({400, 300, -10});
    camera->Owner().SetTag("MainCamera");
    dispatcher = MirelTouch::TouchDispatcher::Instance();
  }
  static void Finger(engine::TouchPhase phase, engine::Vector2 at, int finger = 0) {
    engine::InputEvents::Touch(finger, phase, at);
    Frames(1);
  }
  static void Press(engine::Vector2 at, int finger = 0) { Finger(engine::TouchPhase::kBegan, at, finger); }
  static void Move(engine::Vector2 to, int finger = 0) { Finger(engine::TouchPhase::kMoved, to, finger); }
  static void Lift(engine::Vector2 at, int finger = 0) { Finger(engine::TouchPhase::kEnded, at, finger); }

  engine::Ref<MirelTouch::TouchArea> Area(engine::Rect place, int priority = 0) {
    auto area = engine::SceneObject::Create("area")->Add<MirelTouch::TouchArea>();
    area->Camera = camera;
    area->Owner().SetPosition(place.Center());
    // Extents are measured from the centre, so a place of 200 x 100 gives (100, 50).
    area->Extents = place.Size() / 2;
    area->SetPriority(priority);
    area->Owner().Add<AreaDiary>();
    return area;
  }
  static std::string Read(const engine::Ref<MirelTouch::TouchArea>& area) {
    return area->Get<AreaDiary>()->Read();
  }

  engine::Ref<engine::Camera> camera;
  engine::Ref<MirelTouch::TouchDispatcher> dispatcher;
};
