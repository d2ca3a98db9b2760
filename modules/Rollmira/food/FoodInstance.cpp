/*
 * Keeps the state of one food or piece: its mesh and outline, its matrices, its taste, how fried
 * it is, and the values it is drawn with. Foods that belong together form a flat group, in which a
 * root lists its pieces and each piece keeps its offset to that root. Cooking, drops and drawing
 * values are handed from the root to the pieces. A new mesh or outline is reported to the food's
 * object at the station, if it has one.
 */
#include "modules/Rollmira/food/FoodInstance.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/render/Graphics.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/stations/Station.h"
#include "modules/Rollmira/tray/Condiment.h"

using namespace engine;

namespace Rollmira {

FoodInstance::~FoodInstance() {
  // Pieces can live on through other references and must not point to a root that is gone.
  for (const Ref<FoodInstance>& piece : attached_) piece->root_ = nullptr;
}

void FoodInstance::CopyBlueprintsBody() {
  const FoodBlueprint::Body& body = blueprint->GetBody();
  if (!body.mesh) return;
  isWhole_ = true;
  // The blueprint keeps its body for all foods of its kind, while Splat writes colours into the
  // mesh, so each food needs its own copy.
  displayMesh = body.mesh->Copy();
  whole = body.whole;
  hullPaths = body.hull;
}

// Gives the food another body that counts as uncut in its direction but no longer as whole. Unlike
// UpdateDisplayMesh, this does not tell foodGameObject.
void FoodInstance::TakeBody(const Ref<Toolkit::FoodMesh>& newLook, float size, const Vector3& turn) {
  FoodBlueprint::Body body = FoodBlueprint::MakeBody(*newLook, size, turn);
  look = newLook;
  cutWay = {};
  displayMesh = body.mesh;
  whole = body.whole;
  hullPaths = body.hull;
  isWhole_ = isFreshFromBox = false;
}

void FoodInstance::UpdateDisplayMesh(Ref<Mesh> mesh) {
  displayMesh = std::move(mesh);
  // From here on GetFoodAffectances counts the effects of a piece instead of those of the whole
  // food.
  isWhole_ = isFreshFromBox = false;
  if (foodGameObject) foodGameObject->UpdateGraphics();
}

void FoodInstance::UpdateHullPaths(HullPaths paths) {
  hullPaths = std::move(paths);
  if (foodGameObject) foodGameObject->UpdatePhysics();
}

void FoodInstance::SetExtrusionInfo(const Bounds& bounds) {
  isExtrusion = true;
  shapeBounds = bounds;
}

// --- Where it is

void FoodInstance::UpdateTRS(const SceneObject& place) {
  localToWorldMatrix = place.LocalToWorld();
  worldToLocalMatrix = localToWorldMatrix.Inverse();
  objectToRootLocalMatrix = {};
}

void FoodInstance::FetchTRS() {
  // A piece has its place through its root, so it follows wherever the root goes. With no
  // transform at hand the last known matrix stays.
  if (root_ && root_->transform)
    localToWorldMatrix = root_->transform->LocalToWorld() * objectToRootLocalMatrix;
  else if (transform)
    localToWorldMatrix = transform->LocalToWorld();
  worldToLocalMatrix = localToWorldMatrix.Inverse();
}

Bounds FoodInstance::GetCombinedLocalBounds() const {
  return displayMesh ? displayMesh->GetBounds() : Bounds();
}

Bounds FoodInstance::GetCombinedBounds(bool normalizeRotation) const {
  if (!displayMesh) return {};
  const SceneObject* place = root_ ? root_->transform.Get() : transform.Get();
  // Without a place in the world this is the mesh's own box, and attached pieces are not added.
  if (!place) return displayMesh->GetBounds();
  Matrix4 toWorld = normalizeRotation ? Matrix4::Compose(place->Position(), {}, place->LocalScale())
                                      : place->LocalToWorld();
  if (root_) toWorld = toWorld * objectToRootLocalMatrix;
  Bounds box = displayMesh->GetBounds().Transformed(toWorld);
  for (const Ref<FoodInstance>& piece : attached_) box.Encapsulate(piece->GetCombinedBounds());
  return box;
}

// --- What belongs to it

void FoodInstance::AttachFood(FoodInstance& other, const Vector3& offset) {
  // Call it on a root, as new pieces are listed here and not handed further up. Attaching a food
  // to itself or a second time changes nothing.
  if (&other == this || other.root_ == this) return;
  if (other.root_) other.root_->DettachFood(other);
  FetchTRS();
  other.FetchTRS();
  // Turns the world place of the other into one relative to this root. Without rotation or scale,
  // a root at x = 2 and a food at x = 5 give 3, and an offset of 0.5 makes it 3.5. Both matrices
  // must be fresh, hence the two fetches before.
  other.objectToRootLocalMatrix =
      Matrix4::Translate(offset) * (worldToLocalMatrix * other.localToWorldMatrix);
  other.root_ = this;
  attached_.emplace_back(&other);
  // Its own pieces come along: only roots have some.
  List further = std::move(other.attached_);
  other.attached_.clear();
  for (const Ref<FoodInstance>& piece : further) {
    // The piece was placed relative to the other food, which is now placed relative to this one;
    // chained in this order, it stays where it was beside the other.
    piece->objectToRootLocalMatrix = other.objectToRootLocalMatrix * piece->objectToRootLocalMatrix;
    piece->root_ = this;
    attached_.push_back(piece);
  }
}

void FoodInstance::DettachFood(FoodInstance& other) {
  if (other.root_ != this) return;
  // Fetched while the root is still known, so the food keeps the world place it had as a piece.
  other.FetchTRS();
  other.root_ = nullptr;
  other.objectToRootLocalMatrix = {};
  // This comes last, as it may drop the last reference to the other food.
  std::erase_if(attached_, [&](const Ref<FoodInstance>& one) { return one == &other; });
}

void FoodInstance::AttachFoodInstances(const List& list, const Vector3& offset) {
  for (const Ref<FoodInstance>& one : list) AttachFood(*one, offset);
}

// --- What it does

void FoodInstance::AddFoodEffect(FoodEffect effect, float amount, float min, float max) {
  float& stored = condimentsAffectances_[static_cast<size_t>(effect)];
  float next = Clamp(stored + amount, min, max);
  // Adding never lowers what is there: with 0.9 stored and a maximum of 0.5, adding 0.1 leaves
  // 0.9. A negative amount takes the clamped value as it is.
  stored = amount < 0 ? next : std::max(stored, next);
}

// The food's own effects are added to a copy at each call and not stored, so they can change when
// the food is cut.
std::array<float, kFoodEffects> FoodInstance::GetFoodAffectances() const {
  std::array<float, kFoodEffects> all = condimentsAffectances_;
  for (const FoodAffectance& own : isWhole_ ? blueprint->foodAffectanceWhole : blueprint->foodAffectancePiece)
    all[static_cast<size_t>(own.foodEffect)] += own.amount;
  return all;
}

static void AddType(std::vector<FoodType>& types, FoodType type) {
  if (std::find(types.begin(), types.end(), type) == types.end()) types.push_back(type);
}

void FoodInstance::AddFilling(const FoodInstance& other) {
  // Fillings are listed as often as they are added, so two of a kind count twice. RememberFood
  // lists a type just once.
  rememberedFoodTypes.push_back(other.blueprint->type);
  TakeTasteOf(other);
}

void FoodInstance::RememberFood(const FoodInstance& other) {
  AddType(rememberedFoodTypes, other.blueprint->type);
  TakeTasteOf(other);
}

void FoodInstance::TakeTasteOf(const FoodInstance& other) {
  for (FoodType type : other.rememberedFoodTypes) AddType(rememberedFoodTypes, type);
  // Takes the other's own effects as well as those it has gathered, so taste goes on through
  // several foods.
  std::array<float, kFoodEffects> all = other.GetFoodAffectances();
  for (size_t i = 0; i < all.size(); ++i) AddFoodEffect(static_cast<FoodEffect>(i), all[i]);
}

void FoodInstance::CopyStateFrom(const FoodInstance& other) {
  condimentsAffectances_ = other.condimentsAffectances_;
  rememberedFoodTypes = other.rememberedFoodTypes;
  isExtrusion = other.isExtrusion;
  shapeBounds = other.shapeBounds;
  shapeType = other.shapeType;
  rollShape = other.rollShape;
  look = other.look;
  whole = other.whole;
  friedFactor = other.friedFactor;
  // The value for drawing is not copied with the state, so a step of 0 writes it anew.
  if (friedFactor > 0) UpdateCookingState(FoodCookingState::Fried, 0);
}

void FoodInstance::UpdateCookingState(FoodCookingState state, float delta) {
  if (delta > 0) isFreshFromBox = false;
  // A step of 0 gets through even at full frying, so that the drawing value can be set again.
  // Otherwise food at 1 is done and is skipped.
  if (state == FoodCookingState::Fried && (delta == 0 || friedFactor < 1)) {
    friedFactor = std::min(friedFactor + delta, 1.f);
    if (friedFactor > 0) SetFloat("_FriedFactor", friedFactor);
  }
  for (const Ref<FoodInstance>& piece : attached_) piece->UpdateCookingState(state, delta);
}

// As it is drawn: at a station it may lean, on a plate it lies.
FoodInstance::Vector3 FoodInstance::PointInMesh(const Vector3& worldPoint) const {
  const SceneObject* drawn = foodGameObject ? &foodGameObject->Graphics()
                             : platingFood  ? &platingFood->Graphics()
                                            : transform.Get();
  return drawn ? drawn->InverseTransformPoint(worldPoint) : worldPoint;
}

void FoodInstance::OnCondimentParticleCollision(const CondimentParticles& particles,
                                                const std::vector<FoodAffectance>& effects,
                                                const Vector3& worldPoint) {
  for (const FoodAffectance& effect : effects) AddFoodEffect(effect.foodEffect, effect.amount);
  isFreshFromBox = false;
  if (!particles.splatFood || !displayMesh) return;
  Vector3 point = Root().PointInMesh(worldPoint);
  Vector3 size = Root().GetCombinedLocalBounds().extents;
  // The reach follows the size of the whole food: extents of 1 and 0.5 give 0.075.
  Splat(particles, point, (size.x + size.y) * 0.05f);
  for (const Ref<FoodInstance>& piece : attached_)
    piece->OnCondimentParticleCollision(particles, effects, worldPoint);
}

// The nearer to the drop, the more of its colour.
void FoodInstance::Splat(const CondimentParticles& particles, const Vector3& point, float reach) {
  Color32 drop(particles.color);
  // Points without a colour yet get alpha 0, which means that no drop has met them.
  displayMesh->colors.resize(displayMesh->positions.size(), {0, 0, 0, 0});
  for (size_t i = 0; i < displayMesh->positions.size(); ++i) {
    float away = (displayMesh->positions[i] - point).SqrLength();
    if (away >= 1.5f * reach) continue;
    Color32& color = displayMesh->colors[i];
    // The first drop gives its colour outright; mixing from black would leave a dark stain.
    if (color.a == 0) color = {drop.r, drop.g, drop.b, 0};
    // Goes a tenth of the way in whole numbers: 100 towards 200 becomes 110, while a difference
    // below 10 changes nothing.
    auto nearer = [](uint8_t from, uint8_t to) { return static_cast<uint8_t>(from + (to - from) / 10); };
    color.r = nearer(color.r, drop.r);
    color.g = nearer(color.g, drop.g);
    color.b = nearer(color.b, drop.b);
    // The cover grows by 20 per drop and stays below the drop's own alpha: for 255 it ends at 240,
    // so the byte cannot overflow.
    if (away < reach && color.a + 20 < drop.a) color.a = static_cast<uint8_t>(color.a + 20);
  }
  displayMesh->Changed();
}

// --- How it is drawn

void FoodInstance::SetFloat(const char* name, float value) {
  block_.SetFloat(name, value);
  ++lookVersion_;
}

void FoodInstance::SetShadowStrength(float strength) {
  if (strength == shadowStrength_) return;
  shadowStrength_ = strength;
  SetFloat("_ShadowStrength", strength);
  for (const Ref<FoodInstance>& piece : attached_) piece->SetShadowStrength(strength);
}

void FoodInstance::SetPlatingPropertyBlock(float highlightAmount, float removalAmount) {
  SetFloat("_StackHighlightAmount", highlightAmount);
  SetFloat("_StackRemovalAmount", removalAmount);
  for (const Ref<FoodInstance>& piece : attached_)
    piece->SetPlatingPropertyBlock(highlightAmount, removalAmount);
}

void FoodInstance::EnableRendering(bool enabled, bool disableMakingKinematic) {
  // At a station, hidden food must not push others either, so physics goes with the drawing. On a
  // plating only the drawing changes.
  if (foodGameObject) {
    foodGameObject->SetRendererEnabled(enabled);
    if (enabled)
      foodGameObject->EnablePhysics();
    else
      foodGameObject->DisablePhysics(disableMakingKinematic);
  } else if (platingFood) {
    platingFood->SetRendererEnabled(enabled);
  }
}

void FoodInstance::RenderAttachments(const SceneObject& renderTransform, MaterialType materialType) {
  for (const Ref<FoodInstance>& piece : attached_) {
    if (!piece->displayMesh) continue;
    // Pieces follow the object that is drawn, which may lean, and not the root's transform. Their
    // stored matrix is set to what was drawn.
    piece->localToWorldMatrix = renderTransform.LocalToWorld() * piece->objectToRootLocalMatrix;
    Graphics::DrawMesh(piece->displayMesh, piece->localToWorldMatrix,
                       FoodManager::GetMaterial(*piece, materialType), renderTransform.Layer(), nullptr, 0,
                       &piece->block_);
  }
}

float FoodInstance::LengthFromCut() const {
  if (!displayMesh) return 1;
  Vector3 size = displayMesh->GetBounds().Size();
  // Length along the cut's direction, measured in heights: a piece of 3 by 1 by 1 cut along x
  // gives 3. The lower bound keeps flat meshes from dividing by zero.
  return (std::abs(cutWay.x) * size.x + std::abs(cutWay.y) * size.y) / std::max(size.z, 0.01f);
}

// Slices lie nearly flat, long pieces only lift their end, and rods hardly do.
Quaternion FoodInstance::TipToShowCut(float furtherDegrees) const {
  constexpr float kSlice = 62, kLong = 38;  // degrees
  constexpr float kRod = 2;                 // heights
  if (cutWay.SqrLength() == 0) return {};
  // At half a height the tip is 62 degrees, at one height 50, and at one and a half 38.
  float length = LengthFromCut(), tip = Lerp(kSlice, kLong, length - 0.5f) + furtherDegrees;
  // Caps rods after the further degrees are added, so these cannot lift them more: at length 4 the
  // limit is asin(4 / 16), about 14.5 degrees. At length 2 it would be 90, so the cap sets in
  // without a jump.
  if (length > kRod) tip = std::min(tip, std::asin(kRod * kRod / (length * length)) * kRadToDeg);
  return Quaternion::AngleAxis(tip, Cross(Vector3(cutWay), {0, 0, -1}));
}

Color FoodInstance::GetParticleColor() const {
  const std::vector<Color>& colors = blueprint->particleColors;
  if (colors.empty()) return {1, 0.95f, 0.82f};
  return colors[static_cast<size_t>(Random::Range(0, static_cast<int>(colors.size())))];
}

}  // namespace Rollmira
