/*
 * Turns what a mix says into a changed body, and steers where the monster looks. Calls such as
 * SetBlendShape and ApplyModification only set a goal, and the Tick methods bring the body there
 * over the next frames. Fur is built at once, as one mesh on the body's own bones, and then copies
 * the body's blend shape weights. Setup records the rest places that LateTick adds to, so it has
 * to run while the body is still unchanged. Changes to parts add up until UndoModifications puts
 * back the recorded pose.
 */
#include "modules/Creakhall/laboratory/LabMonster.h"

#include <regex>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/laboratory/Laboratory.h"

using namespace engine;

namespace Creakhall {

void LabMonster::Fields(FieldVisitor& f) {
  f("monsterReferences", monsterReferences), f("monsterRenderer", monsterRenderer);
  f("monsterTransformer", monsterTransformer), f("monsterAnimator", monsterAnimator);
  f("monsterMover", monsterMover), f("monsterLookAt", monsterLookAt);
}

void LabMonster::Init() {
  InitSubComponent(monsterReferences);
  InitSubComponent(monsterRenderer);
  InitSubComponent(monsterTransformer);
  InitSubComponent(monsterAnimator);
  InitSubComponent(monsterAttachments);
  InitSubComponent(monsterMover);
  InitSubComponent(monsterLookAt);
  InitSubComponent(monsterToucher);
}

// It faces whoever looks.
void LabMonster::Tick() {
  const Vector3 way = Game::Instance()->mainCamera->Owner().Position() - Owner().Position();
  // The height is left out, so it turns about its upright axis only and doesn't tilt towards the
  // camera.
  Owner().SetRotation(Quaternion::LookRotation({way.x, 0, way.z}));
}

// --- Its shapes and its skin

static const std::vector<std::string> kHeadShapes{"Normal", "Triangle", "Square", "ZigZag"},
    kArmShapes{"LeftArmBig", "RightArmBig"};

// shapes_ has to be full before FindWays runs, because that looks the head shapes up in it and
// would otherwise find no ways.
void LabMonsterRenderer::Setup() {
  skin.Setup(*trans);
  const std::vector<BlendShape>& shapes = targetRenderer->SharedMesh()->blendShapes;
  for (size_t i = 0; i < shapes.size(); ++i) shapes_[shapes[i].name] = {static_cast<int>(i)};
  for (const Ref<SceneObject>& target : reposisionableTransforms) onHead_.push_back(FindWays(target));
}

// By vertex, also where only some of them move.
static std::map<size_t, Vector3> Moved(const BlendShape& shape) {
  std::map<size_t, Vector3> moved;
  for (size_t i = 0; i < shape.positions.size(); ++i)
    moved[shape.vertices.empty() ? i : shape.vertices[i]] = shape.positions[i];
  return moved;
}

// It goes where the nearest vertex goes that this shape moves at all.
LabMonsterRenderer::RepositionableTransform LabMonsterRenderer::FindWays(
    const Ref<SceneObject>& target) const {
  const Mesh& mesh = *targetRenderer->SharedMesh();
  // Into the body's own space, where the mesh's positions can be compared with it.
  const Vector3 place = targetRenderer->Owner().InverseTransformPoint(target->Position());
  RepositionableTransform found{target, target->LocalPosition(), {}};
  for (const std::string& name : kHeadShapes) {
    const auto shape = shapes_.find(name);
    if (shape == shapes_.end()) continue;
    Vector3 way;
    float nearest = std::numeric_limits<float>::max();
    for (const auto& [vertex, moved] : Moved(mesh.blendShapes[static_cast<size_t>(shape->second.index)])) {
      const float away = Distance(mesh.positions[vertex], place);
      // Vertices that hardly move are passed over, or a still one close by would win and the
      // object would stay behind while the head changes. If none moves by 0.01, the way stays
      // zero.
      if (moved.Length() < 0.01f || away >= nearest) continue;
      nearest = away;
      way = moved;
    }
    found.ways.emplace_back(shape->second.index, way);
  }
  return found;
}

// After all clips, and after what a potion moved.
void LabMonsterRenderer::LateTick() {
  for (const RepositionableTransform& one : onHead_) {
    // Starts from the recorded place each frame, so nothing piles up. A way of 0.4 at weight 50
    // adds 0.2, and while one head shape fades into another, both add their share.
    Vector3 place = one.localPosition;
    for (const auto& [shape, way] : one.ways) place += way * (targetRenderer->BlendShapeWeight(shape) / 100);
    one.target->SetLocalPosition(place);
  }
}

// Gives every name in the list a goal, so earlier choices go back to 0. chosen holds positions in
// among: {2} with the head shapes wishes Square to 100 and the other three to 0. Names that the
// mesh lacks are passed over.
void LabMonsterRenderer::Wish(const std::vector<std::string>& among, const std::vector<size_t>& chosen) {
  for (size_t i = 0; i < among.size(); ++i)
    if (const auto shape = shapes_.find(among[i]); shape != shapes_.end())
      shape->second.wished = std::ranges::count(chosen, i) > 0 ? 100 : 0;
}

// The enum's value serves as the position in kHeadShapes, so both must keep the same order. The
// same goes for LabArm and kArmShapes.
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
    // Each frame covers a share of what is left. At 60 frames a second that is 0.15: from 0
    // towards 100 it goes to 15, then to 27.75. The clamp keeps a very long frame from
    // overshooting.
    if (std::abs(shape.weight - shape.wished) < 0.1f) continue;
    shape.weight = Lerp(shape.weight, shape.wished, Clamp01(9 * seconds));
    targetRenderer->SetBlendShapeWeight(shape.index, shape.weight);
  }
}

