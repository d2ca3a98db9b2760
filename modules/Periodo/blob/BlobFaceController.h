#pragma once
// The face that every blob wears. It plays its clips as moods, looks at the finger, tilts and breathes with
// the body, and lets the voice speak.
#include "engine/animation/Animation.h"
#include "engine/render/Camera.h"
#include "modules/Periodo/blob/BlobDrag.h"
#include "modules/Periodo/sounds/BlobVoice.h"

namespace Periodo {

enum class BlobFaceState : int32_t { None, Idle, Hit, Drag, Name, Evo, Popup };

// On a face template.
class BlobFaceMetaData : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("EyeLidControl", EyeLidControl); }
  bool EyeLidControl = false;  // its upper lids follow the pupils
};

// To all renderers of a face; none leaves them as they are.
void GiveMaterial(const engine::Component& face, const Ref<engine::Material>& material);

class BlobFaceController : public Toolkit::SingleBehaviour<BlobFaceController> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("BlobGasFaceMaterial", BlobGasFaceMaterial); }
  void OnStart() override;
  void OnFrame() override;
  void OnLateFrame() override;
  void OnDisable() override;

  void ApplyNewFace(const Ref<engine::SceneObject>& faceTemplate, const BlobDescription& element);
  void Hit();
  void Popup(bool sayName);
  void SayMyName(const Ref<engine::AudioSource>& specialAudioSource = {});
  void Frezz();
  void ReloadVoice() { voice_ = BlobVoice::Instance(); }
  void SetAngle(float degrees) { targetAngle_ = degrees; }
  void ForcePlayAnimationAtTime(const std::string& clip, float seconds);  // and stays there
  const Ref<engine::SceneObject>& GetFace() const { return blobFace_; }
  const Ref<engine::Animation>& ItsAnimation() const { return animation_; }

  bool Happy = false, Ticklish = false;  // stations ask for it
  bool Evolveing = false;                // it feels another element coming
  bool DragIsTickeling = false;
  float Scale = 1;
  Ref<engine::Camera> SpecialCamera;  // fingers are seen through it

 private:
  Ref<engine::Material> BlobGasFaceMaterial;
  void OnTouch(const Toolkit::TouchList& touches);
  void Enter(engine::Routine mood);
  void CrossFade(const std::string& clip, float seconds = 0.12f);
  engine::Wait ItsLength(const std::string& clip) const;
  engine::Routine IdleMood();
  engine::Routine HitMood();
  engine::Routine DragMood();
  engine::Routine EvoMood();
  engine::Routine PopupMood(bool sayName);
  engine::Routine NameMood(float seconds);
  bool RunIdle();  // true: it goes on as it is
  void Look();
  void TurnLid(const Ref<engine::SceneObject>& lid, float up) const;

  struct Joint {
    Ref<engine::SceneObject> object;
    Vector3 offset;  // by which it looks aside
    void Follow(const Vector3& to, float most, float share);
    void Relax() { offset = offset * 0.95f; }
  };
  Joint pupilL_, pupilR_, eyes_, mouth_;
  Ref<engine::SceneObject> eyeLidL_, eyeLidR_, blobFace_;
  Ref<engine::Animation> animation_;
  Ref<BlobDrag> blobDrag_;
  Ref<BlobVoice> voice_;
  BlobFaceState state_ = BlobFaceState::None;
  bool frozzen_ = false, touchDown_ = false, isReacting_ = false;
  Vector3 touchPos_;
  float stayTime_ = 10, p_ = 0, targetAngle_ = 0, currentAngle_ = 0, orgScale_ = 1;
  float idleTime_ = 0, idleLimit_ = 0;
  std::string currentIdleAlt_;
};

}  // namespace Periodo
