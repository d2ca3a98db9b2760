#include "modules/Rollmira/tray/ThrowIntoTrayButton.h"

#include "modules/Rollmira/game/Game.h"

using namespace engine;

namespace Rollmira {

void ThrowIntoTrayButton::Fields(FieldVisitor& f) {
  UiAnimationCurveButton::Fields(f);
  f("buttonAnimation", buttonAnimation), f("trayRenderer", trayRenderer);
  f("toTrashColor", toTrashColor), f("toTrashColorCurve", toTrashColorCurve);
  f("toTrayColor", toTrayColor), f("toTrayColorCurve", toTrayColorCurve);
}

void ThrowIntoTrayButton::Setup() {
  UiAnimationCurveButton::Setup();
  Paint(toTrayColor);
}

void ThrowIntoTrayButton::Change(const char* clip, const Color& color, const Curve& curve) {
  buttonAnimation->CrossFade(clip, 0.1f);
  startColor_ = color_;
  targetColor_ = color;
  curve_ = &curve;
  time_ = 0;
}

void ThrowIntoTrayButton::Paint(const Color& color) {
  color_ = color;
  PropertyBlock block;
  block.SetColor("_Color", color);
  for (const Ref<Renderer>& renderer : trayRenderer) renderer->SetPropertyBlock(block);
}

void ThrowIntoTrayButton::Tick() {
  UiAnimationCurveButton::Tick();
  if (time_ < 0) return;
  time_ += Game::deltaTime;
  Paint(Lerp(startColor_, targetColor_, Clamp01((*curve_)(time_))));
  if (time_ > curve_->Duration()) time_ = -1;
}

}  // namespace Rollmira
