/*
 * Declares the sources that compete for a blob's eyes and the memory that each needs between
 * frames. Events fill in pulls and grabs, while LateTick polls the rest and hands one result to
 * the registered eyes. Several sources keep a candidate apart from what is being looked at, and a
 * time stamp decides when the one becomes the other.
 */
#pragma once
// What a blob looks at: of all that happens, what interests it most. Each is a little slower than the next.
#include "modules/Creakhall/kitchen/KitchenMonsterEye.h"
#include "modules/Creakhall/kitchen/blobs/KitchenMonsterSubComponent.h"

namespace Creakhall {

class KitchenMonsterLookAt : public KitchenMonsterSubComponent {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using Place = engine::Ref<engine::SceneObject>;
  // Times are in seconds and distances in world units. The random delays from Init are added to
  // several of them, so those are lower bounds.
  static constexpr float LOOK_AT_SPEED = 10, GRAB_DELAY = 0.2f, TAP_DELEAY = 0.01f, TAP_TIME = 2,
                         VELOCITY_THRESHOLD = 0.4f, VELOCITY_ANGULAR_THRESHOLD = 5,
                         VELOCITY_LOOKAT_DELAY = 0.2f, DRAG_INTEREST_RADIUS = 6, DRAG_INTEREST_DELAY = 0.4f,
                         DRAG_INTEREST_TIME = 2, FINGER_INTEREST_DELAY = 0.4f, FINGER_INTEREST_TIME = 0.5f,
                         GROUP_WAIT_MIN_TIME = 4, GROUP_WAIT_TIME_RANGE = 2, GROUP_LOOKAT_TIME = 2,
                         GROUP_LOOKEDAT_DELAY = 0.4f;
  void Fields(engine::FieldVisitor& f) override { f("eyesLookAtOffset", eyesLookAtOffset); }
  void Init() override;
  void LateTick() override;
  // The toy may already be known at the start, so that counts as the first update.
  void OnPullStart(const PulledInfo& info) override { OnPullUpdate(info); }
  void OnPullUpdate(const PulledInfo& info) override;
  void OnPullEnd(const PulledInfo&) override { pullToyTransform_ = nullptr; }
  // Stops the eyes from being updated at all while inside, and forgets none of what it was
  // following.
  void Reset(bool atBigMonster) override { atBigMonster_ = atBigMonster; }
  void OnGrabStart(KitchenToy& toy) override;
  void OnGrabEnd(KitchenToy& toy) override;
  void RegisterEye(const Place& white, const Place& pupil);
  void LookAtEachOtherInGroup(KitchenNodeMonster& node);

 private:
  // Each says whether there is such a thing, and where.
  bool LookAtPull(Vector3& target) const;
  bool LookAtGrab(Vector3& target) const;
  // From here on they aren't const: they also run their timers and pick up candidates, so one that
  // isn't called doesn't get any further.
  bool LookAtTap(Vector3& target);
  bool LookAhead(Vector3& target);
  bool LookAtDrag(Vector3& target);
  bool LookAtFinger(Vector3& target);
  bool LookAtGroup(Vector3& target);
  engine::Ref<KitchenNodeMonster> GetRandomFromGroup() const;

  float eyesLookAtOffset = 0.13f;
  std::vector<KitchenMonsterEye> eyes_;
  float randomDelaySmall_ = 0, randomDelayLarge_ = 0;
  bool atBigMonster_ = false;
  Place pullToyTransform_, grabbingToyTransform_;
  double grabbingToyTimestamp_ = 0;
  bool potensialTap_ = false, tap_ = false;
  Vector3 potensialTapLocation_, tapLocation_;
  double potensialTapTimestamp_ = 0, tapTimestamp_ = 0;
  bool velocityActive_ = false;
  double velocityStartTimeStamp_ = 0;
  Place potensialDragTransform_, currentDragTransform_;
  // The release starts at -10, longer ago than the interest can last, so nothing counts as just
  // released when the game begins. The finger's release below does the same.
  double dragPickupTimestamp_ = 0, dragReleaseTimestamp_ = -10;
  // Serves to recognize the same touch again and is not read through, so the place is kept
  // separately for after the release.
  const Toolkit::STTouch* fingerTrackingTouch_ = nullptr;
  double fingerPutDownTimestamp_ = 0, fingerReleaseTimestamp_ = -10;
  Vector3 fingerLastLookAtLocation_;
  bool groupIsWaiting_ = false, groupIsLooking_ = false;
  float groupWaitTime_ = 0;
  double groupWaitTimeStamp_ = 0, groupLookAtTimeStamp_ = 0;
  // Null while none is picked. It is set during the wait already, so a pick alone doesn't mean
  // that the eyes are on it.
  engine::Ref<KitchenNodeMonster> groupLookAtNode_;
};

}  // namespace Creakhall
