#pragma once
// A figure with its bones, to be looked at.
#include <memory>
#include <string>
#include <vector>

#include "engine/render/SkinnedMeshRenderer.h"
#include "toolkit/bodies/Body.h"

struct FigureModel {
  std::string name, content;  // the folder of all toys
  engine::Ref<Toolkit::Body> body;
  double seconds = 0;  // that it took to make

  static FigureModel Make(const std::string& file);
  engine::Ref<engine::SceneObject> Place(const engine::Ref<engine::Material>& material) const;
};
