#pragma once
// What hangs over a blob that was heated, cooled or shaken: smoke, snow and rain.
#include "modules/Periodo/effects/BlobSplat.h"

namespace Periodo {

// Goes along with the blob from where it lies beside it.
class FollowBlob : public engine::Component {
 public:
  void OnCreate() override;
};

class BlobSmoke : public FollowBlob {
 public:
  void Fields(engine::FieldVisitor& f) override { f("DistanceLife", DistanceLife), f("GasSmoke", GasSmoke); }
  void OnCreate() override;
  void OnFrame() override;

 private:
  float DistanceLife = 200;  // units that the blob travels
  bool GasSmoke = false;     // in the gas's own colour
  float life_ = 0;
  Vector3 blobLastPos_;
  bool dead_ = false;
};

class BlobSnow : public FollowBlob {
 public:
  void Fields(engine::FieldVisitor& f) override { f("LifeTime", LifeTime); }
  void OnCreate() override;
  void OnFrame() override;

 private:
  float LifeTime = 20, life_ = 0;
};

class BlobRain : public FollowBlob {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;

 private:
  void OnDrop(const engine::ParticleHit& hit);
  float LifeTime = 20, life_ = 0;
  int SplatAmmo = 20, rainCount_ = 0;
  Ref<engine::SceneObject> Splat;
  SplatPool splatPool_;
};

}  // namespace Periodo
