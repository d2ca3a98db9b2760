#pragma once
// What an editor may know of a field, beside its type.
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/EnumNames.h"

namespace Toolkit {

// One of some numbers, each with a name.
struct IntListAttribute {
  std::vector<std::string> Names;
  std::vector<int> Values;
};

// A note above it.
struct InspectorNoteAttribute {
  std::string header, message;
};

struct PercentRangeAttribute {
  float Min = 0, Max = 0;
};

// An enumeration whose members are bits, by their names: at most as many as there are bits.
struct EnumMaskAttribute {
  static constexpr size_t kBits = 32;

  // Without the first ones.
  template <class E>
  static EnumMaskAttribute Of(size_t startingIndex = 0) {
    EnumMaskAttribute mask{{}, startingIndex};
    for (const engine::EnumName& member : engine::NamesOf<E>())
      if (startingIndex > 0)
        --startingIndex;
      else if (mask.names.size() < kBits)
        mask.names.emplace_back(member.name);
    return mask;
  }
  static bool EnumInMaskedAttribute(int enumValue, uint32_t maskedAttribute) {
    return maskedAttribute >> (static_cast<unsigned>(enumValue) % kBits) & 1;
  }
  // -1: there is none of that name.
  template <class E>
  static int GetEnumIndex(const std::string& enumAsString) {
    int index = 0;
    for (const engine::EnumName& member : engine::NamesOf<E>()) {
      if (enumAsString == member.name) return index;
      ++index;
    }
    return -1;
  }

  std::vector<std::string> names;
  size_t startingIndex = 0;
};

}  // namespace Toolkit