// --- Its parts

void LabMonsterTransformer::AffectedTransform::Animate(float share, Vector2 scaleShare) const {
  // Width and depth follow x, height follows y. A modifier of 3 at a share of 0.5 gives a scale of
  // 2.
  const Vector3 shares(scaleShare.x, scaleShare.y, scaleShare.x);
  Vector3 scale = Vector3(1, 1, 1) + engine::Scale(scaleModifier - Vector3(1, 1, 1), shares);
  // A share outside 0 to 1 could otherwise push the scale to zero or below.
  for (int axis = 0; axis < 3; ++axis) scale[axis] = std::max(0.001f, scale[axis]);
  transform->SetLocalScale(engine::Scale(originalScale, scale));
  // This share isn't clamped, so a curve that overshoots carries the part beyond its goal for a
  // moment. The turn below stays between none and full.
  transform->SetLocalPosition(originalTranslation + translationModifier * share);
  transform->SetLocalRotation(originalRotation * Slerp(Quaternion(), rotationModifier, Clamp01(share)));
}

// Records the rest pose on first use, so it has to be called before the part is changed. The
// reference holds only until the next call, since a new entry may move the vector's storage.
LabMonsterTransformer::AffectedTransform& LabMonsterTransformer::GetAffectedTransform(
    const Ref<SceneObject>& transform) {
  for (AffectedTransform& one : affectedTransforms_)
    if (one.transform == transform) return one;
  AffectedTransform& one = affectedTransforms_.emplace_back();
  one.transform = transform;
  one.originalTranslation = transform->LocalPosition();
  one.originalScale = transform->LocalScale();
  one.originalRotation = transform->LocalRotation();
  return one;
}

// A share of 0 gives back the recorded pose at once. Dropping the entries drops their modifiers
// too, or the next modification would go on top of them.
void LabMonsterTransformer::UndoModifications() {
  for (const AffectedTransform& one : affectedTransforms_) one.Animate(0, {});
  affectedTransforms_.clear();
}

// Tests everything below object, but not object itself. The pattern may match anywhere in a name,
// so Arm also finds LeftArm. The search goes on below a match, so a child can get its parent's
// change on top of its own.
static void FindAllMatching(SceneObject& object, const std::regex& parts,
                            std::vector<Ref<SceneObject>>& found) {
  for (SceneObject* child : object.Children()) {
    if (std::regex_search(child->Name(), parts)) found.emplace_back(child);
    FindAllMatching(*child, parts, found);
  }
}

