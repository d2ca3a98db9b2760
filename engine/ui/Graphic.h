#pragma once
// The base of everything that is drawn on a canvas. A graphic fills its mesh when its geometry is dirty and
// only then.
#include "engine/core/Event.h"
#include "engine/render/Material.h"
#include "engine/ui/UiComponent.h"
#include "engine/ui/UiMesh.h"

namespace engine {

// Changes the mesh of a graphic on the same object, after it was filled.
class IMeshModifier {
 public:
  virtual ~IMeshModifier() = default;
  virtual void ModifyMesh(UiMesh& mesh) = 0;
};

class Graphic : public UiComponent {
 public:
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnLoaded() override;
  void OnAnimated() override {
    MarkGeometryDirty();
    MarkMaterialDirty();
  }
  void OnRectChanged() override;
  void OnParentChanged() override;

  const Color& GetColor() const { return m_Color; }
  void SetColor(const Color& color);
  Ref<Material> GetMaterial() const { return m_Material; }  // none: the canvas's own
  void SetMaterial(Ref<Material> material);
  virtual Ref<Texture> MainTexture() const { return nullptr; }
  // Whether fingers meet it, or what lies behind it.
  bool RaycastTarget() const { return m_RaycastTarget; }
  void SetRaycastTarget(bool target) { m_RaycastTarget = target; }
  // Whether masks above it cut it.
  bool Maskable() const { return m_Maskable; }
  void SetMaskable(bool maskable);

  void MarkGeometryDirty();
  void MarkMaterialDirty();
  void MarkLayoutDirty();
  void MarkDirty() {
    MarkGeometryDirty();
    MarkMaterialDirty();
    MarkLayoutDirty();
  }
  Event<> GeometryDirtied, LayoutDirtied;
  // Fills the mesh now when it is dirty, instead of before the next picture.
  void RebuildNow();

  // Multiplies what the mesh's colours say, without filling it again.
  const Color& RendererColor() const { return rendererColor_; }
  void SetRendererColor(const Color& color) { rendererColor_ = color; }
  // Moves the renderer's colour there; on the unscaled clock unless told otherwise. A later fade ends an
  // earlier one.
  void FadeColor(const Color& to, float seconds, bool ignoreTimeScale = true, bool withAlpha = true);
  void FadeAlpha(float to, float seconds, bool ignoreTimeScale = true);

  // Whether the rectangle's point counts as the graphic, for fingers.
  virtual bool Hits(Vector2 local) const;

  // The filled and modified mesh.
  const UiMesh& GetMesh() const { return mesh_; }

 protected:
  // The default: the whole rectangle in the graphic's colour.
  virtual void FillMesh(UiMesh& mesh);

  Color m_Color{1, 1, 1, 1};

 private:
  friend class CanvasTree;
  Routine Fade(Color to, float seconds, bool ignoreTimeScale, bool withColor, bool withAlpha);
  void StartFade(const Color& to, float seconds, bool ignoreTimeScale, bool withColor, bool withAlpha);

  // How the canvas drew it last.
  struct Drawn {
    Matrix4 place;
    Color tint;
    uint64_t clip = 0, version = 0;
    uint32_t mesh = 0;
    bool visible = false;
    int64_t leftArea = -1000;  // in which frame
    Rect area;                 // where it may move without getting above or below something else
    Ref<Material> material;
    Ref<Texture> texture;
  };

  Ref<Material> m_Material;
  bool m_RaycastTarget = true;
  bool m_Maskable = true;
  bool geometryDirty_ = true;
  Color rendererColor_{1, 1, 1, 1};
  UiMesh mesh_;
  Rect meshBounds_;
  bool seeThrough_ = false;  // nothing of the mesh has a colour: a place to tap
  uint32_t meshVersion_ = 1;
  Drawn drawn_;
  Routine fade_;
};

}  // namespace engine
