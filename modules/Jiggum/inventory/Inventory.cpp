#include "modules/Jiggum/inventory/Inventory.h"

#include <algorithm>
#include <cmath>

#include "modules/Jiggum/world/CollisionSystem.h"

using namespace engine;

namespace Jiggum {

// In tenths of the view's height.
static constexpr float kWidth = 3.7f, kBelow = 1.75f, kAbove = 0.12f, kCell = 1.12f, kTab = 0.92f,
                       kFirstRow = 0.2f, kRow = 1.32f, kSlack = 0.25f;
static constexpr int kColumns = 3;

Inventory::Entry Inventory::EntryOf(const Item& item) {
  const JObjectBlueprint* blueprint = BlueprintForType(item.object);
  return {item, blueprint ? std::make_unique<JellyObject>(*blueprint) : nullptr};
}

void Inventory::Fill(const InventoryManager& manager) {
  for (std::vector<Entry>& leaf : leaves_) leaf.clear();
  for (JellyType type : manager.JellyTypes) leaves_[0].push_back(EntryOf(Item(type)));
  for (JObjectType type : manager.JObjectTypes)
    if (const JObjectBlueprint* blueprint = BlueprintForType(type))
      leaves_[static_cast<size_t>(blueprint->Category)].push_back(EntryOf(Item(type)));
  for (CompoundType mixture : manager.PatternJellies) leaves_[kLeaves - 1].push_back(EntryOf(Item(mixture)));
}

void Inventory::Tick(float seconds, const Rect& view) {
  view_ = view;
  unit_ = view.height / 10;
  shown_ = MoveTowards(shown_, open_ ? 1.0f : 0.0f, seconds * 5);
  if (shown_ <= 0) return;
  Coast(seconds);
  for (Entry& entry : leaves_[leaf_])
    if (entry.model) entry.model->Swing(seconds);
}

Rect Inventory::Strip() const {
  const float x = view_.XMax() - kWidth * unit_ * SmoothStep(0, 1, shown_);
  return {x, view_.y + kBelow * unit_, kWidth * unit_, view_.height - (kBelow + kAbove) * unit_};
}
Vector2 Inventory::TabAt(int leaf) const {
  return {Strip().x - kTab * unit_ * 0.42f,
          Strip().YMax() - (0.75f + 1.1f * static_cast<float>(leaf)) * unit_};
}
Vector2 Inventory::PlaceOf(size_t index) const {
  const int column = static_cast<int>(index) % kColumns, row = static_cast<int>(index) / kColumns;
  return {Strip().x + (0.72f + kCell * static_cast<float>(column)) * unit_,
          Strip().YMax() - (kFirstRow + kRow * (static_cast<float>(row) + 0.5f) - scroll_) * unit_};
}

bool Inventory::Contains(Vector2 point) const {
  if (!open_) return false;
  bool tab = false;
  for (int i = 0; i < kLeaves; ++i) tab |= HasLeaf(i) && (point - TabAt(i)).Length() < kTab * unit_ * 0.55f;
  return tab || Strip().Contains(point);
}

// --- The finger on it

Inventory::Entry* Inventory::EntryAt(Vector2 point) {
  for (size_t i = 0; i < leaves_[leaf_].size(); ++i)
    if ((point - PlaceOf(i)).Length() < kCell * unit_ * 0.6f) return &leaves_[leaf_][i];
  return nullptr;
}

bool Inventory::Press(Vector2 point) {
  touch_ = Touch::kResting;
  start_ = finger_ = point;
  scrollSpeed_ = 0;
  touched_ = {};
  if (Entry* entry = Strip().Contains(point) ? EntryAt(point) : nullptr) {
    touched_ = entry->item;
    if (entry->model) entry->model->Bump(5);
    return false;
  }
  for (int i = 0; i < kLeaves; ++i)
    if (HasLeaf(i) && i != leaf_ && (point - TabAt(i)).Length() < kTab * unit_ * 0.55f) {
      leaf_ = i;
      scroll_ = 0;
      return true;
    }
  return false;
}

Item Inventory::Drag(Vector2 point) {
  const Vector2 way = point - start_;
  if (touch_ == Touch::kResting && way.Length() > kSlack * unit_)
    touch_ = touched_ && (way.x < -std::abs(way.y) * 0.7f || FarthestScroll() == 0) ? Touch::kPulling
                                                                                    : Touch::kScrolling;
  if (touch_ == Touch::kScrolling) {
    const float moved = (point.y - finger_.y) / unit_;
    const bool beyond = scroll_ < 0 || scroll_ > FarthestScroll();
    scroll_ += moved * (beyond ? 0.4f : 1.0f);
    scrollSpeed_ += (moved * 60 - scrollSpeed_) * 0.5f;
  }
  finger_ = point;
  if (touch_ != Touch::kPulling || Contains(point)) return {};
  touch_ = Touch::kNone;
  return std::exchange(touched_, Item());
}

Item Inventory::Release() {
  return std::exchange(touch_, Touch::kNone) == Touch::kResting ? std::exchange(touched_, Item()) : Item();
}

float Inventory::FarthestScroll() const {
  const float rows = std::ceil(static_cast<float>(leaves_[leaf_].size()) / kColumns);
  return std::max(0.0f, kFirstRow + kRow * rows - Strip().height / unit_);
}

// It rolls on for a while, and back from beyond its ends.
void Inventory::Coast(float seconds) {
  if (touch_ == Touch::kScrolling) return;
  scroll_ += scrollSpeed_ * seconds;
  scrollSpeed_ *= std::exp(-5 * seconds);
  const float inside = std::clamp(scroll_, 0.0f, FarthestScroll());
  if (scroll_ == inside) return;
  scroll_ += (inside - scroll_) * Clamp01(seconds * 12);
  scrollSpeed_ *= std::exp(-12 * seconds);
}

// --- What is seen

static void PaintObject(Mesh& mesh, const JellyObject& object, Vector2 middle, float size) {
  const Vector2 whole = object.GetGridBounds().Size();
  const float scale = size / std::max(whole.x, whole.y);
  ObjectPainter(mesh).Paint(object, middle - Vector2(0, whole.y * scale / 2), scale);
}

void Inventory::PaintItem(Mesh& mesh, const Item& item, Vector2 middle, float size) {
  if (const JObjectBlueprint* blueprint = BlueprintForType(item.object))
    return PaintObject(mesh, JellyObject(*blueprint), middle, size);
  const size_t first = mesh.positions.size();
  JellyPainter(mesh).Paint({-0.5f, -0.5f}, Jelly(item.jelly));
  for (size_t i = first; i < mesh.positions.size(); ++i)
    mesh.positions[i] = Vector3(mesh.positions[i].XY() * size + middle);
}

void Inventory::Paint(Mesh& mesh) const {
  if (shown_ <= 0) return;
  static constexpr Color kPaper{1, 0.97f, 0.93f, 1}, kTabs[] = {{0.96f, 0.5f, 0.5f, 1},
                                                                {1, 0.78f, 0.4f, 1},
                                                                {0.55f, 0.8f, 0.5f, 1},
                                                                {0.55f, 0.72f, 0.97f, 1},
                                                                {0.76f, 0.6f, 0.95f, 1}};
  Pictures::FlatPainter painter(mesh);
  const Rect strip = Strip();
  // Round at the left; the rest lies beyond the screen.
  auto panel = [&](const Rect& r, const Color& color) {
    const float round = 0.35f * unit_;
    for (float y : {r.y + round, r.YMax() - round}) painter.Disc({r.x + round, y}, {round, round}, color, 90);
    for (const Rect& part :
         {Rect{r.x + round, r.y, r.width, r.height}, Rect{r.x, r.y + round, round, r.height - 2 * round}}) {
      painter.Triangle({part.x, part.y}, {part.x, part.YMax()}, {part.XMax(), part.YMax()}, color);
      painter.Triangle({part.x, part.y}, {part.XMax(), part.YMax()}, {part.XMax(), part.y}, color);
    }
  };
  for (int i = 0; i < kLeaves; ++i) {
    if (!HasLeaf(i)) continue;
    const float size = kTab * unit_ * (i == leaf_ ? 0.62f : 0.5f);
    painter.Disc(TabAt(i), {size, size}, kTabs[i]);
    PaintItem(mesh, leaves_[i][0].item, TabAt(i) - Vector2(0.05f * unit_, 0), size);
  }
  panel(strip, kTabs[leaf_]);
  panel(Grown(strip, -0.09f * unit_), kPaper);
  for (size_t i = 0; i < leaves_[leaf_].size(); ++i) {
    const Entry& entry = leaves_[leaf_][i];
    const Vector2 at = PlaceOf(i);
    const float room = std::min(strip.YMax() - at.y, at.y - strip.y) / (kRow / 2 * unit_),
                size = Clamp01(room * 1.6f - 0.3f);  // they shrink away at both ends
    if (size <= 0 || (touch_ == Touch::kPulling && entry.item == touched_)) continue;
    if (entry.item == selected_)
      painter.Disc(at, Vector2(0.58f, 0.62f) * (unit_ * size), kTabs[leaf_].WithAlpha(0.55f));
    PaintEntry(mesh, entry, at, size);
  }
  if (touch_ != Touch::kPulling) return;
  for (const Entry& entry : leaves_[leaf_])
    if (entry.item == touched_) PaintEntry(mesh, entry, finger_, 1.15f);
}

void Inventory::PaintEntry(Mesh& mesh, const Entry& entry, Vector2 at, float size) const {
  if (entry.model)
    PaintObject(mesh, *entry.model, at, 0.95f * unit_ * size);
  else
    PaintItem(mesh, entry.item, at, 0.82f * unit_ * size);
}

}  // namespace Jiggum
