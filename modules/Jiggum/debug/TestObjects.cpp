/*
 * Drives the objects of a scene for trying out touches, character animations and material effects.
 * Those built on TestTarget make their gestures in Setup from the one touchReceiver_ of the base,
 * then pull the gestures' state in each Tick. The character test turns held keys into an animation
 * set. The others are plain components that write scale, offset, mesh or frame rate to a renderer
 * or its material each frame or every few frames.
 */
#include "modules/Jiggum/debug/TestObjects.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "modules/Jiggum/Toy.h"

using namespace engine;

namespace Jiggum {

void TestRoot::Init() {
  InitSubComponent(touchInputSystem_);
  InitSubComponent(hardwareButtons_);
  HardwareButtons::OnHardwareButtonClick().Add(this, &TestRoot::OnHardwareButtonClicked);
}
void TestRoot::OnHardwareButtonClicked(int button) {
  if (button == HardwareButtons::Back) StartRoutine(GoToScene("WorldSelect.scene"));
}

void TestButton::Setup() {
  // The base has to run first: it makes the touchReceiver_ that the gesture is built on.
  TestTarget::Setup();
  button_ = std::make_unique<ButtonGesture>(touchReceiver_);
}
void TestButton::Tick() {
  const float scale = Owner().LocalScale().x, target = button_->PullIsPressed() ? 1.2f : 1;
  // Covers a share of the remaining gap that grows with the frame time: from 1 towards 1.2, a
  // frame of 0.02 s gives 1.04. The clamp makes a frame of 0.1 s or more land on the target
  // instead of beyond it.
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
  // The two buttons of a mouse are in the same place.
  if (!pinch_->PullIsPinching() || pinch_->PullDistance() <= 0) return;
  // A distance of 100 is the natural size, so 150 gives a scale of 1.5.
  Owner().SetLocalScale(pinch_->PullDistance() / 100);
  Owner().SetLocalEulerAngles({0, 0, pinch_->PullAngle()});
}

// The first match wins, so arrows go before everything else. Null means that no key asks for
// anything, and Tick then lets the current animation go on.
const AnimationSet* CharacterAnimationTest::Asked() const {
  const CharacterAnimationSet& all = AnimationPlayer_.Sets();
  const bool crawls = Input::KeyHeld(Key::kC) || Input::KeyHeld(Key::kControl);
  if (Input::KeyHeld(Key::kLeft) || Input::KeyHeld(Key::kRight)) return crawls ? &all.Crawl : &all.Walk;
  if (Input::KeyWentDown(Key::kUp)) return &all.Jump;
  if (Input::KeyHeld(Key::kDown)) return &all.Fall;
  if (crawls) return &all.CrawlIdle;
  // Walking and crawling end here once the arrows are released, without a key of their own for it.
  const bool walks = AnimationPlayer_.IsPlaying(all.Walk) || AnimationPlayer_.IsPlaying(all.Crawl);
  if (walks || Input::KeyHeld(Key::kSpace)) return &all.Idle;
  if (Input::KeyHeld(Key::kS) || Input::KeyHeld(Key::kAlt)) return &all.Special;
  return Input::KeyHeld(Key::kH) ? &all.Greet : nullptr;
}
void CharacterAnimationTest::Tick() {
  if (Input::KeyHeld(Key::kLeft) || Input::KeyHeld(Key::kRight))
    facing_ = Input::KeyHeld(Key::kLeft) ? -1 : 1;
  if (const AnimationSet* set = Asked()) AnimationPlayer_.Play(*set);
  Owner().SetLocalEulerAngles({0, facing_ * 90, 0});
}

void bounceTest::Fields(FieldVisitor& f) {
  f("bounceObj", bounceObj), f("speed", speed), f("maxScale", maxScale), f("minScale", minScale);
}
void bounceTest::OnFrame() {
  i_ += Time::DeltaTime() * speed;
  const float s = minScale + std::sin(i_) * 10 * std::abs(maxScale - minScale);
  // Half of what the tiling loses goes into the offset, which keeps the middle in place: s = 0.2
  // shows 0.1 to 0.9.
  bounceObj->OwnMaterial().SetVector("_TilingAndOffset", {1 - s, 1 - s, s * 0.5f, s * 0.5f});
}

void BlendMeshTest::OnStart() {
  // A and B are read only here; later frames follow progress alone.
  mesh_ = std::make_unique<JellyBlendMesh>();
  mesh_->SetJelly(Jelly(CompoundType(JellyType::Red)));
  mesh_->SetBlendMeshes(JellyMeshLibrary::GetBlendMeshByConnectionIndex(A),
                        JellyMeshLibrary::GetBlendMeshByConnectionIndex(B));
}
void BlendMeshTest::OnFrame() { Get<MeshRenderer>()->SetSharedMesh(mesh_->Blend(progress)); }

void VertGraphUpdater::Fields(FieldVisitor& f) {
  f("graphPoints", graphPoints), f("updateFrame", updateFrame), f("arrayName", arrayName);
}
void VertGraphUpdater::OnFrame() {
  if (graphIndex_ >= graphPoints) graphIndex_ = 0;
  frameTime_ += Time::DeltaTime();
  // With updateFrame 5, frames 4, 9, 14 and so on get past this line. Five frames that took 0.1 s
  // together are written as 50.
  if (Time::FrameCount() % updateFrame != updateFrame - 1) return;
  const float rate = static_cast<float>(updateFrame) / std::max(frameTime_, 0.0001f);
  Get<Renderer>()->OwnMaterial().SetFloat(arrayName + std::to_string(graphIndex_++), rate);
  frameTime_ = 0;
}

void MagicTest::Fields(FieldVisitor& f) { f("scrollObj", scrollObj), f("speed", speed); }
void MagicTest::OnFrame() {
  shift_ -= speed;
  scrollObj->OwnMaterial().SetVector("_TilingAndOffset", {1, 1, shift_, 0});
}

}  // namespace Jiggum
