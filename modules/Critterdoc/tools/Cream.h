#pragma once
// The frog's cream: a tap on the tube squeezes out a dab, which is rubbed over the spots until it is used up.
#include "engine/animation/Animation.h"
#include "engine/particles/ParticleSystem.h"
#include "modules/Critterdoc/sounds/Sounds.h"
#include "modules/Critterdoc/tools/Cotton.h"

namespace Critterdoc {

class CreamTube : public Touchable_Abstract {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void ComeOnIn() { StartRoutine(ObjIn(), "ObjIn"); }  // the dab is used up

 protected:
  void OnTouchBegin(const VTouch& touch) override;

 private:
  void FitToScreen();
  void ShowSqueezed(bool squeezed);
  engine::Routine StartDelay();
  engine::Routine ObjIn();
  engine::Routine ObjOut();
  void Squeeze();
  engine::Ref<engine::SceneObject> OutTransform, CreamObj, CreamSpawnPos, CreamGoTo;
  engine::Ref<engine::AudioClip> InAudioClip, PickAudioClip, OutAudioClip;
  float inAudioDelay = 0, inTime = 0.25f, outTime = 0.25f;
  engine::Ref<engine::Mesh> SqueezedMesh, saveMesh_;
  engine::Ref<engine::MeshRenderer> MyMF;
  engine::Ref<engine::AudioSource> MyAudio;
  engine::Vector3 inPos_;
  bool busy_ = true;
};

// Goes when it is rubbed.
class FrogSpot : public Wearing {
 public:
  void OnStart() override;  // one that the screen cuts off isn't there
  bool ModPower(float mod);
  bool IsGoing() const { return busy_; }

 private:
  engine::Ref<engine::Animation> MySpotAnim;
  bool busy_ = false;
};

class FrogCream : public Pickable {
 public:
  FrogCream() : Pickable(1.5f) {}
  engine::Event<float> CorrectCallback;
  engine::Event<bool> GrabCallback;
  engine::Ref<engine::SceneObject> InTransform;  // these two are set by the tube
  engine::Ref<CreamTube> creamTube;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 protected:
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchHold(const VTouch& touch) override;
  void OnTouchFinish(const VTouch& touch) override;

 private:
  void MoveIt(const VTouch& touch);
  void brushSpots(float way);
  void ShowPower();
  void Shed(bool shed);
  engine::Routine ObjIn();
  engine::Routine ObjOut();
  engine::Ref<engine::AudioClip> InAudioClip, PickAudioClip;
  engine::Ref<engine::AudioSource> BrushAudioSource, MainAudioSource;
  float inAudioDelay = 0, hitSize = 1, correctDelay = 0.5f, inTime = 0.25f, outTime = 0.25f;
  float Power = 5000, MaxPower = 5000;  // pixels of rubbing
  float swipeSoundTransformSpeed = 5, followSpeed = 10;
  std::vector<engine::Ref<FrogSpot>> Spots;
  int amountOfSpots_ = 0;
  engine::Vector3 prevTouchPos_, beginScale_;
  RubbingSound sound_;
  engine::Ref<engine::ParticleSystem> MyPS;
  float beginRate_ = 0;
  bool busy_ = false, particleIsPlaying_ = false;
};

}  // namespace Critterdoc
