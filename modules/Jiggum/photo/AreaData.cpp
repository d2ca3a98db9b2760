/*
 * Packs a rectangle of cells into a record of fixed size and reads it back. Each distinct content
 * is stored once in a table, and each cell holds an index into it, with the top bit set for
 * objects. Write lays out versions, size, indices, table and hash and then scrambles them; Read
 * undoes this in reverse and checks everything before it touches a member. Both sides need the
 * same salt.
 */
#include "modules/Jiggum/photo/AreaData.h"

#include <algorithm>
#include <cstring>
#include <iomanip>
#include <sstream>

#include "engine/core/Log.h"
#include "modules/Jiggum/saves/HashCode.h"

namespace Jiggum {

// The salt version stays outside the scrambling, so Read can check it before it applies a salt;
// kVersion lies under it.
static constexpr uint8_t kSaltVersion = 1, kVersion = 3;
// An object's value holds its type from bit 24 up, a platform's movement in bits 8 to 15 and the
// toggle in bit 0.
static constexpr int kTypeBits = 24, kMovementBits = 8;

AreaData::AreaData(Cell corner, int width, int height) : width_(width), height_(height), corner_(corner) {
  if (width * height > kMost) {
    engine::Log::Warning("[Jiggum] A photo holds " + std::to_string(kMostWide) + " x " +
                         std::to_string(kMostHigh) + " cells; the rest is left out.");
    width_ = kMostWide;
    height_ = kMostHigh;
  }
  // Without this, untouched cells would hold index 0 and show the first entry of the table.
  indices_.fill(kNoData);
}

void AreaData::Put(Cell at, uint32_t value, uint16_t kind) {
  const Cell place = at - corner_;
  if (place.x < 0 || place.y < 0 || place.x >= width_ || place.y >= height_) return;
  // Just the entries in use are searched; the zeros behind them would otherwise pass for a stored
  // value of 0.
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
  if (object.Is(JObjectType::MovingObject)) {
    const int slot = object.Platform.Timeslot, position = object.Platform.MovementGridPosition;
    if (slot > 7 || position > 31)
      engine::Log::Error("Can't fit timeslot " + std::to_string(slot) + " or movementgridposition " +
                         std::to_string(position) + " into blocks code byte");
    // The slot takes the low three bits and the position the five above: slot 5 and position 2
    // give 5 + 16 = 21, stored as 0x1500. The mask keeps larger numbers out of the type bits.
    value |= (static_cast<uint32_t>(slot + 8 * position) & 0xFF) << kMovementBits;
  }
  Put(object.GridPosition, value, kObject);
}

uint16_t AreaData::IndexAt(int x, int y) const {
  return x < 0 || y < 0 || x >= width_ || y >= height_ ? kNoData
                                                       : indices_[static_cast<size_t>(x + y * width_)];
}

Jelly AreaData::JellyAt(int x, int y) const {
  const uint16_t index = IndexAt(x, y);
  // Read copies indices without looking at them, so the bound is checked here, before the table is
  // used.
  if (index == kNoData || index & kObject || index >= kMost) return Jelly();
  const CompoundType type(table_[index]);
  return type.IsKnown() ? Jelly(type) : Jelly();
}

std::unique_ptr<JellyObject> AreaData::ObjectAt(int x, int y) const {
  const uint16_t index = IndexAt(x, y), at = index & ~kObject;
  if (index == kNoData || !(index & kObject) || at >= kMost) return nullptr;
  const uint32_t value = table_[at];
  const JObjectBlueprint* blueprint = BlueprintForType(static_cast<JObjectType>(value >> kTypeBits));
  if (!blueprint) return nullptr;
  // The position counts from the area's own corner. Whoever puts the object into a world must move
  // it, as PlaceStamp does.
  auto object = std::make_unique<JellyObject>(*blueprint, Cell{x, y});
  object->ToggleOn = value & 1;
  if (object->Is(JObjectType::MovingObject)) {
    object->Platform.Timeslot = value >> kMovementBits & 7;
    object->Platform.MovementGridPosition = value >> (kMovementBits + 3) & 31;
  }
  return object;
}

// --- As bytes: a version, and then the scrambled rest, which ends with its hash from the highest byte on

// From the top left to the lower right, without the two corners at the left.
Salt Salt::FromImage(const engine::Texture& image) {
  Salt salt;
  // Three bits a pixel: 8 by 8 pixels give 24 bytes, and without the two corners 186 of their 192
  // bits are drawn from the image.
  salt.salt_.assign(static_cast<size_t>(image.Width() * image.Height()) * 3 / 8, 0);
  size_t bit = 0;
  // The order of rows, pixels and channels defines the salt; another order would make photos
  // written before unreadable.
  for (int y = image.Height() - 1; y >= 0; --y)
    for (int x = 0; x < image.Width(); ++x) {
      if (x == 0 && (y == 0 || y == image.Height() - 1)) continue;
      const engine::Color32 pixel = image.Pixel(x, y);
      for (const uint8_t channel : {pixel.r, pixel.g, pixel.b}) {
        char& byte = salt.salt_[bit / 8];
        byte = static_cast<char>(byte | (channel > 128 ? 1 : 0) << bit % 8);
        ++bit;
      }
    }
  return salt;
}

void Salt::Apply(std::string& data, size_t offset) const {
  // The first scrambled byte meets the salt's second one, and the salt repeats when it runs out.
  // It must hold at least one byte, as the remainder divides by its length.
  for (size_t i = offset; i < data.size(); ++i)
    data[i] = static_cast<char>(data[i] ^ salt_[(i - offset + 1) % salt_.size()]);
}

std::string AreaData::Write(const Salt& salt) const {
  engine::ByteWriter w;
  w.Byte(kSaltVersion);
  w.Byte(kVersion);
  w.Byte(static_cast<uint8_t>(width_));
  w.Byte(static_cast<uint8_t>(height_));
  // Both arrays are written whole, even for a small area, so the size is fixed: 4 + 280 + 560 + 4
  // = 848 bytes.
  for (uint16_t index : indices_) w.Raw(index);
  for (uint32_t value : table_) w.Raw(value);
  // The hash covers the plain bytes after the salt version, so it must be taken before the salt is
  // applied.
  const auto hash = static_cast<uint32_t>(HashCode::StringToHash(std::string_view(w.bytes).substr(1)));
  for (int shift = 24; shift >= 0; shift -= 8) w.Byte(static_cast<uint8_t>(hash >> shift));
  salt.Apply(w.bytes, 1);
  return w.bytes;
}

static std::string Hex(uint32_t number) {
  std::ostringstream out;
  out << std::hex << std::setw(8) << std::setfill('0') << number;
  return out.str();
}

static bool Refuse(const std::string& why) {
  engine::Log::Error("[Jiggum] " + why);
  return false;
}

bool AreaData::Read(const std::string& scrambled, const Salt& salt) {
  if (scrambled.size() < kBytes) return false;
  if (scrambled[0] != kSaltVersion)
    return Refuse("Unsupported salt version: " + std::to_string(static_cast<uint8_t>(scrambled[0])));
  // Works on a copy cut to kBytes, because the hash is looked for at its very end; a longer input
  // loses its tail.
  std::string bytes = scrambled.substr(0, kBytes);
  salt.Apply(bytes, 1);
  const auto at = [&](size_t i) { return static_cast<uint8_t>(bytes[i]); };
  uint32_t hash = 0;
  for (size_t i = kBytes - 4; i < kBytes; ++i) hash = hash << 8 | at(i);
  const auto right =
      static_cast<uint32_t>(HashCode::StringToHash(std::string_view(bytes).substr(1, kBytes - 5)));
  if (at(1) != kVersion)
    return Refuse("Unsupported version block code container version: " + std::to_string(at(1)));
  if (hash != right)
    return Refuse("Calculated hash " + Hex(right) + " differs from expected hash " + Hex(hash));
  // Tested before the first member is set, so that a refused piece leaves the area as it was.
  if (at(2) == 0 || at(3) == 0 || at(2) * at(3) > kMost) return false;
  width_ = at(2);
  height_ = at(3);
  std::memcpy(indices_.data(), bytes.data() + 4, sizeof indices_);
  std::memcpy(table_.data(), bytes.data() + 4 + sizeof indices_, sizeof table_);
  return true;
}

}  // namespace Jiggum
