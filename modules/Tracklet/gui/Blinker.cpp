#include "modules/Tracklet/gui/Blinker.h"

#include "engine/render/Renderer.h"
#include "engine/ui/Graphic.h"
#include "modules/Tracklet/game/Utils.h"
#include "toolkit/motion/Tweens.h"

using namespace engine;
using namespace Toolkit;

namespace Tracklet {

static constexpr const char* kPulse = "pulseSound";

void Blinker::Start(SceneObject& object, const char* sound, Show show) {
  Stop();
  object_ = &object;
  sound_ = sound;
  show_ = std::move(show);
  high_ = false;
  Wait();
}

void Blinker::Stop() {
  if (!object_) return;
  Tweens::Of(*object_).Stop(kPulse);
  object_ = nullptr;
  show_(false);
}

// Its owner lives on the object, or above it, as long as the tween does.
void Blinker::Wait() {
  Tweens::Of(*object_).Run(
      {kPulse, 0.1f, 0.21f, Easing::kLinear, EaseSide::kIn, Action([this] { Blink(); })});
}

void Blinker::Blink() {
  Utils::Play(sound_, 0.3f, high_ ? 1 : 0.8f);
  show_(high_);
  high_ = !high_;
  if (object_) Wait();
}

void Lighten(SceneObject& object, float light) {
  Ref<Material> lit;  // colours alone can't make a picture lighter than it is
  if (light != 1) {
    lit = MakeAsset<Material>("Canvas");
    lit->SetMainColor(Color(light, light, light, 1));
  }
  for (const Ref<Graphic>& picture : object.GetAllBelow<Graphic>(Inactive::kInclude))
    picture->SetMaterial(lit);
  for (const Ref<SpriteRenderer>& picture : object.GetAllBelow<SpriteRenderer>(Inactive::kInclude))
    picture->SetColor(Color(light, light, light, 1));
}

}  // namespace Tracklet
