/*
 * Draws a drawer that slides in from the right edge of the view, with round tabs for its leaves
 * and a grid of entries, and tells which entry a point touches. Tick stores the view and the unit
 * that all places are measured in, so it must run before Contains, Touch or Paint. Painting and
 * hit tests both take their places from Strip, TabAt and PlaceOf, so a change there moves both
 * together.
 */
#include "modules/Jiggum/view/Inventory.h"

#include <algorithm>

#include "modules/Jiggum/world/CollisionSystem.h"

using namespace engine;

namespace Jiggum {

// In tenths of the view's height.
static constexpr float kWidth = 3.7f, kBelow = 1.75f, kAbove = 0.12f, kCell = 1.12f, kTab = 0.92f;
static constexpr int kColumns = 3;

Inventory::Inventory() {
  for (const EnumName& name : EnumNames(JellyType::None))
    if (name.value != 0) leaves_[0].push_back({{static_cast<JellyType>(name.value), JObjectType::None}, nullptr});
  // The category is used directly as the index of a leaf, so its values must stay below the number
  // of leaves. Entries made here own a model; the jellies above have none, and that is how the
  // other methods tell them apart.
  for (const JObjectBlueprint& blueprint : AllBlueprints()) {
    auto model = std::make_unique<JellyObject>(blueprint);
    leaves_[static_cast<size_t>(blueprint.Category)].push_back({{JellyType::None, blueprint.Type}, std::move(model)});
  }
}

void Inventory::Tick(float seconds, const Rect& view) {
  view_ = view, unit_ = view.height / 10;
  // At 5 per second the slide takes 0.2 seconds either way.
  shown_ = MoveTowards(shown_, open_ ? 1.0f : 0.0f, seconds * 5);
  if (shown_ <= 0) return;
  for (std::vector<Entry>& leaf : leaves_)
    for (Entry& entry : leaf)
      if (entry.model) entry.model->Swing(seconds);
}

Rect Inventory::Strip() const {
  // With shown_ at 0 the left edge lies on the view's right edge; at 1 it lies 3.7 units further
  // in.
  const float x = view_.XMax() - kWidth * unit_ * SmoothStep(0, 1, shown_);
  return {x, view_.y + kBelow * unit_, kWidth * unit_, view_.height - (kBelow + kAbove) * unit_};
}
Vector2 Inventory::TabAt(int leaf) const { return {Strip().x - kTab * unit_ * 0.42f, Strip().YMax() - (0.75f + 1.1f * static_cast<float>(leaf)) * unit_}; }
Vector2 Inventory::PlaceOf(size_t index) const {
  // Index 4 gives column 1 and row 1: 0.72 + 1.12 = 1.84 units from the left edge and 0.85 + 1.32
  // = 2.17 below the top.
  const int column = static_cast<int>(index) % kColumns, row = static_cast<int>(index) / kColumns;
  return {Strip().x + (0.72f + kCell * static_cast<float>(column)) * unit_, Strip().YMax() - (0.85f + 1.32f * static_cast<float>(row)) * unit_};
}

bool Inventory::Contains(Vector2 point) const {
  if (!open_) return false;
  bool tab = false;
  for (int i = 0; i < kLeaves; ++i) tab |= (point - TabAt(i)).Length() < kTab * unit_ * 0.55f;
  return tab || Strip().Contains(point);
}

Inventory::Item Inventory::Touch(Vector2 point) {
  // The hit radius of 0.67 units is more than half the column spacing, so neighbours overlap and
  // the lower index wins.
  for (size_t i = 0; i < leaves_[leaf_].size(); ++i)
    if ((point - PlaceOf(i)).Length() < kCell * unit_ * 0.6f) {
      if (leaves_[leaf_][i].model) leaves_[leaf_][i].model->Bump(5);
      return leaves_[leaf_][i].item;
    }
  for (int i = 0; i < kLeaves; ++i)
    if ((point - TabAt(i)).Length() < kTab * unit_ * 0.55f) leaf_ = i;
  return {};
}

void Inventory::PaintEntry(Mesh& mesh, const Entry& entry, Vector2 middle, float size) const {
  if (entry.model) {
    // Objects are drawn upwards from their foot, so the foot goes half the scaled height below the
    // middle.
    const Vector2 whole = entry.model->GetGridBounds().Size();
    const float scale = size / std::max(whole.x, whole.y);
    return ObjectPainter(mesh).Paint(*entry.model, middle - Vector2(0, whole.y * scale / 2), scale);
  }
  const size_t first = mesh.positions.size();
  JellyPainter(mesh).Paint({-0.5f, -0.5f}, Jelly(CompoundType(entry.item.jelly)));
  // The jelly was painted at unit size around the origin; only the vertices added since `first`
  // are scaled and moved.
  for (size_t i = first; i < mesh.positions.size(); ++i) mesh.positions[i] = Vector3(mesh.positions[i].XY() * size + middle);
}

void Inventory::Paint(Mesh& mesh) const {
  if (shown_ <= 0) return;
  static constexpr Color kPaper{1, 0.97f, 0.93f, 1}, kTabs[] = {{0.96f, 0.5f, 0.5f, 1}, {1, 0.78f, 0.4f, 1}, {0.55f, 0.8f, 0.5f, 1}, {0.55f, 0.72f, 0.97f, 1}};
  Pictures::FlatPainter painter(mesh);
  const Rect strip = Strip();
  // Round at the left; the rest lies beyond the screen.
  auto panel = [&](const Rect& r, const Color& color) {
    const float round = 0.35f * unit_;
    for (float y : {r.y + round, r.YMax() - round}) painter.Disc({r.x + round, y}, {round, round}, color, 90);
    for (const Rect& part : {Rect{r.x + round, r.y, r.width, r.height}, Rect{r.x, r.y + round, round, r.height - 2 * round}})
      painter.Triangle({part.x, part.y}, {part.x, part.YMax()}, {part.XMax(), part.YMax()}, color), painter.Triangle({part.x, part.y}, {part.XMax(), part.YMax()}, {part.XMax(), part.y}, color);
  };
  for (int i = 0; i < kLeaves; ++i) {
    const float size = kTab * unit_ * (i == leaf_ ? 0.62f : 0.5f);
    painter.Disc(TabAt(i), {size, size}, kTabs[i]);
    // Leaf 3 shows its first entry on the tab and the others their second, so those entries must
    // exist.
    PaintEntry(mesh, leaves_[i][i == 0 ? 1 : i == 3 ? 0 : 1], TabAt(i) - Vector2(0.05f * unit_, 0), size);
  }
  // The strip comes after the tabs and covers their inner edges.
  panel(strip, kTabs[leaf_]), panel(Grown(strip, -0.09f * unit_), kPaper);
  for (size_t i = 0; i < leaves_[leaf_].size(); ++i) {
    const Entry& entry = leaves_[leaf_][i];
    const Vector2 at = PlaceOf(i);
    if (entry.item == selected_) painter.Disc(at, Vector2(0.58f, 0.62f) * unit_, kTabs[leaf_].WithAlpha(0.55f));
    PaintEntry(mesh, entry, at, (entry.model ? 0.95f : 0.82f) * unit_);
  }
}

}  // namespace Jiggum