// Entries that match the same part are combined: moves are added, turns and scales multiplied, so
// scales of 2 and 1.5 make 3. Nothing moves in here; the next Tick poses the parts.
void LabMonsterTransformer::ApplyModification(const LabMixTransformModification& modification, bool animate) {
  for (const TransformModification& one : modification.transformModifications) {
    std::vector<Ref<SceneObject>> found;
    FindAllMatching(*trans, std::regex(one.parts), found);
    for (const Ref<SceneObject>& part : found) {
      AffectedTransform& affected = GetAffectedTransform(part);
      affected.translationModifier += one.translationModifier;
      affected.rotationModifier = affected.rotationModifier * Quaternion::Euler(one.rotationModifier);
      // A scale of zero on all axes means no change. Multiplied in, it would shrink the part to
      // almost nothing.
      if (one.scaleModifier != Vector3())
        affected.scaleModifier = engine::Scale(affected.scaleModifier, one.scaleModifier);
    }
  }
  // Without a show the clock starts at the end, so the next Tick sets the final pose and stops.
  time_ = animate ? 0 : transformationCurve.Duration();
}

void LabMonsterTransformer::Tick() {
  if (time_ < 0) return;
  time_ += Time::DeltaTime();
  const Vector2 scale = scaleNormalizedAnimationCurve.Evaluate(time_ / transformationCurve.Duration());
  for (const AffectedTransform& one : affectedTransforms_) one.Animate(transformationCurve(time_), scale);
  // Checked after posing, so the frame that passes the end still sets the last pose.
  if (time_ > transformationCurve.Duration()) time_ = -1;
}

// --- Its fur

void MonsterFurCovering::Fields(FieldVisitor& f) {
  f("accessories", accessories), f("noFurAreas", noFurAreas), f("bareBones", bareBones);
  f("spacing", spacing), f("size", size), f("randomScale", randomScale);
}

float MonsterFurCovering::NoFurAreaInfo::Share(const Vector3& vertex) const {
  Vector3 way = vertex - place;
  // With a radius of 4 an area ends 2 away. With custom distances it ends 4 away sideways and 1
  // away upwards.
  if (useCustomDistance) way = {way.x / 2, way.y * 2, way.z};
  return Dot(way, way) / radius;
}

// It thins out towards what is bare.
float MonsterFurCovering::Density(size_t vertex) const {
  static constexpr float kEdge = 0.8f;
  const SkinnedMeshRenderer& body = *Get<SkinnedMeshRenderer>();
  const Mesh& mesh = *body.SharedMesh();
  // Starts full and loses the weight of each bare bone: a vertex that hangs on one by 0.5 keeps
  // 0.5.
  float density = 1;
  const BoneWeight& weight = mesh.boneWeights[vertex];
  for (size_t i = 0; i < std::size(weight.bone); ++i)
    if (std::ranges::find(bareBones, body.Bones()[weight.bone[i]]) != bareBones.end())
      density -= weight.weight[i];
  // At a share of 1 nothing grows, at 1.4 half, and from 1.8 on the area has no effect. The
  // smallest value wins, so overlapping areas don't add up.
  for (const NoFurAreaInfo& area : noFurAreas)
    density = std::min(density, (area.Share(mesh.positions[vertex]) - 1) / kEdge);
  return Clamp01(density);
}

std::vector<size_t> MonsterFurCovering::Roots() const {
  const Mesh& mesh = *Get<MeshRenderer>()->SharedMesh();
  std::vector<size_t> roots;
  // Goes in mesh order, so the first vertex of a cluster becomes the root. Each vertex is compared
  // with the roots so far, which gets slow with a dense mesh and a small spacing.
  for (size_t i = 0; i < mesh.positions.size(); ++i) {
    const Vector3& place = mesh.positions[i];
    const bool isBare = Density(i) < 0.1f;
    const bool isTaken = std::ranges::any_of(
        roots, [&](size_t other) { return (place - mesh.positions[other]).Length() < spacing; });
    if (!isBare && !isTaken) roots.push_back(i);
  }
  return roots;
}

