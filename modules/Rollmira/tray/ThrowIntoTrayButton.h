#pragma once
// Sweeps up what lies at the station: onto the tray, or in another colour into the trash can.
#include "engine/animation/Animation.h"
#include "engine/render/Renderer.h"
#include "toolkit/buttons/UiAnimationCurveButton.h"

namespace Rollmira {

class ThrowIntoTrayButton final : public Toolkit::UiAnimationCurveButton {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void SetTray() { Change("toTray", toTrayColor, toTrayColorCurve); }
  void SetTrashCan() { Change("toTrash", toTrashColor, toTrashColorCurve); }

 private:
  void Change(const char* clip, const engine::Color& color, const engine::Curve& curve);
  void Paint(const engine::Color& color);
  engine::Ref<engine::Animation> buttonAnimation;           // "toTray", "toTrash"
  std::vector<engine::Ref<engine::Renderer>> trayRenderer;  // what changes its colour
  engine::Color toTrashColor, toTrayColor, color_, startColor_, targetColor_;
  engine::Curve toTrashColorCurve, toTrayColorCurve;
  const engine::Curve* curve_ = nullptr;
  float time_ = -1;
};

}  // namespace Rollmira
