#pragma once
// The spinner: the blob lies in a big wheel, which a finger turns and brakes.
#include "engine/particles/ParticleSystem.h"
#include "modules/Periodo/stations/Station.h"
#include "toolkit/physics2d/B2DBody.h"

namespace Periodo {

class SpinWheel : public Toolkit::SingleBehaviour<SpinWheel> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnStep() override;
  float AnglureVelocity = 0;  // radians a second
  float TotalRotation = 0;    // degrees, as it is drawn
  float Percent = 0;          // of its greatest speed
  float MaxVelocity = 22;
  bool isBreaking = false;  // a finger rests on it

 private:
  void OnTouch(const TouchList& touches);
  float GetTouchAngle();
  void FollowFinger();
  void Brake(float angle);
  void UpdateVelocitys();
  void TurnWorld();
  Ref<engine::SceneObject> BlobHolder;
  Ref<engine::ParticleSystem> FingerEmitter;
  float maxPhysicsVelocity = 3, fingerFriction = 0.35f, introGeneralFriction = 0.003f,
        actualGeneralFriction = 0.01f;
  Ref<Toolkit::B2DBody> body_;
  Ref<STTouch> touch_;
  Vector3 lastTouchPos_;
  Vector2 orgGravity_;
  float lastAngle_ = 0, extraVelocity_ = 0, extraRotation_ = 0, generalFriction_ = 0.003f;
  int breakBuffer_ = 0;
};

class SmallSpinWheel : public engine::Component {
 public:
  void OnFrame() override;
};

class SpinStrap : public engine::Component {
 public:
  void OnStart() override { orgPos_ = Owner().Position(); }
  void OnFrame() override;

 private:
  Vector3 orgPos_;
};

// Cracks in bursts, again and again.
class SpinSparkSounds : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("loopDuration", loopDuration), f("burstTimes", burstTimes);
  }
  void OnStart() override;
  void OnFrame() override;
  void Begin();

 private:
  float loopDuration = 4, timer_ = 0;
  std::vector<float> burstTimes;
  size_t currentBurst_ = 0;
};

// What is seen only when the wheel is fast.
class SpinEffect : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("VelocityLimit", VelocityLimit); }
  void OnStart() override { Show(false); }
  void OnFrame() override;

 private:
  void Show(bool show);
  float VelocityLimit = 10;
  bool active_ = false;
};

// Thrown out of the wheel onto the wall.
class SpinnerSplat : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("SplatPictures", SplatPictures); }
  void Setup(const Color& color, bool wet);
  void OnFrame() override;
  bool CoolDown = false;

 private:
  void Show(float alpha);
  std::vector<Ref<engine::Texture>> SplatPictures;
  Color color_;
  bool wet_ = true;
  float life_ = 1, lifeTime_ = 1, size_ = 1, orgSize_ = 1, orgAlpha_ = 1;
};

class SpinnerController : public Station {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void ThrowSplats(float speed);
  void Sound(float speed);
  Ref<engine::AudioSource> spinSound, breakSound;
  std::vector<Ref<SpinnerSplat>> SpinnerSplats;
  float lastSpin_ = 0, splatTime_ = 0;
};

}  // namespace Periodo
