#pragma once
// How a gas is drawn: puffs that trail after its body, and a tail of smaller ones.
#include "engine/particles/ParticleSystem.h"
#include "modules/Periodo/elements/BlobDescription.h"

namespace Periodo {

class BlobGasController {
 public:
  explicit BlobGasController(engine::SceneObject& blob) : blob_(blob) {}
  void ApplyNewGas(const BlobDescription& element, bool isSnowy, bool isStormy);
  void Update(const std::vector<Vector2>& points);
  void Destroy();

  // How much it looks like snow or like a thunderstorm: 0 to 1.
  void SetSnowness(float share);
  void SetStormyness(float share);
  void BlendColor(const Color& color, float share);
  void ResetBlendColor() { BlendColor(baseColor_, 0); }
  void SetScale(float scale) { scale_ = scale; }
  float Width() const { return width_; }

  float Angle = 0;  // of the face

 private:
  void SetColor(const Color& color, const Color& shadow, float share);
  void Apply(const std::string& property, const Color& color);
  void ApplyMat(engine::Material& material) const;
  engine::SceneObject& blob_;
  const BlobDescription* currentBD_ = nullptr;
  std::vector<Ref<engine::ParticleSystem>> particleSystems_;
  std::vector<Ref<engine::SceneObject>> tailObjets_;
  std::vector<engine::Material*> materials_;  // of all of them
  Color baseColor_;
  float scale_ = 1, width_ = 0, turn_ = 0;
};

}  // namespace Periodo
