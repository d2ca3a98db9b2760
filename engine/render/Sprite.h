#pragma once
// A part of a texture, with its pivot and size in the world.
#include <vector>

#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"

namespace engine {

class Sprite : public Asset {
 public:
  Sprite() = default;
  Sprite(Ref<Texture> texture, const Rect& rect = {}, Vector2 pivot = {0.5f, 0.5f}, float pixelsPerUnit = 100,
         Vector4 border = {});
  void Fields(FieldVisitor& f) override;

  Ref<Texture> texture;
  Rect rect;                  // pixels, from the bottom left; empty: the whole texture
  Vector2 pivot{0.5f, 0.5f};  // shares of the rect
  float pixelsPerUnit = 100;
  Vector4 border;  // pixels that don't stretch: left, bottom, right, top

  Rect PixelRect() const;
  Vector2 Size() const;  // world units
  Rect Uv() const;
  Bounds LocalBounds() const;  // around the pivot

  // Where something can be seen: pairs of a left and a right point, from the bottom up, in pixels of the
  // rect. Drawing only what lies between them saves much time with large, mostly empty pictures.
  std::vector<Vector2> Outline() const;
  const Ref<Mesh>& GetMesh() const;  // that part, in world units around the pivot

 private:
  mutable Ref<Mesh> mesh_;
  mutable Ref<Texture> meshTexture_;  // what the mesh was made for
  mutable bool meshFromFile_ = false;
  mutable Rect meshRect_;
  mutable Vector3 meshPivot_;
};

}  // namespace engine
