/*
 * Draws slime in two steps: a camera of its own renders the blobs' shapes into a small texture,
 * and a second material shows that texture on a sheet in the room. Init makes the materials,
 * camera and texture, and Setup ties the materials to the current sheets. LateTick then sends the
 * blobs to the shape material and the trunk's nozzle to the slime material. A newly created asset
 * group replaces the static one, and LateTick answers by building the texture and the ties anew.
 */
#include "modules/Creakhall/kitchen/slime/SlimeCheapRendering.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/scene/Layers.h"
#include "modules/Creakhall/kitchen/Kitchen.h"

using namespace engine;

namespace Creakhall {

static constexpr const char* kLayer = "Mirel16";

void KitchenAspectAssetGroup::OnCreate() { Kitchen::aspectAssetGroup = this; }

void SlimeCheapRendering::Fields(FieldVisitor& f) {
  f("computeShapeMaterial", computeShapeMaterial), f("computeSlimeMaterial", computeSlimeMaterial);
  f("featureConfigs", featureConfigs);
}

void SlimeCheapRendering::Init() {
  // Keywords, textures and vectors are written to these copies, so the materials set in the fields
  // keep their own values.
  shapeMaterial_ = computeShapeMaterial->Copy();
  slimeMaterial_ = computeSlimeMaterial->Copy();
  CreateCamera();
  CreateRenderTexture();
  ChooseFeature();
  CalculatePixelCorrection();
}

// It stays where the view is as the room opens: downstairs.
void SlimeCheapRendering::CreateCamera() {
  const Ref<Camera> main = Camera::Main();
  Ref<SceneObject> object = SceneObject::Create("CheapSlimeRendering");
  object->SetPosition(main->Owner().Position());
  object->SetRotation(main->Owner().Rotation());
  object->SetParent(&Owner());
  camera_ = object->Add<Camera>();
  camera_->CopyFrom(*main);
  camera_->cullingMask = Layers::Mask({kLayer});
  // Main gives up this layer, or the raw shapes would show in the room as well. Setup must put the
  // shape on the same layer.
  main->cullingMask &= ~camera_->cullingMask;
  camera_->fieldOfView += 2;
  camera_->depth = main->depth - 1;
  camera_->backgroundColor = {0, 0, 0, 0};
}

void SlimeCheapRendering::CreateRenderTexture() {
  static constexpr int kSize = 128;
  // The width follows the rounded ratio: 1920 by 1080 gives 1.78, so 2 and a texture of 256 by
  // 128; 1024 by 768 gives 1.33, so 128 by 128. An upright screen can round to 0, hence the least
  // of 1.
  const auto ratio = static_cast<int>(
      std::nearbyint(static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height())));
  texture_ = MakeAsset<RenderTexture>(kSize * std::max(1, ratio), kSize, false);
  camera_->SetTarget(texture_);
  // The texture's ratio is a rounded one, so the camera is given the true one, or the blobs would
  // come out stretched.
  camera_->SetAspect(static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height()));
  slimeMaterial_->SetTexture("_MainTex", texture_);
}

void SlimeCheapRendering::ChooseFeature() const {
  bool isChosen = false;
  for (const FeatureConfig& feature : featureConfigs) {
    const bool chosen = !isChosen && (!feature.filter || feature.filter->Passed());
    slimeMaterial_->SetKeyword(feature.name, chosen);
    isChosen |= chosen;
  }
}

// Which part of the blobs' plane the texture shows.
void SlimeCheapRendering::CalculatePixelCorrection() const {
  // Follows the ray to z = 0: from z -10 with a direction z of 0.5 it goes 20 lengths forward. A
  // ray along the plane gives its origin, as there is nothing to divide by.
  auto corner = [this](Vector2 share) {
    const Ray ray = camera_->ViewportRay(share);
    return ray.direction.z == 0 ? ray.origin : ray.origin - ray.direction * (ray.origin.z / ray.direction.z);
  };
  const Vector3 low = corner({0, 0}), high = corner({1, 1});
  shapeMaterial_->SetVector("_SlimeHorizontaLimits", {low.x - 0.2f, high.x - 0.2f, 0, 0});
  slimeMaterial_->Properties().SetMatrix(PropertyOf("_SlimeView"),
                                         camera_->ProjectionMatrix() * camera_->ViewMatrix());
}

