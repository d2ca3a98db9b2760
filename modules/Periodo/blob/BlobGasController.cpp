/*
 * Draws a gas as puffs that drift after the points of its body and a chain of tail pieces that lag
 * behind it. ApplyNewGas builds both from the element and gathers their materials in one list,
 * through which later colour changes reach the whole cloud. Update then moves everything a step
 * per call, so its speed depends on how often it is called. Snow, storm and blending mix from
 * stored base colours and not from what is on screen, so repeated calls do not add up.
 */
#include "modules/Periodo/blob/BlobGasController.h"

#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "modules/Periodo/game/Load.h"

using namespace engine;

namespace Periodo {

static constexpr Color kSnow{1, 1, 1}, kStorm{0.5f, 0.5f, 0.5f}, kStormShadow{1, 1, 1};

void BlobGasController::ApplyMat(Material& material) const {
  const BlobDescription& bd = *currentBD_;
  material.SetColor("_Color", baseColor_);
  material.SetColor("_ShineColor", bd.GasShineColor);
  material.SetFloat("_ShineSize", bd.GasShineSize);
  material.SetColor("_ShadowColor", bd.GasShadowColor);
  material.SetFloat("_ShadowOffset", bd.GasShadowOffset);
  material.SetFloat("_ShadowSize", bd.GasShadowSize);
}

void BlobGasController::ApplyNewGas(const BlobDescription& element, bool isSnowy, bool isStormy) {
  Destroy();
  // The element is kept by address and read in later updates and colour changes, so it has to
  // outlive this gas.
  currentBD_ = &element;
  baseColor_ = element.GasColor;
  for (int i = 0; i < element.Edges; ++i) {
    Ref<SceneObject> puff = Instantiate(element.GasParticleSystem.Get(), &blob_);
    puff->SetLocalPosition({});
    Ref<ParticleSystem> system = puff->Get<ParticleSystem>();
    system->main.startLifetime = Random::Range(2.0f, 5.0f);
    particleSystems_.push_back(system);
    // These are bare pointers to materials of the spawned objects, which is why Destroy empties
    // this list together with the other two.
    materials_.push_back(&system->OwnMaterial());
  }
  // Tail pieces sit next to the blob and not below it; as its children they would be carried along
  // instead of trailing.
  SceneObject* beside = blob_.Parent();
  for (int i = 0; i < element.GasTailCount; ++i) {
    Ref<SceneObject> tail = Instantiate(element.GasTail.Get(), beside);
    tail->SetPosition(blob_.Position());
    // With four pieces the shares are 0, 0.25, 0.5 and 0.75: sizes go from the largest towards the
    // smallest without reaching it, and the alpha falls from 1 to 0.25.
    const float share = static_cast<float>(i) / static_cast<float>(element.GasTailCount);
    const float size = LerpUnclamped(element.GasTailMaxScale, element.GasTailMinScale, share);
    Material& material = tail->Get<Renderer>()->OwnMaterial();
    material.SetVector("_Scale", {size, size, size, 1});
    material.SetFloat("_Alpha", 1 - share);
    tailObjets_.push_back(tail);
    materials_.push_back(&material);
  }
  // The element's own colours go on first, because snow or storm would be painted over by them.
  // Snow wins if both are asked for.
  for (Material* material : materials_) ApplyMat(*material);
  if (isSnowy) SetSnowness(1);
  if (!isSnowy && isStormy) SetStormyness(1);
}

void BlobGasController::Destroy() {
  for (const Ref<ParticleSystem>& system : particleSystems_)
    if (system) DestroyNow(&system->Owner());
  for (const Ref<SceneObject>& tail : tailObjets_) DestroyNow(tail);
  particleSystems_.clear();
  tailObjets_.clear();
  materials_.clear();
}

void BlobGasController::Update(const std::vector<Vector2>& points) {
  const SceneObject* parent = blob_.Parent();
  const bool isAtRoot = !parent || parent == SceneRoot();
  // In the flat world, even where the room turns.
  const Vector3 middle = blob_.LocalPosition() + (isAtRoot ? Vector3() : parent->Position());
  turn_ += 0.01f;
  float left = 9999, right = -9999;
  // Puffs and points are paired by index; puffs without a point stay where they are.
  for (size_t i = 0; i < particleSystems_.size() && i < points.size(); ++i) {
    SceneObject& puff = particleSystems_[i]->Owner();
    const Vector3 at = puff.LocalPosition(), to = Vector3(points[i]) - middle;
    // The scale works on each step and so builds up: at 0.5 a puff settles at about an eleventh of
    // its point's distance, not at half. Zero or less counts as 1.
    puff.SetLocalPosition(Lerp(at, {to.x, to.y, 0}, 0.1f) * (scale_ > 0 ? scale_ : 1));
    puff.SetLocalEulerAngles({0, 0, i % 2 ? -turn_ : turn_});
    const float half = 0.4f * particleSystems_[i]->main.startSize.Constant();
    // The width is measured from where the puffs were before this step.
    left = std::min(left, at.x - half);
    right = std::max(right, at.x + half);
  }
  width_ = right - left;
  Vector3 leader = blob_.Position();
  for (size_t i = 0; i < tailObjets_.size(); ++i) {
    SceneObject& tail = *tailObjets_[i];
    // Each piece follows the one before it, which has already moved in this call, and the first
    // follows the blob.
    const Vector2 at = Lerp(tail.Position().XY(), leader.XY(), currentBD_->GasTailSpeed);
    tail.SetPosition({at.x, at.y, 0.1f});
    tail.Rotate({0, 0, i % 2 ? -1.5f : 1.5f});
    leader = tail.Position();
  }
  for (Material* material : materials_) material->SetVector("_Center", Vector4(blob_.Position()));
}

// --- Colours

void BlobGasController::Apply(const std::string& property, const Color& color) {
  for (Material* material : materials_) material->SetColor(property, color);
}

void BlobGasController::SetColor(const Color& color, const Color& shadow, float share) {
  if (!currentBD_) return;
  Apply("_Color", Lerp(baseColor_, color, share));
  Apply("_ShineColor", Lerp(currentBD_->GasShineColor, color, share));
  Apply("_ShadowColor", Lerp(currentBD_->GasShadowColor, shadow, share));
}
void BlobGasController::SetSnowness(float share) {
  // The test is needed here as well, since the shadow colour is read before SetColor can check.
  if (currentBD_) SetColor(kSnow, currentBD_->GasShadowColor, share);
}
void BlobGasController::SetStormyness(float share) { SetColor(kStorm, kStormShadow, share); }

void BlobGasController::BlendColor(const Color& color, float share) {
  if (!currentBD_) return;
  // The blend becomes the new base, from which later snow or storm starts. A share of 0 brings
  // back the element's own colour.
  baseColor_ = Lerp(currentBD_->GasColor, color, share);
  Apply("_Color", baseColor_);
}

}  // namespace Periodo
