#pragma once
// The tap's nozzle on its hose. While it is held, it sprays and the glass fills with water; a spring pulls it
// back.
#include "engine/core/Event.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/LineRenderer.h"
#include "modules/Simmerly/sounds/AudioHubs.h"
#include "modules/Simmerly/tools/Liquid.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Simmerly {

class Hose : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnLateFrame() override;
  engine::Event<> OnHoseTouched, OnHoseReleaseed;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Release();
  void Follow();
  void SpringBack();
  void TrailHose();
  engine::Ref<engine::SceneObject> root, NozzleTip, SprayParticlesTransform;
  engine::Ref<engine::LineRenderer> pipe;
  engine::Ref<Simmerly::Liquid> liquid;
  engine::Ref<Toolkit::STTouch> touch_;
  engine::Vector2 originalPosition_, prevPos_, speed_, finger_;
  std::vector<engine::Vector2> joints_;  // of the hose, from the nozzle on
  float HighestY = 0.9f, LowestY = 0.6f, MovementXBounds = 0.8f, ConeWidth = 0.7f, TouchOffsetY = 0,
        tipOriginalPositionY_ = 0, waterVolume_ = 0;
  bool isFirst_ = false;
  KeptLoop waterTapDragLoopSource_;
};

// The jet: its joints trail behind, it thickens and thins, and the water's texture runs along it.
class WaterEndPoint : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnLateFrame() override;

 private:
  void OnHoseTouched();
  void OnHoseReleased();
  void ScrollTexture();
  void FollowNozzle(engine::Vector2 to);
  engine::Ref<Hose> Nozzle;
  engine::Ref<engine::LineRenderer> jet;
  engine::Ref<Liquid> liquid;
  engine::Ref<engine::ParticleSystem> ParticleEffect, ParticleBubblesInsideGlassEffect;  // where it ends
  std::vector<engine::Vector2> joints_;
  float TextureScrollSpeed = 2.5f;  // lengths of the texture a second
  float targetScale_ = 0, scale_ = 0, width_ = 0, textureScrollValue_ = 1;
};

}  // namespace Simmerly
