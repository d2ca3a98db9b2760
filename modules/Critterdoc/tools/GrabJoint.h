#pragma once
// Legs. The turtle is pulled by a handle, and its feet reach for the finger; the dog scratches itself.
#include "engine/animation/Animation.h"
#include "engine/physics3d/Joints3D.h"
#include "modules/Critterdoc/sounds/Sounds.h"
#include "modules/Critterdoc/touch/Touchable_Abstract.h"

namespace Critterdoc {

class Heal_Dog;
class Heal_Turtle;

class GrabJoint : public Pickable {
 public:
  GrabJoint() : Pickable(1.25f) {}
  struct Foot {
    // The end is placed; the root turns towards it; the animated point is where it idles.
    engine::Ref<engine::SceneObject> EndTransform, RootTransform, FootAnim;
    engine::Vector3 targPos, releasedLocPos;
    engine::Vector3 savePos;  // these two beside the root, at rest
    engine::Quaternion saveRot;
    void Remember();
    engine::Vector3 Rest() const;
    void Reach(const engine::Vector3& place) const;
    void Fields(engine::FieldVisitor& f) {
      f("EndTransform", EndTransform), f("RootTransform", RootTransform), f("FootAnim", FootAnim);
    }
  };
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnLateFrame() override;

 protected:
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchHold(const VTouch& touch) override { OnTouchMove(touch); }
  void OnTouchFinish(const VTouch& touch) override;
  engine::Vector3 TouchPoint() const override { return grabPos->Position(); }

 private:
  void HandleFeet(const VTouch& touch);
  void ReleaseFoot();
  void ForceReleaseFoot();
  engine::Routine LegsGoBack();
  engine::Ref<engine::SceneObject> grabPos;
  engine::Ref<engine::Rigidbody3D> turtle;
  std::vector<Foot> MyFeetObjects;
  Sounds PickSounds;
  engine::Ref<engine::SpringJoint3D> MyJoint;
  engine::Ref<Heal_Turtle> MyRagdollTurtle;
  engine::Ref<engine::AudioSource> MyAudio;
  bool grabbed_ = false, busy_ = false;
  float legsSmoothedT_ = 1;  // how far the legs are back
};

// Moves now and then.
class TurtleFoot : public engine::Component {
 public:
  void OnStart() override { StartRoutine(Idle()); }

 private:
  engine::Routine Idle();
};

// What the clip of the dog's hind foot calls.
class FootAnimEvents : public engine::Component {
 public:
  engine::Ref<Heal_Dog> MyOwnerScript;
  void Fields(engine::FieldVisitor& f) override;
  void SpawnBugs();
  void BugsLaugh();
  void Scratch();

 private:
  engine::Ref<engine::SceneObject> SpawnBugsPos;
};

}  // namespace Critterdoc
