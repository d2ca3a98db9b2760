#pragma once
// A texture in a rectangle: videos, photos, what cameras drew.
#include "engine/render/Texture.h"
#include "engine/ui/Graphic.h"

namespace engine {

class RawImage : public Graphic {
 public:
  void Fields(FieldVisitor& f) override;
  const Ref<Texture>& GetTexture() const { return m_Texture; }
  void SetTexture(Ref<Texture> texture);
  // The part of the texture that is shown, as shares of it.
  void SetUvRect(const Rect& rect);
  Ref<Texture> MainTexture() const override { return m_Texture; }

 protected:
  void FillMesh(UiMesh& mesh) override;

 private:
  Ref<Texture> m_Texture;
  Rect m_UvRect{0, 0, 1, 1};
};

}  // namespace engine
