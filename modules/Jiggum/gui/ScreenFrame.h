#pragma once
// A frame around the screen that tells what is going on: in a tool's colour, with a pattern that wanders
// inside it, or in that of the photos. It closes in from outside.
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "modules/Jiggum/game/Master.h"

namespace Jiggum {

class ScreenFrame : public MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override { mesh_ = engine::MakeAsset<engine::Mesh>(); }
  void LateTick() override;
  void Show() { hidden_ = false; }
  void Hide() { hidden_ = true; }
  void SetFrameColor(const engine::Color& color) { SetLook(color, Pattern::None); }
  void SetPaintMaterial(const engine::Color& color) { SetLook(color, Pattern::Stripes); }
  void SetDeleteMaterial(const engine::Color& color) { SetLook(color, Pattern::Teeth); }

 private:
  enum class Pattern { None, Stripes, Teeth };
  void SetLook(const engine::Color& color, Pattern pattern) {
    color_ = color;
    pattern_ = pattern;
  }
  void Paint();
  engine::Ref<engine::Material> m_Material;
  float m_HideScale = 1.2f, m_Width = 0.2f;
  engine::Ref<engine::Mesh> mesh_;
  engine::Color color_;
  Pattern pattern_ = Pattern::None;
  bool hidden_ = true;
  float shown_ = 0;
};

}  // namespace Jiggum
