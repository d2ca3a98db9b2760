/*
 * Collects a camera's draws and brings them into drawing order. Add drops what can't be drawn and
 * fills in queue and depth, for which `view`, `inPixels` and `keepShaders` must be set beforehand.
 * Sort packs order, queue, depth and place into two numbers for each item, so that comparing items
 * is cheap.
 */
#include "engine/render/DrawList.h"

#include <algorithm>
#include <bit>
#include <cstdio>

#include "engine/scene/Component.h"

namespace engine {

namespace {

constexpr int kFirstTransparent = 2500;

struct Key {
  uint64_t first;  // order, queue
  uint64_t then;   // depth, place in the list
  bool operator<(const Key& o) const { return first != o.first ? first < o.first : then < o.then; }
};

// Grows as the number does.
uint32_t Ascending(float value) {
  uint32_t bits = std::bit_cast<uint32_t>(value + 0.0f);  // one zero
  // Negative floats grow in their bits as they fall in value, so all bits are flipped: -1 becomes
  // 0x407fffff, 0 becomes 0x80000000 and 1 becomes 0xbf800000.
  return bits & 0x80000000u ? ~bits : bits | 0x80000000u;
}
uint32_t Ascending(int value) { return static_cast<uint32_t>(value) ^ 0x80000000u; }

Key KeyOf(const DrawItem& item, uint32_t index) {
  uint32_t depth = Ascending(item.depth);
  // Only the depth is turned round, not the index, so equal depths still draw in the order of the
  // list.
  if (item.queue >= kFirstTransparent) depth = ~depth;
  return {static_cast<uint64_t>(Ascending(item.order)) << 32 | Ascending(item.queue),
          static_cast<uint64_t>(depth) << 32 | index};
}

}  // namespace

void DrawList::Add(DrawItem item) {
  if (!item.mesh || !item.material || !item.material->GetShader()) return;
  if (item.submesh < 0 || item.submesh >= static_cast<int>(item.mesh->triangles.size())) return;
  if (item.queue == DrawItem::kFromMaterial) item.queue = item.material->RenderQueue();
  // The view looks down -z, so the negated z grows with the distance.
  if (item.depth == DrawItem::kFromPlace)
    item.depth = inPixels ? 0 : -view.Point(item.matrix.Translation()).z;
  item.sequence = static_cast<uint32_t>(items_.size());
  item.keepsShader = keepShaders;
  items_.push_back(std::move(item));
}

void DrawList::Sort() {
  std::vector<Key> keys;
  keys.reserve(items_.size());
  for (const DrawItem& item : items_) keys.push_back(KeyOf(item, static_cast<uint32_t>(keys.size())));
  if (std::is_sorted(keys.begin(), keys.end())) return;
  std::sort(keys.begin(), keys.end());
  sorted_.clear();
  sorted_.reserve(items_.size());
  // The cast cuts off the depth and leaves the index. No index comes twice, so nothing is moved
  // from twice.
  for (const Key& key : keys) sorted_.push_back(std::move(items_[static_cast<uint32_t>(key.then)]));
  items_.swap(sorted_);
  sorted_.clear();
}

std::string DrawList::ToText() const {
  std::string text;
  for (const DrawItem& item : items_) {
    char line[256];
    Vector3 at = item.matrix.Translation();
    std::snprintf(line, sizeof(line), "order %d queue %d depth %.3f at %.2f %.2f %.2f ", item.order,
                  item.queue, item.depth, at.x, at.y, at.z);
    text += line;
    auto component = dynamic_cast<const Component*>(item.source);
    text += (component     ? component->OwnerName()
             : item.source ? item.source->Name()
                           : item.mesh->Name()) +
            " [" + item.material->GetShader()->Name() + "]\n";
  }
  return text;
}

}  // namespace engine
