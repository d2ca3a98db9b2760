#pragma once
// The mixer: two of three colours are poured into a big tube. If they suit the blob in it, all explodes.
#include <optional>

#include "engine/particles/ParticleSystem.h"
#include "modules/Periodo/stations/Station.h"
#include "toolkit/physics2d/B2DBody.h"
#include "toolkit/registry/MultiBehaviour.h"
#include "toolkit/ropes/TubeRenderer.h"
#include "toolkit/touch/STColliderButton.h"

namespace Periodo {

class BlobWaterLimit;

// A tube that is carried to the pipe, where it leans over and is emptied.
class MixerTestTube : public Toolkit::MultiBehaviour<MixerTestTube> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void Activate();
  void Drop();
  engine::Routine IntroAnimation();
  float Fill = 1;
  Color color{1, 0, 0};
  bool Draging = false;

 private:
  void OnTouch(const TouchList& touches);
  void Move();
  void ShowFluid();
  void Pour(bool pours, float lean);
  void ShowStreams(bool flow) const;
  Ref<engine::SceneObject> Fluid, PipeTarget, PourEdge;
  Ref<engine::ParticleSystem> PourSystem;
  Ref<Toolkit::TubeRenderer> Stream, Below;  // into the funnel, and out of it
  Ref<engine::SceneObject> Funnel, Neck;
  Ref<engine::Collider3D> Area;
  float yLowerLimit = 3.2f, yUpperLimit = 6;
  HeldTouch touch_;
  Vector3 holderOrg_, touchPos_, touchOffset_, hop_;
  float lean_ = 0;  // 0 to 1
  float fluidBottom_ = 0;
};

class MixerBigTestTube : public Toolkit::SingleBehaviour<MixerBigTestTube> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void PushWater() { waterActivity_ = std::min(waterActivity_ + 0.05f, 1.0f); }
  void Shake();
  void MaxOut();  // it overflows
  float SurfaceHeight() const { return Fluid->Position().y + Height * Fill; }
  float Fill = 0;
  Color color{1, 1, 1};

 private:
  Ref<BlobWaterLimit> WaterLimit;
  Ref<engine::SceneObject> Fluid;
  std::vector<Ref<engine::SceneObject>> ShakeObjects;
  float Height = 6;  // of the liquid when it is full
  std::vector<Vector3> shakeOrgPos_;
  float waterActivity_ = 0, time_ = 0;
  bool shakeing_ = false;
  std::optional<float> overflow_;  // how full it is while it boils over
};

class MixerTap : public engine::Component {
 public:
  void Activate();
  void Open();
  void Close();
  engine::Event<> OnMixerTap;

 private:
  void OnSTColliderButtonPress(Toolkit::STColliderButton*, STTouch*) { OnMixerTap(); }
};

// Throws the blob out of the tube.
class MixerBlobMagnet : public engine::Component {
 public:
  void OnFrame() override;
  float Xfactor = 1;
};

class MixerController
    : public Toolkit::SingleBehaviour<MixerController, Toolkit::SinglePolicy::kAnyClears, Station> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  using Emitters = std::vector<Ref<engine::ParticleSystem>>;
  struct Mix {
    Color color;
    bool explodes = false;
  };
  Mix Mixed() const;
  void OnPourHit(const engine::ParticleHit& hit);
  void OnMixerTap();
  void Explode();
  engine::Routine Intro();
  engine::Routine ClearAnimation();
  engine::Routine Boom();
  void ThrowOff(const Ref<Toolkit::B2DBody>& thing);
  static void SwitchOn(const Emitters& emitters);

  Ref<MixerTestTube> RedTestTube, BlueTestTube, YellowTestTube;
  Color NoneColor{0.9f, 0.97f, 1}, RedBlue{0.62f, 0.3f, 0.9f}, RedYellow{1, 0.58f, 0.16f},
      BlueYellow{0.36f, 0.78f, 0.35f};
  Emitters PourSystems, PrePreExplotionSystems, PreExplotionSystems, ExplotionSystems;
  Ref<engine::Collider3D> WaterCollider;
  Ref<MixerBlobMagnet> BlobMagnet;
  Ref<Toolkit::B2DBody> Lid, BigTubeBody;
  Ref<MixerTap> tap;
  bool colorNotSet_ = true, clearing_ = false, exploding_ = false;
};

}  // namespace Periodo
