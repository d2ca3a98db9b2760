#pragma once
// What lies in a cell of the world: up to four kinds of jelly mixed, and the neighbours that it has grown
// together with.
#include <array>
#include <compare>
#include <cstdint>

#include "engine/core/Fields.h"

namespace Jiggum {

enum class JellyType : uint8_t {
  None,
  Grass,
  Red,
  Yellow,
  Magic,
  Crumbling,
  Sticky,
  Water,
  Brick,
  Bouncy,
  Transport,
  Dance,
  ConveyorUL,
  ConveyorDR,
  SuperBounce,
  TransparentMagic,
};

// What a jelly, or a side of a thing, does to those who touch it.
enum class JellyBehaviour : uint8_t {
  None,
  Magic,
  Crumbling,
  Transport,
  Water,
  Sticky,
  Bouncy,
  Dance,
  SuperBouncy,
  ConveyorUL,
  ConveyorDR,
};
JellyBehaviour BehaviourOf(JellyType type);  // as its blueprint says

// How a change of a cell is shown. Also stored, in orders.
enum class JellyAnimationFlag : int32_t {
  NONE = 0,
  APPEAR_WITH_DIRECTION = 1,  // drawn along the pen's way
  APPEAR_AS_MOVED = 2,
  APPEAR_AS_NEW = 3,  // out of the inventory
  APPEAR_AS_POPUP = 4,
  APPEAR_AS_REAPPER = 5,
  APPEAR_AS_MERGE = 6,
  REMOVE_AS_PICKED_UP = 7,
  PREPARE_REMOVE = 8,             // still there, and about to go
  PREPARE_REMOVE_CONNECTION = 9,  // so is its neighbour
};

// Filled from the first slot on; the first is what it is mainly made of.
struct CompoundType {
  uint32_t rawValue = 0;
  static constexpr int Count = 4;

  CompoundType() = default;
  explicit CompoundType(uint32_t raw) : rawValue(raw) {}
  explicit CompoundType(JellyType a, JellyType b = {}, JellyType c = {}, JellyType d = {});
  JellyType operator[](int slot) const { return static_cast<JellyType>(rawValue >> 8 * slot); }
  int FilledCount() const;
  int IndexOf(JellyType type) const;  // -1: in no slot
  bool IsKnown() const;               // or none at all. What a file says may be neither
  bool operator==(const CompoundType&) const = default;
};

enum JellyConnection : int {
  Left = 1,
  Up = 2,
  Right = 4,
  Down = 8,
  UpLeft = 16,
  UpRight = 32,
  DownRight = 64,
  DownLeft = 128,
  EveryConnection = 255,
};

struct Cell {
  int x = 0, y = 0;
  Cell operator+(const Cell& o) const { return {x + o.x, y + o.y}; }
  Cell operator-(const Cell& o) const { return {x - o.x, y - o.y}; }
  auto operator<=>(const Cell&) const = default;
  template <class File>
  void Exchange(File& f) {
    f(x), f(y);
  }
};

// Clockwise from the left one: the axes at even places, the corners between them.
inline constexpr std::array<JellyConnection, 8> AllConnections = {Left,  UpLeft,    Up,   UpRight,
                                                                  Right, DownRight, Down, DownLeft};
Cell OffsetFromConnection(JellyConnection connection);
JellyConnection OppositeConnection(JellyConnection connection);

struct Jelly {
  Jiggum::CompoundType CompoundType;
  int Connections = 0;

  Jelly() = default;  // an empty cell
  explicit Jelly(Jiggum::CompoundType type, int connections = 0)
      : CompoundType(type), Connections(connections) {}
  // As it is stored.
  static Jelly FromInt64(int64_t data);
  static Jelly FromFile(int64_t data);  // what nobody can have written is an empty cell
  int64_t DataAsInt64() const;
  template <class File>
  void Exchange(File& f) {
    int64_t data = DataAsInt64();
    f(data);
    *this = FromFile(data);
  }

  explicit operator bool() const { return CompoundType.rawValue != 0; }
  bool SameAsJelly(const Jelly& other) const { return other && CompoundType == other.CompoundType; }
  JellyBehaviour GetFirstBehaviour() const;  // of its kinds in their order, the first that does something
  bool IsMagic() const { return GetFirstBehaviour() == JellyBehaviour::Magic; }
  bool IsTransport() const { return GetFirstBehaviour() == JellyBehaviour::Transport; }
  bool IsWater() const { return CompoundType.FilledCount() == 1 && CompoundType[0] == JellyType::Water; }
  bool IsPassthrough() const {
    return IsWater() || (CompoundType.FilledCount() == 1 && CompoundType[0] == JellyType::TransparentMagic);
  }
  // What becomes of the other one when this one is dropped on it.
  Jiggum::CompoundType TypeAfterMergeWithJelly(const Jelly& other) const;
};

}  // namespace Jiggum
