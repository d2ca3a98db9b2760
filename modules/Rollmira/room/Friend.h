#pragma once
// Somebody in the room who looks about, and is glad when it is touched.
#include "engine/physics3d/Collider3D.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "toolkit/bodies/LivingBody.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Rollmira {

class Friend final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  engine::Ref<engine::Collider3D> touchCollider;
  engine::Ref<Toolkit::LivingBody> body;
  std::string gladShape = "Happy";
  SoundEffect sound;
  engine::Ref<engine::SkinnedMeshRenderer> skin_;
  int shape_ = -1;
  float glad_ = 0, shown_ = 0;  // seconds; 0 to 1
};

// The eyes of the wishing doll are painted anew while nobody looks, every second time.
class Daruma final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("eyes", eyes); }
  void Setup() override;
  void Tick() override;

 private:
  void ChangeEyes();
  std::vector<std::string> eyes;  // shapes of its figure; an empty one: both
  engine::Ref<engine::SkinnedMeshRenderer> skin_;
  size_t selectedEyeIndex_ = 0;  // in half steps
  bool outOfView_ = false;
};

}  // namespace Rollmira
