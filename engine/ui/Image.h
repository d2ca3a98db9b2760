#pragma once
// A sprite in a rectangle.
#include "engine/render/Sprite.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/UiLayout.h"

namespace engine {

enum class ImageType : uint8_t { kSimple, kSliced, kTiled, kFilled };

enum class FillMethod : uint8_t { kHorizontal, kVertical, kRadial90, kRadial180, kRadial360 };

class Image : public Graphic, public ILayoutElement {
 public:
  void Fields(FieldVisitor& f) override;

  // None: a plain rectangle.
  const Ref<Sprite>& GetSprite() const { return m_Sprite; }
  void SetSprite(Ref<Sprite> sprite);
  ImageType Type() const { return m_Type; }
  void SetType(ImageType type) { Set(m_Type, type); }
  // Simple and filled images only.
  void SetPreserveAspect(bool preserve) { Set(m_PreserveAspect, preserve); }

  // Filled images show this share of themselves. It grows from the origin: left or right, bottom or top; for
  // the radial ones a corner (bottom left, top left, top right, bottom right) or the middle of a side
  // (bottom, left, top, right; with 360 degrees: bottom, right, top, left).
  void SetFillAmount(float amount) { Set(m_FillAmount, Clamp01(amount)); }
  void SetFillMethod(FillMethod method) { Set(m_FillMethod, method); }
  void SetFillOrigin(int origin) { Set(m_FillOrigin, origin); }

  Ref<Texture> MainTexture() const override;

  float MinWidth() const override { return 0; }
  float MinHeight() const override { return 0; }
  float PreferredWidth() const override { return PreferredSize().x; }
  float PreferredHeight() const override { return PreferredSize().y; }

 protected:
  void FillMesh(UiMesh& mesh) override;

 private:
  template <class T>
  void Set(T& field, T value) {
    if (field == value) return;
    field = value;
    MarkGeometryDirty();
  }
  Vector2 PreferredSize() const;
  float UnitsPerPixel() const;
  Rect DrawnRect() const;
  void FillInNine(UiMesh& mesh) const;
  void Tile(UiMesh& mesh, const Rect& place, const Rect& uv, Vector2 tile) const;
  void FillPart(UiMesh& mesh) const;
  void FillSector(UiMesh& mesh, const Rect& place, const Rect& uv) const;

  Ref<Sprite> m_Sprite;
  ImageType m_Type = ImageType::kSimple;
  bool m_PreserveAspect = false, m_FillClockwise = true;
  bool m_FillCenter = true;  // sliced and tiled images: whether the middle is drawn
  FillMethod m_FillMethod = FillMethod::kRadial360;
  int m_FillOrigin = 0;
  float m_FillAmount = 1;
  float m_PixelsPerUnitMultiplier = 1;  // sprites count as if they had so many times their pixels per unit
};

}  // namespace engine
