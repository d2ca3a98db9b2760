/*
 * Runs a blob: it looks for toys and other blobs nearby, reaches for them with a free arm, takes
 * hold when the finger lets go, and loses them again when pulled too far. Tick leads this through
 * ReachForToys, EndSuction and Pull, while drag, suction and contact calls arrive from outside and
 * change the state it reads. Suction and pulls are passed on to the parts in monsterSubcomponents_
 * as a start, updates and an end. The last sections keep groups without duplicates and turn one
 * kind of blob into another in place.
 */
#include "modules/Creakhall/kitchen/blobs/KitchenNodeMonster.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/physics2d/Colliders2D.h"
#include "engine/physics2d/Physics2D.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/kitchen/Kitchen.h"

using namespace engine;

namespace Creakhall {

// How many seconds an arm may stay overstretched before it loses its toy, and the radius in which
// FindToy looks.
static constexpr float kPullDuration = 0.5f, kReach = 1.5f;
static constexpr int MAX_NEARBY = 20;

void KitchenNodeMonster::Fields(FieldVisitor& f) {
  f("nodeShape", nodeShape), f("nodePersonality", nodePersonality), f("hasLineEyes", hasLineEyes);
  f("isOneEyed", isOneEyed), f("isMouthless", isMouthless), f("color", color), f("lightColor", lightColor);
  f("liftingWeightCurve", liftingWeightCurve), f("beadingCurve", beadingCurve);
  f("velocityToSound", velocityToSound), f("velocityToSoundThresholds", velocityToSoundThresholds);
  f("faceAnimator", faceAnimator), f("body", body), f("voice", voice), f("lookAt", lookAt);
  f("dragger", dragger), f("sticker", sticker);
}

// --- Its life

void KitchenNodeMonster::Init() {
  const Kitchen& kitchen = *Kitchen::Instance();
  nodesManager_ = kitchen.nodesManager;
  rigidbody_ = Get<Rigidbody2D>();
  dragJoint_ = Get<TargetJoint2D>();
  toy_ = Get<KitchenToy>();
  toy_->node = this;
  toy_->OnShapeChange();
  // These four hear about suction, pulls, grabs and resets. Voice, dragger, sticker and shape
  // changer are not among them and get called directly.
  monsterSubcomponents_ = {&body, &lookAt, &monsterRenderer, &faceAnimator};
  for (Toolkit::SubComponent* part : std::initializer_list<Toolkit::SubComponent*>{
           &body, &voice, &lookAt, &dragger, &sticker, &monsterRenderer, &shapeChanger, &faceAnimator})
    AddSubComponent(*part);
}

void KitchenNodeMonster::Setup() {
  suctionDuration_ = body.suctionSizeCurve.Duration();
  SetGravityScale(rigidbody_->GravityScale());
  // A counter at 5 becomes 6 and gives note 2. Heavy and light blobs advance it too, though their
  // notes are fixed below.
  nodeNoteID_ = ++*nodeId_ % 4;
  if (nodeShape == NodeShapeEnum::Heavy) nodeNoteID_ = -2;
  if (nodeShape == NodeShapeEnum::Light) nodeNoteID_ = 8;
  tentacleOffset_ = Random::Range(0.0f, 360.0f);
  ShowShadow();
  AddTentacle();
  nodesManager_->Add(*this);
}

void KitchenNodeMonster::LateSetup() { OnShapeChange(); }

void KitchenNodeMonster::OnEnable() {
  if (nodesManager_) nodesManager_->Add(*this);
}

void KitchenNodeMonster::OnShapeChange() {
  body.OnShapeChange();
  faceAnimator.OnShapeChange();
  for (const auto& tentacle : tentacles)
    tentacle->SetMaterial(Kitchen::Instance()->tentaclesManager->GetSharedMaterial(nodeShape));
  toy_->OnShapeChange();
}

void KitchenNodeMonster::SetGravityScale(float scale) {
  originalGravityScale_ = scale;
  rigidbody_->SetGravityScale(scale);
}

void KitchenNodeMonster::ShowShadow() {
  shadow_ = Toolkit::ShadowManager::DoShadowFor(Owner(), {1, 1, 1});
  if (!shadow_) return;
  shadow_->FollowRendererBounds({body.targetRenderer});
  shadow_->SetRendererBoundsScaleCorrection({1, 0.5f, 1});
}

void KitchenNodeMonster::SetGroup(const std::shared_ptr<KitchenNodeMonsterGroup>& itsGroup) {
  group = toy_->group = itsGroup;
  for (const auto& tentacle : tentacles)
    if (const auto& toy = tentacle->GetGrabbedToy()) toy->group = itsGroup;
}

void KitchenNodeMonster::AddTentacle() {
  // Keeps one free arm beside those that hold something: an idle arm is used again, and the pool
  // is asked when there is none.
  for (const auto& tentacle : tentacles)
    if (!tentacle->IsGrabbingObject()) {
      activeTentacle_ = tentacle;
      return;
    }
  KitchenTentaclesManager& arms = *Kitchen::Instance()->tentaclesManager;
  KitchenMonsterTentacle& arm = arms.GetTentacle();
  arm.node = this;
  arm.SetMaterial(arms.GetSharedMaterial(nodeShape));
  // The arm hangs beside the renderer's object, not under it, so a change of that object's scale
  // does not reach the arm.
  SceneObject& place = *body.targetRenderer->Owner().Parent();
  arm.Owner().SetParent(&place);
  arm.Owner().SetPosition(place.Position() - Vector3(0, 0, 0.1f));
  arm.Owner().SetLocalEulerAngles({0, 0, tentacleOffset_});
  arm.Owner().SetLocalScale(1);
  tentacles.emplace_back(&arm);
  activeTentacle_ = &arm;
}

bool KitchenNodeMonster::ShouldUpdateGrabInfo() const {
  return !isAtBigMonster_ && nodesManager_->ShouldUpdateGrabInfo();
}

void KitchenNodeMonster::Tick() {
  // Starts from the stored original scale each time; multiplying the body's current value would
  // add up over the frames.
  if (nodeShape == NodeShapeEnum::Light && IsPhysicsOn())
    rigidbody_->SetGravityScale(originalGravityScale_ * liftingWeightCurve(group ? group->liftingWeight : 0));
  if (ShouldUpdateGrabInfo()) {
    ReachForToys();
    EndSuction();
    if (dragger.IsDragging()) Pull();
  }
  if (!dragger.IsDragging() && pulledInfo_.isPulling) LetGoOfPull();
  if (nodeShape == NodeShapeEnum::Heavy) Bead();
}

// --- What it reaches for

bool KitchenNodeMonster::IsValidToy(const KitchenToy* toy) const {
  // A blob under a finger is no target: it does the reaching itself.
  return toy && toy != toy_ && !(toy->IsNode() && toy->HasTouch()) && nodesManager_->CanGrabToy(*toy) &&
         toy->IsGrabbable();
}

// What a finger carries comes first, and of that the farthest.
KitchenToy* KitchenNodeMonster::FindToy() const {
  std::array<Ref<Collider2D>, MAX_NEARBY> found;
  const Vector2 place = Owner().Position().XY();
  const int count = Physics2D::OverlapCircle(place, kReach, found, {.layers = kDraggable});
  KitchenToy* best = nullptr;
  float least = std::numeric_limits<float>::infinity();
  for (int i = 0; i < count; ++i) {
    const Collider2D& collider = *found[static_cast<size_t>(i)];
    const Ref<KitchenToy> toy = Kitchen::Instance()->toysManager->GetToy(collider);
    const bool isHeld = toy && std::ranges::any_of(tentacles, [&](const auto& tentacle) {
                          return tentacle->IsGrabbingObject(toy->Owner());
                        });
    if (isHeld || !IsValidToy(toy.Get())) continue;
    // The lowest score wins. An untouched toy scores its squared distance, a touched one the
    // negative of it: 0.5 away gives 0.25, touched at 1 gives -1, touched at 1.2 gives -1.44 and
    // wins.
    float score = (toy->Owner().Position().XY() - place).SqrLength();
    // A target touched last time keeps its rank when the finger has just left it, so that
    // ReachForToys can find it again and connect to it.
    if (toy->HasTouch() || (toy == targetToy_ && toyHasTouch_)) score = -score;
    if (score >= least) continue;
    least = score;
    best = toy.Get();
  }
  return best;
}

bool KitchenNodeMonster::IsTouchingToy(const KitchenToy& toy) const {
  return (group && dragger.IsDragging()) || toy.HasTouch();
}

void KitchenNodeMonster::ReachForToys() {
  KitchenToy* toy = FindToy();
  Ref<Collider2D> target;
  if (toy && IsTouchingToy(*toy)) {
    targetToy_ = toy;
    toyHasTouch_ = toy->HasTouch();
    target = &toy->Collider();
    toy->GrabTick(*toy_);
    toy_->GrabTick(*toy);
  } else if (toy) {
    // The hold is made when the touch ends, if the toy was the target until now and the arm had
    // fully reached it. Clearing targetToy_ allows this once per touch.
    if (activeTentacle_->IsGrabbingObjectFully() && targetToy_ == toy) ConnectNodeToToy(*toy, true);
    targetToy_ = nullptr;
  }
  // target is null unless the toy counts as touched. The arm then reaches on for 0.5 s if the
  // group has a touch, and otherwise gives up its last target.
  activeTentacle_->Reach(target, toy && toy->IsNode(), group && group->HasTouch() ? 0.5f : 0);
}

void KitchenNodeMonster::ConnectNodeToToy(KitchenToy& toy, bool animate) {
  nodesManager_->Combine(*this, toy, animate);
  Log::Info(toy.IsNode() ? "[Kitchen] Two blobs hold on to each other" : "[Kitchen] A blob holds a toy");
}

// --- What is pulled away from it

void KitchenNodeMonster::Pull() {
  KitchenMonsterTentacle* pulled = nullptr;
  float most = 1;
  for (const auto& tentacle : tentacles)
    if (tentacle->IsGrabbingObject() && tentacle->PullingFactor() > most) {
      most = tentacle->PullingFactor();
      pulled = &*tentacle;
    }
  if (!pulled) return LetGoOfPull();
  // When another arm becomes the most stretched, the former one's joint gets its length back.
  if (pulledTentacle_ && pulledTentacle_ != pulled) pulledTentacle_->HardenJoint();
  pulledTentacle_ = pulled;
  // Time counts while the arm is over 1.3 times its length at the grab, and starts anew when it is
  // not. A toy grabbed at 0.8 units comes off after more than 0.5 s beyond 1.04.
  pullingTime_ = most > 1.3f ? pullingTime_ + Time::DeltaTime() : 0;
  pulledInfo_.normalizedPulledTime = pullingTime_ / kPullDuration;
  pulledInfo_.pulledStrength = most;
  if (pullingTime_ > kPullDuration) {
    const Ref<KitchenToy> lost = pulled->GetGrabbedToy();
    lost->ReleaseFromJoint(*this, *pulled, true);
    return LetGoOfPull();
  }
  pulledInfo_.pulledToy = pulled->GetGrabbedToy();
  // exchange gives the old value, so the parts get one OnPullStart and updates after it; the voice
  // joins from the second frame.
  const bool begins = !std::exchange(pulledInfo_.isPulling, true);
  for (KitchenMonsterSubComponent* part : monsterSubcomponents_)
    begins ? part->OnPullStart(pulledInfo_) : part->OnPullUpdate(pulledInfo_);
  if (!begins) voice.PulledApart(pulledInfo_);
  pulled->SoftenJoint(Time::DeltaTime());
}

// May be called with no pull going on; it then just clears the timer and the arm. The parts hear
// OnPullEnd while pulledInfo_ still names the toy, which is cleared afterwards.
void KitchenNodeMonster::LetGoOfPull() {
  pullingTime_ = 0;
  if (pulledTentacle_ && pulledTentacle_->IsGrabbingObject()) pulledTentacle_->HardenJoint();
  pulledTentacle_ = nullptr;
  if (!std::exchange(pulledInfo_.isPulling, false)) return;
  for (KitchenMonsterSubComponent* part : monsterSubcomponents_) part->OnPullEnd(pulledInfo_);
  pulledInfo_.pulledToy = nullptr;
  pulledInfo_.normalizedPulledTime = 0;
}

void KitchenNodeMonster::DoubleTap() {
  toy_->DisconnectFromJoints();
  toy_->group = group;
  // Walks a copy, so the loop stays valid if a release changes the list of arms.
  for (const auto& tentacle : std::vector(tentacles))
    if (const Ref<KitchenToy> held = tentacle->GetGrabbedToy())
      held->ReleaseFromJoint(*this, *tentacle, false);
}

bool KitchenNodeMonster::HasTouch() const {
  return dragger.IsDragging() ||
         std::ranges::any_of(tentacles, [](const auto& tentacle) { return tentacle->HasTouch(); });
}

void KitchenNodeMonster::OnGrabStart(KitchenToy& toy) {
  for (KitchenMonsterSubComponent* part : monsterSubcomponents_) part->OnGrabStart(toy);
}
void KitchenNodeMonster::OnGrabUpdate(KitchenToy& toy) {
  for (KitchenMonsterSubComponent* part : monsterSubcomponents_) part->OnGrabUpdate(toy);
}
void KitchenNodeMonster::OnGrabEnd(KitchenToy& toy) {
  for (KitchenMonsterSubComponent* part : monsterSubcomponents_) part->OnGrabEnd(toy);
}

// --- Fingers

bool KitchenNodeMonster::IsInterestedInTouch(const Toolkit::STTouch& touch) {
  return dragger.IsInterestedInTouch(touch);
}

Vector3 KitchenNodeMonster::LimitDraggerPosition(const Vector3& dragPosition) {
  return dragger.LimitDraggerPosition(dragPosition);
}

// With a note of 2, picking up plays 5 and letting go plays 3.
float KitchenNodeMonster::Note(int extra) const {
  return Utils::ComputeNotePitch(static_cast<float>(nodeNoteID_ + extra));
}

void KitchenNodeMonster::OnDragStart(const Vector3&, ObjectDragger& itsDragger) {
  dragger.OnDragStart(itsDragger);
  if (sticker.isSticking()) sticker.LetGo();
  AudioManager::PlayEffect(Sound(&KitchenAudioHub::slimeBabyPickup), 0.0f, AudioManager::kOwnVolume, Note(3));
  voice.SayRandom();
}

void KitchenNodeMonster::OnDragEnd(const Vector3&, ObjectDragger& itsDragger) {
  dragger.OnDragEnd(itsDragger);
  AudioManager::PlayEffect(Sound(&KitchenAudioHub::slimeBabyRelease), 0.0f, AudioManager::kOwnVolume,
                           Note(1));
  faceAnimator.ClearTalk();
}

// --- Into a nozzle, and the big monster

void KitchenNodeMonster::Suction(const Vector3& position, const Vector3& direction) {
  // Has to be called again in each frame of suction, since EndSuction clears the flag. A time
  // below 0 means none is going on, so the first call starts at 0 and sends OnSuctionStart.
  suctionInfo_.position = position;
  suctionInfo_.direction = direction;
  isSuctioning_ = true;
  const bool begins = suctionInfo_.suctionTime < 0;
  suctionInfo_.suctionTime = begins ? 0 : suctionInfo_.suctionTime + Time::DeltaTime();
  suctionInfo_.normalizedSuctionTime = suctionInfo_.suctionTime / suctionDuration_;
  for (KitchenMonsterSubComponent* part : monsterSubcomponents_)
    begins ? part->OnSuctionStart(suctionInfo_) : part->OnSuctionUpdate(suctionInfo_);
}

void KitchenNodeMonster::EndSuction() {
  // Read before the time is reset to -1 below. A blob that is through lets go of its toys before
  // the manager removes it; a suction that breaks off just ends.
  const bool isThrough = suctionInfo_.suctionTime >= suctionDuration_;
  if (isThrough || (!isSuctioning_ && suctionInfo_.suctionTime > 0)) {
    for (KitchenMonsterSubComponent* part : monsterSubcomponents_) part->OnSuctionEnd(suctionInfo_);
    suctionInfo_.suctionTime = -1;
  }
  isSuctioning_ = false;
  if (!isThrough) return;
  DoubleTap();
  nodesManager_->Remove(*this);
}

void KitchenNodeMonster::ResetAtPosition(const Vector3& position, bool atBigMonster) {
  Owner().SetPosition(position);
  isAtBigMonster_ = atBigMonster;
  for (KitchenMonsterSubComponent* part : monsterSubcomponents_) part->Reset(atBigMonster);
}

void KitchenNodeMonster::DisablePhysics() {
  rigidbody_->SetSimulated(false);
  sticker.LetGo();
  if (shadow_ && shadow_->IsOf(Owner())) shadow_->DestroyWithAnimation();
  shadow_ = nullptr;
  SceneObject& nozzle = *Kitchen::Instance()->suctioningVacuum->nozzleTip;
  // The arms leave the blob and free themselves once folded. The list must be empty before
  // AddTentacle, which could otherwise choose an arm that is on its way out.
  for (const auto& tentacle : tentacles) tentacle->Disappear(nozzle);
  tentacles.clear();
  AddTentacle();
}

void KitchenNodeMonster::EnablePhysics() {
  rigidbody_->SetSimulated(true);
  rigidbody_->SetIsKinematic(false);
  toy_->EnableColliders(true);
  // A pending change is carried out now instead of waiting for its timer.
  shapeChanger.ForceShapeChange();
  if (!shadow_) ShowShadow();
}

// --- Impacts

void KitchenNodeMonster::Bead() {
  if (beadingAnimationLerp_ >= 0) {
    // Lerp nears 1 without arriving, hence the end at 0.999. At 60 frames a second it covers a
    // sixth of the rest per frame and lasts about 38 frames.
    beadingAnimationLerp_ = Lerp(beadingAnimationLerp_, 1, Clamp01(Time::DeltaTime() * 10));
    if (beadingAnimationLerp_ > 0.999f) beadingAnimationLerp_ = -1;
  }
  beadedFactor = beadingCurve(beadingAnimationLerp_);
}

void KitchenNodeMonster::OnContactBegin(const Contact2D& collision) {
  if (!nodesManager_) return;
  const Vector2 speed = collision.relativeVelocity;
  // The limits below are for the squared speed: 0.5 is a speed of about 0.7, 4 is 2, 50 is about
  // 7.1, and 200, where the strength reaches its full 1, is about 14.1.
  const float square = speed.SqrLength();
  if (square > 2.5f && collision.other->Owner().Layer() != Owner().Layer())
    monsterRenderer.SetCollisionDirection(speed.Normalized());
  if (nodeShape == NodeShapeEnum::Heavy && !collision.otherBody)
    Kitchen::Instance()->cameraController->AnimateImpact(speed.Normalized() * std::min(square / 200, 1.0f));
  if (square > 0.5f) {
    if (square > 4) faceAnimator.Hit();
    if (IsPhysicsOn() && nodeShape == NodeShapeEnum::Sphere) sticker.Hit(collision);
    monsterRenderer.Hit(std::min(square / 200, 1.0f));
    body.ApplyForce(speed * -0.005f);
  }
  // Splat reads the first contact point, so there must be one.
  if (square > 50 && collision.count > 0) Splat(collision);
  if (nodeShape == NodeShapeEnum::Heavy && beadingAnimationLerp_ < 0) beadingAnimationLerp_ = 0;
  PlayImpact(collision);
}

void KitchenNodeMonster::Splat(const Contact2D& collision) const {
  SceneObject& wall = collision.other->Owner();
  // The mask has one bit per layer: for layer 3 the shift brings bit 3 down to be tested.
  if (!(nodesManager_->stickyParticleCollisionLayer >> wall.Layer() & 1)) return;
  const Kitchen& kitchen = *Kitchen::Instance();
  const Vector2 point = collision.points[0].point, normal = collision.points[0].normal;
  if (kitchen.stickyParticles)
    kitchen.stickyParticles->Emit(point + normal * 0.1f, normal, wall,
                                  nodeShape == NodeShapeEnum::Heavy ? 0.8f : 0.6f);
  if (!kitchen.slimeSplatParticles) return;
  // At a squared speed of 50, above which Splat is called, this is 1; the cap of 5 applies from
  // 250.
  const float speed = std::min(collision.relativeVelocity.SqrLength() * 0.02f, 5.0f);
  for (int left = Random::Range(4, 6); left > 0; --left) {
    const Vector2 beside(Random::Range(-0.2f, 0.2f), Random::Range(-0.2f, 0.2f)),
        way(Random::Range(-2.0f, 2.0f), Random::Range(-2.0f, 2.0f));
    EmitParams drop;
    drop.position = Vector3(point + beside, -0.3f);
    drop.velocity = Vector3(normal * speed + way, 0);
    drop.startColor = color;
    kitchen.slimeSplatParticles->Emit(drop);
  }
}

void KitchenNodeMonster::PlayImpact(const Contact2D& collision) const {
  if (collision.otherBody && collision.otherBody->Get<KitchenVacuum>()) return;
  const float speed = collision.relativeVelocity.Length();
  auto slot = &KitchenAudioHub::slimeBabyImpactLight;
  // The second test overrides this one, so x has to be the lower threshold.
  if (speed > velocityToSoundThresholds.x) slot = &KitchenAudioHub::slimeBabyImpactMedium;
  if (speed > velocityToSoundThresholds.y) slot = &KitchenAudioHub::slimeBabyImpactHeavy;
  const auto effect = Sound(slot);
  const float volume = effect ? velocityToSound(speed) * effect->GetVolume() * 2 : 0;
  if (volume > 0) AudioManager::PlayEffect(effect, 0.0f, volume, Note(0));
}

// --- Groups

bool KitchenNodeMonsterGroup::Contains(const KitchenNodeMonster& node) const {
  // Compares by identity; Add relies on it to keep a blob from standing twice in the list.
  return std::ranges::any_of(monsterNodes, [&](const auto& member) { return member == &node; });
}

void KitchenNodeMonsterGroup::Add(KitchenNodeMonster& node) {
  if (!Contains(node)) monsterNodes.emplace_back(&node);
}

bool KitchenNodeMonsterGroup::HasTouch() const {
  return std::ranges::any_of(monsterNodes, [](const auto& node) { return node->HasTouch(); });
}

// --- Kinds

void KitchenNodeMonsterShapeChanger::ChangeShapeTo(const Ref<KitchenNodeMonster>& kind, float timer) {
  // Ignored while a change is pending. timer must be above 0, since Tick and ForceShapeChange act
  // on nothing else.
  if (changeShapeTimer_ >= 0 || !kind || kind->nodeShape == monster->nodeShape) return;
  nodeTypeInfoTarget_ = kind;
  changeShapeTimer_ = timer;
  monster->body.StartShapeChange();
}

void KitchenNodeMonsterShapeChanger::ForceShapeChange() {
  if (changeShapeTimer_ > 0) ChangeShape(*nodeTypeInfoTarget_);
}

void KitchenNodeMonsterShapeChanger::Tick() {
  // Counts down inside the condition. ChangeShape sets the timer to -1, so the change happens
  // once.
  if (changeShapeTimer_ <= 0 || (changeShapeTimer_ -= Time::DeltaTime()) > 0) return;
  ChangeShape(*nodeTypeInfoTarget_);
  AudioManager::PlayEffect(Sound(&KitchenAudioHub::slimeBabyShapeChange), trans->Position(),
                           AudioManager::kOwnVolume, Utils::ComputeNotePitch(static_cast<float>(notePitch_)));
  notePitch_ = (notePitch_ + 1) % 9;
}

static void CopyPlace(SceneObject& object, const SceneObject& from) {
  object.SetLocalScale(from.LocalScale());
  object.SetLocalPosition(from.LocalPosition());
}

// The collider that the other kind has, whatever this one had.
static void CopyCollider(SceneObject& object, const SceneObject& from) {
  // Destroyed at once, so that the Get at the end finds the new collider and not the old one.
  DestroyNow(object.Get<Collider2D>());
  const Ref<PolygonCollider2D> outline = from.Get<PolygonCollider2D>();
  if (outline)
    object.Add<PolygonCollider2D>()->SetPoints(outline->Points());
  else
    object.Add<CircleCollider2D>()->SetRadius(from.Get<CircleCollider2D>()->Radius());
  object.Get<Collider2D>()->SetOffset(from.Get<Collider2D>()->Offset());
}

void KitchenNodeMonsterShapeChanger::ChangeShape(const KitchenNodeMonster& kind) {
  if (kind.nodeShape != monster->nodeShape) {
    // The blob stays the same object and takes over the other kind's values. The shape is set
    // before OnShapeChange, which looks up the arms' material by it.
    monster->nodeShape = kind.nodeShape;
    const Rigidbody2D& other = *kind.Get<Rigidbody2D>();
    Rigidbody2D& own = monster->Body();
    own.SetMass(other.Mass());
    own.SetAngularDrag(other.AngularDrag());
    own.SetMaterial(other.Material());
    // Goes through the method, so that the original value that Tick scales is the new one as well.
    monster->SetGravityScale(other.GravityScale());
    const Ref<MeshRenderer> skin = monster->body.targetRenderer.As<MeshRenderer>(),
                            otherSkin = kind.body.targetRenderer.As<MeshRenderer>();
    skin->SetSharedMesh(otherSkin->SharedMesh());
    CopyPlace(skin->Owner(), otherSkin->Owner());
    monster->monsterRenderer.TakeRestScale();
    monster->faceAnimator.facePivot->SetLocalPosition(kind.faceAnimator.facePivot->LocalPosition());
    monster->GetToy().jointType = kind.Get<KitchenToy>()->jointType;
    monster->beadingCurve = kind.beadingCurve;
    monster->liftingWeightCurve = kind.liftingWeightCurve;
    monster->color = kind.color;
    monster->lightColor = kind.lightColor;
    CopyCollider(monster->Owner(), kind.Owner());
    // Comes after the copying, when skin, collider and colours are those of the new kind.
    monster->OnShapeChange();
  }
  // Runs even if the shape already matched, which frees the timer for the next change.
  monster->body.StopShapeChange();
  changeShapeTimer_ = -1;
}

}  // namespace Creakhall
