#pragma once
// The base of everything on an object that draws itself.
#include <memory>
#include <vector>

#include "engine/render/DrawList.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Component.h"

namespace engine {

class Camera;
struct RibbonPoint;
struct RibbonStyle;

class Renderer : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;

  // The material that all who use it share.
  Ref<Material> SharedMaterial(int index = 0) const;
  void SetSharedMaterial(Ref<Material> material, int index = 0);
  std::vector<Ref<Material>> SharedMaterials() const { return m_Materials; }
  void SetSharedMaterials(std::vector<Ref<Material>> materials);
  // This renderer's own: a copy is made on first access.
  Material& OwnMaterial(int index = 0);
  void SetMaterial(Ref<Material> material, int index = 0) { SetSharedMaterial(std::move(material), index); }

  // Copied at the call.
  void SetPropertyBlock(const PropertyBlock& block);
  PropertyBlock GetPropertyBlock() const { return block_ ? *block_ : PropertyBlock(); }

  int SortingOrder() const { return m_SortingOrder; }
  void SetSortingOrder(int order) { m_SortingOrder = order; }
  bool IsVisible() const;  // seen by some camera in the last frame
  virtual Bounds WorldBounds() const = 0;
  virtual void Submit(DrawList& list, const Camera& camera) = 0;

  static const std::vector<Renderer*>& All();  // the enabled ones

 protected:
  // For those that have none; by default they aren't drawn.
  virtual Ref<Material> DefaultMaterial() const { return nullptr; }
  // The whole mesh with this renderer's materials.
  void Add(DrawList& list, const Ref<Mesh>& mesh, const Matrix4& place);
  // A band that faces the camera; the mesh is made when there is none yet.
  void AddRibbon(DrawList& list, const Camera& camera, Ref<Mesh>& mesh,
                 const std::vector<RibbonPoint>& points, const RibbonStyle& style, const Matrix4& place);
  static Bounds Widened(Bounds bounds, const RibbonStyle& style);
  std::vector<Ref<Material>> m_Materials;
  int m_SortingOrder = 0;
  std::shared_ptr<const PropertyBlock> block_;

 private:
  friend class Camera;
  int64_t seenInFrame_ = -1;
  std::vector<bool> own_;
};

class MeshRenderer : public Renderer {
 public:
  void Fields(FieldVisitor& f) override;
  const Ref<Mesh>& SharedMesh() const { return m_Mesh; }
  void SetSharedMesh(Ref<Mesh> mesh);
  Mesh& OwnMesh();  // a copy is made on first access
  Bounds WorldBounds() const override;
  void Submit(DrawList& list, const Camera& camera) override;

 protected:
  Ref<Mesh> m_Mesh;
  bool ownsMesh_ = false;
};

class SpriteRenderer : public Renderer {
 public:
  void Fields(FieldVisitor& f) override;
  const Ref<Sprite>& GetSprite() const { return m_Sprite; }
  void SetSprite(Ref<Sprite> sprite) { m_Sprite = std::move(sprite); }
  const Color& GetColor() const { return m_Color; }
  void SetColor(const Color& color) { m_Color = color; }
  bool FlipX() const { return m_FlipX; }
  void SetFlipX(bool flip) { m_FlipX = flip; }
  Bounds WorldBounds() const override;
  void Submit(DrawList& list, const Camera& camera) override;

 private:
  Ref<Material> DefaultMaterial() const override;
  Matrix4 Place() const;
  Ref<Sprite> m_Sprite;
  Color m_Color{1, 1, 1, 1};
  bool m_FlipX = false, m_FlipY = false;
};

}  // namespace engine
