#pragma once
// Small jobs on renderers: fade a colour, hide, show, tell whether one can be seen.
#include <string>
#include <vector>

#include "engine/render/Renderer.h"
#include "modules/Hushwick/game/Container.h"
#include "modules/Hushwick/movement/DepthHandler.h"

namespace Hushwick {

using Renderers = std::vector<engine::Ref<engine::Renderer>>;

class LerpMaterialColor : public LightComponentBase {
 public:
  // Of the renderer on `lerpTransform`, otherwise of the first one from the transform down.
  LerpMaterialColor(engine::SceneObject* transform, bool useSharedMaterial, const engine::Color& startColor,
                    const engine::Color& endColor, engine::SceneObject* lerpTransform = nullptr);
  // Keep this object for as long as it runs.
  engine::Routine DoTheFading(float lerpTime, bool backwards = false);
  void ResetColor(bool toEndColor);
  engine::Color GetCurrentColor() const { return material->MainColor(); }
  engine::Ref<engine::Material> material;
  engine::Color startColor, endColor;
};

class DisableRenderers : public LightComponentBase {
 public:
  explicit DisableRenderers(std::string ignoreTag = {}) : ignoreTag_(std::move(ignoreTag)) {}
  void Hide(const Renderers& renderers) const;

 private:
  std::string ignoreTag_;  // those of objects with this tag stay
};

class EnableRenderers : public LightComponentBase {
 public:
  bool Show(const Renderers& renderers) const;  // whether one was hidden
};

class DetermineVisible : public LightComponentBase {
 public:
  explicit DetermineVisible(const DepthHandler* depthHandler = nullptr) : depthHandler_(depthHandler) {}
  bool IsVisible(const engine::Renderer& renderer) const {
    return !(depthHandler_ && depthHandler_->IsOrigoBehindOther()) && renderer.Enabled();
  }

 private:
  const DepthHandler* depthHandler_;
};

}  // namespace Hushwick
