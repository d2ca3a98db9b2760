/*
 * Packs up to four kinds of jelly into one number, a byte for each slot, and does the sums on it:
 * counting, checking, storing and mixing. Much of it relies on the slots being filled without a
 * gap.
 */
#include "modules/Jiggum/jellies/Jelly.h"

#include <algorithm>

#include "modules/Jiggum/jellies/JellyHub.h"

namespace Jiggum {

CompoundType::CompoundType(JellyType a, JellyType b, JellyType c, JellyType d)
    : rawValue(static_cast<uint32_t>(a) | static_cast<uint32_t>(b) << 8 | static_cast<uint32_t>(c) << 16 |
               static_cast<uint32_t>(d) << 24) {}

int CompoundType::FilledCount() const {
  // Stops at the first empty slot; kinds after a gap aren't counted.
  int count = 0;
  while (count < Count && (*this)[count] != JellyType::None) ++count;
  return count;
}

int CompoundType::IndexOf(JellyType type) const {
  for (int i = 0; i < Count; ++i)
    if ((*this)[i] == type) return i;
  return -1;
}

bool CompoundType::IsKnown() const {
  const int filled = FilledCount();
  // Filled slots must hold a known kind and the rest must be empty. Red, None, Water fails at its
  // third slot.
  for (int i = 0; i < Count; ++i)
    if (i < filled ? (*this)[i] > JellyType::TransparentMagic : (*this)[i] != JellyType::None) return false;
  return true;
}

Cell OffsetFromConnection(JellyConnection connection) {
  int x = connection & (Left | UpLeft | DownLeft) ? -1 : connection & (Right | UpRight | DownRight) ? 1 : 0;
  int y = connection & (Down | DownLeft | DownRight) ? -1 : connection & (Up | UpLeft | UpRight) ? 1 : 0;
  return {x, y};
}

JellyConnection OppositeConnection(JellyConnection connection) {
  size_t at = static_cast<size_t>(std::find(AllConnections.begin(), AllConnections.end(), connection) -
                                  AllConnections.begin());
  // Half way round the circle of eight: DownRight at 5 gives 9 % 8 = 1, UpLeft.
  return AllConnections[(at + 4) % 8];
}

Jelly Jelly::FromInt64(int64_t data) {
  return Jelly(Jiggum::CompoundType(static_cast<uint32_t>(data >> 8)),
               static_cast<int>(data & EveryConnection));
}
Jelly Jelly::FromFile(int64_t data) {
  const Jelly jelly = FromInt64(data);
  return jelly.CompoundType.IsKnown() ? jelly : Jelly();
}
// Compounds count with their sign.
int64_t Jelly::DataAsInt64() const {
  // The connections are the lowest byte, the kinds lie above: Red (2) with connections 5 is 2 *
  // 256 + 5 = 517.
  return *this ? int64_t{static_cast<int32_t>(CompoundType.rawValue)} * 256 + Connections : 0;
}

JellyBehaviour BehaviourOf(JellyType type) {
  const JellyBlueprint* blueprint = JellyHub::Get().BlueprintForType(type);
  return blueprint ? blueprint->Behaviour : JellyBehaviour::None;
}

JellyBehaviour Jelly::GetFirstBehaviour() const {
  for (int i = 0; i < CompoundType.FilledCount(); ++i)
    if (JellyBehaviour behaviour = BehaviourOf(CompoundType[i]); behaviour != JellyBehaviour::None)
      return behaviour;
  return JellyBehaviour::None;
}

CompoundType Jelly::TypeAfterMergeWithJelly(const Jelly& other) const {
  const Jiggum::CompoundType &a = CompoundType, &b = other.CompoundType;
  // The dropped jelly comes first, then they alternate. Red on Water, Brick gives Red, Water,
  // Brick; what exceeds four slots is lost.
  Jiggum::CompoundType mixed = a.FilledCount() < 2   ? Jiggum::CompoundType(a[0], b[0], b[1], b[2])
                               : b.FilledCount() < 2 ? Jiggum::CompoundType(a[0], b[0], a[1], a[2])
                                                     : Jiggum::CompoundType(a[0], b[0], a[1], b[1]);
  // If all kinds are the same it stays a plain jelly: Red on Red is Red.
  for (int i = 1; i < mixed.FilledCount(); ++i)
    if (mixed[i] != mixed[0]) return mixed;
  return Jiggum::CompoundType(mixed[0]);
}

}  // namespace Jiggum
