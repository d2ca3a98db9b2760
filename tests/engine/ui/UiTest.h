/*
 * Gives user interface tests a canvas on a display of 800 x 600 and plays the fingers that touch
 * it. Display size and rendering are set up once per suite, while the canvas, its raycaster and
 * the event system are made anew for each test. Tests place things with Box and NewImage and touch
 * them with Press, Move, Lift and Tap, which send an event and run a frame, so the outcome can be
 * checked on the next line. PictureTest adds a headless display and a camera, so that pixels can
 * be read as well.
 */
#pragma once
// A canvas of 800 x 600 units, one a pixel, that fingers can touch.
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Image.h"
#include "engine/ui/Raycaster.h"
#include "engine/ui/RectTransform.h"
#include "tests/engine/scene/WorldTest.h"

namespace engine {
// GoogleTest finds PrintTo through the namespace of its argument, so it has to stand in engine. A
// failed comparison then shows numbers instead of raw bytes.
inline void PrintTo(const Rect& r, std::ostream* out) {
  *out << r.x << "," << r.y << " " << r.width << "x" << r.height;
}
inline void PrintTo(const Vector2& v, std::ostream* out) { *out << "(" << v.x << " " << v.y << ")"; }
}  // namespace engine

class UiTest : public WorldTest {
 protected:
  using RectTransform = engine::RectTransform;
  template <class T>
  using Ref = engine::Ref<T>;
  using Vector2 = engine::Vector2;

  static void SetUpTestSuite() {
    engine::Display::SetSize(800, 600);
    engine::StartRendering();
  }

  void SetUp() override {
    WorldTest::SetUp();
    // Clears the input, so that a finger or key left down by the test before doesn't reach the new
    // event system.
    engine::InputEvents::Reset();
    events = engine::SceneObject::Create("events")->Add<engine::EventSystem>();
    canvas = engine::SceneObject::Create("canvas")->Add<engine::Canvas>();
    canvas->Owner().Add<engine::CanvasRaycaster>();
  }

  // `place` counts from the lower left corner of the parent.
  static Ref<RectTransform> Box(const std::string& name, engine::SceneObject* parent, engine::Rect place) {
    Ref<RectTransform> box = RectTransform::Create(name, parent);
    // One call settles place and size along one axis, so it takes two to fix the box.
    box->SetInsetAndSize(engine::Edge::kLeft, place.x, place.width);
    box->SetInsetAndSize(engine::Edge::kBottom, place.y, place.height);
    return box;
  }
  Ref<engine::Image> NewImage(const std::string& name, engine::Rect place, engine::Color color = {1, 1, 1, 1},
                              engine::SceneObject* parent = nullptr) {
    auto image = Box(name, parent ? parent : &canvas->Owner(), place)->Owner().Add<engine::Image>();
    image->SetColor(color);
    return image;
  }

  static void Touch(engine::TouchPhase phase, Vector2 at, int finger = 0) {
    // Every touch costs a frame: a Tap takes two, which matters where a test counts frames.
    engine::InputEvents::Touch(finger, phase, at);
    Frames(1);
  }
  static void Press(Vector2 at, int finger = 0) { Touch(engine::TouchPhase::kBegan, at, finger); }
  static void Move(Vector2 to, int finger = 0) { Touch(engine::TouchPhase::kMoved, to, finger); }
  static void Lift(Vector2 at, int finger = 0) { Touch(engine::TouchPhase::kEnded, at, finger); }
  static void Tap(Vector2 at) {
    Press(at);
    Lift(at);
  }

  Ref<engine::Canvas> canvas;
  Ref<engine::EventSystem> events;
};

// The same with a picture to look at.
class PictureTest : public UiTest {
 protected:
  void SetUp() override {
    UiTest::SetUp();
    auto eye =
        engine::SceneObject::Create("eye")->Add<engine::Camera>();  // without one the last picture stays
    eye->backgroundColor = {0, 0, 0, 1};
    // No layer of the scene is drawn, so the canvas stands on plain black.
    eye->cullingMask = 0;
  }
  // Hides the function of the same name in UiTest. GoogleTest calls just this one, so it has to
  // call the other itself.
  static void SetUpTestSuite() {
    UiTest::SetUpTestSuite();
    ASSERT_TRUE(engine::Display::Open({.width = 800, .height = 600, .headless = true}));
  }
  static void TearDownTestSuite() { engine::Display::Close(); }
  // Of the last frame, from the bottom left.
  static engine::Color32 At(int x, int y) { return engine::Graphics::CaptureScreen()->Pixel(x, y); }
};
