#pragma once
// Blobs that are near each other are joined by slime. It is drawn small, as one shape, by a camera that sees
// nothing else, and shown on a sheet behind them.
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "toolkit/device/DeviceLockFilter.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace Creakhall {

class KitchenVacuum;
class KitchenNodeMonster;

// The two sheets that one shape of screen uses.
class KitchenAspectAssetGroup : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("slimeTargetRenderer", slimeTargetRenderer), f("slimeComputeShapeRenderer", slimeComputeShapeRenderer);
  }
  void OnCreate() override;
  engine::Ref<engine::Renderer> slimeTargetRenderer, slimeComputeShapeRenderer;
};

class SlimeCheapRendering : public Toolkit::MasterBehaviour {
 public:
  // A keyword of the slime's shader, for devices that can do it.
  struct FeatureConfig {
    std::string name;
    engine::Ref<Toolkit::DeviceLockFilter> filter;
    void Fields(engine::FieldVisitor& f) { f("name", name), f("filter", filter); }
  };
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void LateTick() override;

 private:
  static constexpr size_t kMostBlobs = 20;
  void CreateCamera();
  void CreateRenderTexture();
  void CalculatePixelCorrection() const;
  void ChooseFeature() const;
  void ShowBlob(size_t index, KitchenNodeMonster* node);
  void ShowHose() const;

  engine::Ref<engine::Material> computeShapeMaterial, computeSlimeMaterial, shapeMaterial_, slimeMaterial_;
  std::vector<FeatureConfig> featureConfigs;  // the first that passes
  engine::Ref<engine::Renderer> targetRenderer_;
  engine::Ref<engine::Camera> camera_;
  engine::Ref<engine::RenderTexture> texture_;
  std::vector<engine::Vector4> blobPositionsList_, blobDeformsList_, blobColorsList_;
};

}  // namespace Creakhall
