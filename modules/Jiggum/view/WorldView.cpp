/*
 * Keeps one mesh for each block of cells in view and repaints it only when it is new, marked dirty
 * or has something moving in it. Tick advances the wobble and the ages of the popups; PaintJellies
 * then makes and drops layers, has PaintBlock fill the meshes, and retires old popups last. The
 * dirty marks lie in the realm's sections and carry the need for a repaint over to the next frame.
 * Begin must come first, as new layers are made from its template and parent.
 */
#include "modules/Jiggum/view/WorldView.h"

#include <algorithm>

#include "engine/scene/World.h"
#include "toolkit/pictures/FlatPainter.h"
#include "toolkit/pictures/PaintedToy.h"

using namespace engine;
using Pictures::PaintedToy;

namespace Jiggum {

static constexpr float kPopup = 0.22f;

Ref<MeshRenderer> WorldView::NewLayer(const std::string& name, float z) const {
  Ref<SceneObject> object = Instantiate(template_, parent_);
  object->SetName(name);
  object->SetPosition({0, 0, z});
  return object->Get<MeshRenderer>();
}

// The template and the parent are kept, so another realm can be painted without a new Begin.
void WorldView::Forget() {
  for (const auto& [at, block] : blocks_) Destroy(&block->Owner());
  blocks_.clear();
  popups_.clear();
  wobble = {};
}

void WorldView::PopUp(Cell cell, Cell way) { popups_[cell] = {0, CornerOf(way)}; }

void WorldView::Tick(float seconds) {
  wobble.Tick(seconds);
  for (auto& [cell, popup] : popups_) popup.age += seconds;
}

// Blocks that have left the view lose their mesh.
void WorldView::PaintJellies(Realm& realm, const Rect& view) {
  const Cell low = SectionManager::BlockOf(CellOf({view.x, view.y})),
             high = SectionManager::BlockOf(CellOf({view.XMax(), view.YMax()}));
  std::erase_if(blocks_, [&](const auto& mesh) {
    bool seen =
        mesh.first.x >= low.x && mesh.first.x <= high.x && mesh.first.y >= low.y && mesh.first.y <= high.y;
    if (!seen) Destroy(&mesh.second->Owner());
    return !seen;
  });
  for (int x = low.x; x <= high.x; ++x)
    for (int y = low.y; y <= high.y; ++y) {
      const Cell block{x, y};
      Ref<MeshRenderer>& mesh = blocks_[block];
      // The mark is taken for a new block too, before any test could skip the call; otherwise it
      // would be left for a needless second painting.
      const bool isNew = !mesh, isDirty = realm.sections.TakeMeshDirty(block);
      if (isNew) mesh = NewLayer("Block " + std::to_string(x) + " " + std::to_string(y), 0);
      if (isNew || isDirty || Moves(block)) PaintBlock(realm, block);
    }
  // Popups go only after the painting. The mark makes the next frame paint the jelly once without
  // its popup, at full size and in its place.
  std::erase_if(popups_, [&](const auto& popup) {
    if (popup.second.age <= kPopup) return false;
    realm.sections.MarkMeshDirty(popup.first);
    return true;
  });
}

bool WorldView::Moves(Cell block) const {
  static constexpr int kSize = SectionManager::kBlock;
  const Cell low{block.x * kSize, block.y * kSize};
  auto near = [&](Cell cell) {
    // The far edges count as well: a corner at low.x + kSize is shared with the next block, and if
    // only one of the two were repainted, a gap would open between them.
    return cell.x >= low.x && cell.y >= low.y && cell.x <= low.x + kSize && cell.y <= low.y + kSize;
  };
  return std::any_of(wobble.Moved().begin(), wobble.Moved().end(),
                     [&](const auto& corner) { return near(corner.first); }) ||
         std::any_of(popups_.begin(), popups_.end(), [&](const auto& popup) { return near(popup.first); });
}

// While something moves in it, it is painted in each frame, and once more when all is still.
void WorldView::PaintBlock(Realm& realm, Cell block) {
  static constexpr int kSize = SectionManager::kBlock;
  const Cell low{block.x * kSize, block.y * kSize};
  // PaintJellies has already taken this frame's mark, so this one lasts until the next frame. That
  // gives the one painting after the last movement, when Moves is already false.
  if (Moves(block)) realm.sections.MarkMeshDirty(low);
  Mesh& mesh = PaintedToy::EmptyMesh(*blocks_[block]);
  JellyPainter painter(mesh, &wobble);
  for (int i = 0; i < kSize * kSize; ++i) {
    const Cell cell = low + Cell{i % kSize, i / kSize};
    const Jelly jelly = realm.jellies.JellyAt(cell);
    if (!jelly) continue;
    const auto popup = popups_.find(cell);
    const bool isNew = popup != popups_.end();
    const float grown = isNew ? SmoothStep(0, 1, popup->second.age / kPopup) : 1;
    // Halfway, at age 0.11, grown is 0.5: with way (1, 0) the jelly is painted 0.35 to the left of
    // its cell and at size 0.8. It starts 0.7 behind and at size 0.6.
    const Vector2 behind = isNew ? popup->second.way * (0.7f * (grown - 1)) : Vector2();
    // Ground is darker the deeper it lies.
    const float shade = jelly.CompoundType == CompoundType(JellyType::Grass)
                            ? Clamp(1 + 0.03f * static_cast<float>(cell.y + 1), 0.72f, 1.0f)
                            : 1;
    // Grass keeps full shade down to y = -1, has 0.88 at y = -5, and stays at 0.72 from y = -11
    // downwards.
    painter.Paint(CornerOf(cell) + behind, jelly, 0.6f + 0.4f * grown, shade);
  }
  PaintedToy::Show(mesh);
}

// Seen in caves; holes near the surface let the sky through.
void WorldView::PaintSoil(Mesh& mesh, const Rect& seen) {
  static constexpr float kClear = -1, kDark = -4;
  static constexpr Color kSoil{0.2f, 0.34f, 0.24f, 1};
  const Rect view = Grown(seen, 1);
  if (view.y > kClear) return;
  Pictures::FlatPainter painter(mesh);
  auto band = [&](float low, float high, const Color& below, const Color& above) {
    painter.Triangle({{view.x, low}, below}, {{view.x, high}, above}, {{view.XMax(), high}, above});
    painter.Triangle({{view.x, low}, below}, {{view.XMax(), high}, above}, {{view.XMax(), low}, below});
  };
  // The fade is fixed to the world and not to the view: at y = -2.5 the soil is half clear
  // wherever the camera stands. Below kDark a plain band fills what is left of the view.
  band(kDark, kClear, kSoil, kSoil.WithAlpha(0));
  if (view.y < kDark) band(view.y, kDark, kSoil, kSoil);
}

}  // namespace Jiggum
