#pragma once
// Copies of a graphic's triangles behind it, in one colour.
#include "engine/ui/Graphic.h"

namespace engine {

// The base of components that change the mesh of the graphic on their object.
class MeshModifier : public UiComponent, public IMeshModifier {
 public:
  void OnEnable() override { MarkChanged(); }
  void OnDisable() override { MarkChanged(); }
  void OnLoaded() override { MarkChanged(); }

 protected:
  void MarkChanged();
};

class Shadow : public MeshModifier {
 public:
  void Fields(FieldVisitor& f) override;
  void OnReset() override {
    m_EffectColor = {0, 0, 0, 0.5f};
    m_EffectDistance = {1, -1};
  }
  void SetEffectColor(const Color& color) {
    m_EffectColor = color;
    MarkChanged();
  }
  Vector2 EffectDistance() const { return m_EffectDistance; }
  void SetEffectDistance(Vector2 distance) {
    m_EffectDistance = distance;
    MarkChanged();
  }
  void ModifyMesh(UiMesh& mesh) override;

 protected:
  // One copy behind everything at each of the places.
  void AddCopies(UiMesh& mesh, std::initializer_list<Vector2> places) const;

 private:
  Color m_EffectColor{0, 0, 0, 0.5f};
  Vector2 m_EffectDistance{1, -1};
  bool m_UseGraphicAlpha = true;  // whether the copies fade with the graphic
};

// A copy to each of the four diagonals.
class Outline : public Shadow {
 public:
  void ModifyMesh(UiMesh& mesh) override;
};

}  // namespace engine
