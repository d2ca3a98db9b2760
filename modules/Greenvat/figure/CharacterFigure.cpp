/*
 * Builds a plant's scene objects from its saved data and moves them each frame. The constructor
 * makes the root and body, applies what breeding changes, attaches the accessories and picks the
 * legs; only then do the body and legs get their pointer to the shared parts and run their Setup.
 * In a frame, Tick stores the motion, tells the parts about a change of state, lets the body take
 * its place and adds the stance on top. LateTick then moves legs, leaves and attachments with that
 * same motion.
 */
#include "modules/Greenvat/figure/CharacterFigure.h"

#include <algorithm>

#include "engine/scene/World.h"
#include "modules/Greenvat/figure/CharacterMoss.h"
#include "modules/Greenvat/figure/CharacterProceduralLegs.h"
#include "modules/Greenvat/figure/CrossBreedManager.h"
#include "modules/Greenvat/figure/FigureColors.h"

using namespace engine;

namespace Greenvat {

using State = CharacterMotion::State;
static constexpr float kFacing = 180;  // figures look along their own z axis, the viewer along the world's

CharacterFigure::CharacterFigure(const PlantHub& hub, const PlantSaveData& plant, bool isSeedling,
                                 SceneObject* owner) {
  const PlantBlueprint& species = hub.BlueprintOf(plant.baseType);
  parts_.root = SceneObject::Create(species.name, owner);
  parts_.body =
      Instantiate(&*(isSeedling ? hub.SeedlingOf(species).body : hub.BodyOf(species)), &*parts_.root);
  parts_.curves = hub.CurvesOf(species);
  parts_.combiner.emplace(parts_.curves);
  parts_.isBamboo = species.FigureName() == "TreeBamboo";
  parts_.isCoconut = species.FigureName() == "TreeCoconut";
  skin_ = parts_.body->Get<SkinnedMeshRenderer>();
  life_ = parts_.body->Add<Toolkit::LivingBody>();
  head_ = parts_.body->FindBelow("head_jnt_anim");
  height_ = life_->GetBody()->Plan().size.height;
  TakeAfter(hub, plant, isSeedling);
  // Has to come before AddLegs, which looks for eyes among the attachment points and may recolour
  // the material made here.
  AddAccessories(hub, plant, isSeedling);
  AddLegs();
  AddLeaves();
  // Both keep a pointer to parts_ inside this object, so the figure must stay at its address.
  body_.character = legs_->character = &parts_;
  body_.Setup();
  legs_->Setup();
  body_.legLength = std::min(1.0f, legs_->legLength);
  if (mossEyes_) mossEyes_->character = &parts_;
  if (mossEyes_) mossEyes_->Setup();
  parts_.root->SetActive(false);
}

CharacterFigure::~CharacterFigure() { Destroy(parts_.root); }

void CharacterFigure::TakeAfter(const PlantHub& hub, const PlantSaveData& plant, bool isSeedling) {
  const PlantBlueprint& species = hub.BlueprintOf(plant.baseType);
  const ColorSet &wanted = hub.ColorsOf(plant.colorSetIndex),
                 &own = isSeedling ? hub.SeedlingOf(species).colors : hub.ColorsOf(species.colorSetIndex);
  // Compared by address: a plant in the same colour set as its body keeps the mesh it has.
  if (&wanted != &own) skin_->SetSharedMesh(InColors(*skin_->SharedMesh(), own, wanted));
  // Seedlings get breed curves even when they aren't crossbred, while bred joints are for grown
  // plants only.
  if (isSeedling || plant.isCrossBred)
    CrossBreedManager::SetupBreedCurves(*parts_.combiner, hub, plant, isSeedling);
  if (isSeedling || !plant.isCrossBred) return;
  CrossBreedManager::LoadBreedJoints(*parts_.body, species, plant);
}

// A bred plant has the face and the growths of its parents, and its little ones have its eyes.
void CharacterFigure::AddAccessories(const PlantHub& hub, const PlantSaveData& plant, bool isSeedling) {
  static constexpr int32_t kSeedlingEye = 74, kSeedlingEyes = 4, kMouth = 8;
  const PlantBlueprint& species = hub.BlueprintOf(plant.baseType);
  attachmentPoints_.Setup(*parts_.body, hub, species,
                          isSeedling ? nullptr : &hub.ColorsOf(plant.colorSetIndex));
  if (isSeedling) {
    const int32_t bred = plant.eyeID ? plant.eyeID : species.eyeAccessory;
    // A plain seedling picks one of four eyes by its id: 6 gives 74 + 2 = 76. A crossbred one
    // takes its own eye, or its species' eye when that is 0.
    attachmentPoints_.AttachAll(plant.isCrossBred ? bred : kSeedlingEye + plant.id % kSeedlingEyes);
    attachmentPoints_.AttachAll(kMouth);
  } else if (plant.isCrossBred) {
    for (int32_t accessory : plant.blobAccessories) attachmentPoints_.Attach(accessory);
    for (int32_t accessory : plant.branchAccessories) attachmentPoints_.Attach(accessory);
    attachmentPoints_.AttachAll(plant.mouthID);
    attachmentPoints_.AttachAll(plant.eyeID);
  }
  attachmentPoints_.AttachPrefilled(species);
  if (!isSeedling && plant.isCrossBred) attachmentPoints_.SetMouthSize(plant.breedAttributes.mouthSize);
  // One copy for the whole figure, so its tint and silhouette don't colour other plants. It is
  // handed out after the attaching, so that the accessories' renderers below the body get it too.
  material_ = hub.PlantMaterial()->Copy();
  for (const Ref<Renderer>& renderer : parts_.body->GetAllBelow<Renderer>())
    renderer->SetSharedMaterial(material_);
}

void CharacterFigure::AddLegs() {
  auto legs = std::make_unique<CharacterProceduralLegs>();
  int count = 0;
  for (const Ref<SceneObject>& bone : skin_->Bones())
    if (bone->Name().starts_with("leg_")) {
      legs->AddLeg(bone);
      ++count;
    }
  std::vector<Ref<SceneObject>> humps;
  for (const Ref<SceneObject>& bone : skin_->Bones())
    if (bone->Name().find("outer") != std::string::npos || bone->Name().find("inner") != std::string::npos ||
        bone->Name().starts_with("moss_"))
      humps.push_back(bone);
  std::vector<Ref<SceneObject>> eyes;
  for (const auto& point : attachmentPoints_.GetAttachmentPoints())
    if (point->type == AttachmentPointType::Eye) eyes.push_back(point->transform);
  // Made first, because the legs below take the list of eyes over by a move.
  if (!humps.empty()) mossEyes_ = std::make_unique<MossEyes>(eyes);
  // Moss bones win over leg bones. When neither will do, empty legs keep legs_ from being null,
  // since Tick and LateTick use it unchecked. The error colour shows only if there are leg bones
  // that don't make whole legs.
  if (!humps.empty()) {
    legs_ = std::make_unique<CharacterMoss>(std::move(humps), std::move(eyes));
  } else if (count && legs->IsWhole()) {
    legs_ = std::move(legs);
  } else {
    legs_ = std::make_unique<CharacterEmptyLegs>();
    if (count) DestroyDueToError();
  }
}

// Flat yellow: whoever has made a leg without a foot doesn't overlook that.
void CharacterFigure::DestroyDueToError() { SetSilhouette({1, 0.92156863f, 0.015686275f}, 1); }

void CharacterFigure::Strike(const PlantHub& hub, const Greenvat::Pose& pose) const {
  const Toolkit::MadeClip* made = life_->GetBody()->Clips().Find(hub.Moves(), pose.mainPose, {});
  if (!made) return;
  const std::vector<TransformWeight> joints = AnimatedJoints({&made->clip, 1});
  for (const TransformWeight& joint : joints) joint.ShowSpecies();
  // The clip may shift the body itself, so its place is put back after the sample.
  const Vector3 place = parts_.body->LocalPosition();
  made->clip->Sample(*parts_.body, pose.time);
  parts_.body->SetLocalPosition(place);
  for (const TransformWeight& joint : joints) joint.Update(1);
}

void CharacterFigure::AddLeaves() {
  const Toolkit::BodyPlan& plan = life_->GetBody()->Plan();
  const std::vector<Ref<SceneObject>>& bones = skin_->Bones();
  for (const Toolkit::Limb& arm : plan.arms) leaves_.Add(arm, bones, {2.2f, 0.22f, 45});
}

Ref<Animator> CharacterFigure::AddAnimator(const PlantHub& hub) const {
  const Ref<Animator> animator = parts_.body->Add<Animator>();
  animator->SetEnabled(false);
  animator->SetController(MakeAsset<Toolkit::BodyController>(hub.States(), life_->GetBody()->Clips(),
                                                             hub.Moves(), Toolkit::Manner()));
  return animator;
}

std::vector<TransformWeight> CharacterFigure::AnimatedJoints(
    std::span<const Ref<AnimationClip>> clips) const {
  const Toolkit::BodyPlan& plan = life_->GetBody()->Plan();
  std::vector<TransformWeight> joints;
  // One index serves both the skin's bones and the body plan, so the two must list the bones in
  // the same order.
  for (int bone = 0; bone < static_cast<int>(skin_->Bones().size()); ++bone) {
    const Ref<SceneObject>& joint = skin_->Bones()[static_cast<size_t>(bone)];
    if (joint->Name().find("_anim") == std::string::npos) continue;
    TransformWeight weight(joint, plan.Offset(bone), plan.Path(bone), clips);
    weight.UpdateOriginals();
    if (weight.IsAnimated()) joints.push_back(std::move(weight));
  }
  return joints;
}

SceneObject& CharacterFigure::Bone(std::string_view name) const {
  const Ref<SceneObject> found = parts_.body->FindBelow(name);
  return found ? *found : *parts_.root;
}

Vector3 CharacterFigure::Head() const { return (head_ ? head_ : parts_.root)->TransformPoint({0, 0.3f, 0}); }
Vector3 CharacterFigure::Mouth() const {
  return (attachmentPoints_.GetMouthTransform() ? attachmentPoints_.GetMouthTransform() : parts_.root)
      ->Position();
}

Vector3 CharacterFigure::DrawnSize() const {
  std::optional<Bounds> all;
  // Inactive renderers count too, because the root is switched off while the figure isn't shown.
  for (const Ref<Renderer>& renderer : parts_.root->GetAllBelow<Renderer>(Inactive::kInclude)) {
    const Bounds bounds = renderer->WorldBounds();
    // An empty box would still stretch the sum as far as its centre.
    if (bounds.extents.SqrLength() <= 0) continue;
    if (all)
      all->Encapsulate(bounds);
    else
      all = bounds;
  }
  // Extents are half sizes, and dividing by the scale gives the size at a scale of 1: an extent of
  // 1.5 at a scale of 0.5 gives 6.
  return all ? all->extents * (2 / std::max(0.01f, parts_.root->LocalScale().x)) : Vector3(1, height_, 1);
}

void CharacterFigure::SetColor(const Color& color) { material_->SetMainColor(color); }
void CharacterFigure::SetSilhouette(const Color& color, float amount) {
  material_->SetColor("_SilhouetteColor", color);
  material_->SetFloat("_SilhouetteAmount", amount);
}
void CharacterFigure::SetTint(const Tint& tint) {
  material_->SetColor("_TintColor", tint.color);
  material_->SetFloat("_TintAmount", tint.amount);
  material_->SetFloat("_TintStart", tint.tintStart);
  material_->SetFloat("_GreenTintAmountMultiplier", tint.greenTintAmountMultiplier);
}

void CharacterFigure::LookAt(Vector2 place) {
  // Seven units in front of the plant, towards the viewer; a place in its own plane would make it
  // look sideways.
  LookAt(Vector3(place.x, place.y, parts_.root->Position().z - 7));
}
void CharacterFigure::LookAt(const Vector3& place) {
  life_->LookAt(place);
  LookWithEyes(true, place);
}
void CharacterFigure::LookWithEyes(bool doLookAt, const Vector3& place) {
  eyesLook_ = doLookAt;
  watched_ = place;
}

// --- Each frame

void CharacterFigure::Tick(const Stance& stance, const CharacterMotion& motion) {
  // Show sets the flag and this clears it, so a figure that wasn't shown since the last Tick is
  // hidden here.
  if (!std::exchange(isShown_, false)) parts_.root->SetActive(false);
  // Stored before the hooks run, since they read times and speeds from it.
  parts_.motion = motion;
  parts_.root->SetPosition(stance.at);
  parts_.root->SetLocalEulerAngles({0, kFacing + stance.turn, 0});
  parts_.root->SetLocalScale(std::max(0.01f, stance.scale));
  // scale_ changes only when the legs are told, so slow growth adds up: at 0.004 per frame they
  // hear of it in the third frame.
  if (std::abs(stance.scale - scale_) > 0.01f) {
    scale_ = stance.scale;
    legs_->OnScaleChange();
  }
  CallHooks(motion);
  // Writes position and rotation anew from the rest pose, so Pose has to come afterwards or its
  // lean would be lost.
  body_.Tick();
  Pose(stance);
  const Vector3& feet = stance.at;
  material_->SetVector("_PlantPosition", {feet.x, feet.y, feet.z, 0});
  if (mossEyes_) mossEyes_->Tick();
  // Moss that has been told not to watch a place follows its own target instead.
  const bool looksAhead = mossEyes_ && !eyesLook_;
  attachmentPoints_.LookAt(eyesLook_ || looksAhead, looksAhead ? mossEyes_->LookAtTarget() : watched_,
                           motion.seconds);
  attachmentPoints_.ShowFace(areEyesShut_ ? 1 : 0, stance.gapes, motion.seconds);
}

void CharacterFigure::LateTick() {
  // The legs follow the body, so it must have its final pose for this frame by now.
  legs_->Tick();
  leaves_.Tick(parts_.motion.seconds, -1000);
  attachmentPoints_.Tick(parts_.motion.seconds);
}

void CharacterFigure::CallHooks(const CharacterMotion& motion) {
  if (motion.state == before_) return;
  const std::array<CharacterSubcomponent*, 2> all{&body_, legs_.get()};
  // The new state is stored before the hooks are called. When a jump turns into flight, each part
  // gets OnJumpEnd and then OnFlyStart, the body ahead of the legs.
  const State before = std::exchange(before_, motion.state);
  for (CharacterSubcomponent* part : all) {
    if (before == State::Jumping) part->OnJumpEnd();
    if (before == State::Flying) part->OnFlyEnd();
    if (motion.state == State::Jumping) part->OnJumpStart();
    if (motion.state == State::Flying) part->OnFlyStart();
  }
}

// On top of what the body does by itself. In the air it turns about its belly, otherwise about its feet.
void CharacterFigure::Pose(const Stance& stance) {
  SceneObject& body = *parts_.body;
  const Quaternion leans = Quaternion::Euler(0, 0, -stance.lean);
  const Vector3 pivot(0, parts_.motion.IsInAir() ? height_ * 0.45f : 0, 0);
  // Turns the place about the pivot by moving the pivot to the origin and back. A plant 2 high has
  // it at 0.9 in the air.
  body.SetLocalPosition(leans * (body.LocalPosition() - pivot) + pivot);
  // The lean stands on the left, so it turns about the root's axes and not about the body's own.
  body.SetLocalRotation((leans * body.LocalRotation()).Normalized());
  // A squash of 0.5 gives 1.3 in width and 0.5 in height; -0.2 gives 0.88 and 1.2. The scale is
  // set outright, so it doesn't build up over the frames.
  const float wide = 1 + 0.6f * stance.squash;
  body.SetLocalScale({wide, 1 - stance.squash, wide});
}

void CharacterFigure::Show(float depth) const {
  isShown_ = true;
  parts_.root->SetActive(true);
  Vector3 place = parts_.root->Position();
  // Only the depth changes. Tick writes the whole position, so Show has to come after it in a
  // frame.
  place.z = depth;
  parts_.root->SetPosition(place);
}

}  // namespace Greenvat
