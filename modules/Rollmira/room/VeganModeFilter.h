#pragma once
// What looks otherwise in vegan mode. Each chooses once, at the start or when it is asked before.
#include "engine/render/Renderer.h"

namespace Rollmira {

class VeganModeFilter : public engine::Component {
 public:
  void OnStart() override;

 protected:
  virtual void Choose() = 0;
};

// Gives its target another mesh.
class VeganModeMeshFilter final : public VeganModeFilter {
 public:
  void Fields(engine::FieldVisitor& f) override;
  const engine::Ref<engine::Mesh>& SelectedMesh();

 protected:
  void Choose() override { SelectedMesh(); }

 private:
  engine::Ref<engine::Mesh> veganMesh, selectedMesh_;
  engine::Ref<engine::MeshRenderer> targetMeshFilter;
};

// Of two objects, one stays.
class VeganModeTransformFilter final : public VeganModeFilter {
 public:
  using Place = engine::Ref<engine::SceneObject>;
  void Fields(engine::FieldVisitor& f) override;
  const Place& SelectedTransform();

 protected:
  void Choose() override { SelectedTransform(); }

 private:
  Place veganMode, nonVeganMode, selectedTransform_;
};

}  // namespace Rollmira
