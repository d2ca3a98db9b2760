#pragma once
// What all tools of a treatment have in common: they slide in to where they rest, follow a finger, and slide
// away when the game sends them.
#include "engine/animation/Easing.h"
#include "modules/Critterdoc/sounds/Sounds.h"
#include "modules/Critterdoc/touch/Touchable_Abstract.h"

namespace Critterdoc {

struct Pose {
  engine::Vector3 position;
  engine::Quaternion rotation;
  static Pose Of(const engine::SceneObject& object) { return {object.Position(), object.Rotation()}; }
};
// Cubic; the pose is reached a frame before the routine ends.
engine::Routine MovePose(engine::Ref<engine::SceneObject> object, Pose to, float seconds,
                         engine::EaseSide side);
// Out from behind the buttons or the edges, if it was let go there.
engine::Routine ComeIntoReach(engine::Ref<engine::SceneObject> tool);

class SlidingTool : public Pickable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  virtual float FinishThis();  // leaves, and says how long that takes
  bool IsPicked() const { return isPicked; }

 protected:
  explicit SlidingTool(float size = 1.5f) : Pickable(size) {}
  void SlideIn(float delay = 0) { StartRoutine(ObjIn(delay), "ObjIn"); }
  void SlideBack() {
    StartRoutine(MovePose(&Owner(), rest, kShortWay, engine::EaseSide::kInOut), "ResetObjPos");
  }
  void StopSliding();
  float Leave();
  // A step on the way to the finger, at this depth.
  void Follow(engine::Vector2 screen, float z);
  // Towards the goal's rotation; wholly within the radius.
  void TurnTowards(const engine::SceneObject& goal, float radius);
  // As it is seen, from the object to the goal.
  float DistanceTo(const engine::SceneObject& goal) const;

  static constexpr float kShortWay = 0.25f;  // seconds
  static constexpr float kLifted = 2;        // a held tool is nearer to the eye

  engine::Ref<engine::SceneObject> InTransform, OutTransform;
  Sounds PickAudioClips;
  engine::Ref<engine::AudioClip> InAudioClip, FinishAudioClip, CancelAudioClip;
  float inAudioDelay = 0, inTime = 1.5f, outTime = 0.75f, followSpeed = 10;
  engine::Ref<engine::AudioSource> MyAudio;
  Pose rest;
  bool busy = false;  // reacts to nothing
  bool isPicked = false;

 private:
  engine::Routine ObjIn(float delay);
  engine::Routine ObjOut();
};

}  // namespace Critterdoc
