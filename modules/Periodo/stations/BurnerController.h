#pragma once
// The burner: gas makes a flame, the flame heats a bowl of liquid, and the blob in it.
#include "modules/Periodo/stations/Station.h"

namespace Periodo {

class BurnFlame : public Toolkit::SingleBehaviour<BurnFlame> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  float Gas = 0;
  float Heat = 0;  // the flame's size in the frame before

 private:
  void Light();
  void Shape();
  float MaxHeight = 2;
  Ref<engine::SceneObject> rootNode, midNode, topNode;
  float scale_ = 0;
  bool visible_ = false;
};

class BurnSlider : public StationSlider {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 private:
  void UpdatePercent() override;
  const char* Click() const override { return "pullSlider"; }
  Ref<engine::SceneObject> RotationParent;
  float RotLimit = 25, orgRotY_ = 0;
};

class BurnerController : public Station {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void Sound();
  Ref<engine::ParticleSystem> SmokeEmitter, BubbleEmitter;
  Ref<BurnSlider> burnSlider;
  float heat_ = 0;
};

}  // namespace Periodo
