#pragma once
// What a shaken blob leaves where it lands.
#include "modules/Periodo/blob/BlobController.h"

namespace Periodo {

class BlobSplat : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnFrame() override;
  void LieOn(const Vector3& at, const Vector3& out);  // flat on what was hit; `out` leads away from it
  Color color{1, 1, 1};
  float Size = 0;
  bool Wet = true;  // it dries up

 private:
  void Show(float alpha);
  std::vector<Ref<engine::Texture>> SplatPictures;
  float MaxLifeTime = 2;
  size_t last_ = 0;
  float life_ = 0, size_ = 0, orgSize_ = 1;
};

// Things that are made once and used in turns.
class SplatPool {
 public:
  void Fill(const Ref<engine::SceneObject>& original, int count);
  Ref<BlobSplat> Next();  // hidden, to be placed and shown

 private:
  std::vector<Ref<BlobSplat>> splats_;
  size_t next_ = 0;
};

class BlobSplatController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;
  void OnCollsion(const Toolkit::B2DCollisionData& contact, float force);

 private:
  void Burst(const Vector2& at);
  Ref<engine::SceneObject> Splat, SplatEffect, sweat_;
  int LifeSplats = 400, SplatAmmo = 20;
  SplatPool splatPool_;
  std::vector<Ref<engine::ParticleSystem>> splatEffectPool_;
  size_t nextEffect_ = 0;
  int life_ = 0;
  int64_t drawnInFrame_ = -1;
  float effectLock_ = 0, smudgeSoundCooldown_ = 0;
  bool dead_ = false;
};

}  // namespace Periodo
