#include "modules/Creakhall/laboratory/LabMonster.h"

#include <array>
#include <regex>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/laboratory/LabAudioHub.h"
#include "modules/Creakhall/laboratory/Laboratory.h"

using namespace engine;

namespace Creakhall {

void LabMonster::Fields(FieldVisitor& f) {
  f("monsterRenderer", monsterRenderer), f("monsterTransformer", monsterTransformer);
  f("monsterMover", monsterMover), f("monsterLookAt", monsterLookAt), f("targets", targets);
}

void LabMonster::Init() {
  InitSubComponent(monsterRenderer);
  InitSubComponent(monsterTransformer);
  InitSubComponent(monsterAnimator);
  InitSubComponent(monsterAttachments);
  InitSubComponent(monsterMover);
  InitSubComponent(monsterLookAt);
  InitSubComponent(monsterToucher);
}

// --- Its shapes and its skin

static const std::vector<std::string> kHeadShapes{"Normal", "Triangle", "Square", "ZigZag"},
    kArmShapes{"LeftArmBig", "RightArmBig"};

void LabMonsterRenderer::Setup() {
  skin.Setup(*trans);
  const std::vector<BlendShape>& shapes = targetRenderer->SharedMesh()->blendShapes;
  for (size_t i = 0; i < shapes.size(); ++i) shapes_[shapes[i].name] = {static_cast<int>(i)};
}

void LabMonsterRenderer::Wish(const std::vector<std::string>& among, const std::vector<size_t>& chosen) {
  for (size_t i = 0; i < among.size(); ++i)
    if (const auto shape = shapes_.find(among[i]); shape != shapes_.end())
      shape->second.wished = std::ranges::count(chosen, i) > 0 ? 100 : 0;
}

void LabMonsterRenderer::SetBlendShape(LabHeadShape shape) {
  Wish(kHeadShapes, {static_cast<size_t>(shape)});
}

void LabMonsterRenderer::SetArmBlendShapes(const std::vector<LabArm>& bigArms) {
  std::vector<size_t> chosen;
  for (LabArm arm : bigArms) chosen.push_back(static_cast<size_t>(arm));
  Wish(kArmShapes, chosen);
}

void LabMonsterRenderer::Tick() {
  const float seconds = Time::DeltaTime();
  skin.Tick(seconds);
  shadow_.Tick(*trans, {3.4f, 0.01f, 2.6f}, Laboratory::Here().floorTransform->Position().y + 0.03f);
  for (auto& [name, shape] : shapes_) {
    if (std::abs(shape.weight - shape.wished) < 0.1f) continue;
    shape.weight = Lerp(shape.weight, shape.wished, Clamp01(9 * seconds));
    targetRenderer->SetBlendShapeWeight(shape.index, shape.weight);
  }
}

// --- Its parts

void LabMonsterTransformer::AffectedTransform::Animate(float share) const {
  Vector3 scale = Vector3(1, 1, 1) + (scaleModifier - Vector3(1, 1, 1)) * share;
  for (int axis = 0; axis < 3; ++axis) scale[axis] = std::max(0.001f, scale[axis]);
  transform->SetLocalScale(engine::Scale(originalScale, scale));
  transform->SetLocalPosition(originalTranslation + translationModifier * share);
  transform->SetLocalRotation(originalRotation * Slerp(Quaternion(), rotationModifier, Clamp01(share)));
}

LabMonsterTransformer::AffectedTransform& LabMonsterTransformer::GetAffectedTransform(
    const Ref<SceneObject>& transform) {
  for (AffectedTransform& one : _affectedTransforms)
    if (one.transform == transform) return one;
  AffectedTransform& one = _affectedTransforms.emplace_back();
  one.transform = transform;
  one.originalTranslation = transform->LocalPosition();
  one.originalScale = transform->LocalScale();
  one.originalRotation = transform->LocalRotation();
  return one;
}

void LabMonsterTransformer::UndoModifications() {
  for (const AffectedTransform& one : _affectedTransforms) one.Animate(0);
  _affectedTransforms.clear();
}

static void FindAllMatching(SceneObject& object, const std::regex& parts,
                            std::vector<Ref<SceneObject>>& found) {
  for (SceneObject* child : object.Children()) {
    if (std::regex_search(child->Name(), parts)) found.emplace_back(child);
    FindAllMatching(*child, parts, found);
  }
}

void LabMonsterTransformer::ApplyModification(const LabMixTransformModification& modification, bool animate) {
  for (const TransformModification& one : modification.transformModifications) {
    std::vector<Ref<SceneObject>> found;
    FindAllMatching(*trans, std::regex(one.parts), found);
    for (const Ref<SceneObject>& part : found) {
      AffectedTransform& affected = GetAffectedTransform(part);
      affected.translationModifier += one.translationModifier;
      affected.rotationModifier = affected.rotationModifier * Quaternion::Euler(one.rotationModifier);
      affected.scaleModifier = engine::Scale(affected.scaleModifier, one.scaleModifier);
    }
  }
  time_ = animate ? 0 : transformationCurve.Duration();
}

void LabMonsterTransformer::Tick() {
  if (time_ < 0) return;
  time_ += Time::DeltaTime();
  for (const AffectedTransform& one : _affectedTransforms) one.Animate(transformationCurve(time_));
  if (time_ > transformationCurve.Duration()) time_ = -1;
}

// --- Its fur

void MonsterFurCovering::Fields(FieldVisitor& f) {
  f("accessories", accessories), f("noFurAreas", noFurAreas), f("spacing", spacing);
  f("size", size), f("randomScale", randomScale);
}

std::vector<size_t> MonsterFurCovering::Roots() const {
  const Mesh& mesh = *Get<MeshRenderer>()->SharedMesh();
  std::vector<size_t> roots;
  for (size_t i = 0; i < mesh.positions.size(); ++i) {
    const Vector3& place = mesh.positions[i];
    const bool isBare = std::ranges::any_of(
        noFurAreas, [&](const NoFurAreaInfo& area) { return (place - area.place).Length() < area.radius; });
    const bool isTaken = std::ranges::any_of(
        roots, [&](size_t other) { return (place - mesh.positions[other]).Length() < spacing; });
    if (!isBare && !isTaken) roots.push_back(i);
  }
  return roots;
}

// Each tuft moves with the bones that its root hangs on.
void MonsterFurCovering::Furify(float accessoryScale, int currentAccessory, const Ref<Material>& material) {
  const Ref<SkinnedMeshRenderer> body = Get<SkinnedMeshRenderer>();
  if (!_furRenderer) {
    _furRenderer = SceneObject::Create("Fur", &Owner())->Add<SkinnedMeshRenderer>();
    _furRenderer->Owner().SetParent(&Owner(), KeepPose::kLocal);
    _furRenderer->SetSharedMaterial(material);
    _furRenderer->SetBones(body->Bones());
  }
  _furRenderer->SetEnabled(accessoryScale > 0.01f);
  if (accessoryScale <= 0.01f) return;
  const Ref<Mesh>& accessory =
      accessories[static_cast<size_t>(Clamp(currentAccessory, 0, static_cast<int>(accessories.size()) - 1))];
  const Mesh& skin = *body->SharedMesh();
  std::vector<Mesh::Part> tufts;
  std::vector<BoneWeight> weights;
  for (size_t root : Roots()) {
    const Vector3& normal = skin.normals[root];
    const Vector3 side = std::abs(normal.y) > 0.9f ? Vector3(1, 0, 0) : Vector3(0, 1, 0);
    const float scale = accessoryScale * size * Random::Range(1 - randomScale, 1 + randomScale);
    tufts.push_back({accessory, Matrix4::Compose(skin.positions[root], Quaternion::LookRotation(side, normal),
                                                 Vector3(scale, scale, scale))});
    weights.insert(weights.end(), accessory->positions.size(), skin.boneWeights[root]);
  }
  const Ref<Mesh> fur = Mesh::Combine(tufts);
  fur->boneWeights = std::move(weights);
  fur->bindPoses = skin.bindPoses;
  fur->Changed();
  _furRenderer->SetSharedMesh(fur);
}

void LabMonsterAttachments::SetFurModification(const LabMixAttachmentsModification& modification,
                                               RandomSource& random) {
  const float strength = modification.furModificationStrength,
              scale = modification.furScale.value(random, strength);
  const int mesh = RoundToInt(modification.furMeshIndex.value(random, strength));
  for (const Ref<MonsterFurCovering>& fur : _furs)
    fur->Furify(modification.applyFurModification ? scale : 0, mesh,
                monster->monsterRenderer.skin.GetMaterial());
}

// --- What it does

void LabMonsterAnimator::Setup() { animation_ = trans->GetBelow<Animation>(); }

void LabMonsterAnimator::Play(const std::string& clip) {
  animation_->Rewind(clip);
  animation_->CrossFade(clip, 0.12f);
  animation_->CrossFadeQueued(Idle(), 0.25f);
}

const char* LabMonsterAnimator::Idle() const {
  const Laboratory& lab = Laboratory::Here();
  if (lab.IsAtThrowingStation() && lab.shootablePool->WaitingCount() > 0) return "IdleWithBalloons";
  return _currentState == State::Happy ? "IdleHappy" : _currentState == State::Angry ? "IdleAngry" : "Idle";
}

bool LabMonsterAnimator::IsBusy() const {
  return std::ranges::none_of(std::array{"Idle", "IdleHappy", "IdleAngry", "IdleWithBalloons"},
                              [this](const char* idle) { return animation_->IsPlaying(idle); });
}

// The moment when a balloon leaves the hand.
void LabMonsterAnimator::SetAnimationModification(const LabMixAnimationModification& modification,
                                                  RandomSource& random) {
  static constexpr const char *kHits[] = {"HitA", "HitB", "HitC"},
                              *kReactions[] = {"Happy", "Angry", "Indifferent"};
  const int hit = random.Range(0, 3), reaction = random.Range(0, 3);
  hitAnimation_ = modification.hitAnimation.empty() ? kHits[hit] : modification.hitAnimation;
  reactionAnimation_ =
      modification.reactionAnimation.empty() ? kReactions[reaction] : modification.reactionAnimation;
  expects_ = 1.5f;
  if (!isDoingReaction_) Play("Expect");
}

void LabMonsterAnimator::DoTableReaction(float chanceOfTriggering) {
  if (isDoingReaction_ || Random::Value() > chanceOfTriggering) return;
  const bool happy = Random::Value() > 0.5f;
  Play(happy ? "TableHappy" : "Surprised");
  AudioManager::PlayEffect(happy ? Sound(&LabAudioHub::monsterHappy) : Sound(&LabAudioHub::monsterSurprised),
                           trans->Position());
}

void LabMonsterAnimator::Wave() {
  if (isDoingReaction_) return;
  Play("Wave");
  AudioManager::PlayEffect(Sound(&LabAudioHub::monsterReactionGenHappy), trans->Position());
}

void LabMonsterAnimator::Hit() {
  expects_ = 0;
  if (!isDoingReaction_) monster->StartRoutine(Transform());
}

// Several potions take effect one after the other, and those that come while it reacts after that.
Routine LabMonsterAnimator::Transform() {
  LabMixingController& mixing = *Laboratory::Here().mixingController;
  isDoingReaction_ = true;
  Play(hitAnimation_);
  AudioManager::PlayEffect(Sound(&LabAudioHub::monsterThrowJumpCatch), trans->Position());
  co_await Seconds(0.55f);
  while (mixing.GetPendingTransformations() > 0) {
    Play("Transform");
    AudioManager::PlayEffect(Sound(&LabAudioHub::monsterTransformGenA), trans->Position());
    co_await Seconds(0.85f);
    mixing.ApplyMixResultOnMonster();
    AudioManager::PlayEffect(Sound(&LabAudioHub::MonsterTransformation), trans->Position());
    co_await Seconds(0.9f);
  }
  Play(reactionAnimation_);
  AudioManager::PlayEffect(reactionAnimation_ == "Happy" ? Sound(&LabAudioHub::monsterReactionGenHappy)
                           : reactionAnimation_ == "Angry"
                               ? Sound(&LabAudioHub::monsterReactionGenAngry)
                               : Sound(&LabAudioHub::monsterReactionGenIndifferent),
                           trans->Position());
  if (reactionAnimation_ == "Happy") _currentState = State::Happy;
  if (reactionAnimation_ == "Angry") _currentState = State::Angry;
  co_await Seconds(1.6f);
  isDoingReaction_ = false;
  if (mixing.GetPendingTransformations() > 0) monster->StartRoutine(Transform());
}

void LabMonsterAnimator::Tick() {
  const float seconds = Time::DeltaTime();
  expects_ = std::max(0.0f, expects_ - seconds);
  CountPokes();
  if (!IsIdling()) return;
  if (!animation_->IsPlaying(Idle())) animation_->CrossFade(Idle(), 0.3f);
  BreakIdle(seconds);
}

// Balloons that lie there make it impatient. Otherwise it waves now and then, if it isn't angry.
void LabMonsterAnimator::BreakIdle(float seconds) {
  if (std::string_view(Idle()) == "IdleWithBalloons") {
    if ((_standingIdleWithBalloonBreakerTimer -= seconds) > 0) return;
    _standingIdleWithBalloonBreakerTimer = Random::Range(3.0f, 5.0f);
    Play("Breaker");
    AudioManager::PlayEffect(Sound(&LabAudioHub::monsterIdleBrakerBallDown), trans->Position());
    return;
  }
  if ((waveTimer_ -= seconds) > 0) return;
  waveTimer_ = Random::Range(10.0f, 20.0f);
  if (_currentState == State::Angry)
    return void(AudioManager::PlayEffect(Sound(&LabAudioHub::monsterIdleAngryLoop), trans->Position()));
  if (_currentState == State::Happy && Random::Value() < 0.5f)
    return void(AudioManager::PlayEffect(Sound(&LabAudioHub::monsterIdleHappyLoop), trans->Position()));
  Wave();
}

// After twenty it has enough.
void LabMonsterAnimator::CountPokes() {
  const double touched = monster->monsterToucher.GetLastTouchTime();
  if (touched <= lastPokeTime_ || isDoingReaction_ || !monster->monsterToucher.WasFree()) return;
  if (!Laboratory::Here().IsAtThrowingStation()) return;  // it is too far away
  pokeCount_ = touched - lastPokeTime_ < 1.5 ? pokeCount_ + 1 : 1;
  lastPokeTime_ = touched;
  const bool fights = pokeCount_ > 20;
  Play(fights ? "Angry" : pokeCount_ % 2 == 0 ? "PokeB" : "PokeA");
  AudioManager::PlayEffect(fights                ? Sound(&LabAudioHub::monsterPokeFightOff)
                           : pokeCount_ % 2 == 0 ? Sound(&LabAudioHub::monsterPokeB)
                                                 : Sound(&LabAudioHub::monsterPokeA),
                           trans->Position());
}

// --- Where it is

const LabMonsterMover::AppearLocation* LabMonsterMover::GetAppearLocation(int cameraTarget) const {
  std::vector<const AppearLocation*> fitting;
  for (const AppearLocation& location : appearLocations)
    if (location.cameraTarget == cameraTarget) fitting.push_back(&location);
  return fitting.at(static_cast<size_t>(Random::Range(0, static_cast<int>(fitting.size()))));
}

// It finishes what it does before it follows.
void LabMonsterMover::Tick() {
  const int camera = Laboratory::Here().cameraController->GetCameraTargetID();
  const bool leaves =
      location_ && location_->cameraTarget != camera && !monster->monsterAnimator.IsDoingReaction();
  if (leaves && shown_ == 1 && location_->cameraTarget == 0)
    AudioManager::PlayEffect(Sound(&LabAudioHub::monsterPopdown), trans->Position());
  shown_ = MoveTowards(shown_, leaves ? 0 : 1, Time::DeltaTime() * (leaves ? 3 : 1.6f));
  if (!location_ || (leaves && shown_ == 0)) {
    location_ = GetAppearLocation(camera);
    AudioManager::PlayEffect(
        camera == 0 ? Sound(&LabAudioHub::monsterPopup) : Sound(&LabAudioHub::monsterWalkStopRight),
        location_->transform->Position());
  }
  trans->SetPosition(location_->transform->Position() + location_->movementAxis * (1 - appearCurve(shown_)));
  trans->SetLocalScale(location_->transform->LocalScale());
}

// --- What it looks at

void LabMonsterLookAt::ItemAdded() {
  itemTime_ = 4;
  monster->monsterAnimator.DoTableReaction(0.5f);
}

Vector3 LabMonsterLookAt::Target() const {
  const Laboratory& lab = Laboratory::Here();
  if (const ShootableLiquidObject* filling = lab.liquidTube->GetContainerToFill())
    return filling->Owner().Position();
  if (lab.suctionTube->IsSucking() || itemTime_ > 0) return lab.mainFlask->GetOpening();
  if (const ShootableLiquidObject* held = lab.shootablePool->GetHeld()) return held->Owner().Position();
  const Toolkit::ObjectDragger* dragged = lab.touchController->GetMostRecentObjectDragger();
  if (dragged && dragged->IsUsed()) return dragged->GetPosition();
  return lab.cameraController->Owner().Position();
}

void LabMonsterLookAt::LateTick() {
  const float seconds = Time::DeltaTime();
  itemTime_ -= seconds;
  lookAt_ = Lerp(lookAt_, Target(), 5 * seconds);
  weight_ = Lerp(weight_, monster->monsterAnimator.IsIdling() ? 1 : 0.3f, 8 * seconds);
  Turn(lookAt_, weight_);
}

}  // namespace Creakhall
