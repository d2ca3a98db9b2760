#include "modules/Jiggum/photo/AreaData.h"

#include <algorithm>
#include <cstring>

#include "engine/core/Log.h"

namespace Jiggum {

static constexpr uint8_t kVersion = 3;
static constexpr int kTypeBits = 24, kMovementBits = 8;

AreaData::AreaData(Cell corner, int width, int height) : width_(width), height_(height), corner_(corner) {
  if (width * height > kMost || width > kMostWide || height > kMostHigh) {
    engine::Log::Warning("[Jiggum] A photo holds " + std::to_string(kMostWide) + " x " +
                         std::to_string(kMostHigh) + " cells; the rest is left out.");
    width_ = std::min(width, kMostWide);
    height_ = std::min(height, kMostHigh);
  }
  indices_.fill(kNoData);
}

void AreaData::Put(Cell at, uint32_t value, uint16_t kind) {
  const Cell place = at - corner_;
  if (place.x < 0 || place.y < 0 || place.x >= width_ || place.y >= height_) return;
  const auto end = table_.begin() + tableCount_, found = std::find(table_.begin(), end, value);
  if (found == end) {
    if (tableCount_ == kMost) return;  // more kinds than cells: some cells were filled twice
    table_[static_cast<size_t>(tableCount_++)] = value;
  }
  indices_[static_cast<size_t>(place.x + place.y * width_)] =
      static_cast<uint16_t>((found - table_.begin()) | kind);
}

void AreaData::Add(Cell at, const Jelly& jelly) { Put(at, jelly.CompoundType.rawValue, 0); }

void AreaData::Add(const JellyObject& object) {
  uint32_t value = static_cast<uint32_t>(object.Blueprint->Type) << kTypeBits | (object.ToggleOn ? 1 : 0);
  if (object.Is(JObjectType::MovingObject))
    value |= static_cast<uint32_t>((object.Platform.Timeslot & 7) +
                                   8 * (object.Platform.MovementGridPosition & 31))
             << kMovementBits;
  Put(object.GridPosition, value, kObject);
}

uint16_t AreaData::IndexAt(int x, int y) const {
  return x < 0 || y < 0 || x >= width_ || y >= height_ ? kNoData
                                                       : indices_[static_cast<size_t>(x + y * width_)];
}

Jelly AreaData::JellyAt(int x, int y) const {
  const uint16_t index = IndexAt(x, y);
  return index == kNoData || index & kObject || index >= kMost ? Jelly() : Jelly(CompoundType(table_[index]));
}

std::unique_ptr<JellyObject> AreaData::ObjectAt(int x, int y) const {
  const uint16_t index = IndexAt(x, y), at = index & ~kObject;
  if (index == kNoData || !(index & kObject) || at >= kMost) return nullptr;
  const uint32_t value = table_[at];
  const JObjectBlueprint* blueprint = BlueprintForType(static_cast<JObjectType>(value >> kTypeBits));
  if (!blueprint) return nullptr;
  auto object = std::make_unique<JellyObject>(*blueprint, Cell{x, y});
  object->ToggleOn = value & 1;
  object->on = object->ToggleOn;
  if (object->Is(JObjectType::MovingObject)) {
    object->Platform.Timeslot = value >> kMovementBits & 7;
    object->Platform.MovementGridPosition = value >> (kMovementBits + 3) & 31;
  }
  return object;
}

// Robert Sedgwick's.
static uint32_t HashOf(const std::string& bytes, size_t count) {
  uint32_t hash = 0, factor = 63689;
  for (size_t i = 0; i < count; ++i) {
    hash = hash * factor + static_cast<uint8_t>(bytes[i]);
    factor *= 378551;
  }
  return hash;
}

std::string AreaData::Write() const {
  engine::ByteWriter w;
  w.Byte(kVersion);
  w.Byte(static_cast<uint8_t>(width_));
  w.Byte(static_cast<uint8_t>(height_));
  for (uint16_t index : indices_) w.Raw(index);
  for (uint32_t value : table_) w.Raw(value);
  w.Raw(HashOf(w.bytes, w.bytes.size()));
  return w.bytes;
}

bool AreaData::Read(const std::string& bytes) {
  if (bytes.size() < kBytes || static_cast<uint8_t>(bytes[0]) != kVersion) return false;
  uint32_t hash;
  std::memcpy(&hash, bytes.data() + kBytes - sizeof hash, sizeof hash);
  const int width = static_cast<uint8_t>(bytes[1]), height = static_cast<uint8_t>(bytes[2]);
  if (hash != HashOf(bytes, kBytes - sizeof hash) || width > kMostWide || height > kMostHigh) return false;
  width_ = width;
  height_ = height;
  std::memcpy(indices_.data(), bytes.data() + 3, sizeof indices_);
  std::memcpy(table_.data(), bytes.data() + 3 + sizeof indices_, sizeof table_);
  return true;
}

}  // namespace Jiggum
