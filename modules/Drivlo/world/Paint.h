#pragma once
// What colours the car.
#include "modules/Drivlo/world/Triggers.h"

namespace engine {
class AudioClip;
class AudioSource;
class ParticleSystem;
class Texture;
}  // namespace engine

namespace Drivlo {

// Sprays in one colour after the other while the car is below it.
class Painter : public QVCarTriggeredBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void doActivate(bool editMode) override;
  void doDeactivate(bool editMode) override;

 protected:
  explicit Painter(float cyclingTime) : colorCyclingTime(cyclingTime) {}
  virtual void Paint() = 0;
  engine::Color32 color{61, 155, 233};

 private:
  void NextHue();
  void ShowColor();
  bool doColorCycling = true, isActive_ = false;
  float colorCyclingTime;  // seconds for all hues
  engine::Ref<engine::ParticleSystem> sprayParticles_;
  std::vector<engine::Ref<engine::SceneObject>> m_Rollers;  // they wear the colour, and turn while it sprays
};

// All of the car's body.
class QVCarPainter final : public Painter {
 public:
  QVCarPainter() : Painter(3) {}

 private:
  void Paint() override;
};

// Dots, wherever one of its nozzles hits the body.
class QVRayPainter final : public Painter {
 public:
  QVRayPainter() : Painter(12) {}
  void OnStart() override;

 private:
  void Paint() override;
  void Dot(engine::Texture& texture, engine::Vector2 uv) const;
  int numberOfNozzles_ = 20;
  std::vector<engine::Ref<engine::Texture>> editedTextures_;
};

// A puddle: it splashes, and the tyres carry the paint away.
class QVColorPool final : public QVCarTriggeredBehaviour, public engine::ITrigger3DHandler {
 public:
  void OnStart() override;
  void OnTriggerEnter(engine::Collider3D& other) override;
  void OnTriggerExit(engine::Collider3D& other) override;
  void Fields(engine::FieldVisitor& f) override { f("m_Color", color_); }

 private:
  using QVCarTriggeredBehaviour::doActivate;
  void doActivate();
  void doSplash();
  engine::Color color_;
  int numColliders_ = 0;
  engine::Ref<engine::AudioClip> clip_;
  engine::Ref<engine::AudioSource> as1;
};

}  // namespace Drivlo
