#pragma once
// A flower on the floor. Whoever steps near it wears it from then on.
#include "modules/Greenvat/character/CharacterPlant.h"

namespace Greenvat {

// How flowers look: whole ones for branches, and in the same order their blossoms, for anywhere else.
struct FlowerLooks {
  std::vector<engine::Ref<engine::SceneObject>> branchMeshes, blobMeshes;
  void Fields(engine::FieldVisitor& f) { f("branchMeshes", branchMeshes), f("blobMeshes", blobMeshes); }
};

class AttachingFlower : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  enum class State { Idle, Attaching, Attached };
  static constexpr float SQR_TRIGGER_DISTANCE = 4, ATTACHMENT_TIMER = 1.4f;
  void Setup(const FlowerLooks& looks);  // each new one takes the next look
  void OnFrame() override;
  void Appear() { appearTime_ = 0; }
  bool Available() const { return state_ == State::Idle; }
  bool CheckForTrigger(const Vector3& position) const {
    return (Owner().Position() - position).SqrLength() < SQR_TRIGGER_DISTANCE;
  }
  void TryAttachToPlant(CharacterPlant& character);

 private:
  void SetMesh(AttachmentPointType attachmentType);
  engine::Ref<engine::SceneObject> FindPlaceOn(const CharacterPlant& character);
  void Fly(float share);
  void Attach();
  State state_ = State::Idle;
  const FlowerLooks* looks_ = nullptr;
  size_t meshIndex_ = 0;
  AttachmentPointType meshType_ = AttachmentPointType::None, targetAttachmentPointType_{};
  engine::Ref<engine::SceneObject> look_;
  engine::Ref<CharacterPlant> targetCharacter_;
  engine::Ref<engine::SceneObject> targetAttachmentPointTransform_, oldAttachingFlower_;
  Vector3 originalPosition_, topPosition_;
  float attachmentLerp_ = 0, appearTime_ = 10, worn_ = 1;
};

}  // namespace Greenvat
