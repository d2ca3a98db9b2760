#pragma once
// A frame around the screen that tells what is going on: in a tool's colour, with stripes that wander, or in
// that of the photos. It closes in from outside.
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "modules/Jiggum/loop/MasterBehaviour.h"

namespace Jiggum {

class ScreenFrame : public MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override { mesh_ = engine::MakeAsset<engine::Mesh>(); }
  void LateTick() override;
  void Show() { hidden_ = false; }
  void Hide() { hidden_ = true; }
  void SetFrameColor(const engine::Color& color) { color_ = color; }

 private:
  void Paint();
  engine::Ref<engine::Material> m_Material;
  bool m_Striped = false;
  engine::Ref<engine::Mesh> mesh_;
  engine::Color color_;
  bool hidden_ = true;
  float shown_ = 0, shift_ = 0;
};

}  // namespace Jiggum
