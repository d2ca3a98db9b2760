#pragma once
// Objects of the scene debug/Test.scene, with which touches and moving pictures are tried out.
#include "engine/render/Renderer.h"
#include "modules/Jiggum/characters/CharacterAnimationPlayer.h"
#include "modules/Jiggum/game/Master.h"
#include "modules/Jiggum/gui/base/ScreenAlign.h"
#include "modules/Jiggum/gui/buttons/HardwareButtons.h"
#include "modules/Jiggum/render/JelliesRenderer.h"
#include "modules/Jiggum/touch/TouchInputSystem.h"

namespace Jiggum {

class TestRoot : public RootBehaviour<TestRoot> {
 public:
  void Init() override;

 private:
  void OnHardwareButtonClicked(int button);  // the back key leads to all worlds
  HardwareButtons hardwareButtons_;
  TouchInputSystem touchInputSystem_;
};

// Something that is touched where it is drawn.
class TestTarget : public MasterBehaviour {
 public:
  void Setup() override {
    touchReceiver_ =
        std::make_shared<TouchReceiver>(WORLD, TouchReceiver::TouchCondition(this, &TestTarget::IsTouchedBy));
  }

 protected:
  static engine::Vector2 PointOf(const TiTouch& touch) { return touch.In(*engine::Camera::Main()); }
  bool IsTouchedBy(const TiTouch& touch) { return RectOf(TotalBounds(Owner())).Contains(PointOf(touch)); }
  std::shared_ptr<TouchReceiver> touchReceiver_;
};

class TestButton : public TestTarget {  // grows while it is pressed
 public:
  void Setup() override;
  void Tick() override;

 private:
  std::unique_ptr<ButtonGesture> button_;
};

class TestObject : public TestTarget {  // blue when it is tapped; follows the finger
 public:
  void Setup() override;
  void Tick() override;

 private:
  engine::Vector2 Position() { return Owner().Position().XY(); }
  std::unique_ptr<TapGesture> tap_;
  std::unique_ptr<PanGesture> pan_;
};

class TestPinch : public TestTarget {  // as large and as turned as two fingers make it
 public:
  void Setup() override;
  void Tick() override;

 private:
  std::unique_ptr<PinchGesture> pinch_;
};

// Plays what a character can do: arrows, C or Control to crawl, S or Alt for what only it can do, H to greet.
class CharacterAnimationTest : public MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("AnimationPlayer", AnimationPlayer_); }
  void Init() override { InitSubComponent(AnimationPlayer_); }
  void Tick() override;

 private:
  const AnimationSet* Asked() const;
  CharacterAnimationPlayer AnimationPlayer_;
  float facing_ = 1;
};

// Stretches the picture of an object's material.
class bounceTest : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

 private:
  engine::Ref<engine::Renderer> bounceObj;
  float speed = 0.25f, maxScale = 0.25f, minScale = 0, i_ = 0;
};

// Lets it wander.
class MagicTest : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

 private:
  engine::Ref<engine::Renderer> scrollObj;
  float speed = -0.25f, shift_ = 0;
};

// A jelly on its way from shape A to shape B: the neighbours that it has grown together with in each.
class BlendMeshTest : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("A", A), f("B", B), f("progress", progress); }
  void OnStart() override;
  void OnFrame() override;

 private:
  int A = 0, B = EveryConnection;
  float progress = 0.5f;
  std::unique_ptr<JellyBlendMesh> mesh_;
};

// Tells its object's material how many frames a second there were, in a ring of values.
class VertGraphUpdater : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

 private:
  int graphPoints = 32, updateFrame = 5;  // how many values, and how many frames each stands for
  std::string arrayName = "_GraphArray";
  int graphIndex_ = 0;
  float frameTime_ = 0;
};

}  // namespace Jiggum
