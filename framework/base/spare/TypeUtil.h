#pragma once
#include <string_view>

#include "engine/core/Type.h"

namespace MirelUtils {

class TypeUtil {
 public:
  // "Hushwick.Ghost"; null for an unknown or empty name.
  static const engine::Type* GetType(std::string_view value) {
    return value.empty() ? nullptr : engine::Types::Find(value);
  }
};

}  // namespace MirelUtils
