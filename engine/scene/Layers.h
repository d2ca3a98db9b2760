#pragma once
// The 32 layers: 0 is "Default", 5 "UI", every other n "Mirel<n>".
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

namespace engine {

class Layers {
 public:
  static const std::string& Name(int layer);
  static int Find(std::string_view name);                               // -1 when no layer has that name
  static uint32_t Mask(std::initializer_list<std::string_view> names);  // unknown names count for nothing
};

}  // namespace engine
