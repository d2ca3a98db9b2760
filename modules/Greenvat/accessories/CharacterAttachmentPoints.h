#pragma once
// All places of a plant where something grows, also those on what it has grown: it is filled when the plant
// is made, with the face and the growths of its species, or with those that it was bred with.
#include <vector>

#include "modules/Greenvat/accessories/AttachmentPoint.h"

namespace Greenvat {

class PlantHub;
struct ColorSet;
struct PlantBlueprint;
struct PlantSaveData;

// What a socket of a figure takes, by its name.
AttachmentPointType TypeOf(const std::string& socket);
std::vector<engine::SceneObject*> SocketsOf(const Accessory& accessory);

class CharacterAttachmentPoints {
 public:
  using Vector3 = engine::Vector3;
  using Object = engine::Ref<engine::SceneObject>;
  // In these colours, when they aren't its species' own.
  void Setup(engine::SceneObject& body, const PlantHub& hub, const PlantBlueprint& species,
             const ColorSet* colors = nullptr);
  void Attach(int32_t accessory);     // at the first place that takes it
  void AttachAll(int32_t accessory);  // wherever it fits
  void AttachPrefilled(const PlantBlueprint& species);
  void SetMouthSize(float attribute) const;

  void Tick(float seconds) const;
  void LookAt(bool doLookAt, const Vector3& position, float seconds) const;
  void ShowFace(float shut, float open, float seconds) const;  // its eyes; its mouth
  void AnimateEyeReaction(std::string_view state) const;
  void AnimateMouthReaction(std::string_view state) const;
  void AnimateChewing(bool on) const;  // until it is told to stop
  void AnimateHappyReaction() const;
  MouthAccessory* GetMouth() const;  // the first one; none

  const Object& GetMouthTransform() const { return mouth_; }
  const Object& TopParticleSystemAttachmentTransform() const { return top_; }
  const std::vector<std::unique_ptr<AttachmentPoint>>& GetAttachmentPoints() const {
    return attachmentPoints_;
  }
  // Where a flower hangs that finds no free point: its highest joint that is no face. It takes one at a time,
  // and gives the one before back.
  struct PickedAccessoryAttachmentPointInfo {
    Object transform;
    AttachmentPoint* attachmentPoint = nullptr;  // none: it is a bare joint
  };
  const PickedAccessoryAttachmentPointInfo& AttachPickedAccessory(Object accessory, Object& oldAccessory);
  // Free ones, by chance; also those where a child has hung something, when that is wanted.
  AttachmentPoint* GetRandomAvailableAttachmentPointForType(AttachmentPointType type,
                                                            bool withPicked = false) const;

 private:
  bool TryAttach(int32_t accessory, AttachmentPoint& point);
  void AddPointsOf(const Accessory& accessory);
  void KeepPlaceForPicked(engine::SceneObject& body);
  template <class T, class F>
  void ForEach(const F& act) const {
    for (const AttachmentPoint* point : activeAttachmentPoints_)
      if (T* accessory = point->GetAccessory<T>()) act(*accessory);
  }
  const PlantHub* hub_ = nullptr;
  const PlantBlueprint* species_ = nullptr;
  const ColorSet* colors_ = nullptr;
  std::vector<std::unique_ptr<AttachmentPoint>> attachmentPoints_;
  std::vector<AttachmentPoint*> activeAttachmentPoints_;
  Object mouth_, top_, pickedAccessoryAttached_;
  PickedAccessoryAttachmentPointInfo pickedAccessoryAttachmentPointInfo_;
  uint32_t seed_ = 1;
  bool blinkApart_ = false;
};

}  // namespace Greenvat
