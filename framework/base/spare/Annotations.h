#pragma once
// What an editor may know of a field, beside its type. toolkit/spare/Annotations.h has more, with
// enumerations as masks.
#include <algorithm>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/core/Type.h"

namespace MirelUtils {

// A number whose lowest bits are switches.
struct BitMaskAttribute {
  enum class Depth { StencilBuffer = 8, Eight = 8, Sixteen = 16, ThirtyTwo = 32 };
  explicit BitMaskAttribute(int bitDepth) : BitDepth(std::clamp(bitDepth, 1, 32)) {}
  explicit BitMaskAttribute(Depth bitDepth) : BitMaskAttribute(static_cast<int>(bitDepth)) {}
  const int BitDepth;
};

// Can't always be changed.
struct DisableAttribute {
  static bool DefaultIsDisabled(engine::Object*) { return false; }
  engine::Delegate<bool(engine::Object*)> IsDisabled;
  int Indent = 0;
  bool HideWhenDisabled = false;
};

struct MinMaxAttribute {
  MinMaxAttribute(float a, float b) : Range(std::min(a, b), std::max(a, b)) {}
  MinMaxAttribute(int a, int b) : MinMaxAttribute(static_cast<float>(a), static_cast<float>(b)) {
    IsInteger = true;
  }
  engine::Vector2 Range;
  bool IsInteger = false;
};

struct LayerAttribute {
  int Layer = 0;
};

struct HintAttribute {
  std::string HintText;
  int TopPadding = 0, BottomPadding = 0;
  float TotalPadding() const { return static_cast<float>(TopPadding + BottomPadding); }
};

}  // namespace MirelUtils

namespace MirelCore {

struct DateTimeFieldAttribute {
  DateTimeFieldAttribute(int minYear, int maxYear, bool showTime)
      : MinYear(std::min(minYear, maxYear)), MaxYear(std::max(minYear, maxYear)), IsTimeVisible(showTime) {}
  int MinYear, MaxYear;
  bool IsTimeVisible;
};

// A reference to an object that must have an interface.
struct ImplementsAttribute {
  const engine::Type *ObjectType = nullptr, *InterfaceType = nullptr;
};

}  // namespace MirelCore