// Every vertex of a tuft goes where its root goes.
static BlendShape ShapeOfTufts(const BlendShape& skin, const std::vector<size_t>& roots, size_t vertices) {
  const std::map<size_t, Vector3> moved = Moved(skin);
  BlendShape shape{skin.name, {}, {}, {}};
  // One run of equal moves per root: with 12 vertices to a tuft, the second root fills positions
  // 12 to 23. This must be the order of the tufts in Furify. A root that doesn't move gets zeros,
  // or later runs would slip.
  for (size_t root : roots) {
    const auto found = moved.find(root);
    shape.positions.insert(shape.positions.end(), vertices, found == moved.end() ? Vector3() : found->second);
  }
  return shape;
}

void MonsterFurCovering::OnLateFrame() {
  if (!furRenderer_ || !furRenderer_->Enabled()) return;
  const SkinnedMeshRenderer& body = *Get<SkinnedMeshRenderer>();
  for (int i = 0; i < static_cast<int>(body.SharedMesh()->blendShapes.size()); ++i)
    furRenderer_->SetBlendShapeWeight(i, body.BlendShapeWeight(i));
}

// Each tuft moves with the bones that its root hangs on.
void MonsterFurCovering::Furify(float accessoryScale, int currentAccessory, const Ref<Material>& material) {
  const Ref<SkinnedMeshRenderer> body = Get<SkinnedMeshRenderer>();
  // Made once and used again. It shares the body's list of bones, so bone weights and bind poses
  // copied from the skin fit as they are.
  if (!furRenderer_) {
    furRenderer_ = SceneObject::Create("Fur", &Owner())->Add<SkinnedMeshRenderer>();
    furRenderer_->Owner().SetParent(&Owner(), KeepPose::kLocal);
    furRenderer_->SetBones(body->Bones());
  }
  furRenderer_->SetSharedMaterial(material);
  furRenderer_->SetEnabled(accessoryScale > 0.01f);
  if (accessoryScale <= 0.01f) return;
  // An index outside the list is pulled to its nearest end: with three meshes, 7 takes the last.
  const Ref<Mesh>& accessory =
      accessories[static_cast<size_t>(Clamp(currentAccessory, 0, static_cast<int>(accessories.size()) - 1))];
  const Mesh& skin = *body->SharedMesh();
  std::vector<Mesh::Part> tufts;
  std::vector<BoneWeight> weights;
  const std::vector<size_t> roots = Roots();
  for (size_t root : roots) {
    const Vector3& normal = skin.normals[root];
    // LookRotation needs a direction that isn't along the normal, or the turn is undefined.
    // Normals that point nearly straight up or down therefore use x.
    const Vector3 side = std::abs(normal.y) > 0.9f ? Vector3(1, 0, 0) : Vector3(0, 1, 0);
    // With a scale and size of 1, a density of 0.5 and a randomScale of 0.3, a tuft ends up
    // between 0.35 and 0.65.
    const float scale =
        accessoryScale * size * Density(root) * Random::Range(1 - randomScale, 1 + randomScale);
    tufts.push_back({accessory, Matrix4::Compose(skin.positions[root], Quaternion::LookRotation(side, normal),
                                                 Vector3(scale, scale, scale))});
    weights.insert(weights.end(), accessory->positions.size(), skin.boneWeights[root]);
  }
  const Ref<Mesh> fur = Mesh::Combine(tufts);
  fur->boneWeights = std::move(weights);
  fur->bindPoses = skin.bindPoses;
  // Takes over every shape in the body's order, because OnLateFrame copies the weights by index.
  for (const BlendShape& shape : skin.blendShapes)
    fur->blendShapes.push_back(ShapeOfTufts(shape, roots, accessory->positions.size()));
  fur->Changed();
  furRenderer_->SetSharedMesh(fur);
}

