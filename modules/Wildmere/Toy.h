#pragma once
// The way into the landscape. Out of it leads Visit::GoHome, once the camera is high in the sky
// (cameras/CameraController.h).
#include <string>
#include <vector>

#include "engine/animation/Animation.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "toolkit/visit/ToyInfo.h"

namespace Wildmere {

class ContentInfo final : public Toolkit::ToyInfo {};

class GameController final : public engine::Component {
 public:
  void OnCreate() override { engine::Time::SetTargetFrameRate(60); }
};

// Hides how the landscape is loaded behind a hare that looks around.
class LoaderController final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("fadeRender", fadeRender), f("hareAnimation", hareAnimation), f("shaders", shaders);
  }
  void OnStart() override { StartRoutine(Load()); }

 private:
  engine::Routine Load();
  void SetFadeColor(float a) const;
  void Warmup() const;
  engine::Ref<engine::MeshRenderer> fadeRender;
  engine::Ref<engine::Animation> hareAnimation;
  std::vector<std::string> shaders;  // of the landscape: all are compiled before it is there
};

}  // namespace Wildmere
