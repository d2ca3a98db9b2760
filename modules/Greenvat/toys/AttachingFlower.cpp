/*
 * Shows a flower that pops in, flies to a plant and stays on it. Setup() chooses its mesh,
 * TryAttachToPlant() claims a place and starts the flight, OnFrame() advances it, and Attach()
 * parents the flower to the place. attachmentLerp_ serves two phases: a share of the flight from 0
 * to 1 while Attaching, then the seconds of the landing bounce while Attached. A flower already in
 * the place shrinks near the end and is destroyed on landing.
 */
#include "modules/Greenvat/toys/AttachingFlower.h"

#include <algorithm>
#include <vector>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/game/SceneController.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Greenvat {

void AttachingFlower::Setup(const FlowerLooks& looks) {
  static Toolkit::PerVisit<int> next{-1};
  const int count = static_cast<int>(looks.branchMeshes.size());
  // Starts somewhere by chance, then goes round: with 3 meshes and a start at 2, flowers get 2, 0,
  // 1. The list must not be empty, as its size is a divisor.
  if (*next < 0) *next = Random::Range(0, count);
  looks_ = &looks;
  meshIndex_ = static_cast<size_t>((*next)++ % count);
  SetMesh(AttachmentPointType::Branch);
}

void AttachingFlower::SetMesh(AttachmentPointType attachmentType) {
  if (meshType_ == attachmentType) return;
  meshType_ = attachmentType;
  const bool isBranch = attachmentType == AttachmentPointType::Branch;
  Destroy(look_);
  // The same index serves both lists, so blobMeshes needs at least as many entries as
  // branchMeshes.
  look_ = Instantiate(&*(isBranch ? looks_->branchMeshes : looks_->blobMeshes).at(meshIndex_), &Owner());
  if (!isBranch) return look_->SetLocalPosition({0, 0.05f, 0});
  look_->SetLocalEulerAngles(
      {Random::Range(-2.0f, 2.0f), Random::Range(-40.0f, 40.0f), Random::Range(-5.0f, 5.0f)});
}

// A free branch, any other free place, or the one that each plant keeps for flowers. Some have only one place
// where a flower doesn't get lost.
Ref<SceneObject> AttachingFlower::FindPlaceOn(const CharacterPlant& character) {
  CharacterAttachmentPoints& points = character.Figure().AttachmentPoints();
  const auto& all = points.GetAttachmentPoints();
  AttachmentPoint* point = nullptr;
  const std::string& species = character.Species().name;
  // These two get their middle point, index 2 of 5, without asking whether it is free.
  if (!all.empty() && (species == "TreeCoconut" || species == "FlowerVenusFlytrap"))
    point = all[all.size() / 2].get();
  for (AttachmentPointType type : {AttachmentPointType::Branch, AttachmentPointType::Blob})
    if (!point) point = points.GetRandomAvailableAttachmentPointForType(type);
  if (point) {
    oldAttachingFlower_ = point->AttachPickedAccessory(&Owner());
  } else {
    const auto& kept = points.AttachPickedAccessory(&Owner(), oldAttachingFlower_);
    point = kept.attachmentPoint;
    if (!point) {
      // A place without a point still has a transform to fly to; the blob look goes with it.
      targetAttachmentPointType_ = AttachmentPointType::Blob;
      return kept.transform;
    }
  }
  targetAttachmentPointType_ =
      point->type == AttachmentPointType::Branch ? AttachmentPointType::Branch : AttachmentPointType::Blob;
  return point->transform;
}

void AttachingFlower::TryAttachToPlant(CharacterPlant& character) {
  targetCharacter_ = &character;
  targetAttachmentPointTransform_ = FindPlaceOn(character);
  originalPosition_ = topPosition_ = Owner().Position();
  state_ = State::Attaching;
  attachmentLerp_ = 0;
  Sounds().PlayEffect("labToyFlowerPicked");
}

void AttachingFlower::OnFrame() {
  static const Curve kAppear("0:0.01 0.25:1.25 0.4:0.9 0.55:1.04 0.7:1"),
      kHit("0:1.5 0.1:0.7 0.22:1.2 0.34:0.95 0.45:1");
  const float seconds = Time::DeltaTime();
  if (state_ == State::Attaching) {
    attachmentLerp_ += seconds / ATTACHMENT_TIMER;
    return Fly(attachmentLerp_);
  }
  if (state_ == State::Attached && attachmentLerp_ <= 1) {
    attachmentLerp_ += seconds;
    return Owner().SetLocalScale(worn_ * kHit(attachmentLerp_));
  }
  if (appearTime_ > 1) return;
  appearTime_ += seconds;
  Owner().SetLocalScale(kAppear(appearTime_));
}

// Up in front of everybody, then down onto the plant. One whose plant has gone falls and withers.
void AttachingFlower::Fly(float share) {
  SceneObject& flower = Owner();
  if (share < 0.5f) {
    const float rise = SmoothStep(0, 1, 2 * share);
    // Kept up to date so that the fall starts where the rise ended; at share 0.25 the offset is
    // (0, 2, -2).
    topPosition_ = originalPosition_ + Vector3(0, 4, -4) * rise;
    flower.SetPosition(topPosition_);
    return flower.SetLocalScale(1 + 0.1f * rise);
  }
  const float falls = Clamp01(2 * (share - 0.5f));
  if (!targetAttachmentPointTransform_) {
    flower.SetPosition(topPosition_ - Vector3(0, 2 * SmoothStep(0, 1, falls), 0));
    flower.SetLocalScale(std::max(0.01f, 1 - falls));
    if (share > 1) Destroy(&flower);
    return;
  }
  // Read anew each frame, so the flower also lands on a plant that moves.
  const Vector3 target = targetAttachmentPointTransform_->Position();
  const float soft = SmoothStep(0, 1, falls);
  // The sideways arc is 0 at both ends of the fall and 1 unit wide at share 0.75.
  flower.SetPosition(Lerp(topPosition_, target, soft) + Vector3(std::sin(falls * kPi), 0, 0));
  flower.SetRotation(Slerp(flower.Rotation(), targetAttachmentPointTransform_->Rotation(), falls));
  flower.SetLocalScale(1.1f - 0.1f * falls);
  // From share 0.85 on the old one shrinks: at 0.95 its scale is 1 - 0.1 * 7 = 0.3.
  if (oldAttachingFlower_)
    oldAttachingFlower_->SetLocalScale(std::max(0.01f, 1 - Clamp01((share - 0.85f) * 7)));
  if (share > 1) Attach();
}

void AttachingFlower::Attach() {
  if (oldAttachingFlower_) Destroy(oldAttachingFlower_);
  SceneObject& flower = Owner();
  flower.SetParent(targetAttachmentPointTransform_.Get(), KeepPose::kWorld);
  flower.SetLocalPosition({});
  flower.SetLocalRotation({});
  SetMesh(targetAttachmentPointType_);
  // Read after the new parent is set, since keeping the world pose changes the local scale: a
  // flower of size 1 under a parent of size 2 has 0.5, so worn_ is 0.375.
  worn_ = 0.75f * flower.LocalScale().x;
  state_ = State::Attached;
  attachmentLerp_ = 0;
  if (targetCharacter_) targetCharacter_->Reactor().React(ReactionEnum::StationLike, 0, 1.5f);
  Sounds().PlayEffect("labToyFlowerAttached");
}

}  // namespace Greenvat
