#pragma once
// The guinea pig's face: its eyes follow every finger, and its cheeks make way for the brush.
#include "engine/particles/ParticleSystem.h"
#include "modules/Critterdoc/sounds/Sounds.h"
#include "modules/Critterdoc/touch/Touchable_Abstract.h"

namespace Critterdoc {

class Heal_Marsvin : public Touchable_Abstract {
 public:
  bool isDone = false;  // the teeth are clean
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 protected:
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchFinish(const VTouch& touch) override;

 private:
  void SetEyesPos(const engine::Vector3& newPos);
  void SetPuff(float puff);  // 0: slim, and the mouth wide open
  void Foam(bool foams);
  engine::Vector3 Finger(const VTouch& touch) const;
  engine::Routine ResetStuff();
  engine::Ref<engine::SceneObject> EyesTransform, CheekLeft, CheekRight, Mouth, ToothPaste;
  float MouthRadius = 2, brushSoundTransformSpeed = 5;
  engine::Vector3 eyesRootPos_, cheekLeftRootPos_, cheekRightRootPos_, mouthSaveScale_, prevTouchPos_;
  float puff_ = 1;
  RubbingSound sound_;
  engine::Ref<engine::ParticleSystem> toothPastParticles_;
};

}  // namespace Critterdoc
