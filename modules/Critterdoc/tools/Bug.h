#pragma once
// A flea: it hops and walks about, dangles from the finger that has caught it, and belongs into the jar.
#include "modules/Critterdoc/faces/SpriteAnimsHelper.h"
#include "modules/Critterdoc/gui/GUI_Element.h"
#include "modules/Critterdoc/sounds/Sounds.h"

namespace Critterdoc {

class Bug : public Touchable_Abstract {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnDestroy() override;

 protected:
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override { MoveIt(touch, false); }
  void OnTouchHold(const VTouch& touch) override { MoveIt(touch, false); }
  void OnTouchFinish(const VTouch& touch) override;
  void MyTouchTest(VTouch& touch) override;
  void MyTouchFunction(VTouch& touch) override;

 private:
  enum class JumpStyle { Normal, Finger, Foot };  // by itself, thrown, scratched out
  void MoveIt(const VTouch& touch, bool finalMove);
  void SayAt(const Sounds& sounds, float volume);
  engine::Vector3 RandomPlace() const;
  engine::Vector3 ThrownTo() const;
  engine::Vector3 JoinJar();
  engine::Routine HopAbout();
  engine::Routine JumpToNewPos();
  engine::Routine RunToNewPos();
  engine::Routine PutBugInJar();
  float sizeToHit = 2;
  Sounds JumpSounds, JarSounds, CatchSounds;
  float onScreenSize_ = 0;
  bool BugDone = false;
  engine::Ref<SpriteAnimsHelper> MyAnim;
  engine::Ref<engine::AudioSource> MyAudio;
  engine::Vector3 startScale_;
  engine::Quaternion saveQRot_;
  engine::Ref<engine::SceneObject> holder_;  // hangs from the finger
  engine::Vector3 prevPos_;                  // of the holder
  JumpStyle curJumpStyle_ = JumpStyle::Foot;
};

// For developers: makes and removes one after the other, to find out whether they leave anything behind.
class BugTest : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("pref", pref); }
  void OnStart() override { StartRoutine(Repeat()); }

 private:
  engine::Routine Repeat();
  engine::Ref<engine::SceneObject> pref, g_;
};

// The jar that they go into.
class Burken : public GUI_Element {
 public:
  static inline engine::Vector2 BurkOnScreenPos, BurkOnScreenSize;  // pixels
  static inline engine::Vector3 BurkEntrance;                       // as the camera of the buttons sees it
  static inline engine::Ref<engine::Animation> BurkAnim;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnDestroy() override;
  engine::Routine AnimateFinishBurk();
  void OpenSound();

 private:
  engine::Routine OpenJar();
  engine::Ref<engine::SceneObject> BugEnterPos;
  engine::Ref<engine::Animation> StickerAnim;
  std::string FinishAnimName;
  engine::Ref<engine::AudioClip> OpenClip;
};

}  // namespace Critterdoc
