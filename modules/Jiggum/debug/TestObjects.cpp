#include "modules/Jiggum/debug/TestObjects.h"

#include <cmath>

#include "engine/core/Time.h"

using namespace engine;

namespace Jiggum {

void TestButton::Setup() {
  TestTarget::Setup();
  button_ = std::make_unique<ButtonGesture>(touchReceiver_);
}
void TestButton::Tick() {
  const float scale = Owner().LocalScale().x, target = button_->PullIsPressed() ? 1.2f : 1;
  Owner().SetLocalScale(scale + (target - scale) * Clamp01(Time::DeltaTime() * 10));
}

void TestObject::Setup() {
  TestTarget::Setup();
  tap_ = std::make_unique<TapGesture>(touchReceiver_);
  pan_ = std::make_unique<PanGesture>(touchReceiver_, PanGesture::PositionFunc(&TestTarget::PointOf),
                                      PanGesture::OffsetFunc(this, &TestObject::Position));
}
void TestObject::Tick() {
  Get<SpriteRenderer>()->SetColor(tap_->PullTap() ? Color(0, 0, 1, 1) : Color(0.5f, 0.5f, 0.5f, 1));
  if (pan_->PullIsPanning()) Owner().SetPosition(Vector3(pan_->PullPanPositions()));
}

void TestPinch::Setup() {
  TestTarget::Setup();
  pinch_ = std::make_unique<PinchGesture>(touchReceiver_);
}
void TestPinch::Tick() {
  if (!pinch_->PullIsPinching()) return;
  Owner().SetLocalScale(pinch_->PullDistance() / 100);
  Owner().SetLocalEulerAngles({0, 0, pinch_->PullAngle()});
}

void bounceTest::Fields(FieldVisitor& f) {
  f("bounceObj", bounceObj), f("speed", speed), f("maxScale", maxScale), f("minScale", minScale);
}
void bounceTest::OnFrame() {
  i_ += Time::DeltaTime() * speed;
  const float s = minScale + std::sin(i_) * 10 * std::abs(maxScale - minScale);
  bounceObj->OwnMaterial().SetVector("_TilingAndOffset", {1 - s, 1 - s, s * 0.5f, s * 0.5f});
}

void MagicTest::Fields(FieldVisitor& f) { f("scrollObj", scrollObj), f("speed", speed); }
void MagicTest::OnFrame() {
  shift_ -= speed;
  scrollObj->OwnMaterial().SetVector("_TilingAndOffset", {1, 1, shift_, 0});
}

}  // namespace Jiggum
