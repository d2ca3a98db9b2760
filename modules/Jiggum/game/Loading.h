#pragma once
// The wait before a world.
#include "modules/Jiggum/game/Master.h"
#include "modules/Jiggum/touch/TouchInputSystem.h"

namespace engine {
class SpriteRenderer;
}

namespace Jiggum {

class Loader : public RootBehaviour<Loader> {
 public:
  void Init() override { InitSubComponent(touchInputSystem_); }

 private:
  TouchInputSystem touchInputSystem_;
};

// A jelly that hops by, another one each time.
class LoadingAnimation : public MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override { ChangePicture(); }
  bool IsHidden() const;  // it has just left the screen

 private:
  void ChangePicture();  // its clip calls this while nobody sees it
  engine::Ref<engine::SpriteRenderer> m_Renderer;
  std::vector<engine::Color> m_Colors, left_;
  double lastHidden_ = -100;
  int count_ = 0;
};

class LoadingController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("loadingAnimation", loadingAnimation); }
  void OnStart() override;

 private:
  engine::Routine Load();
  engine::Ref<LoadingAnimation> loadingAnimation;
};

}  // namespace Jiggum
