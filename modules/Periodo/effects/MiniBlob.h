#pragma once
// The pieces of a blob that the mixer blew up. Those that a finger carries swallow the others, until one is
// left and becomes the blob again.
#include "modules/Periodo/blob/BlobController.h"
#include "modules/Periodo/toys/ToyDrag.h"

namespace Periodo {

class BlobVoice;

class MiniBlobFace : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("Eyes", Eyes); }
  void OnCreate() override;
  void OnFrame() override;
  void StartFinalBlink();

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void SetBlinkSize(float amount);
  engine::Routine Blink();
  engine::Routine FinalBlink();
  Ref<engine::SceneObject> Eyes;
  Vector3 orgPos_, eyesOrgPos_, touchPos_;
  int countDown_ = 9999;
  float blinkTime_ = 5;
  bool isFinalBlinking_ = false;
};

class MiniBlob : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void OnDestroy() override;
  void Setup(const BlobDescription& element, float baseSize, const Vector3& at, Vector2 velocity);
  void Grow(float size);
  void Merge(const Ref<MiniBlob>& with);
  void FinalGrow();

  bool IsDraged = false;
  Ref<MiniBlob> TargetBlob;  // it is drawn to
  float Size = 1;

 private:
  void OnToyDrag();
  void OnToyStopDrag() { IsDraged = false; }
  void Hop();
  bool FollowTarget();  // false: there is none
  void ShowScale();
  engine::Routine BounceAnimation();
  engine::Routine Merging(Ref<MiniBlob> with);
  engine::Routine FinalGrowAnimation();
  std::vector<Ref<engine::SceneObject>> FaceTemplates;
  Ref<engine::Material> BlobGasFaceMaterial;  // none: as it is
  Ref<MiniBlobFace> blobFace_;
  Ref<BlobVoice> voice_;
  float jumpTime_ = 2, meshScale_ = 1, jumpScale_ = 1;
  bool StopRot = true, UseJump = true, isGrowingToFinalSize_ = false;
};

class MiniBlobController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void MergeAround(const Ref<MiniBlob>& held);
  void ResumeBlob();
  Ref<engine::SceneObject> SoftTemplate, HardTemplate, GasTemplate;
  int MaxMiniBlobs = 6;
  std::vector<Ref<MiniBlob>> miniBlobs_;
  bool isWaitingForFinalBlob_ = false;
  Ref<BlobController> blob_;
};

}  // namespace Periodo
