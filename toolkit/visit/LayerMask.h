#pragma once
// The layers of a toy by the names that it gives them.
#include "toolkit/visit/Visit.h"

namespace Toolkit {

class LayerMask {
 public:
  static uint32_t GetMask(const std::vector<std::string>& names) { return Visit::GetMask(names); }
  static std::string LayerToName(int layer) { return Visit::LayerToName(layer); }
  static int NameToLayer(const std::string& name) { return Visit::NameToLayer(name); }
};

}  // namespace Toolkit