void LabMonsterAttachments::SetFurModification(const LabMixAttachmentsModification& modification,
                                               RandomSource& random) {
  const float strength = modification.furModificationStrength,
              scale = modification.furScale.value(random, strength);
  const int mesh = RoundToInt(modification.furMeshIndex.value(random, strength));
  for (const Ref<MonsterFurCovering>& fur : furs_)
    fur->Furify(modification.applyFurModification ? scale : 0, mesh,
                monster->monsterRenderer.skin.GetMaterial());
}

// --- What it looks at

void LabMonsterLookAt::Fields(FieldVisitor& f) {
  MonsterLookAt::Fields(f);
  f("mixDeleteLookUpTime", mixDeleteLookUpTime), f("mixDeleteLookAtGlassTime", mixDeleteLookAtGlassTime);
  f("beforeItemAddedToMixTime", beforeItemAddedToMixTime);
  f("itemAddedToMixLookTime", itemAddedToMixLookTime);
}

// Only the first item starts the short wait, so more of them don't put off the look at the flask.
// The longer timer starts anew each time.
void LabMonsterLookAt::ItemAdded() {
  if (!itemAdded_) beforeItemAddedToMixDelay_ = beforeItemAddedToMixTime;
  itemAdded_ = true;
  itemAddedDelay_ = itemAddedToMixLookTime;
  Laboratory::Here().labMonster->monsterAnimator.DoTableReaction(0.5f);
}

void LabMonsterLookAt::Tick() {
  for (float* timer : {&delay_, &itemAddedDelay_, &beforeItemAddedToMixDelay_})
    *timer = std::max(0.0f, *timer - Time::DeltaTime());
  CheckLookAtLocation();
}

void LabMonsterLookAt::LookAtFlask(float seconds) {
  LookAtTransform(&Laboratory::Here().mainFlask->Owner(), {0, -0.5f, 0}, seconds);
}

// The first branch that fits wins. With the default times, an item leads to a look at the flask
// after 0.5 seconds, kept for 5 more unless something is poured or sucked.
void LabMonsterLookAt::CheckLookAtLocation() {
  const Laboratory& lab = Laboratory::Here();
  if (const ShootableLiquidObject* filling = lab.liquidTube->GetContainerToFill()) {
    LookAtTransform(&filling->Owner(), {}, 2);
    itemAdded_ = false;
  } else if (lab.suctionTube->IsSucking()) {
    LookAtTransform(lab.suctionTube->Pivot(), {0, 2, 0}, 1);
    emptiedMix_ = true;
    // Set anew in each frame of sucking, so the wait counts from its end. Then the flask gets one
    // look.
    delay_ = mixDeleteLookUpTime;
    itemAdded_ = false;
  } else if (emptiedMix_ && delay_ <= 0) {
    LookAtFlask(mixDeleteLookAtGlassTime);
    emptiedMix_ = false;
  } else if (itemAdded_ && beforeItemAddedToMixDelay_ <= 0) {
    itemAdded_ = false;
    itemAddedDelay_ = itemAddedToMixLookTime;
    LookAtFlask(itemAddedToMixLookTime);
  } else if (itemAddedDelay_ > 0) {
    // Keeps the eyes where they are before anything held or dragged gets a turn.
    return;
  } else if (const ShootableLiquidObject* held = lab.shootablePool->GetHeld()) {
    const Vector3 place = held->Owner().Position();
    // Aims nearer than the object is. For one 3 ahead and 4 to the side, so 5 away, the point is
    // 0.5 ahead and 4 to the side, which turns the look further sideways.
    LookAtPosition(place - trans->Forward() * (0.5f * Distance(trans->Position(), place)));
  } else if (lab.touchController->IsPlayerDraggingObject()) {
    SceneObject* dragged = lab.touchController->GetMostRecentObjectDragger()->GetDragableTransform();
    if (dragged) LookAtTransform(dragged, {}, 1, true);
  }
}

}  // namespace Creakhall
