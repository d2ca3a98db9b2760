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
  _shapeMaterial = computeShapeMaterial->Copy();
  _slimeMaterial = computeSlimeMaterial->Copy();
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
  _camera = object->Add<Camera>();
  _camera->CopyFrom(*main);
  _camera->cullingMask = Layers::Mask({kLayer});
  main->cullingMask &= ~_camera->cullingMask;
  _camera->fieldOfView += 2;
  _camera->depth = main->depth - 1;
  _camera->backgroundColor = {0, 0, 0, 0};
}

void SlimeCheapRendering::CreateRenderTexture() {
  static constexpr int kSize = 128;
  const auto ratio = static_cast<int>(
      std::nearbyint(static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height())));
  _texture = MakeAsset<RenderTexture>(kSize * std::max(1, ratio), kSize, false);
  _camera->SetTarget(_texture);
  _camera->SetAspect(static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height()));
  _slimeMaterial->SetTexture("_MainTex", _texture);
}

void SlimeCheapRendering::ChooseFeature() const {
  bool isChosen = false;
  for (const FeatureConfig& feature : featureConfigs) {
    const bool chosen = !isChosen && (!feature.filter || feature.filter->Passed());
    _slimeMaterial->SetKeyword(feature.name, chosen);
    isChosen |= chosen;
  }
}

// Which part of the blobs' plane the texture shows.
void SlimeCheapRendering::CalculatePixelCorrection() const {
  auto corner = [this](Vector2 share) {
    const Ray ray = _camera->ViewportRay(share);
    return ray.direction.z == 0 ? ray.origin : ray.origin - ray.direction * (ray.origin.z / ray.direction.z);
  };
  const Vector3 low = corner({0, 0}), high = corner({1, 1});
  _shapeMaterial->SetVector("_SlimeHorizontaLimits", {low.x - 0.2f, high.x - 0.2f, 0, 0});
  _slimeMaterial->Properties().SetMatrix(PropertyOf("_SlimeView"),
                                         _camera->ProjectionMatrix() * _camera->ViewMatrix());
}

void SlimeCheapRendering::Setup() {
  const KitchenAspectAssetGroup& sheets = *Kitchen::aspectAssetGroup;
  _targetRenderer = sheets.slimeTargetRenderer;
  _targetRenderer->SetSharedMaterial(_slimeMaterial);
  _targetRenderer->SetEnabled(true);
  Renderer& shape = *sheets.slimeComputeShapeRenderer;
  shape.SetSharedMaterial(_shapeMaterial);
  shape.Owner().SetLayer(Layers::Find(kLayer));
  shape.SetEnabled(true);
  _blobPositionsList.assign(kMostBlobs, {});
  _blobDeformsList.assign(kMostBlobs, {1, 1, 1, 1});
  _blobColorsList.assign(kMostBlobs, {});
}

void SlimeCheapRendering::LateTick() {
  if (_targetRenderer != Kitchen::aspectAssetGroup->slimeTargetRenderer) {
    CreateRenderTexture();
    CalculatePixelCorrection();
    Setup();
  }
  const std::vector<Ref<KitchenNodeMonster>>& nodes = Kitchen::Instance()->nodesManager->nodes;
  size_t count = 0;
  for (const Ref<KitchenNodeMonster>& node : nodes)
    if (count < kMostBlobs && !node->IsAtBigMonster()) ShowBlob(count++, node.Get());
  for (size_t i = count; i < kMostBlobs; ++i) _blobPositionsList[i] = {};
  _shapeMaterial->SetFloat("_BlobPositionsArrayLength", static_cast<float>(count));
  PropertyBlock& shapes = _shapeMaterial->Properties();
  shapes.SetVectors(PropertyOf("_BlobPositions"), _blobPositionsList);
  shapes.SetVectors(PropertyOf("_BlobDeforms"), _blobDeformsList);
  shapes.SetVectors(PropertyOf("_BlobColors"), _blobColorsList);
  ShowHose();
}

// A fast one is where its weight is, a slow one where it is seen.
void SlimeCheapRendering::ShowBlob(size_t index, KitchenNodeMonster* node) {
  const float speed = std::min(node->Body().Velocity().SqrLength() / 400, 1.0f);
  const Vector3 place = Lerp(node->Owner().Position(), node->body.targetRenderer->Owner().Position(),
                             Clamp01(1 - 0.5f * speed));
  const float kind = node->nodeShape == NodeShapeEnum::Heavy   ? 1
                     : node->nodeShape == NodeShapeEnum::Light ? 0.7f
                                                               : 0.6f;
  const float size = kind * (1 + 0.2f * node->monsterRenderer.GetNormalizedBlobSize()) *
                     node->monsterRenderer.GetBlobSizeFactor();
  const Vector2 deform = node->monsterRenderer.GetBlobNormalizedDeform();
  _blobPositionsList[index] = {place.x, place.y, place.z, size * size};
  _blobDeformsList[index] = {deform.x, deform.y, 1, 1};
  _blobColorsList[index] = {node->color.r, node->color.g, node->color.b, 1};
}

// It trembles toward the trunk that sucks, and away from the one that blows.
void SlimeCheapRendering::ShowHose() const {
  const Kitchen& kitchen = *Kitchen::Instance();
  const KitchenVacuum& hose =
      kitchen.suctioningVacuum->IsVacuumOn() ? *kitchen.suctioningVacuum : *kitchen.blowingVacuum;
  const Vector3 nozzle = hose.nozzleTip->Position();
  const auto wave = static_cast<float>(std::fmod(10 * Time::Now(), 0.2));
  _slimeMaterial->SetVector("_BlowPosition", {nozzle.x, nozzle.y, 1 + (0.1f - std::abs(wave - 0.1f)),
                                              hose.IsVacuumOn() ? 3.0f : 0.0f});
}

}  // namespace Creakhall
