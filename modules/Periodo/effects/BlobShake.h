#pragma once
// What jumps and trembles when something heavy lands.
#include "modules/Periodo/blob/BlobController.h"
#include "toolkit/registry/MultiBehaviour.h"

namespace Periodo {

// A thing in the lab that jumps and bounces back.
class BlobShake : public Toolkit::MultiBehaviour<BlobShake> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnBlobHeavyCollision(float strength, const Vector2& way, const Vector3& at);
  void Shake(float strength, const Vector2& way, const Vector3& at);
  void GenericShake() { Shake(0.2f, {0, 1}, Owner().Position()); }
  void DontShakeFor(float seconds);

 private:
  float ShakeLifeTime = 0.2f, ShakeScale = 0.75f;
  bool canShake_ = true;
  float shakeLife_ = 0, duration_ = 0, orgY_ = 0, startY_ = 0;
};

// On the camera: it trembles along the impact.
class BlobCameraShake : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void OnBlobHeavyCollision(float strength, const Vector2& way, const Vector3& at);
  float ShakeLifeTime = 0.2f, ShakeScale = 0.75f;
  float shakeLife_ = 0, shakeStrength_ = 0;
  Vector2 shakeNormal_;
};

}  // namespace Periodo
