/*
 * Places what lies behind the world whenever the camera calls Fit() with its view. FarAway moves
 * and scales a picture with the view and can cut off its lower part; BackWall builds a mesh from
 * the hollow blocks in sight.
 */
#include "modules/Jiggum/cameras/Backdrop.h"

#include "modules/Jiggum/game/Jellies.h"

using namespace engine;

namespace Jiggum {

void FarAway::Fit(const Rect& view, float zoom) {
  static constexpr float kEarth = -0.3f;  // its upper edge, wherever the ground is hollow
  // Half as strong as the zoom: at zoom 3 the scale is 2.
  const float scale = 1 + 0.5f * (zoom - 1);
  const Vector2 at = view.Center();
  Vector2 place = at * m_GoesAlong + m_Offset * scale;
  // The copy that is nearest to the middle of the view.
  if (m_Period > 0) place.x = at.x - std::remainder(at.x - place.x, m_Period * scale);
  Owner().SetPosition({place.x, place.y, Owner().Position().z});
  Owner().SetLocalScale(scale);
  if (m_StandsOnGround) CutAt((kEarth - place.y) / scale);
}

void FarAway::CutAt(float height) {
  static constexpr float kStep = 32;  // pixels
  const std::vector<Ref<SpriteRenderer>> copies = Owner().GetAllBelow<SpriteRenderer>();
  // The uncut sprite is kept, since the copies carry a cut one later and each cut is measured on
  // the whole.
  if (!whole_ && !copies.empty()) whole_ = copies[0]->GetSprite();
  if (!whole_) return;
  const Rect all = whole_->PixelRect();
  const float foot = height * whole_->pixelsPerUnit + all.height * whole_->pivot.y,
              cut = Clamp(std::floor(foot / kStep) * kStep, 0.0f, all.height - kStep);
  // Cuts go in steps of 32 pixels, so a foot at 100 cuts at 96 and a new sprite is made only when
  // a step is crossed.
  if (std::exchange(cut_, cut) == cut) return;
  // The pivot stays at the same pixel: with height 256, pivot 0.5 and cut 96 it becomes (128 - 96)
  // / 160 = 0.2.
  const Vector2 pivot{whole_->pivot.x, (all.height * whole_->pivot.y - cut) / (all.height - cut)};
  const Ref<Sprite> rest = MakeAsset<Sprite>(
      whole_->texture, Rect{all.x, all.y + cut, all.width, all.height - cut}, pivot, whole_->pixelsPerUnit);
  for (const Ref<SpriteRenderer>& copy : copies) copy->SetSprite(rest);
}

void BackWall::Fit(const Rect& view, float) {
  std::vector<Rect> blocks;
  Jellies::Here().sections.VisitHollow(Grown(view, 1), [&](const Rect& block) {
    if (block.y < m_Top) blocks.push_back(block);
  });
  // The mesh is built anew only when other blocks come into sight.
  if (blocks == blocks_) return;
  blocks_ = std::move(blocks);
  Mesh& mesh = Get<MeshRenderer>()->OwnMesh();
  mesh.Clear();
  mesh.triangles.resize(1);
  for (const Rect& block : blocks_) {
    const uint32_t first = static_cast<uint32_t>(mesh.positions.size());
    const float top = std::min(block.YMax(), m_Top);
    mesh.positions.insert(
        mesh.positions.end(),
        {{block.x, block.y, 0}, {block.x, top, 0}, {block.XMax(), top, 0}, {block.XMax(), block.y, 0}});
    mesh.triangles[0].insert(mesh.triangles[0].end(),
                             {first, first + 1, first + 2, first, first + 2, first + 3});
  }
  mesh.RecalculateBounds();
  mesh.Changed();
}

}  // namespace Jiggum
