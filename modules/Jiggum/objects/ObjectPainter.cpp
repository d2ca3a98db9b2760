/*
 * Turns things into triangles. ObjectPainter sets the brush's place for an object and calls the
 * picture registered for its type, while ObjectLayers keeps a mesh and a painter for each depth. A
 * frame calls Begin, paints through Painter and ends with Draw; before the first Begin there is no
 * painter to hand out.
 */
#include "modules/Jiggum/objects/ObjectPainter.h"

#include <cmath>
#include <map>

#include "engine/render/Graphics.h"
#include "modules/Jiggum/gui/GUICamera.h"
#include "modules/Jiggum/render/JelliesRenderer.h"
#include "modules/Jiggum/world/Grid.h"

using namespace engine;

namespace Jiggum {

using namespace Tone;

// The map is built at the first call and kept; if a type is listed twice, the first picture stays.
// Null means that Paint draws nothing.
static const ObjectPicture* PictureOf(JObjectType type) {
  static const std::map<JObjectType, ObjectPicture> pictures = [] {
    std::map<JObjectType, ObjectPicture> all;
    for (const std::span<const ObjectPicture> some : {PicturesAtHome(), PicturesOfNature(), PicturesOfTech()})
      for (const ObjectPicture& picture : some) all.emplace(picture.Type, picture);
    return all;
  }();
  const auto found = pictures.find(type);
  return found == pictures.end() ? nullptr : &found->second;
}

void ObjectPainter::Paint(JellyObject& o, Vector2 foot, float scale) {
  const JObjectView& view = o.View();
  const Vector2 stretch = view.Scale() * scale, offset = view.Offset() * scale,
                middle{0, o.Blueprint->Size.y / 2}, turn = Around(view.Rotation(), 1);
  brush_.SetPlace([=](Vector2 p) {
    // Stretches and turns around the middle, not the foot. With a height of 1, a scale of 2 and a
    // turn of 90 degrees, (0.5, 0.5) gives the way (1, 0), which is turned to (0, 1) and ends 2
    // above the foot.
    const Vector2 way = (p - middle) * stretch;
    return foot + middle * scale + offset +
           Vector2(way.x * turn.x - way.y * turn.y, way.x * turn.y + way.y * turn.x);
  });
  if (const ObjectPicture* picture = PictureOf(o.Blueprint->Type)) picture->Paint(brush_, view);
}

void ObjectPainter::PaintNew(JellyObject& o, Vector2 foot, float scale) {
  Paint(o, foot, scale);
  // Uses the place that Paint has just set, so it has to come second.
  if (o.Is(JObjectType::MovingObject)) PaintBoard({}, o.View().age);
}

void ObjectPainter::PaintBoard(Vector2 at, float age) {
  // As large as kPlatform in ObjectManager.cpp, 1.8 by 0.4 with its top at 1; the two have to
  // change together.
  brush_.Box(at + Vector2(-0.9f, 0.6f), at + Vector2(0.9f, 1), Violet, 0.18f);
  brush_.Box(at + Vector2(-0.84f, 0.86f), at + Vector2(0.84f, 0.98f), Lerp(Violet, White, 0.4f), 0.05f);
  brush_.Face(at + Vector2(0, 0.78f), 0.3f, age);
}

void ObjectPainter::PaintPlatform(JellyObject& o, Vector2 foot, bool isCarried) {
  brush_.SetPlace([=](Vector2 p) { return foot + p; });
  const Vector2 way = o.Platform.ShownHalfWay(), middle{0, 0.8f},
                at = o.Platform.Position() - Vector2(0.5f, 0);
  // At least 1, because the loop divides by it. A half way of 2 cells gives 4, so nine dots from
  // end to end.
  const int dots = std::max(static_cast<int>(way.Length() * 2), 1);
  for (int i = -dots; i <= dots; ++i) {
    const float size = std::abs(i) == dots ? 0.12f : 0.05f;
    brush_.Disc(middle + way * (static_cast<float>(i) / static_cast<float>(dots)), {size, size},
                {1, 1, 1, 0.75f}, 0, 10);
  }
  if (isCarried) brush_.Ring({0, 0.5f}, 0.75f, 0.1f, {1, 1, 1, 0.6f});
  if (o.Platform.IsHeld()) brush_.Disc(at + middle, {1.15f, 0.5f}, {1, 1, 1, 0.4f}, 0, 24);
  PaintBoard(at, o.View().age);
}

// --- Layers

void ObjectLayers::Begin() {
  for (size_t i = 0; i < kLayers; ++i) {
    if (!meshes_[i]) meshes_[i] = MakeAsset<Mesh>();
    meshes_[i]->Clear();
    meshes_[i]->triangles.resize(1);
    // A new painter in each frame, so no place is left over from the last one.
    painters_[i].emplace(*meshes_[i]);
  }
}

void ObjectLayers::Draw(const Ref<Material>& material) {
  static constexpr float kDepths[kLayers] = {Depth::BackgroundObject, Depth::ForgroundObject,
                                             Depth::MovingObject, -4};
  for (size_t i = 0; i < kLayers; ++i) {
    if (meshes_[i]->positions.empty()) continue;
    meshes_[i]->RecalculateBounds();
    meshes_[i]->Changed();
    Graphics::DrawMesh(meshes_[i], Matrix4::Translate({0, 0, kDepths[i]}), material,
                       i == static_cast<size_t>(ObjectLayer::Gui) ? GUICamera::kLayer : 0);
  }
}

}  // namespace Jiggum