void SlimeCheapRendering::Setup() {
  const KitchenAspectAssetGroup& sheets = *Kitchen::aspectAssetGroup;
  targetRenderer_ = sheets.slimeTargetRenderer;
  targetRenderer_->SetSharedMaterial(slimeMaterial_);
  targetRenderer_->SetEnabled(true);
  Renderer& shape = *sheets.slimeComputeShapeRenderer;
  shape.SetSharedMaterial(shapeMaterial_);
  shape.Owner().SetLayer(Layers::Find(kLayer));
  shape.SetEnabled(true);
  blobPositionsList_.assign(kMostBlobs, {});
  blobDeformsList_.assign(kMostBlobs, {1, 1, 1, 1});
  blobColorsList_.assign(kMostBlobs, {});
}

void SlimeCheapRendering::LateTick() {
  // Setup stores the new renderer, so this runs once for each change. The texture comes first,
  // because it sets the camera's aspect that the correction is worked out from.
  if (targetRenderer_ != Kitchen::aspectAssetGroup->slimeTargetRenderer) {
    CreateRenderTexture();
    CalculatePixelCorrection();
    Setup();
  }
  const std::vector<Ref<KitchenNodeMonster>>& nodes = Kitchen::Instance()->nodesManager->nodes;
  size_t count = 0;
  for (const Ref<KitchenNodeMonster>& node : nodes)
    if (count < kMostBlobs && !node->IsAtBigMonster()) ShowBlob(count++, node.Get());
  for (size_t i = count; i < kMostBlobs; ++i) blobPositionsList_[i] = {};
  shapeMaterial_->SetFloat("_BlobPositionsArrayLength", static_cast<float>(count));
  PropertyBlock& shapes = shapeMaterial_->Properties();
  shapes.SetVectors(PropertyOf("_BlobPositions"), blobPositionsList_);
  shapes.SetVectors(PropertyOf("_BlobDeforms"), blobDeformsList_);
  shapes.SetVectors(PropertyOf("_BlobColors"), blobColorsList_);
  ShowHose();
}

// A fast one is where its weight is, a slow one where it is seen.
void SlimeCheapRendering::ShowBlob(size_t index, KitchenNodeMonster* node) {
  const float speed = std::min(node->Body().Velocity().SqrLength() / 400, 1.0f);
  // At speed 10 the share is 100 / 400 = 0.25, which puts the place 0.875 of the way to the drawn
  // blob; from speed 20 on it is half way.
  const Vector3 place = Lerp(node->Owner().Position(), node->body.targetRenderer->Owner().Position(),
                             Clamp01(1 - 0.5f * speed));
  const float kind = node->nodeShape == NodeShapeEnum::Heavy   ? 1
                     : node->nodeShape == NodeShapeEnum::Light ? 0.7f
                                                               : 0.6f;
  const float size = kind * (1 + 0.2f * node->monsterRenderer.GetNormalizedBlobSize()) *
                     node->monsterRenderer.GetBlobSizeFactor();
  const Vector2 deform = node->monsterRenderer.GetBlobNormalizedDeform();
  // The fourth number is the size squared: a heavy blob with a normalized size of 0.5 and a factor
  // of 1 has size 1.1, so 1.21.
  blobPositionsList_[index] = {place.x, place.y, place.z, size * size};
  blobDeformsList_[index] = {deform.x, deform.y, 1, 1};
  blobColorsList_[index] = {node->color.r, node->color.g, node->color.b, 1};
}

// It trembles toward the trunk that sucks, and away from the one that blows.
void SlimeCheapRendering::ShowHose() const {
  const Kitchen& kitchen = *Kitchen::Instance();
  const KitchenVacuum& hose =
      kitchen.suctioningVacuum->IsVacuumOn() ? *kitchen.suctioningVacuum : *kitchen.blowingVacuum;
  const Vector3 nozzle = hose.nozzleTip->Position();
  // A saw from 0 to 0.2, fifty times a second. The next statement folds it into a triangle from 1
  // to 1.1 and back: 0.05 and 0.15 both give 1.05.
  const auto wave = static_cast<float>(std::fmod(10 * Time::Now(), 0.2));
  slimeMaterial_->SetVector("_BlowPosition", {nozzle.x, nozzle.y, 1 + (0.1f - std::abs(wave - 0.1f)),
                                              hose.IsVacuumOn() ? 3.0f : 0.0f});
}

}  // namespace Creakhall
