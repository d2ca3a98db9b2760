#pragma once
// A charged blob sparks; a charged gas thunders.
#include "modules/Periodo/blob/BlobController.h"

namespace Periodo {

// Flashes that come after random times, each seen twice, turned another way.
class Flashes : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override { Reset(); }
  void OnDisable() override { Reset(); }

 protected:
  void RunFlashes(float seconds);
  void Reset();
  virtual void OnFlash() {}
  // Brief ones don't wait for each other, and light the room for half as long.
  bool areBrief_ = false;

 private:
  engine::Routine ShowFlash(Ref<engine::SceneObject> flash);
  std::vector<Ref<engine::SceneObject>> flashes;
  Ref<engine::SceneObject> lightningPlane;
  float timeRangeMin = 1, timeRangeMax = 3, flashInterval = 0.06f;
  float targetTime_ = 0, timer_ = 0;
  bool flashRunning_ = false;
};

class BlobElectricity : public Flashes {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;
  void OnDestroy() override;

 private:
  void OnBlobTouch(const Vector3& at);
  void OnBlobNormalCollision(float strength, const Vector2& way, const Vector3& at);
  void Spark(const Vector3& at);
  Ref<engine::SceneObject> SparkEffect;
  int SplatCount = 4;
  float ammo = 20;
  std::vector<Ref<engine::SceneObject>> splatPool_;
  size_t nextSplat_ = 0;
};

// Switches its object off after a time.
class KillTimer : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("LifeTime", LifeTime); }
  void OnCreate() override { life_ = LifeTime; }
  void OnFrame() override;
  float TimeLeft() const { return life_; }
  float LifeTime = 20;

 private:
  float life_ = 20;
};

class BlobLightning : public Flashes {
 public:
  void OnCreate() override;
  void OnFrame() override;
  void OnDisable() override;

 private:
  void OnFlash() override;
};

// While the oscillator's voltage is high.
class LightningOscillator : public Flashes {
 public:
  LightningOscillator() { areBrief_ = true; }
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

 private:
  void OnFlash() override;
  Ref<engine::SceneObject> animationCtrl;  // lies another way at each flash
};

}  // namespace Periodo
