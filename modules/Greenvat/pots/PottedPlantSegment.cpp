/*
 * Builds a piece from a template, finds its parts by name, and moves it from frame to frame. The
 * constructor makes two nested objects: the outer one takes place, turn and silhouette scale, the
 * inner one size, clips and a small shift, so that these do not overwrite each other. Tick starts
 * clips that are due, poses the inner object and then sets the outer one on the given pivot.
 * LookAtPos turns the outer one between ticks, and the silhouette functions only touch scales.
 */
#include "modules/Greenvat/pots/PottedPlantSegment.h"

#include <algorithm>
#include <utility>

#include "engine/scene/World.h"
#include "modules/Greenvat/accessories/CharacterAttachmentPoints.h"

using namespace engine;

namespace Greenvat {

static constexpr float kFacing = 180;  // pieces look along their own z axis, the viewer along the world's

PottedPlantSegment::PottedPlantSegment(const PottedPlantBlueprint& species, PottedPlantSegmentEnum kind,
                                       const SceneObject& look, float size, const Vector3& startRotation,
                                       SceneObject& owner)
    : species_(species),
      object_(SceneObject::Create("Segment", &owner)),
      look_(Instantiate(const_cast<SceneObject*>(&look), &*object_)),
      size_(size),
      uniqueRandToTarget_(Random::Range(1.0f, 3.0f)),
      uniqueRandRotSpeed_(Random::Range(0.8f, 1.2f)) {
  const auto turn = [](float most) { return Random::Range(-most, most); };
  originalTransformInfo.transform = object_;
  // Has to come before the look is turned: the side of a leaf is read from the sign of Up().x,
  // which the half turn flips.
  FindParts(*look_);
  look_->SetLocalScale(size_);
  if (kind == PottedPlantSegmentEnum::Top) HideLegs();
  look_->SetLocalRotation(Quaternion::Euler(0, kFacing, 0));
  // Read after HideLegs, which lowers the look; LookAtPos shifts it around this place.
  idleLocalPosition_ = look_->LocalPosition();
  object_->SetLocalEulerAngles({turn(startRotation.x), turn(startRotation.y), turn(startRotation.z)});
}

PottedPlantSegment::~PottedPlantSegment() { Destroy(object_); }

// By the names of its bones and sockets.
void PottedPlantSegment::FindParts(SceneObject& below) {
  for (SceneObject* child : below.Children()) {
    const std::string& name = child->Name();
    const auto has = [&](std::string_view part) { return name.find(part) != std::string::npos; };
    // The first locator met, going depth first, marks where the next piece stands.
    if (!growingPivot_ && has("locator")) growingPivot_ = child;
    const AttachmentPointType type = TypeOf(name);
    if (type != AttachmentPointType::None) {
      attachmentPoints_.push_back(std::make_unique<AttachmentPoint>(child, type, false));
      // Faces are marked as prefilled unless their name has "spare" in it.
      attachmentPoints_.back()->prefilled = !has("spare") && attachmentPoints_.back()->IsFace();
    }
    if ((has("leaf") && has("_jnt_phys")) || (has("branch") && has("_jnt_attach")))
      sidewaysTransforms_.push_back({child, child->Up().x <= 0, child->LocalScale()});  // it is turned yet
    FindParts(*child);
  }
}

// The top is the plant itself, up to its belly.
void PottedPlantSegment::HideLegs() {
  for (SceneObject* child : look_->Children())
    if (child->Name() == "root_jnt_anim") {
      // With size 2.2 and the root at height 0.5 the look sinks by 1.012.
      look_->SetLocalPosition({0, -0.92f * size_ * child->LocalPosition().y, 0});
      for (SceneObject* bone : child->Children())
        if (bone->Name().starts_with("leg_")) bone->SetLocalScale(0.01f);
    }
}

Vector3 PottedPlantSegment::GetTopPosition() const {
  return growingPivot_ ? growingPivot_->Position() : object_->TransformPoint({0, size_, 0});
}

// --- What it bears

void PottedPlantSegment::AddAttachmentPoints(const Accessory& accessory) {
  for (SceneObject* place : SocketsOf(accessory))
    attachmentPoints_.push_back(std::make_unique<AttachmentPoint>(place, TypeOf(place->Name()), false));
}

AttachmentPoint* PottedPlantSegment::GetRandomAvailableAttachmentPointForAccessory(
    const AccessoryBlueprint& accessory, RandomSource& random) {
  std::vector<AttachmentPoint*> shuffled;
  for (const auto& point : attachmentPoints_) shuffled.push_back(point.get());
  // Shuffles all points, taken or not, so the number of draws depends only on how many points
  // there are and a growth from the same seed can be repeated. The remainder keeps the index in
  // range even if Range returns its upper end.
  for (size_t i = shuffled.size(); i > 1; --i)
    std::swap(shuffled[i - 1], shuffled[static_cast<size_t>(random.Range(0, static_cast<int>(i))) % i]);
  const auto free = std::ranges::find_if(
      shuffled, [&](const AttachmentPoint* point) { return point->InterestedIn(accessory); });
  return free == shuffled.end() ? nullptr : *free;
}

void PottedPlantSegment::AnimateHappyReaction() const {
  for (const auto& point : attachmentPoints_)
    if (auto* part = point->GetAccessory<AnimatedAccessory>()) part->AnimateHappyReaction();
}

// --- Clips

void PottedPlantSegment::Play(SegmentClip Clips::*clip, float speed) {
  // Asking for the clip that is already running changes its speed but does not start it over.
  if (clip != clip_) time_ = 0;
  clip_ = clip;
  speed_ = speed;
}

void PottedPlantSegment::PlayGrowReaction(float wait, float speed) {
  // Only queued, even with a wait of 0: PlayPending starts it from a Tick. A newer call replaces
  // one that still waits.
  reaction_ = {&Clips::growReactionAnimation, std::max(0.001f, wait), speed};
}

void PottedPlantSegment::AnimatePoke(float speed, float delay) {
  movementRef_ = 1;
  // Growth is not interrupted by a poke, though the poke still counts as movement.
  if (IsGrowing()) return;
  poke_ = {&Clips::pokeAnimation, delay, speed};
  if (delay <= 0) PlayPending(poke_, 0.001f);
}

void PottedPlantSegment::PlayPending(Pending& pending, float seconds) {
  if (!pending.clip || (pending.wait -= seconds) > 0) return;
  if (pending.clip == &Clips::pokeAnimation) AnimateHappyReaction();
  // Cleared as it starts, so that it plays once.
  Play(std::exchange(pending.clip, nullptr), pending.speed);
}

void PottedPlantSegment::Pose(float seconds) {
  time_ += seconds * speed_;
  float wide = 1, high = 1, tilt = 0;
  if (clip_) {
    const SegmentClip& clip = animations_.*clip_;
    wide = clip.wide.Empty() ? 1 : clip.wide(time_);
    high = clip.high.Empty() ? 1 : clip.high(time_);
    tilt = clip.tilt(time_);
    const bool isPreparing =
        clip_ == &Clips::prepareGrowStartAnimation || clip_ == &Clips::prepareGrowLoopAnimation;
    if (time_ >= clip.Seconds()) {
      // The start of preparing leads into the loop, and the loop into itself until another clip is
      // played. Other clips end here, and the next frame is back at rest.
      clip_ = isPreparing ? &Clips::prepareGrowLoopAnimation : nullptr;
      time_ = 0;
    }
  }
  look_->SetLocalScale(Vector3(wide, high, wide) * std::max(0.01f, size_));
  // The tilt is applied after the half turn; the other way round it would lean to the opposite
  // side.
  look_->SetLocalRotation(Quaternion::Euler(0, 0, tilt) * Quaternion::Euler(0, kFacing, 0));
}

// --- Each frame

void PottedPlantSegment::Tick(const Vector3& parentPivot, float seconds) {
  PlayPending(reaction_, seconds);
  // If both are due in the same frame, the poke comes last and wins.
  PlayPending(poke_, seconds);
  Pose(seconds);
  object_->SetPosition(parentPivot);
  for (const auto& point : attachmentPoints_) {
    point->Tick(seconds);
    if (auto* eye = point->GetAccessory<EyeAccessory>()) {
      eye->UpdateLookAtPosition(false, {}, seconds);
      eye->Tick(0, seconds);
    }
    if (auto* mouth = point->GetAccessory<MouthAccessory>()) mouth->Tick(0, seconds);
  }
  // Loses three times its value per second: a frame of 0.1 s takes 1 to 0.7. The clamp stops a
  // long frame at 0.
  movementRef_ -= movementRef_ * Clamp01(3 * seconds);
}

void PottedPlantSegment::LookAtPos(const Vector3& position, float weight, float seconds) {
  const float t = Clamp01(weight);
  Vector3 way = position - GetBasePosition();
  // Each piece exaggerates the sideways part by its own factor of 1 to 3, so neighbours do not
  // turn alike.
  way.x *= uniqueRandToTarget_;
  // The look is turned by half a circle inside the object, so the object's z axis must point away
  // from the target.
  const Quaternion looks = Quaternion::LookRotation(way * -1);
  // With a limit of 20 degrees, weight 0.5 allows 10.5. A wish of 42 degrees is then cut to a
  // quarter of the way.
  const float angle = Angle({}, looks), most = 1 + t * (species_.maxLookAtRotation - 1);
  const Quaternion goal = angle > most ? Slerp({}, looks, most / angle) : looks;
  const float quick = 0.5f + 0.5f * t;
  object_->SetRotation(Slerp(object_->Rotation(), goal,
                             Clamp01(quick * species_.lookAtRotationSpeed * seconds * uniqueRandRotSpeed_))
                           .Normalized());
  if (species_.maxLookAtOffset.SqrLength() > 0) {
    // The shift falls with the square of the weight: 1 gives 0.4, 0.5 gives 0.1.
    const Vector3 v = object_->InverseTransformDirection(way.Normalized() * (weight * weight * 0.4f));
    look_->SetLocalPosition(Lerp(look_->LocalPosition(),
                                 idleLocalPosition_ + Scale(species_.maxLookAtOffset, v),
                                 Clamp01(quick * species_.lookAtOffsetSpeed * seconds)));
  }
  for (const auto& point : attachmentPoints_)
    if (auto* eye = point->GetAccessory<EyeAccessory>()) eye->UpdateLookAtPosition(true, position, 0);
}

// --- Its shape

void SidewaysTransform::Animate(float lerp) {
  // Until Apply has set a start and a target there is nothing to go between.
  if (hasScaleChange) transform->SetLocalScale(Slerp(onAnimationStartScale, targetScale, Clamp01(lerp)));
}

void PottedPlantSegment::AnimateSillhouete(float lerp) {
  for (SidewaysTransform& part : sidewaysTransforms_) part.Animate(lerp);
  originalTransformInfo.Animate(lerp);
}

void PottedPlantSegment::MultiplyScale(float scale) {
  object_->SetLocalScale(object_->LocalScale() * scale);
  // Apply computes from originalScale, so the factor has to go in there too or the next call would
  // undo it. After a factor of 0.8, a curve value of 1.5 gives 1.2.
  originalTransformInfo.originalScale = originalTransformInfo.originalScale * scale;
  originalTransformInfo.targetScale = originalTransformInfo.targetScale * scale;
}

}  // namespace Greenvat
